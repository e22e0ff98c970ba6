#pragma once

#include "custom_controls/TouchableButton.h"
#include "modules/lobby/Shine.h"
#include "modules/lobby/themes/LobbyCard.h"

struct FunctionEnterIconEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string ICON_CLICKED = "ICON_CLICKED";
};

// A card of the lobby that leads to something else than a theme.
class FunctionEnterIcon : public LobbyCard {
  public:
    enum ICON_TYPE { ICON_DAILY_PVP = 0 };

    using LobbyCard::LobbyCard;

    bool postAttachedFromXml() override;
    FunctionEnterIcon* clone() const;

    // These three show with the next updateIcon().
    void setIconType(ICON_TYPE type) { m_type = type; }
    void setLockState(bool isLocked) { m_isLocked = isLocked; }
    void setShowValueState(bool showsValue) { m_showsValue = showsValue; }
    void updateIcon();

    void setShineActionState(bool shines) { m_shine.set(m_BtnIcon, shines); }
    void setLoadingProgress(float progress);  // 1 when the packages are there
    void setShowValue(long long coins);
    void setLockCase(const std::string& caseText, const std::string& valueText);
    void setBtnForceTouchEvent(bool isForced);

  private:
    void onIconClicked() override;

    Panel* m_PanelValue = nullptr;
    Label* m_LbValue = nullptr;

    ICON_TYPE m_type = ICON_DAILY_PVP;
    bool m_isLocked = true;
    bool m_showsValue = true;
    Shine m_shine;
};
