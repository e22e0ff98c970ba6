/*
 * Declares a panel that reveals a clip through a growing gap, and the time line that uses such
 * panels to turn icons into wilds. The time line takes the layouts before and after as input and
 * compares them to decide what each cell does.
 */
#pragma once

#include <set>
#include <vector>

#include "custom_controls/ClipPanel.h"
#include "modules/in_game/reels/IconLayout.h"
#include "particles/MovieClipParticle.h"
#include "timeline/TimeLine.h"

class Reel;
class RollSpecialIcon;

// Lightning that is let out of a gap which opens before it.
class AnimationClipClipPanel : public ClipPanel {
  public:
    enum ANCHOR { ANCHOR_CENTER = 2, ANCHOR_LEFT = 3, ANCHOR_RIGHT = 4, ANCHOR_TOP = 5, ANCHOR_BOTTOM = 6 };

    explicit AnimationClipClipPanel(IWindow* parent = nullptr);
    ~AnimationClipClipPanel() override;

    // Which way it opens, and the place that it opens from.
    void setClipInfo(bool horizontal, int anchor);
    // The size and setClipInfo have to be set before, as the gap is worked out from them right
    // away.
    void playClipAct(float revealTime, float totalTime);
    void removeAction();

  private:
    // From 0 for closed to 1 for the full panel.
    void open(float share);
    void onPlayed(ActionEvent& event);

    bool m_horizontal = false;
    int m_anchor = ANCHOR_CENTER;
    engine::RefPtr<MovieClipParticle> m_clip;
    // One for each panel, so that removing its actions doesn't touch those of another.
    const uint32_t m_actionId;
};

// Special wilds turn other icons into wilds.
class WildSpecialATL : public TimeLine {
  public:
    struct INFO_tag {
        bool enabled = false;
        Reel* reel = nullptr;
        IWindow* mask = nullptr;
        IWindow* effectLayer = nullptr;
        IconLayout before;  // as the reels stopped
        // What the reel shows in the end, even after an abort.
        IconLayout after;
        int themeId = 0;
    };

    static WildSpecialATL* createATL(const INFO_tag& info, const std::string& name);
    WildSpecialATL(const INFO_tag& info, const std::string& name);

    // The constructor runs the version of this class, not an override.
    virtual void createSubTimeLines();

  protected:
    void onStop() override { finish(); }
    void onAbort() override { finish(); }
    void onSkipBegin() override { finish(); }

  private:
    void onMaskStart(TimeLineEvent& event);
    void onWildsStart(TimeLineEvent& event);
    void onLightningStart(TimeLineEvent& event);
    void onFlipStart(TimeLineEvent& event);
    bool isWildColumn(int column) const;
    RollSpecialIcon* createIcon(int row, int column);
    void finish();

    INFO_tag m_info;
    // Used instead of the plain pointers in m_info once time has passed, since the windows may be
    // gone by then.
    LivePtr<IWindow> m_mask;
    LivePtr<IWindow> m_effectLayer;
    // All that was put on the layer, the flipping icons included; finish() clears the layer from
    // this list.
    std::vector<LivePtr<IWindow>> m_effects;
    // Just the icons that onFlipStart turns over.
    std::vector<LivePtr<RollSpecialIcon>> m_flipping;
};
