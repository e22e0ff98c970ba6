#pragma once

#include <string>
#include <vector>

#include "modules/in_game/reels/IconLayout.h"
#include "modules/in_game/reels/RollIcon.h"
#include "particles/LineParticle.h"
#include "particles/MovieClipParticle.h"
#include "particles/ScreenTextParticle.h"
#include "timeline/LastingATL.h"

class IAction;
class Reel;

// The icons that have won a feature rise from the reels, over the darkened room.
class FeatureIconsATL : public LastingATL {
  public:
    struct INFO_tag {
        Reel* reel = nullptr;
        int themeId = 0;
        int resId = 0;
        int iconId = 0;
        IconLayout::IconDetails cells;  // others than the icon's are passed over
        IWindow* mask = nullptr;
    };

    FeatureIconsATL(const INFO_tag& info, const std::string& name);

  protected:
    void show() override;
    void finish() override;

  private:
    RollIcon* addIcon(const Point& position, bool isShadow);
    void onPlayClips(TimeLineEvent& event) { playClips(m_clipFile, m_clipAnimation); }
    void onPlayThemeClips(TimeLineEvent& event) { playClips(m_themeClipFile, m_clipAnimation); }
    void playClips(const std::string& file, int animation);

    INFO_tag m_info;
    LivePtr<IWindow> m_mask;
    std::vector<LivePtr<RollIcon>> m_icons;
    std::vector<LivePtr<RollIcon>> m_shadows;
    std::vector<LivePtr<IAction>> m_actions;
    std::vector<engine::RefPtr<MovieClipParticle>> m_clips;
    std::string m_clipFile;
    std::string m_themeClipFile;  // empty when the theme has none of its own
    int m_clipAnimation = 0;
};

// Then its name drops onto the screen, between two lines of stars.
class FeatureTextATL : public LastingATL {
  public:
    struct INFO_tag {
        std::string picture;
        float upperLine = 0;  // how long it is
        IWindow* particleLayer = nullptr;
        IWindow* scene = nullptr;  // it shakes
    };

    FeatureTextATL(const INFO_tag& info, const std::string& name);

  protected:
    void show() override;
    void finish() override;

  private:
    void addStars(float width, float height, bool leftwards);

    INFO_tag m_info;
    LivePtr<IWindow> m_particleLayer;
    LivePtr<IWindow> m_scene;
    engine::RefPtr<ScreenTextParticle> m_text;
    std::vector<engine::RefPtr<LineParticle>> m_stars;
};
