/*
 * Gives scripts one shared native object to call with numbers and strings, and a way back into the
 * test.
 */
#pragma once

#include <functional>
#include <string>

// What sample.pkg shows to scripts.
class SampleGame {
  public:
    static SampleGame* getInstance() {
        static SampleGame instance;
        return &instance;
    }
    int getIconId(int row, int column) { return row * 10 + column; }
    void setName(const std::string& name) { m_name = name; }
    std::string getName() { return m_name; }
    // onFinish has to be set before, since calling an empty std::function throws.
    void finish() { onFinish(); }

    std::function<void()> onFinish;

  private:
    std::string m_name;
};
