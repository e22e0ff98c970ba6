#pragma once

#include "particles/MovieClipParticle.h"
#include "ui/controls/Picture.h"

class ActionSequeue;
class IAction;
class TimeLine;

// An icon that a special wild or a boost turns into another one.
class RollSpecialIcon : public Panel {
  public:
    explicit RollSpecialIcon(IWindow* parent = nullptr);

    void setEffectsInfo(int themeId, int normalIconId, int newIconId);
    void setEffectsInfo(int themeId, int normalIconId);

    // The extra action, if any, runs before the light goes out. The caller owns what is returned.
    IAction* getFlipCardAction(IAction* extra = nullptr);
    void playFlipCardAnim(IAction* extra = nullptr);
    TimeLine* getFlipCardTimeLine(IAction* extra = nullptr);
    void playSpecificAnim();  // lights up where it stands

  private:
    IAction* createTurn(Picture* picture, float from, float to, float duration);
    ActionSequeue* createFlip(uint32_t id, IAction* extra);
    void setNormalBrightness(float brightness) { setBrightness(m_normal, brightness); }
    void setNewBrightness(float brightness) { setBrightness(m_new, brightness); }
    static void setBrightness(IWindow* window, float brightness);
    void onPlayStart(ActionEvent& event);
    void onPlaySurround(ActionEvent& event);  // its param says which movement
    void onTurned(ActionEvent& event);
    void onRemoveSurround(ActionEvent& event);

    Panel* m_inner;
    Picture* m_normal;
    Picture* m_new;
    engine::RefPtr<MovieClipParticle> m_start;
    engine::RefPtr<MovieClipParticle> m_surround;
    uint32_t m_flipId;
    uint32_t m_effectId;
};
