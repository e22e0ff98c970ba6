/*
 * Declares the spin bar, the events it sends and the bet record it keeps. Presses leave the bar as
 * PanelSpinBarEvent objects, while other code reaches in through the getters to show, hide or
 * enable single windows. The bar is one shared instance: SceneGame initializes it, puts it into
 * the scene that is entered and takes it out again on exit. The bet travels as a BET_INFO_tag,
 * which can be set for good or merely displayed.
 */
#pragma once

#include <cstdint>

#include "modules/in_game/windows/PanelPayTable.h"
#include "particles/MovieClipParticle.h"
#include "ui/IWindow.h"

class Button;
class ButtonDsa;
class Label;
class PanelBoostMainNew;

class PanelSpinBarEvent : public IEvent {
  public:
    inline static const std::string REQUEST_SPIN = "REQUEST_SPIN";
    inline static const std::string REQUEST_STOP = "REQUEST_STOP";
    inline static const std::string REQUEST_MAX_SPIN = "REQUEST_MAX_SPIN";
    inline static const std::string REQUEST_PVP_SPIN = "REQUEST_PVP_SPIN";
    // The string is not spelled like the constant, so listeners should register with the constant
    // and not with a typed-out name.
    inline static const std::string LINE_BTN_CLICK = "REQUST_LINE_BTN_CLICK";
    inline static const std::string BET_BTN_CLICK = "BET_BTN_CLICK";
    inline static const std::string UPDATE_BET = "UPDATE_BET";  // with the bet
    inline static const std::string PAYTABLE_BTN_CLICKED = "PAYTABLE_BTN_CLICKED";
    inline static const std::string REQUST_SHOW_PAYTABLE = "REQUST_SHOW_PAYTABLE";
    inline static const std::string REQUEST_DOUBLE_SPECIAL_A = "REQUEST_DOUBLE_SPECIAL_A";

    // The bet stays 0 unless it is passed in, so a listener should read it only for ids that carry
    // one.
    explicit PanelSpinBarEvent(const std::string& id, int64_t bet = 0) : IEvent(id), bet(bet) {}

    int64_t bet;
};

// The bar below the reels. It shows what the game loop decided and tells it what was pressed; the loop applies the
// rules, and shows, hides and enables the bar's windows every frame. Each bears the name of its child in the layout.
class PanelSpinBar : public Panel {
  public:
    struct BET_INFO_tag {
        int lines = 0;
        int betIndex = 0;  // of the theme's bet steps
        int64_t bet = 0;   // of each line
        int64_t totalBet = 0;
    };

    static PanelSpinBar* getInstance();
    // SceneGame deletes the instance when the last scene sharing it goes, so a pointer to the bar
    // must not be kept beyond that.
    ~PanelSpinBar() override;
    // SceneGame calls this for each scene it initializes although the bar is shared, so a repeated
    // call has to be harmless.
    bool initialize();  // once
    void terminate() {}
    bool postAttachedFromXml() override;

    void setBetInfo(const BET_INFO_tag& info);  // and tells everybody
    // Returns a reference to the member, so a caller that needs the old bet after a change must
    // copy it first.
    const BET_INFO_tag& getBetInfo() const { return m_betInfo; }
    void setInfo(const BET_INFO_tag& info);  // shown only
    Point getLblWinScreenPos() const;        // its centre
    void adjustPopupLayer(IWindow* layer);

    void showLineDes();  // twice, ever
    void removeLineDes();
    void addBetLightningMc();
    void romoveBetLightningMc();
    bool isAddBetLightAct() const;

    Panel* getPanelFunction() const { return m_PanelFunction; }
    Button* getBtnStartNewGame() const { return m_BtnStartNewGame; }
    Label* getLblLine() const { return m_LblLine; }
    Button* getBtnLine() const { return m_BtnLine; }
    Button* getBtnBet() const { return m_BtnBet; }
    Button* getBtnMaxLine() const { return m_BtnMaxLine; }
    Label* getLblWin() const { return m_LblWin; }
    IWindow* getLabWinTitle() const { return m_LabWinTitle; }
    Button* getBtnSpinStop() const { return m_BtnSpinStop; }
    Button* getBtnSpinStart() const { return m_BtnSpinStart; }
    Button* getBtnPvpMaxBet() const { return m_BtnPvpMaxBet; }
    Panel* getPanelPvpSign() const { return m_PanelPvpSign; }
    Button* getBtnPayTable() const { return m_BtnPayTable; }
    PanelBoostMainNew* getPanelBoostMainNew() const { return m_PanelBoostMainNew; }
    Button* getBtnHelp() const { return m_BtnHelp; }
    IWindow* getPicLineDes() const { return m_PicLineDes; }
    // May be null, which is why SceneGame tests it before moving or removing it. The scene handles
    // it apart from the bar, since it does not travel with the bar as its child.
    ButtonDsa* getBtnDoubleSpecialA() const { return m_BtnDoubleSpecialA.get(); }  // in the layer of adjustPopupLayer()

  private:
    PanelSpinBar();

    void showBetInfo(const BET_INFO_tag& info);
    // Taking the id as a template argument gives each event its own member function without
    // parameters, so it fits where a plain click handler is wanted, for example
    // raise<&PanelSpinBarEvent::REQUEST_STOP>. The event goes out with a bet of 0.
    template <const std::string* ID>
    void raise() {
        dispatchEvent(PanelSpinBarEvent(*ID));
    }
    void onSpinStart();
    void onBet();
    void onPayTable();
    void onHelp();
    void onStartNewGame();
    void onLevelUpdateBetInfo(IEvent& event);
    // This and onLineDesEnd() use the picture unchecked, so it must be bound before the action
    // that calls them starts.
    void onLineDesBegin(ActionEvent& event) { m_PicLineDes->setVisible(true); }
    void onLineDesEnd(ActionEvent& event) { m_PicLineDes->setVisible(false); }

    // Being const, it is fixed in the constructor, and the same id serves to start, find and
    // remove the action for the bar's whole life.
    const uint32_t m_lineDesActionId;
    // The reference keeps the clip alive for as long as the bar holds it.
    engine::RefPtr<MovieClipParticle> m_betLightning;
    // Made when they are first looked at.
    LivePtr<PanelCarousel> m_payTable;
    LivePtr<PanelCarousel> m_dailyPayTable;
    BET_INFO_tag m_betInfo;
    // These raw pointers are null until they are set from the layout, and they do not keep their
    // windows alive.
    Panel* m_PanelFunction = nullptr;
    Button* m_BtnStartNewGame = nullptr;
    Label* m_LblLine = nullptr;
    Button* m_BtnLine = nullptr;
    Panel* m_PanelBet = nullptr;
    Label* m_LblBet = nullptr;
    Button* m_BtnBet = nullptr;
    Button* m_BtnMaxLine = nullptr;
    Label* m_LblTotalBet = nullptr;
    Label* m_LblWin = nullptr;
    IWindow* m_LabWinTitle = nullptr;
    Button* m_BtnSpinStop = nullptr;
    Button* m_BtnSpinStart = nullptr;
    Button* m_BtnPvpMaxBet = nullptr;
    Panel* m_PanelPvpSign = nullptr;
    Button* m_BtnPayTable = nullptr;
    PanelBoostMainNew* m_PanelBoostMainNew = nullptr;
    Button* m_BtnHelp = nullptr;
    IWindow* m_PicLineDes = nullptr;
    LivePtr<ButtonDsa> m_BtnDoubleSpecialA;
};
