#pragma once

namespace engine {

// Hands what the player did in the view's window to Input. False once it was closed.
bool pollWindowEvents();
bool isWindowMinimised();  // as of the last poll

}  // namespace engine
