#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/base/Ref.h"
#include "engine/base/Types.h"

namespace engine {

// A program from two source texts. Attributes: "a_position", "a_color", "a_texCoord" (GLState's numbers); standard
// uniforms: "u_mvpMatrix", "u_texture" (unit 0), "u_texture_alpha" (unit 4, the red channel is a second alpha).
class ShaderProgram : public Ref {
  public:
    static constexpr const char* POSITION_COLOR = "position_color";
    static constexpr const char* POSITION_TEXTURE_COLOR = "position_texture_color";

    // Null when it does not compile; the log says why.
    static RefPtr<ShaderProgram> create(const std::string& vertexSource, const std::string& fragmentSource);
    // The two that every node draws with, ready whenever there is a context.
    static ShaderProgram* getStock(std::string_view name);
    static void reloadStock();

    // Builds it again under the same pointer, for a new context. An empty text keeps the old source.
    bool rebuild(const std::string& vertexSource = "", const std::string& fragmentSource = "");

    void use();                             // with the current model-view-projection matrix
    int getUniform(std::string_view name);  // −1 when the program has none
    void setUniform(std::string_view name, float value);
    void setUniform(std::string_view name, const Point& value);
    void setUniform(std::string_view name, const Color4F& value);
    void setUniform(std::string_view name, const Mat4& value);

  protected:
    ~ShaderProgram() override;

  private:
    ShaderProgram(std::string vertexSource, std::string fragmentSource);
    bool link();
    void free();

    std::string m_vertexSource;
    std::string m_fragmentSource;
    uint32_t m_program = 0;
    int m_context = 0;  // the one it was built in
    std::map<std::string, int, std::less<>> m_uniforms;
};

}  // namespace engine
