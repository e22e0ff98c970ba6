/*
 * Builds GL programs from two source texts and sets their uniforms. The texts stay with the
 * object, so link can build the program anew under the same pointer; create, getStock and rebuild
 * all go through it. m_context tells which context the program's number belongs to, and free
 * deletes it only there. GL writes a uniform into the program in use, so each setter selects its
 * own program first.
 */
#include "engine/graphics/ShaderProgram.h"

#include <GLES2/gl2.h>

#include <array>
#include <tuple>
#include <utility>

#include "engine/base/Log.h"
#include "engine/graphics/GLState.h"
#include "engine/graphics/MatrixStack.h"
#include "engine/graphics/View.h"

namespace engine {
namespace {

// GL fills in what an attribute's array leaves out: a position given as x and y arrives with z = 0
// and w = 1.
constexpr const char* POSITION_COLOR_VERTEX = R"(
    attribute vec4 a_position;
    attribute vec4 a_color;
    uniform mat4 u_mvpMatrix;
    varying lowp vec4 v_color;
    void main() {
        gl_Position = u_mvpMatrix * a_position;
        v_color = a_color;
    })";
constexpr const char* POSITION_COLOR_FRAGMENT = R"(
    varying lowp vec4 v_color;
    void main() { gl_FragColor = v_color; })";

constexpr const char* POSITION_TEXTURE_COLOR_VERTEX = R"(
    attribute vec4 a_position;
    attribute vec2 a_texCoord;
    attribute vec4 a_color;
    uniform mat4 u_mvpMatrix;
    varying lowp vec4 v_color;
    varying mediump vec2 v_texCoord;
    void main() {
        gl_Position = u_mvpMatrix * a_position;
        v_color = a_color;
        v_texCoord = a_texCoord;
    })";
// The second texture scales only the alpha, by its red channel. A white one has red 1 and leaves
// the picture as it is.
constexpr const char* POSITION_TEXTURE_COLOR_FRAGMENT = R"(
    uniform sampler2D u_texture;
    uniform sampler2D u_texture_alpha;
    varying lowp vec4 v_color;
    varying mediump vec2 v_texCoord;
    void main() {
        lowp vec4 color = texture2D(u_texture, v_texCoord);
        color.a *= texture2D(u_texture_alpha, v_texCoord).r;
        gl_FragColor = color * v_color;
    })";

// Returns 0 on failure, after logging the driver's message; GL never uses 0 for a shader, so link
// can test for it.
uint32_t compile(uint32_t type, const std::string& source) {
    const uint32_t shader = glCreateShader(type);
    const char* text = source.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    int compiled = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
    if (compiled) return shader;
    std::array<char, 1024> reason{};
    glGetShaderInfoLog(shader, reason.size(), nullptr, reason.data());
    logError("%s shader: %s", type == GL_VERTEX_SHADER ? "vertex" : "fragment", reason.data());
    glDeleteShader(shader);
    return 0;
}

}  // namespace

ShaderProgram::ShaderProgram(std::string vertexSource, std::string fragmentSource)
    : m_vertexSource(std::move(vertexSource)), m_fragmentSource(std::move(fragmentSource)) {}

ShaderProgram::~ShaderProgram() { free(); }

void ShaderProgram::free() {
    // Numbers mean something only in the context that gave them out. In a later one the same
    // number may belong to another program, which must not be deleted.
    if (m_program && m_context == View::getContextNumber()) {
        GLState::forgetProgram(m_program);
        glDeleteProgram(m_program);
    }
    m_program = 0;
    // Locations hold for one linking only; the next program may place its uniforms elsewhere.
    m_uniforms.clear();
}

RefPtr<ShaderProgram> ShaderProgram::create(const std::string& vertexSource, const std::string& fragmentSource) {
    RefPtr<ShaderProgram> program(new ShaderProgram(vertexSource, fragmentSource));
    return program->link() ? program : nullptr;
}

// Gives null for an unknown name. The objects are made without touching GL and with m_context 0,
// so they can be asked for before there is a context.
ShaderProgram* ShaderProgram::getStock(std::string_view name) {
    // Never freed: the context may be gone before static objects are.
    static const auto& color =
        *new RefPtr<ShaderProgram>(new ShaderProgram(POSITION_COLOR_VERTEX, POSITION_COLOR_FRAGMENT));
    static const auto& texture =
        *new RefPtr<ShaderProgram>(new ShaderProgram(POSITION_TEXTURE_COLOR_VERTEX, POSITION_TEXTURE_COLOR_FRAGMENT));
    ShaderProgram* program = name == POSITION_COLOR           ? color.get()
                             : name == POSITION_TEXTURE_COLOR ? texture.get()
                                                              : nullptr;
    // Links on the first request in each new context. link notes the context even when it fails,
    // so a failure isn't repeated with every request.
    if (program && program->m_context != View::getContextNumber()) program->link();
    return program;
}

void ShaderProgram::reloadStock() {
    for (const char* name : {POSITION_COLOR, POSITION_TEXTURE_COLOR}) getStock(name)->rebuild();
}

// True means that there is a working program, which may be the one from the old texts; the log
// then holds the reason why the new ones were refused.
bool ShaderProgram::rebuild(const std::string& vertexSource, const std::string& fragmentSource) {
    const auto before = std::pair(m_vertexSource, m_fragmentSource);
    if (!vertexSource.empty()) m_vertexSource = vertexSource;
    if (!fragmentSource.empty()) m_fragmentSource = fragmentSource;
    if (link()) return true;
    std::tie(m_vertexSource, m_fragmentSource) = before;  // what has worked is better than nothing
    return link();
}

// The old program goes first, while m_context still names the context it came from.
bool ShaderProgram::link() {
    free();
    m_context = View::getContextNumber();
    if (m_context == 0) return false;
    const uint32_t vertex = compile(GL_VERTEX_SHADER, m_vertexSource);
    const uint32_t fragment = vertex ? compile(GL_FRAGMENT_SHADER, m_fragmentSource) : 0;
    if (fragment) {
        m_program = glCreateProgram();
        glAttachShader(m_program, vertex);
        glAttachShader(m_program, fragment);
        // Locations take effect at linking, so they must be bound before it. Names that a shader
        // doesn't use, such as a_texCoord in the plain color program, do no harm.
        glBindAttribLocation(m_program, GLState::POSITION, "a_position");
        glBindAttribLocation(m_program, GLState::COLOR, "a_color");
        glBindAttribLocation(m_program, GLState::TEX_COORD, "a_texCoord");
        glLinkProgram(m_program);
    }
    // An attached shader is only marked here and goes away with its program. Deleting 0 does
    // nothing.
    glDeleteShader(vertex);
    glDeleteShader(fragment);
    if (!m_program) return false;
    int linked = 0;
    glGetProgramiv(m_program, GL_LINK_STATUS, &linked);
    if (!linked) {
        std::array<char, 1024> reason{};
        glGetProgramInfoLog(m_program, reason.size(), nullptr, reason.data());
        logError("shader program: %s", reason.data());
        free();
        return false;
    }
    // Uniform values belong to the program and start at 0 after each linking, so the texture units
    // are set here once. The 4 must match ALPHA_UNIT in Texture.cpp. A program without these
    // uniforms gets location -1, which GL ignores.
    GLState::useProgram(m_program);
    glUniform1i(getUniform("u_texture"), 0);
    glUniform1i(getUniform("u_texture_alpha"), 4);
    return true;
}

// The matrix is copied at this moment: whoever changes MatrixStack afterwards has to call this
// again before drawing.
void ShaderProgram::use() {
    GLState::useProgram(m_program);
    setUniform("u_mvpMatrix", MatrixStack::getModelViewProjection());
}

// Also remembers -1, so an absent name is asked of the driver only once per linking.
int ShaderProgram::getUniform(std::string_view name) {
    const auto found = m_uniforms.find(name);
    if (found != m_uniforms.end()) return found->second;
    // GL wants a terminated string, which a string_view doesn't promise.
    const std::string key(name);
    const int location = m_program ? glGetUniformLocation(m_program, key.c_str()) : -1;
    m_uniforms.emplace(key, location);
    return location;
}

void ShaderProgram::setUniform(std::string_view name, float value) {
    GLState::useProgram(m_program);
    glUniform1f(getUniform(name), value);
}

void ShaderProgram::setUniform(std::string_view name, const Point& value) {
    GLState::useProgram(m_program);
    glUniform2f(getUniform(name), value.x, value.y);
}

void ShaderProgram::setUniform(std::string_view name, const Color4F& value) {
    GLState::useProgram(m_program);
    glUniform4f(getUniform(name), value.r, value.g, value.b, value.a);
}

void ShaderProgram::setUniform(std::string_view name, const Mat4& value) {
    GLState::useProgram(m_program);
    // ES 2.0 accepts no transposing, so the values must lie column by column, as MatrixStack
    // writes them.
    glUniformMatrix4fv(getUniform(name), 1, GL_FALSE, value.m);
}

}  // namespace engine
