#pragma once

#include "particles/MovieClipParticle.h"
#include "ui/IWindow.h"

class Button;
class Label;
class PanelBoostNew;
class Picture;
struct HandlerItemEvent;
struct PanelBoostNewEvent;

// The boost button of the game room: which boost helps the spins, and how many are left of it.
class PanelBoostMainNew : public Panel {
  public:
    explicit PanelBoostMainNew(IWindow* parent);
    ~PanelBoostMainNew() override;

    static PanelBoostMainNew* getInstance() { return m_pInstance; }  // the last from a layout, or null

    bool postAttachedFromXml() override;
    void adjustBoostLayer(IWindow* layer);  // its pop-up goes there

    // For the game loops.
    void spinReset();
    void notifyEnterTheme() { setSpinning(false); }
    void notifySpinBegin() { setSpinning(true); }
    void notifyUseItem() { setSpinning(false); }  // the reels show what the boost did
    void stopUseBoost() { selectItem(0); }
    void closeBoostPanel();
    void enableButtons(bool enabled);
    int getNumSpinAssItemsBeingUsed(int itemId) const;  // by the spin that runs
    Point getBoostBtnScreenCenterPos() const;

    bool selectItem(int itemId);  // 0 for none; false when nothing changes
    int getSelectedItem() const { return m_selectedItem; }
    void reset();

  private:
    void initUi();
    void listen();
    void setSpinning(bool spinning);
    void setSelection(int itemId);
    void setDisplayItem(int itemId);
    void updateBoostState();
    void playBoostMc(bool play);
    void setArrowUp(bool up);
    void togglePanelBoost();
    void updateAllItems();
    void updateItem(int itemId);
    void useSelectItemIfNotUsedByServer();
    void cancelUnselectedBoost();

    void onBoostButton();
    void onSlideStateChange();
    void onSelectItem(PanelBoostNewEvent& event);
    void onItemsKnown();
    void onBoostCount(HandlerItemEvent& event);
    void onBoostUsed();
    void onBoostRefused(HandlerItemEvent& event);
    void onInstantEffect(HandlerItemEvent& event);
    void cancelBoost();
    void onCancelRefused(HandlerItemEvent& event);
    void onSpinCosts();

    static inline PanelBoostMainNew* m_pInstance = nullptr;

    int m_selectedItem = 0;
    bool m_isSpinning = false;
    int m_consumedCount = 0;
    engine::RefPtr<MovieClipParticle> m_glow;
    bool m_isGlowing = false;

    LivePtr<PanelBoostNew> m_PanelBoost;  // in the layer of adjustBoostLayer()
    Point m_popUpPosition;
    Button* m_BtnBoost = nullptr;
    Button* m_BtnBoostArrow = nullptr;
    Picture* m_PicArrow = nullptr;
    Picture* m_PicBoostHint = nullptr;
    Panel* m_PanelSelBoost = nullptr;
    Picture* m_PicBoost = nullptr;
    Label* m_LblSelectBoost = nullptr;
    Label* m_LblBoostCount = nullptr;
    Label* m_LblBoostState = nullptr;
};
