#pragma once

#include "modules/meta_game/Sequences.h"
#include "ui/IWindow.h"

class Label;
class Picture;

// A card of the board: a multiplier, a bomb or the big award, and the light that runs over it.
class PanelMetaGameCard : public Panel {
  public:
    explicit PanelMetaGameCard(IWindow* parent = nullptr);
    static PanelMetaGameCard* clone();  // of the first one that was read; null before

    void fetchXmlData(const std::string& text) override;
    bool postAttachedFromXml() override;

    void setDataIndex(int cardId) { m_dataIndex = cardId; }
    void updataCard(bool current);  // or as it was before the last run
    void setBombView();
    Point getIconScreenPosition() const { return getScreenPosition(); }

    void setLightVisible(bool visible);
    void setHideLightDuration(float seconds) { m_hideLightDuration = seconds; }
    void playHideLightAct(float seconds = 0);  // 0: as it was set

    void playSelectedLightFlickerAct();
    void showBigAward();
    void playBombExplode();
    void clear();

  private:
    void showFace(const std::string& pieceId, int multiplier, bool hasBomb);
    void showBigAwardFace(bool coloured);
    void addBlinks(Sequences::Steps& steps, int count, float seconds);
    void addFlicker(Sequences::Steps& steps, bool endDark);

    static inline std::string m_xmlData;

    Picture* m_PicLight = nullptr;
    Picture* m_PicBg = nullptr;
    Picture* m_PicItem = nullptr;
    Label* m_LbBetValue = nullptr;
    int m_dataIndex = 0;
    float m_hideLightDuration = 0;
    Sequences m_fading;
    Sequences m_shows;
};
