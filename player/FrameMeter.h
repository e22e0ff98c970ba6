#pragma once

#include <string>
#include <vector>

// Tells what a chapter's frames cost the game, and of each one that a player would feel what was loaded in it.
class FrameMeter {
  public:
    void onLogLine(const std::string& line);  // from any thread
    void endFrame(const std::string& station);
    // With the bytes in use, which include the textures of a driver that draws with the processor.
    void endChapter(const std::string& chapter);

  private:
    std::vector<double> m_milliseconds;  // of the frames outside loading screens
    std::vector<std::string> m_loaded;   // in this frame
    double m_frameEnd = 0;               // of the last frame
    int m_scene = 0;                     // on show after the last frame
};
