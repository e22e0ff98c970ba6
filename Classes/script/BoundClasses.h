#pragma once

class IEvent;
class IEventDispatcher;
class IWindow;

namespace script {

// The nearest class that scripts know, so that they need no casts.
const char* getClassName(const IEventDispatcher& object, const char* declaredClass);
const char* getClassName(const IEvent& event);

// It only holds its children. A reel, say, also works with them, and they must stay where they are.
bool isPlainContainer(const IWindow& window);

}  // namespace script
