/*
 * Declares a panel that covers a run of rows with one picture and runs its effects. The type
 * chosen in setBigIconInfo decides the pictures and, through getActKind, which clip the act
 * methods work on.
 */
#pragma once

#include <array>
#include <vector>

#include "modules/in_game/vikingTheme/reels/VikingParticleMgr.h"
#include "ui/IWindow.h"

class ClipPanel;
class Picture;

// One picture over a run of equal icons: the chieftain, or the dragon of the wilds. It uncovers itself from the top.
class VikingBigIcon : public Panel {
  public:
    enum ICON_TYPE { ICON_TYPE_M1 = 0, ICON_TYPE_WD = 1 };

    explicit VikingBigIcon(IWindow* parent);
    ~VikingBigIcon() override;

    void setBigIconInfo(ICON_TYPE type, const Size& size, int rows);
    bool setBigIconClipRect(float dt);  // true while it is being uncovered
    void removePreludeMcParticle();
    void setNewClipRect(bool grow, float factor);

    void playBigIconAct(int movement, bool loop);
    void removeIconAct();
    void playFireParticle(int rows);
    void playBottomFireParticle(int rows);
    void removeFireParticle();

    void createWDSmallIcon(int count);
    void removeWDSmallIcon();
    const std::vector<Picture*>& getWDSmallIcons() const { return m_smallWilds; }
    ClipPanel* getEffectClipPanel() const { return m_effectClip; }

  private:
    using Kind = VikingParticleMgr::VIKING_PARTICLE;
    // Where a clip sits relative to its host window, and how large it is drawn.
    struct Placing {
        Point offset;
        float scale = 1;
    };
    using ByRows = std::array<Placing, 3>;  // for 3, 4 and 5 rows

    void playClip(Kind kind, IWindow* host, const Placing& placing, bool additive, bool loop);
    void playEffect(Kind kind, int rows, const ByRows& placings, bool additive, bool loop);
    void removeClip(Kind kind);
    void reveal(float height);
    Kind getActKind() const { return m_type == ICON_TYPE_M1 ? Kind::M1_ACT : Kind::WD_ACT; }

    // Parents are declared before their children: members are initialised in this order, and the
    // constructor passes m_revealClip on to the next three.
    ClipPanel* m_revealClip;
    Picture* m_picture;
    ClipPanel* m_effectClip;
    Picture* m_frame;
    Picture* m_revealEdge;
    std::vector<Picture*> m_smallWilds;
    ICON_TYPE m_type = ICON_TYPE_M1;
    float m_elapsed = 0;
    // Indexed by Kind; a slot is null while no clip of that kind is out.
    std::array<engine::RefPtr<MovieClipParticle>, Kind::NUM_VIKING_PARTICLE> m_clips;  // checked out
};
