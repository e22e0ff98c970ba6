/*
 * Checks what a script asks of windows and controls, then passes it on to them, to the layout
 * parser or to CoordinateUtil. Possessions is the shared record: it says which windows are the
 * script's own and whether there is room, and it takes up a window before that window changes
 * parents. Those checks come before the change, so a refused move leaves the windows where they
 * were. Custom values live apart from this, in a Lua table.
 */
#include "script/WindowCalls.h"

#include "script/BoundClasses.h"
#include "script/Possessions.h"
#include "ui/controls/EditBox.h"
#include "ui/controls/Picture.h"
#include "ui/controls/TabBar.h"
#include "ui/CoordinateUtil.h"
#include "ui/UiParser.h"

namespace script {
namespace {

// A text becomes a picture as large as these make it.
constexpr float LARGEST_WINDOW = 4096;
constexpr float LARGEST_FONT = 256;
// 262,144 bytes.
constexpr size_t LONGEST_LAYOUT = 256 << 10;
constexpr int MOST_TABS = 32;

// Only its address matters: as light userdata it is a registry key that no other object can share.
// The value is never read.
char customValues;  // in the registry

// A NaN fails both comparisons and is refused with the sizes outside 1 to 256.
float requireFontSize(float size) {
    require(size >= 1 && size <= LARGEST_FONT, "font size out of range");
    return size;
}

// Both ways of attaching a layout call this before the parser, so a window that fails one of the
// checks gets nothing of the layout.
void requireRoomForLayout(const IWindow& window) {
    require(Possessions::get().isOwn(window) && isPlainContainer(window), "the window can't take a layout");
    Possessions::get().requireRoomIn(window);
    Possessions::get().requireFewWindows();
}

// And the window's own userdata above it, which is their key.
void pushCustomValues(lua_State* state) {
    lua_pushlightuserdata(state, &customValues);
    lua_rawget(state, LUA_REGISTRYINDEX);
    if (lua_isnil(state, -1)) {
        // On first use the table is made and stored in the registry. lua_rawset pops the key and
        // the copy, which leaves the table on top of the nil found before. The nil stays beneath,
        // so callers must index from the top.
        lua_newtable(state);
        lua_pushlightuserdata(state, &customValues);
        lua_pushvalue(state, -2);
        lua_rawset(state, LUA_REGISTRYINDEX);
    }
    // Index 1 is the window whose method was called. With it pushed, the table is at -2, and at -3
    // once a value follows.
    lua_pushvalue(state, 1);
}

}  // namespace

IEventDispatcher* getSender(IEvent* event) { return Possessions::get().getSender(*event); }

void listen(IEventDispatcher* sender, const std::string& eventId, ScriptFunction function) {
    Possessions::get().addSender(*sender);
    sender->registerEvent(requireShortText(eventId), function.handle);
}

void resize(IWindow* window, float width, float height) {
    // Stated as what must hold, so that a NaN is refused too. 0 and 4096 are both allowed.
    require(width >= 0 && height >= 0 && width <= LARGEST_WINDOW && height <= LARGEST_WINDOW, "size out of range");
    window->setSize(width, height);
}

bool adoptChild(IWindow* parent, IWindow* child, int index) {
    // No child, no change: the possessions aren't asked either.
    if (!child) return false;
    Possessions::get().requireRoomIn(*parent, child);
    Possessions::get().takeUp(*child);
    // The default index of -1 becomes 4,294,967,295 here, the largest uint32_t.
    return parent->addChild(child, static_cast<uint32_t>(index));
}

bool attachNode(IWindow* window, Node* node, uint32_t flags, uint32_t tag, const Point& offset) {
    // A node is recorded only once the window has taken it, so a refused one leaves no entry.
    if (!window->addNode(node, flags, tag, offset)) return false;
    Possessions::get().addNode(node, window);
    return true;
}

void keepCustomValue(IWindow* /*window*/, lua_State* state, lua_Object value) {
    // The value must be given as an absolute index, since it is used again after more has been
    // pushed. Storing nil removes the window's entry.
    require(lua_isuserdata(state, value) || lua_isnil(state, value), "'userdata' expected");
    pushCustomValues(state);
    lua_pushvalue(state, value);
    lua_rawset(state, -3);
}

lua_Object findCustomValue(IWindow* /*window*/, lua_State* state) {
    pushCustomValues(state);
    // Replaces the key on top with what is stored for it, or nil. The result is the stack index of
    // that value, so it lasts only as long as the stack is left alone.
    lua_rawget(state, -2);
    return lua_gettop(state);
}

void setLabelText(Label* label, const std::string& text) { label->setText(requireShortText(text)); }
void setHint(EditBox* box, const std::string& hint) { box->setTips(requireShortText(hint)); }
void setLabelFontSize(Label* label, float size) { label->setFontSize(requireFontSize(size)); }
bool setPiece(Picture* picture, PieceInfo& piece) { return picture->setPieceInfo(&piece); }

bool setPictureScaleMode(Picture* picture, int mode) {
    // The range is checked on the int, before the cast, so the picture only gets modes from 0 to
    // NUM_SCALE_MODE - 1.
    return picture->setScaleMode(
        static_cast<Picture::SCALE_MODE>(requireInRange(mode, 0, Picture::NUM_SCALE_MODE - 1)));
}

bool setTabFontSize(TabBar* bar, float size) { return bar->setFontSize(requireFontSize(size)); }

void setTabCount(TabBar* bar, int count) {
    // Ownership comes first, then the number of windows, then the count itself, so the bar changes
    // only when all three pass.
    require(Possessions::get().isOwn(*bar), "the window belongs to the game");
    Possessions::get().requireFewWindows();
    bar->setPageCount(requireInRange(count, 0, MOST_TABS));
}

bool attachLayoutFile(UiParser* parser, const std::string& path, IWindow& window) {
    // "ui/shop.xml" passes, "/ui/shop.xml" doesn't.
    require(!path.starts_with('/'), "a layout is named by its path in a package");
    requireRoomForLayout(window);
    return parser->attachFromFile(path, &window);
}

bool attachLayoutText(UiParser* parser, const std::string& text, IWindow& window) {
    require(text.size() <= LONGEST_LAYOUT, "the text is too long");
    requireRoomForLayout(window);
    return parser->attachFromXml(text, &window);
}

void center(IWindow& window) { CoordinateUtil::centerWindow(&window); }

void followScreenEdges(IWindow& window, float factorX, float factorY) {
    CoordinateUtil::adjustPosition(&window, factorX, factorY);
}

void placeOnScreen(IWindow& window, const Point& position) { CoordinateUtil::setScreenPosition(&window, position); }

void moveToLayer(IWindow& window, IWindow& layer) {
    // The same order as in adoptChild: first the room in the new parent, then taking up the
    // window, and the move last.
    Possessions::get().requireRoomIn(layer, &window);
    Possessions::get().takeUp(window);
    CoordinateUtil::shiftLayer(&window, &layer);
}

bool exchangeWindow(IWindow& old, IWindow& replacement, bool deleteOld, bool copyPosition, bool copySize) {
    // Must come first, since the parent is dereferenced in the next line. A window without a
    // parent has no place to give away.
    if (!old.getParent()) return false;
    Possessions::get().requireRoomIn(*old.getParent(), &replacement);
    // Both are taken up, as both change places: the old one leaves its parent and the replacement
    // enters it.
    Possessions::get().takeUp(old);
    Possessions::get().takeUp(replacement);
    return CoordinateUtil::replaceWindow(&old, &replacement, deleteOld, copyPosition, copySize);
}

}  // namespace script
