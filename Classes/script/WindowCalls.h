/*
 * Declares what scripts call in place of the plain window and control functions. The definitions
 * check sizes, counts, texts and ownership before they pass a call on, and a failed check ends the
 * call as a script error. A false result means that the request was turned down without an error.
 */
#pragma once

#include "script/ValueCalls.h"
#include "ui/IWindow.h"

// Named only by pointer or reference here, so their headers aren't needed.
class ColorStyle;
class EditBox;
class IGraphicsStyle;
class Label;
class Picture;
class PieceInfo;
class TabBar;
class UiParser;

namespace script {

using engine::Node;

IEventDispatcher* getSender(IEvent* event);
void listen(IEventDispatcher* sender, const std::string& eventId, ScriptFunction function);

void resize(IWindow* window, float width, float height);
// Goes through the overload above, so the same size limits hold.
inline void resize(IWindow* window, const Size& size) { resize(window, size.width, size.height); }
bool adoptChild(IWindow* parent, IWindow* child, int index = -1);
bool attachNode(IWindow* window, Node* node, uint32_t flags, uint32_t tag, const Point& offset);
// Any userdata of the script; the window itself doesn't get it.
void keepCustomValue(IWindow* window, lua_State* state, lua_Object value);
// A stack index, not the value itself; nil is at that index when nothing was kept.
lua_Object findCustomValue(IWindow* window, lua_State* state);

void setLabelText(Label* label, const std::string& text);
void setLabelFontSize(Label* label, float size);
void setHint(EditBox* box, const std::string& hint);
bool setPiece(Picture* picture, PieceInfo& piece);
bool setPictureScaleMode(Picture* picture, int mode);
bool setTabFontSize(TabBar* bar, float size);
// From 0 to 32, and only for a bar that is the script's own.
void setTabCount(TabBar* bar, int count);

bool attachLayoutFile(UiParser* parser, const std::string& path, IWindow& window);
bool attachLayoutText(UiParser* parser, const std::string& text, IWindow& window);
void center(IWindow& window);
void followScreenEdges(IWindow& window, float factorX, float factorY);
void placeOnScreen(IWindow& window, const Point& position);
void moveToLayer(IWindow& window, IWindow& layer);
bool exchangeWindow(IWindow& old, IWindow& replacement, bool deleteOld, bool copyPosition, bool copySize);

}  // namespace script
