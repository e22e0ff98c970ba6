#pragma once

#include <memory>
#include <string>

#include "engine/base/Types.h"

namespace engine {

// The surface the game draws on, with its OpenGL ES 2.0 context. On a desktop it is a window, or nothing visible at
// all.
class View {
  public:
    enum class Kind { Window, Offscreen };

    static View& getInstance();

    bool open(int width, int height, Kind kind, const std::string& title = "");
    void close();
    bool isOpen() const;
    // Throws the context away and makes a new one, as a device does when the game comes back to the front.
    bool recreateContext();
    // Another one for each context, 0 while there is none. Names of GL objects mean nothing to any other context.
    static int getContextNumber();

    // The size that the host gives the game. Of a frame wider than 16:9 the game gets the middle, between two bars.
    void setFrameSize(int width, int height);
    Size getSize() const;         // in pixels, without the bars
    Size getSurfaceSize() const;  // with them
    int getBarWidth() const;
    void swapBuffers();

  private:
    View();
    ~View();
    struct State;
    std::unique_ptr<State> m_state;
};

}  // namespace engine
