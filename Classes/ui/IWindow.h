#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <source_location>
#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Types.h"
#include "engine/scene/Node.h"
#include "events/IEventDispatcher.h"
#include "events/UiEvents.h"
#include "platform/IUiInterface.h"

class IGraphicsStyle;

// A node of the window tree, in design units with the origin at the top left and y downwards. Its position is its top
// left corner in its parent's content.
class IWindow : public IEventDispatcher {
  public:
    enum WINDOW_STATE : uint32_t {
        WINDOW_STATE_TOUCHED = 1,
        WINDOW_STATE_VISIBLE = 2,
        WINDOW_STATE_ENABLE = 4,
        WINDOW_STATE_VIRTUAL = 8,          // never hit by touches
        WINDOW_STATE_FETCH_XML = 16,       // wants its layout element
        WINDOW_STATE_TOUCH_CHILDREN = 32,  // children get touches while it is disabled
        WINDOW_STATE_FOCUSED = 64,
        WINDOW_STATE_DEFAULT = WINDOW_STATE_VISIBLE | WINDOW_STATE_ENABLE,
    };
    // How an engine node is attached.
    enum NODE_LAYER : uint32_t {
        NODE_LAYER_FLAG_BACK = 1,          // drawn before the window's content
        NODE_LAYER_FLAG_FRONT = 2,         // drawn after its content and children
        NODE_LAYER_UPDATE_POSITION = 4,    // kept at the window's centre
        NODE_LAYER_NO_RESET_POSITION = 8,  // not placed when it is attached
        NODE_LAYER_LISTEN_UPDATE = 16,     // updated every frame
        NODE_LAYER_ZERO_DT = 32,           // with a time of 0
    };
    // How a window and its children are drawn.
    enum RENDER_STATE { RENDER_NORMAL = 0, RENDER_TOUCHED = 1, RENDER_DISABLED = 3 };

    using NODE_REMOVE_CALLBACK = std::function<void(engine::Node* node, IWindow* window)>;
    struct NODE_INFO_tag {
        engine::RefPtr<engine::Node> node;
        NODE_REMOVE_CALLBACK removeCallback;
        Point offset;
        uint32_t flags = 0;
        uint32_t tag = 0;
    };
    struct CLIP_INFO_tag {
        bool enabled = false;
        Rect rect;  // on the screen
    };

    explicit IWindow(IWindow* parent = nullptr);
    ~IWindow() override;

    virtual void setSize(float width, float height);
    void setSize(const Size& size) { setSize(size.width, size.height); }
    virtual bool setBgStyle(const std::string& styleId);
    virtual bool addChild(IWindow* window, uint32_t index = UINT32_MAX);  // owned from now on
    virtual bool swapChidren(IWindow* first, IWindow* second);
    virtual bool removeChild(IWindow* window, bool destroy);
    virtual bool removeAllChildren(bool destroy);
    virtual IWindow* getChild(uint32_t index) const;
    virtual bool setVisible(bool visible);
    virtual bool setWindowState(uint32_t bits, bool on);
    // The window's own layout element, for classes with WINDOW_STATE_FETCH_XML.
    virtual void fetchXmlData(const std::string& text) {}
    // The window and all its children have been read from a layout.
    virtual bool postAttachedFromXml() { return true; }
    virtual void onSizeChagnge() {}
    virtual void getScreenClipInfo(CLIP_INFO_tag& info) const;
    virtual void preRender(const Point& origin, int state);
    virtual void render(const Point& origin, int state);
    virtual void postRender(const Point& origin, int state);
    virtual bool onKeyPressed(int key) { return false; }
    virtual void onChar(const std::string& text) {}
    // Whether the children may have the touch.
    virtual bool onPreTouchBegin(const Point& point) { return true; }
    virtual bool onPreTouchMove(const Point& point) { return true; }
    virtual bool onPreTouchEnd(const Point& point) { return true; }
    virtual bool onPreTouchCancelled(const Point& point) { return true; }
    virtual void onTouchBegin(const Point& point) {}
    virtual void onTouchMove(const Point& point) {}
    virtual void onTouchEnd(const Point& point) {}
    virtual void onTouchCancelled(const Point& point) {}
    // On the touched window and everybody above it, each with the point in its own coordinates.
    virtual void onPostTouchBegin(const Point& point, IWindow* touched) {}
    virtual void onPostTouchMove(const Point& point, IWindow* touched) {}
    virtual void onPostTouchEnd(const Point& point, IWindow* touched) {}
    virtual void onPostTouchCancelled(const Point& point, IWindow* touched) {}

    void setId(const std::string& id) { m_id = id; }
    const std::string& getId() const { return m_id; }
    IWindow* getParent() const { return m_parent; }
    int getChildIndex(const IWindow* window) const;  // −1 when it is none
    bool findChild(const IWindow* window) const { return getChildIndex(window) >= 0; }
    // Direct children only. With assertExists a missing one shows the assert box.
    IWindow* findChildById(const std::string& id, bool assertExists = false) const;
    // A child of a child by its way there: "m_PanelContent/m_LbErrorId". Null when there is none.
    IWindow* findByPath(const std::string& path) const;
    uint32_t getNumChildren() const { return static_cast<uint32_t>(m_children.size()); }
    // For postAttachedFromXml(): takes the child with that id into a member, as in bind(m_BtnClose, "m_BtnClose"), or a
    // child's child, as in bind(m_LblName, "m_PanelPlayer/m_LblName"). When the layout has none, or one of another
    // class, the assert box names the caller's line, and a blank, hidden window is made in its place.
    template <class Window>
    bool bind(Window*& member, const std::string& path,
              const std::source_location& caller = std::source_location::current()) {
        member = dynamic_cast<Window*>(findByPath(path));
        if (member) return true;
        showAssertError(caller.file_name(), caller.function_name(), static_cast<int>(caller.line()));
        if constexpr (std::is_constructible_v<Window, IWindow*>) {
            member = new Window(this);
        } else if constexpr (std::is_default_constructible_v<Window>) {
            addChild(member = new Window);
        } else {
            return false;
        }
        member->setVisible(false);
        member->postAttachedFromXml();
        return false;
    }

    bool checkWindowState(uint32_t bits) const { return (m_state & bits) == bits; }
    bool setEnable(bool enable) { return setWindowState(WINDOW_STATE_ENABLE, enable); }
    bool isVisible() const { return checkWindowState(WINDOW_STATE_VISIBLE); }
    bool isEnable() const { return checkWindowState(WINDOW_STATE_ENABLE); }

    void setPosition(const Point& position) { m_position = position; }
    void setPosition(float x, float y) { m_position = {x, y}; }
    const Point& getPosition() const { return m_position; }
    void setScrollPosition(float x, float y);
    void setScrollPosition(const Point& position) { setScrollPosition(position.x, position.y); }
    const Point& getScrollPosition() const { return m_scrollPosition; }
    void setOffsetPosition(const Point& offset) { m_offsetPosition = offset; }
    const Size& getSize() const { return m_size; }
    void setAchorPoint(const Point& anchor) { m_anchorPoint = anchor; }
    const Point& getAchorPoint() const { return m_anchorPoint; }
    void setScale(float x, float y) { m_scale = {x, y}; }
    void setScale(const Point& scale) { m_scale = scale; }
    void setScale(float scale) { m_scale = {scale, scale}; }
    const Point& getScale() const { return m_scale; }
    void setRotation(float radians) { m_rotation = radians; }  // counter-clockwise on the screen
    float getRotation() const { return m_rotation; }
    void setTransformMatrix(const Mat4* matrix);
    void setColorTransform(const Mat4* matrix);
    bool setTintColor(const Color4F& color);
    const Color4F& getTintColor() const { return m_tintColor; }
    bool setAlpha(float alpha) { return setTintColor({alpha, alpha, alpha, alpha}); }
    float getAlpha() const { return m_tintColor.a; }
    void setBlendFun(const BlendFunc& blend) { m_blendFunction = blend; }
    const BlendFunc& getBlendFun() const { return m_blendFunction; }
    void setClipRect(const Rect* rect);  // in the window's own coordinates; null for none
    const Rect* getClipRect() const { return m_clipRect ? &*m_clipRect : nullptr; }
    bool setBgStyle(IGraphicsStyle* style);
    IGraphicsStyle* getBgStyle() const { return m_bgStyle; }
    void setCustomData(int data) { m_customData = data; }
    int getCustomData() const { return m_customData; }
    void setCustomDataPtr(void* data) { m_customDataPtr = data; }
    void* getCustomDataPtr() const { return m_customDataPtr; }

    Point getScreenPosition() const;
    Point getScreenPositionCenter() const;
    bool isOnMe(const Point& point) const;  // a point in the parent's content
    IWindow* findWindowUnderPoint(const Point& point);
    IWindow* findChildUnderPoint(const Point& point);

    // Engine nodes that live with the window: NODE_LAYER bits, a tag to remove groups by, and an offset with y up.
    bool addNode(engine::Node* node, uint32_t flags, uint32_t tag = 0, const Point& offset = {});
    bool removeNode(engine::Node* node);
    void removeAllNodes();
    void removeAllNodesWithTag(uint32_t tag);
    bool findNode(const engine::Node* node) const;
    bool setNodeTag(engine::Node* node, uint32_t tag);
    bool setNodeRemoveCb(engine::Node* node, NODE_REMOVE_CALLBACK callback);

    // On this window, then on each one above it.
    void dispatchBubblingEvent(IEvent& event);

    void systemRender(const Point& origin, int state);
    void systemTouchBegin(const Point& point);
    void systemTouchMove(const Point& point);
    void systemTouchEnd(const Point& point);
    void systemTouchCancelled(const Point& point);
    void abandonTouch(const Point& point);  // a cancel for this window alone, in whatever state it is
    bool systemKeyPressed(int key);
    void systemChar(const std::string& text);

  protected:
    virtual void onChildRemoved() {}  // it has been taken out, moved elsewhere or destroyed
    // onClick(m_BtnClose, &PanelShop::close), with a method that takes the ButtonEvent or nothing. A button that is
    // null is passed over.
    template <class Owner, class... Event>
    void onClick(IWindow* button, void (Owner::*method)(Event&...)) {
        if (button) button->registerEvent(ButtonEvent::BUTTON_CLICKED, static_cast<Owner*>(this), method);
    }

  private:
    struct TouchPhase;
    void routeTouch(const TouchPhase& phase, const Point& point);
    void placeNode(NODE_INFO_tag& info, const Point& center);
    void renderNodes(const Point& origin, uint32_t layer);
    void onUpdate(SystemEvent& event);

    IGraphicsStyle* m_bgStyle;
    Point m_position;
    Point m_scrollPosition;
    Point m_offsetPosition;
    Size m_size;
    std::vector<IWindow*> m_children;
    std::string m_id;
    IWindow* m_parent = nullptr;
    uint32_t m_state = WINDOW_STATE_DEFAULT;
    std::vector<NODE_INFO_tag> m_nodes;
    int m_customData = 0;
    void* m_customDataPtr = nullptr;
    std::unique_ptr<Mat4> m_transformMatrix;
    std::unique_ptr<Mat4> m_colorTransform;
    Point m_anchorPoint{0.5f, 0.5f};
    Point m_scale{1, 1};
    float m_rotation = 0;
    Color4F m_tintColor;
    BlendFunc m_blendFunction;
    std::optional<Rect> m_clipRect;
};

// The plain container, and the base of most of the game's panels.
class Panel : public IWindow {
  public:
    using IWindow::IWindow;
};
