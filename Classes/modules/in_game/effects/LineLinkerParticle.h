#pragma once

#include <vector>

#include "engine/graphics/Draw.h"
#include "modules/in_game/GameDefine.h"
#include "particles/Effect.h"
#include "particles/InstanceCounter.h"
#include "particles/LineParticle.h"

class PieceInfo;

// A winning pay line as a coloured ribbon over the reels, and the spark that runs along it.
class LineLinkerParticle : public Effect<>, public InstanceCounter<LineLinkerParticle> {
  public:
    // Line index from 0; the group is the number of lines of the room (GameDefine).
    static engine::RefPtr<LineLinkerParticle> create(IWindow* window, int line, int group,
                                                     float scale = GameDefine::getScale());

    void moveTo(IWindow* window);
    void reset(int line, int group, float scale = GameDefine::getScale());
    int getLineIndex() const { return m_line; }
    void blendIn();
    void blendOut();
    float getFade() const { return m_fadeTime / FADE_TIME; }  // 0: not to be seen

    void playParticle();
    void hideParticle();
    void stopParticle();

    void update(float dt) override;
    void draw() override;

  protected:
    void onRemovedFromParent() override;

  private:
    static constexpr float FADE_TIME = 0.2f;

    LineLinkerParticle() = default;
    void buildRibbon();
    void showFade();

    PieceInfo* m_piece = nullptr;
    std::vector<Point> m_points;
    std::vector<engine::TexturedVertex> m_vertices;  // two a point
    engine::RefPtr<LineParticle> m_spark;
    int m_line = -1;
    float m_fadeTime = 0;
    float m_fadeDirection = -1;
};
