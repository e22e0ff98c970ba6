#pragma once

#include <array>

#include "timeline/TimeLine.h"
#include "ui/controls/Button.h"

// A token that lies face down, and shows a jackpot level when it is tapped.
class MlpToken : public Button {
  public:
    // By level, from 1.
    static constexpr std::array<const char*, 4> TOKEN_STYLE{"bs_ingame_icon_43_041", "bs_ingame_icon_43_040",
                                                            "bs_ingame_icon_43_039", "bs_ingame_icon_43_042"};

    explicit MlpToken(IWindow* parent = nullptr) : Button(parent) { setCustomData(-1); }
    bool postAttachedFromXml() override;

    void reset();
    static std::string getBgStyleByJackpotLvl(int level);  // empty for a level that there isn't
    TimeLine* createShowTokenATL(int level);

  private:
    void onFront();

    Button* m_Front = nullptr;
    IWindow* m_BtnNormal = nullptr;
    IWindow* m_BtnLv = nullptr;
    IWindow* m_BtnLvFont = nullptr;
    IWindow* m_SelMcHost = nullptr;
};
