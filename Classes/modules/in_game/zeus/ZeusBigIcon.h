#pragma once

#include "particles/MovieClipParticle.h"
#include "timeline/TimeLine.h"
#include "ui/IWindow.h"

// Zeus, three rows high, over a stack of wilds: a picture in the main game, alive in the bonus game.
class ZeusBigIcon : public Panel {
  public:
    enum ACT { ACT_WAIT = 0, ACT_ATTACK = 1 };

    using Panel::Panel;
    ~ZeusBigIcon() override { removeIconAct(); }

    void setBigIconInfo(float width, float height, bool mainGame);
    void playZeusAct(ACT act, bool loop);
    TimeLine* createZeusLightATL();  // from his hand
    void removeIconAct();

  private:
    Panel* m_lightningPanel = nullptr;
    engine::RefPtr<MovieClipParticle> m_clip;
};
