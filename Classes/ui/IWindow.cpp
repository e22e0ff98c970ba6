/*
 * Keeps a tree of windows, in which a parent owns its children through plain pointers, and draws
 * it from the top down. systemRender() hands the origin of its content and the state on to the
 * children, while getScreenPosition() climbs the parents to find a place without drawing. Engine
 * nodes hang on a window with flags that tell when they are drawn, placed and updated. Callbacks
 * and deletions may change the tree or the node list, so entries are taken out before foreign code
 * runs.
 */
#include "ui/IWindow.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/MatrixStack.h"
#include "platform/IUiInterface.h"
#include "ui/CoordinateUtil.h"
#include "ui/UiRenderer.h"
#include "ui/UiResMgr.h"
#include "ui/UiSystem.h"

using engine::MatrixStack;
using engine::Node;
using engine::RefPtr;

// Starts with the "null" style, and setBgStyle() refuses a null pointer, so render() uses
// m_bgStyle without a check. The parent's addChild() meets a plain IWindow here, as the derived
// class is not constructed yet.
IWindow::IWindow(IWindow* parent) : m_bgStyle(UiResMgr::getInstance()->findGraphicsStyle("null")) {
    if (parent) parent->addChild(this);
}

IWindow::~IWindow() {
    endLife();
    // The parent only lets go, as the delete is already under way. Naming IWindow:: passes over an
    // override of removeChild(), but the parent's onChildRemoved() still runs.
    if (m_parent) m_parent->IWindow::removeChild(this, false);
    dispatchEvent(WindowEvent(WindowEvent::WINDOW_DESTROYED));
    // A child may take others with it.
    while (!m_children.empty()) {
        // The child is out of the list and without a parent before its delete, so its destructor
        // does not call back into this window. A sibling that dies with it takes itself out of the
        // list, which is why the loop starts from the front each time.
        IWindow* child = m_children.front();
        m_children.erase(m_children.begin());
        child->m_parent = nullptr;
        delete child;
    }
    removeAllNodes();
}

// --- The tree

bool IWindow::addChild(IWindow* window, uint32_t index) {
    if (!window || window == this || findChild(window)) return false;
    // A window can't go into its own descendant: that would close a ring, and the loops that climb
    // m_parent would never end.
    for (const IWindow* above = m_parent; above; above = above->m_parent) {
        if (above == window) return false;
    }
    if (window->m_parent) window->m_parent->removeChild(window, false);
    // Counted after the old parent has let go. With 3 children, index 1 puts the window second,
    // and the default UINT32_MAX is cut to 3, the end.
    const auto place = m_children.begin() + std::min<size_t>(index, m_children.size());
    m_children.insert(place, window);
    window->m_parent = this;
    return true;
}

// Changes which of the two is drawn on top, since later children are drawn over earlier ones.
bool IWindow::swapChidren(IWindow* first, IWindow* second) {
    const int firstIndex = getChildIndex(first);
    const int secondIndex = getChildIndex(second);
    if (firstIndex < 0 || secondIndex < 0) return false;
    std::swap(m_children[firstIndex], m_children[secondIndex]);
    return true;
}

bool IWindow::removeChild(IWindow* window, bool destroy) {
    const auto child = std::find(m_children.begin(), m_children.end(), window);
    if (child == m_children.end()) return false;
    m_children.erase(child);
    window->m_parent = nullptr;
    // The list and m_parent are already up to date here, so an override such as ModalScreen's can
    // count the children that are left. The delete comes last and finds no parent to leave.
    onChildRemoved();
    if (destroy) delete window;
    return true;
}

bool IWindow::removeAllChildren(bool destroy) {
    if (m_children.empty()) return false;
    const LivePtr<IWindow> self(this);  // a child may take it along
    while (self && !m_children.empty()) IWindow::removeChild(m_children.front(), destroy);
    return true;
}

IWindow* IWindow::getChild(uint32_t index) const { return index < m_children.size() ? m_children[index] : nullptr; }

int IWindow::getChildIndex(const IWindow* window) const {
    const auto child = std::find(m_children.begin(), m_children.end(), window);
    return child == m_children.end() ? -1 : static_cast<int>(child - m_children.begin());
}

IWindow* IWindow::findChildById(const std::string& id, bool assertExists) const {
    for (IWindow* child : m_children) {
        if (child->m_id == id) return child;
    }
    if (assertExists) ASSERT_ERROR();
    return nullptr;
}

// "m_PanelContent/m_LbErrorId" has its slash at 14: the first 14 characters name the child, which
// then looks for the rest itself. Among children with the same id only the first is followed.
IWindow* IWindow::findByPath(const std::string& path) const {
    const size_t slash = path.find('/');
    IWindow* child = findChildById(path.substr(0, slash));
    return !child || slash == std::string::npos ? child : child->findByPath(path.substr(slash + 1));
}

// --- State and place

bool IWindow::setWindowState(uint32_t bits, bool on) {
    const uint32_t state = on ? m_state | bits : m_state & ~bits;
    // True only when a bit really changed: from the default 6, switching off VISIBLE (2) gives 4
    // and true, and doing it again gives false.
    return std::exchange(m_state, state) != state;
}

bool IWindow::setVisible(bool visible) { return setWindowState(WINDOW_STATE_VISIBLE, visible); }

void IWindow::setSize(float width, float height) {
    m_size = {width, height};
    onSizeChagnge();
}

// The position is not limited to any range, and the event goes out even when it stays the same.
void IWindow::setScrollPosition(float x, float y) {
    m_scrollPosition = {x, y};
    dispatchEvent(ScrollEvent(ScrollEvent::SCROLL_CHANGE));
}

// Keeps a copy, so the caller's matrix may go away afterwards; null removes the transform.
void IWindow::setTransformMatrix(const Mat4* matrix) {
    m_transformMatrix = matrix ? std::make_unique<Mat4>(*matrix) : nullptr;
}

void IWindow::setColorTransform(const Mat4* matrix) {
    m_colorTransform = matrix ? std::make_unique<Mat4>(*matrix) : nullptr;
}

bool IWindow::setTintColor(const Color4F& color) {
    if (m_tintColor == color) return false;
    m_tintColor = color;
    return true;
}

void IWindow::setClipRect(const Rect* rect) { m_clipRect = rect ? std::optional(*rect) : std::nullopt; }

bool IWindow::setBgStyle(const std::string& styleId) {
    return setBgStyle(UiResMgr::getInstance()->findGraphicsStyle(styleId));
}

bool IWindow::setBgStyle(IGraphicsStyle* style) {
    if (!style || style == m_bgStyle) return false;
    m_bgStyle = style;
    return true;
}

// A window at x 10 in a parent at 100 that is scrolled by 30 stands at 80. Its own scroll moves
// just its content and is left out; offsets, scales and rotations are not counted.
Point IWindow::getScreenPosition() const {
    Point position = m_position;
    for (const IWindow* above = m_parent; above; above = above->m_parent) {
        position += above->m_position - above->m_scrollPosition;
    }
    return position;
}

Point IWindow::getScreenPositionCenter() const {
    return getScreenPosition() + Point{m_size.width / 2, m_size.height / 2};
}

void IWindow::getScreenClipInfo(CLIP_INFO_tag& info) const {
    info.enabled = m_clipRect.has_value();
    if (!info.enabled) return;
    const Point corner = getScreenPosition() + Point{m_clipRect->x, m_clipRect->y};
    info.rect = {corner.x, corner.y, m_clipRect->width, m_clipRect->height};
}

// --- Engine nodes

bool IWindow::addNode(Node* node, uint32_t flags, uint32_t tag, const Point& offset) {
    if (!node || findNode(node)) return false;
    m_nodes.push_back({node, nullptr, offset, flags, tag});
    if (!(flags & NODE_LAYER_NO_RESET_POSITION)) placeNode(m_nodes.back(), getScreenPositionCenter());
    // The window joins the frame event for nodes that want updates; onUpdate() leaves it again
    // when none is left.
    if (flags & NODE_LAYER_LISTEN_UPDATE) {
        UiSystem::getInstance()->registerEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &IWindow::onUpdate);
    }
    return true;
}

bool IWindow::removeNode(Node* node) {
    const auto found =
        std::find_if(m_nodes.begin(), m_nodes.end(), [&](const auto& info) { return info.node == node; });
    if (found == m_nodes.end()) return false;
    // Out of the list first: the callback may remove it too.
    const NODE_INFO_tag info = std::move(*found);
    m_nodes.erase(found);
    // The local copy holds a reference, so the node outlives its callback even if the list had the
    // last one.
    if (info.removeCallback) info.removeCallback(node, this);
    return true;
}

void IWindow::removeAllNodes() {
    // The list is empty before the first callback, so a node that a callback attaches goes into
    // the new list and stays.
    for (const auto& info : std::exchange(m_nodes, {})) {
        if (info.removeCallback) info.removeCallback(info.node.get(), this);
    }
}

void IWindow::removeAllNodesWithTag(uint32_t tag) {
    // Collected first, because removeNode() and its callbacks change m_nodes. A node that a
    // callback has already removed is simply not found again.
    std::vector<RefPtr<Node>> nodes;
    for (const auto& info : m_nodes) {
        if (info.tag == tag) nodes.push_back(info.node);
    }
    for (const auto& node : nodes) removeNode(node.get());
}

bool IWindow::findNode(const Node* node) const {
    return std::any_of(m_nodes.begin(), m_nodes.end(), [&](const auto& info) { return info.node == node; });
}

bool IWindow::setNodeTag(Node* node, uint32_t tag) {
    for (auto& info : m_nodes) {
        if (info.node == node) {
            info.tag = tag;
            return true;
        }
    }
    return false;
}

bool IWindow::setNodeRemoveCb(Node* node, NODE_REMOVE_CALLBACK callback) {
    for (auto& info : m_nodes) {
        if (info.node == node) {
            info.removeCallback = std::move(callback);
            return true;
        }
    }
    return false;
}

void IWindow::placeNode(NODE_INFO_tag& info, const Point& center) {
    // The offset is added after y is turned over, so it points up: with a design height of 640, a
    // centre at y 100 and an offset of 20 give 560.
    info.node->setPosition(CoordinateUtil::uiPosition2ScenePosition(center) + info.offset);
}

void IWindow::onUpdate(SystemEvent& event) {
    // An update may detach any node, and destroy this window. The list is kept between frames, for its memory; updates
    // inside updates use its end.
    static std::vector<RefPtr<Node>> updating;
    // Each call works on its own stretch of the list: if an outer update holds entries 0 to 2, one
    // inside it starts at 3 and cuts the list back to 3.
    const size_t first = updating.size();
    bool anyToUpdate = false;
    for (auto& info : m_nodes) {
        if (info.flags & NODE_LAYER_UPDATE_POSITION) placeNode(info, getScreenPositionCenter());
        anyToUpdate |= (info.flags & NODE_LAYER_LISTEN_UPDATE) != 0;
        updating.push_back(info.node);
    }
    const LivePtr<IWindow> self(this);
    const size_t last = updating.size();
    for (size_t i = first; i < last && self; ++i) {
        const Node* node = updating[i].get();
        // Looked up again for each node, since an earlier update may have detached it or moved the
        // entries of m_nodes.
        const auto info =
            std::find_if(m_nodes.begin(), m_nodes.end(), [&](const auto& candidate) { return candidate.node == node; });
        if (info == m_nodes.end() || !(info->flags & NODE_LAYER_LISTEN_UPDATE)) continue;
        updating[i]->update(info->flags & NODE_LAYER_ZERO_DT ? 0 : event.value);
    }
    updating.resize(first);
    if (self && !anyToUpdate) {
        UiSystem::getInstance()->unregisterEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &IWindow::onUpdate);
    }
}

// --- Drawing

namespace {

// Scale, rotation and the free matrix turn around the window's anchor.
void pushTransform(const Point& pivot, const Point& scale, float rotation, const Mat4* matrix) {
    // What was gathered so far must be drawn with the old matrix, before the new one applies.
    UiRenderer::getInstance()->flush();
    MatrixStack::push();
    MatrixStack::translate(pivot.x, pivot.y);
    MatrixStack::scale(scale.x, scale.y);
    if (rotation != 0) {
        const float cosine = std::cos(rotation);
        const float sine = std::sin(rotation);
        MatrixStack::multiply(Affine{cosine, sine, -sine, cosine, 0, 0});
    }
    if (matrix) MatrixStack::multiply(*matrix);
    // Acts on a point first: with the pivot at 100 and a scale of 2, x 110 becomes 10, then 20,
    // then 120, while the pivot itself stays put.
    MatrixStack::translate(-pivot.x, -pivot.y);
}

void popTransform() {
    UiRenderer::getInstance()->flush();
    MatrixStack::pop();
}

}  // namespace

void IWindow::systemRender(const Point& origin, int state) {
    // Leaves out the children and nodes as well.
    if (!isVisible() || m_tintColor.a <= 0) return;
    auto* renderer = UiRenderer::getInstance();
    auto* system = UiSystem::getInstance();

    const bool transformed = m_rotation != 0 || m_scale != Point{1, 1} || m_transformMatrix;
    if (transformed) {
        const Point anchor{m_size.width * m_anchorPoint.x, m_size.height * m_anchorPoint.y};
        pushTransform(CoordinateUtil::uiPosition2ScenePosition(origin + m_position + anchor), m_scale, m_rotation,
                      m_transformMatrix.get());
    }
    CLIP_INFO_tag clip;
    getScreenClipInfo(clip);
    const bool clipped = system->pushClipInfo(clip);

    // Disabled passes down to all descendants, whereas touched does not: a child shows it by its
    // own flag.
    if (!isEnable() || state == RENDER_DISABLED) {
        state = RENDER_DISABLED;
    } else {
        state = checkWindowState(WINDOW_STATE_TOUCHED) ? RENDER_TOUCHED : RENDER_NORMAL;
    }
    preRender(origin, state);
    const bool tinted = m_tintColor != UiRenderer::DEFAULT_COLOR;
    if (tinted) renderer->setTintColor(m_tintColor);
    std::optional<Mat4> outerTransform;
    // Copied by value, as the renderer's transform is replaced here and by the children. A window
    // without its own sets null, so it does not inherit its parent's.
    if (renderer->getColorTransform()) outerTransform = *renderer->getColorTransform();
    renderer->setColorTransform(m_colorTransform.get());

    render(origin, state);
    // With origin 0, position 50 and scroll 20 the content starts at 30, and a child at 10 appears
    // at 40.
    const Point content = origin + m_position + m_offsetPosition - m_scrollPosition;
    for (IWindow* child : m_children) {
        // A child outside the screen is skipped with everything in it. Drawing must not add or
        // remove children of this window, as the loop walks the list itself.
        if (CoordinateUtil::isInScreen(content + child->m_position, child->m_size)) child->systemRender(content, state);
    }
    postRender(origin, state);

    renderer->setColorTransform(outerTransform ? &*outerTransform : nullptr);
    if (tinted) renderer->setTintColor(UiRenderer::DEFAULT_COLOR);
    if (clipped) system->popClipInfo();
    if (transformed) popTransform();
}

void IWindow::renderNodes(const Point& origin, uint32_t layer) {
    for (auto& info : m_nodes) {
        if (info.flags & NODE_LAYER_UPDATE_POSITION) {
            const Point half{m_size.width / 2, m_size.height / 2};
            // Replaces the place set by onUpdate(): here the centre also follows the window's
            // offset and scroll.
            placeNode(info, origin + m_position + m_offsetPosition - m_scrollPosition + half);
        }
        if (info.flags & layer) {
            // Keeps the order: what was drawn before the node must lie under it.
            UiRenderer::getInstance()->flush();
            info.node->visit();
        }
    }
    // Runs even without nodes, and so gives the window its blend function before render(). An
    // override of preRender() has to call the base to keep that.
    UiRenderer::getInstance()->setBlenFun(m_blendFunction);
}

void IWindow::preRender(const Point& origin, int state) { renderNodes(origin, NODE_LAYER_FLAG_BACK); }

// The background stays at the window's position; offset and scroll move just the content.
void IWindow::render(const Point& origin, int state) { m_bgStyle->render(origin + m_position, m_size, state); }

void IWindow::postRender(const Point& origin, int state) { renderNodes(origin, NODE_LAYER_FLAG_FRONT); }
