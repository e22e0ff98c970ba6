#pragma once

#include <cstdint>
#include <string>

class IWindow;
class Label;
class UserImage;

// One of the three best players: "m_LbName", "m_PicHead", "m_LbScore" and "m_LbPrize" of a window.
class Top3Card {
  public:
    void bind(IWindow* card);  // what is missing shows the assert box
    void show(int64_t orvId, const std::string& name, const std::string& score, const std::string& prize);
    void clear() { show(0, "", "", ""); }

  private:
    Label* m_LbName = nullptr;
    UserImage* m_PicHead = nullptr;
    Label* m_LbScore = nullptr;
    Label* m_LbPrize = nullptr;
};
