#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/base/Ref.h"
#include "engine/base/Types.h"
#include "engine/graphics/Image.h"

namespace engine {

// A picture in the context's memory. Sizes are those of the source picture, also when the game loads it at half size.
class Texture : public Ref {
  public:
    static RefPtr<Texture> create(const Image& image);
    // Knows how to make its picture again after the context was lost.
    static RefPtr<Texture> create(std::function<Image()> source, const Size& size);

    const Size& getSize() const { return m_size; }
    uint32_t getName() const;
    const std::string& getPath() const { return m_path; }  // empty unless it came from a file

    // Color on unit 0 and, on unit 4, the picture's own alpha texture or the shared white one.
    void bind() const;

  protected:
    ~Texture() override;

  private:
    friend class TextureCache;
    Texture();
    void upload(const Image& image) const;
    void reload() const;
    void free() const;

    // In the context's memory; made again when that is another one.
    mutable uint32_t m_name = 0;
    mutable int m_context = 0;
    RefPtr<Texture> m_alpha;
    Size m_size;
    std::string m_path;
    std::function<Image()> m_source;
};

}  // namespace engine
