#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/graphics/ShaderProgram.h"
#include "events/IEventDispatcher.h"
#include "events/UiEvents.h"
#include "ui/BitmapStyle.h"
#include "ui/ColorStyle.h"
#include "ui/ImageInfo.h"
#include "ui/NineGridStyle.h"
#include "ui/PieceInfo.h"

class UiResMgrListener;

// Everything that windows draw, by id, and the shaders they draw it with. A list that defines an id again changes what
// stands: windows that hold it show the new look. Nothing of it ever goes away.
class UiResMgr : public IEventDispatcher {
  public:
    static UiResMgr* getInstance();

    bool initialize();
    void terminate();

    // False when the file is missing or is no list. Definitions that can't be used are left out.
    bool loadImagePieceFromXml(const std::string& path);
    bool loadBitmapStyleFromXml(const std::string& path);
    bool loadNineGridStyleFromXml(const std::string& path);
    bool loadColorStyleFromXml(const std::string& path);
    // The same from a text; the folder is where the images lie.
    bool parseImagePieceFromXml(const std::string& folder, const std::string& text);
    bool parseBitmapStyleFromXml(const std::string& text);
    bool parseNineGridStyleFromXml(const std::string& text);
    bool parseColorStyleFromXml(const std::string& text);

    ImageInfo* findImageInfo(const std::string& id) const;  // or null
    // Never null: what was never defined is the shared empty one with the id "null", and an error in the log.
    PieceInfo* findPieceInfo(const std::string& id) const;
    bool hasPieceInfo(const std::string& id) const { return m_pieces.count(id) > 0; }
    IGraphicsStyle* findGraphicsStyle(const std::string& id) const;
    bool hasGraphicsStyle(const std::string& id) const { return m_graphicsStyles.count(id) > 0; }
    ColorStyle* findColorStyle(const std::string& id) const;

    engine::ShaderProgram* findShaderProgram(const std::string& name) const;  // or null
    bool createShaderProgram(const std::string& name, const std::string& vertexFile, const std::string& fragmentFile);
    bool reloadShaders();
    void destroyShaders();

    // Calls the method once per image, in the order of their ids.
    template <class Listener, class Owner>
    bool enumlateImageInfo(Listener* listener, void (Owner::*method)(UiResMgrEvent&)) {
        if (!listener || !method) return false;
        for (auto& [id, image] : m_images) {
            UiResMgrEvent event(UiResMgrEvent::ENUM_IMAGE_INFO, image.get());
            (listener->*method)(event);
        }
        return true;
    }

  private:
    UiResMgr();
    ~UiResMgr() override;
    template <class Style>
    bool parseStyles(const std::string& text, const std::string& elementName);
    void addStyle(std::unique_ptr<IGraphicsStyle> style);

    template <class Value>
    using ById = std::map<std::string, Value>;
    ById<std::unique_ptr<ImageInfo>> m_images;
    ById<std::unique_ptr<PieceInfo>> m_pieces;
    ById<std::unique_ptr<IGraphicsStyle>> m_graphicsStyles;
    ById<ColorStyle*> m_colorStyles;  // owned by the graphics styles, whose names they share
    ById<engine::RefPtr<engine::ShaderProgram>> m_programs;
    std::unique_ptr<PieceInfo> m_nonePiece;
    std::unique_ptr<IGraphicsStyle> m_noneStyle;
    std::unique_ptr<ColorStyle> m_noneColorStyle;
    std::unique_ptr<UiResMgrListener> m_listener;
};
