/*
 * Reads lists of images, pieces and styles into maps by id, answers lookups from them and builds
 * the shader programs. A definition for a known id is copied into the object that stands, so
 * pointers handed out earlier stay valid. Lookups of pieces and styles fall back to shared "null"
 * objects, while images and programs can come back as null pointers. Once initialize() has
 * succeeded, a listener rebuilds the programs whenever the app returns to the foreground.
 */
#include "ui/UiResMgr.h"

#include <GLES2/gl2.h>

#include "engine/base/Missing.h"
#include "engine/base/NotificationCenter.h"
#include "engine/files/FileSystem.h"
#include "engine/files/Xml.h"
#include "platform/LogUtil.h"

using engine::XmlDocument;
using engine::XmlElement;

// The drawing context was lost, and the programs with it.
class UiResMgrListener {
  public:
    // The callback captures this, so the listener must stay at one address while it is subscribed;
    // UiResMgr keeps it on the heap.
    UiResMgrListener()
        : m_observer(engine::NotificationCenter::getInstance().observe("event_come_to_foreground",
                                                                       [this] { listenBackToForeground(); })) {}

  private:
    void listenBackToForeground() { UiResMgr::getInstance()->reloadShaders(); }

    engine::NotificationCenter::Observer m_observer;
};

UiResMgr::UiResMgr()
    : m_nonePiece(std::make_unique<NonePieceInfo>()),
      m_noneStyle(std::make_unique<NoneStyle>()),
      m_noneColorStyle(std::make_unique<ColorStyle>()) {
    // The three fallbacks live outside the maps, so hasPieceInfo("null") is false although
    // findPieceInfo("null") returns an object.
    m_nonePiece->setId("null");
    m_noneStyle->setId("null");
    m_noneColorStyle->setId("null");
}

// Defined here because unique_ptr needs the full UiResMgrListener type to delete it, and the
// header only declares it.
UiResMgr::~UiResMgr() = default;

UiResMgr* UiResMgr::getInstance() {
    static auto* instance = new UiResMgr;
    return instance;
}

bool UiResMgr::initialize() {
    // Stops at the first failure. Lists read up to then stay loaded, but no listener is created.
    if (!loadImagePieceFromXml("ui/main_ui/ImagePieceList.xml") ||
        !loadBitmapStyleFromXml("ui/main_ui/BitmapStyleList.xml") ||
        !loadNineGridStyleFromXml("ui/main_ui/NineGridStyleList.xml") ||
        !loadColorStyleFromXml("ui/main_ui/ColorStyleList.xml") || !reloadShaders()) {
        return false;
    }
    m_listener = std::make_unique<UiResMgrListener>();
    return true;
}

// Images, pieces and styles stay; only the programs and the listener go.
void UiResMgr::terminate() {
    destroyShaders();
    m_listener.reset();
}

// --- Lists

namespace {

// A missing file and a text that the parser refuses end in the same log line and false. Single
// definitions that were skipped don't count as failure.
template <class Parse>
bool parseFile(const std::string& path, Parse parse) {
    const auto text = engine::FileSystem::getInstance().readText(path);
    if (text && parse(*text)) return true;
    LogUtil::getInstance()->error("can't load the list %s", path.c_str());
    return false;
}

bool hasAttributes(const XmlElement& element, std::initializer_list<const char*> names) {
    for (const char* name : names) {
        if (!element.hasAttribute(name)) return false;
    }
    return true;
}

}  // namespace

bool UiResMgr::loadImagePieceFromXml(const std::string& path) {
    // "ui/main_ui/ImagePieceList.xml" gives the folder "ui/main_ui"; a path without a slash gives
    // an empty one.
    const size_t end = path.rfind('/');
    const std::string folder = end == std::string::npos ? "" : path.substr(0, end);
    return parseFile(path, [&](const std::string& text) { return parseImagePieceFromXml(folder, text); });
}

bool UiResMgr::loadBitmapStyleFromXml(const std::string& path) {
    return parseFile(path, [this](const std::string& text) { return parseBitmapStyleFromXml(text); });
}

bool UiResMgr::loadNineGridStyleFromXml(const std::string& path) {
    return parseFile(path, [this](const std::string& text) { return parseNineGridStyleFromXml(text); });
}

bool UiResMgr::loadColorStyleFromXml(const std::string& path) {
    return parseFile(path, [this](const std::string& text) { return parseColorStyleFromXml(text); });
}

bool UiResMgr::parseImagePieceFromXml(const std::string& folder, const std::string& text) {
    const XmlDocument document(text, folder + " (pieces)");
    const XmlElement images = document.getRoot().getChild("ImageList");
    const XmlElement pieces = document.getRoot().getChild("PieceList");
    // Both sections must be present, and this is checked before anything is stored, so a refused
    // list changes nothing.
    if (!images || !pieces) return false;

    // Images come first because the pieces below look them up by id.
    for (const XmlElement& element : images.getChildren("Image")) {
        const std::string id = element.getAttribute("id");
        const std::string fileName = element.getAttribute("file_name");
        if (id.empty() || fileName.empty()) continue;
        auto image = std::make_unique<ImageInfo>(id, folder, fileName,
                                                 Size{element.getFloat("width"), element.getFloat("height")});
        // A new id creates an empty entry here, which is filled right away; find() dereferences
        // entries and relies on none staying null.
        auto& known = m_images[id];
        if (known) {
            // Pieces hold pointers to this object, so its content is replaced and not the object.
            known->copyFrom(*image);
        } else {
            known = std::move(image);
        }
    }
    for (const XmlElement& element : pieces.getChildren("Piece")) {
        const std::string id = element.getAttribute("id");
        // This also finds images from lists read earlier, so a list may cut pieces from an image
        // it doesn't define.
        ImageInfo* image = findImageInfo(element.getAttribute("image_id"));
        // A piece without a known image or without all four numbers is left out, and the rest of
        // the list goes on.
        if (id.empty() || !image || !hasAttributes(element, {"x", "y", "width", "height"})) continue;
        auto piece = std::make_unique<PieceInfo>(
            id, image,
            Rect{element.getFloat("x"), element.getFloat("y"), element.getFloat("width"), element.getFloat("height")});
        auto& known = m_pieces[id];
        if (known) {
            known->copyFrom(*piece);
        } else {
            known = std::move(piece);
        }
    }
    return true;
}

// Shared by the three style lists, which differ in style class and element name. A readable
// document without matching elements is still a success; only a missing root gives false.
template <class Style>
bool UiResMgr::parseStyles(const std::string& text, const std::string& elementName) {
    const XmlDocument document(text, elementName);
    if (!document.getRoot()) return false;
    for (const XmlElement& element : document.getRoot().getChildren(elementName)) {
        auto style = std::make_unique<Style>();
        style->setId(element.getAttribute("id"));
        const bool isReserved = style->getId().empty() || style->getId() == "null";  // what every window begins with
        // A style that can't read its element is dropped here, before it can touch one that stands
        // under the same id.
        if (!isReserved && style->fromXml(element)) addStyle(std::move(style));
    }
    return true;
}

bool UiResMgr::parseBitmapStyleFromXml(const std::string& text) {
    return parseStyles<BitmapStyle>(text, "BitmapStyle");
}

bool UiResMgr::parseNineGridStyleFromXml(const std::string& text) {
    return parseStyles<NineGridStyle>(text, "NineGridStyle");
}

bool UiResMgr::parseColorStyleFromXml(const std::string& text) { return parseStyles<ColorStyle>(text, "ColorStyle"); }

// Takes ownership. When the id is known, the new style serves only as a source for copyFrom() and
// is deleted on return.
void UiResMgr::addStyle(std::unique_ptr<IGraphicsStyle> style) {
    auto& known = m_graphicsStyles[style->getId()];
    if (known) {
        // copyFrom() refuses a style of another kind. An id thus keeps its kind for good, which
        // keeps the pointers in m_colorStyles right.
        if (!known->copyFrom(style.get())) {
            LogUtil::getInstance()->error("the style %s stays what it is: a list gives it as another kind",
                                          style->getId().c_str());
        }
        return;
    }
    known = std::move(style);
    // The second map lets findColorStyle() work without a cast. It holds a plain pointer, which
    // stays valid because styles are never removed from m_graphicsStyles.
    if (auto* color = dynamic_cast<ColorStyle*>(known.get())) m_colorStyles[color->getId()] = color;
}

// --- Finding

namespace {

// Dereferencing and taking the address again gives a plain pointer for owning and plain map values
// alike, so one template serves all these maps.
template <class Map>
auto* find(const Map& map, const std::string& id) {
    const auto found = map.find(id);
    return found == map.end() ? nullptr : &*found->second;
}

// No id and "null" are the ways to ask for nothing.
template <class Resource, class Map>
Resource* findOrNone(const Map& map, const std::string& id, Resource* none, const char* kind) {
    // The map is asked first; only a real id that isn't there is logged, while an empty one gets
    // the fallback silently.
    if (Resource* found = find(map, id)) return found;
    if (!id.empty() && id != "null") engine::logMissing(kind, id);
    return none;
}

}  // namespace

// Null for an unknown id and no log entry; the piece loader tests for it.
ImageInfo* UiResMgr::findImageInfo(const std::string& id) const { return find(m_images, id); }

PieceInfo* UiResMgr::findPieceInfo(const std::string& id) const {
    return findOrNone<PieceInfo>(m_pieces, id, m_nonePiece.get(), "piece");
}

IGraphicsStyle* UiResMgr::findGraphicsStyle(const std::string& id) const {
    return findOrNone<IGraphicsStyle>(m_graphicsStyles, id, m_noneStyle.get(), "style");
}

// Searches colour styles only: the id of a bitmap style gives the fallback and a log entry here,
// though findGraphicsStyle() finds it.
ColorStyle* UiResMgr::findColorStyle(const std::string& id) const {
    return findOrNone<ColorStyle>(m_colorStyles, id, m_noneColorStyle.get(), "colour style");
}

// --- Shaders

engine::ShaderProgram* UiResMgr::findShaderProgram(const std::string& name) const {
    const auto found = m_programs.find(name);
    return found == m_programs.end() ? nullptr : found->second.get();
}

// Both sources are read before any program is touched, so a missing file leaves an existing
// program as it was.
bool UiResMgr::createShaderProgram(const std::string& name, const std::string& vertexFile,
                                   const std::string& fragmentFile) {
    const auto vertexSource = engine::FileSystem::getInstance().readText(vertexFile);
    const auto fragmentSource = engine::FileSystem::getInstance().readText(fragmentFile);
    if (!vertexSource || !fragmentSource) return false;
    // A known program is rebuilt in place, so whoever holds a pointer to it goes on with the same
    // object.
    if (engine::ShaderProgram* known = findShaderProgram(name)) {
        if (!known->rebuild(*vertexSource, *fragmentSource)) return false;
    } else {
        auto program = engine::ShaderProgram::create(*vertexSource, *fragmentSource);
        if (!program) return false;
        m_programs[name] = program;
    }
    // glGetError() reports the oldest error not yet fetched, which may stem from an earlier call.
    // It is therefore only logged and doesn't make the function fail.
    if (const GLenum error = glGetError()) {
        LogUtil::getInstance()->error("OpenGL error 0x%04X in %s %s %d\n", error, __FILE__, __func__, __LINE__);
    }
    return true;
}

bool UiResMgr::reloadShaders() {
    // The name is also the file name: "ui_tint" reads "shaders/ui_tint.fsh". All four are required
    // and share one vertex shader; the first failure ends the loop.
    for (const char* name : {"ui_normal", "ui_advance", "ui_tint", "ui_color"}) {
        if (!createShaderProgram(name, "shaders/ui.vsh", std::string("shaders/") + name + ".fsh")) return false;
    }
    // Only packages that use it bring this one.
    createShaderProgram("mask_circel", "shaders/ui.vsh", "shaders/mask_circel.fsh");
    return true;
}

// With the map empty, a later reloadShaders() creates new program objects instead of rebuilding,
// so pointers from findShaderProgram() must be fetched again.
void UiResMgr::destroyShaders() { m_programs.clear(); }
