#pragma once

#include <vector>

#include "modules/in_game/HandlerNewRolling.h"
#include "modules/in_game/reels/IRoller.h"
#include "timeline/TimeLine.h"

// A column of a special theme. It scrolls the server's strip, and comes to rest on a result by writing it into the
// strip where it is going to stop; the next result puts back what was there.
class SpecialRoller : public IRoller {
  public:
    using Strip = std::vector<HandlerNewRolling::ROLLER_ICON_tag>;
    using Cells = std::vector<HandlerNewRolling::RESULT_ICON_INFO_tag>;  // from the top

    static constexpr float ROLING_BACK_OFFSET = 20;  // it backs up by so much at the start, and overshoots at the end

    using IRoller::IRoller;
    bool postAttachedFromXml() override;

    void setIconNum(int count);
    // Animations of the icons run on the host, for as long as it lives.
    virtual void initIcons(int themeId, int windows, const Strip& strip, int column, TimeLine* host, bool mainGame);
    void updateIcons(const Strip& strip);  // it goes on showing the last result
    void resetRoller() override;           // the windows keep their pictures: the room may still be seen
    void spinResetRoller();

    void setIconsOffset(float offset) override;
    virtual void setResultIconInfo(int targetIndex, const Cells& cells);
    void comeToRest();  // at once, on the last result
    bool canResetIconInfo(int stripIndex) const { return !m_replacedIcons.contains(stripIndex); }

    std::string getIconPieceName(const std::string& name) override;
    using IRoller::getIconPieceName;
    std::vector<IRollerIcon*> getRollerIconInfo() const;  // the windows, from the top
    const Strip& getStrip() const { return m_strip; }
    const Cells& getResult() const { return m_result; }

    void playLowWinIconAnimation(int row);
    virtual void playHighWinIconAnimation(int row);
    virtual void playWildIconAnimation(int row);
    void stopLowWinIconAnimation() { stopAnimations(m_lowWins); }
    void stopHighWinIconAnimation() { stopAnimations(m_highWins); }
    void stopWildIconAnimation() { stopAnimations(m_wildWins); }

  protected:
    virtual IRollerIcon* createIcon() = 0;  // without a parent
    virtual void setResultIcon();
    void centerIcons() { m_firstIconPosition.x = (getSize().width - m_iconSize.width) / 2; }
    void createOverlayIcons();
    int wrap(int stripIndex) const { return (stripIndex % m_stripCount + m_stripCount) % m_stripCount; }
    void replaceIcon(int stripIndex, const HandlerNewRolling::ROLLER_ICON_tag& icon);  // until the next result
    IRollerIcon* getWindow(int row) const { return hasWindow(row) ? m_icons[row].window : nullptr; }

    Strip m_strip;
    Cells m_result;
    int m_targetIndex = 0;  // where the result's first row stands in the strip
    // The last result is put back when four icons hold none of it, beginning so far below the first window.
    int m_firstWatchedWindow = 0;

  private:
    struct ANIMATION_tag {
        LivePtr<TimeLine> timeLine;
        IWindow* shadow = nullptr;
    };
    using Animations = std::vector<ANIMATION_tag>;

    void setStrip(const Strip& strip);
    IRollerIcon* addIcon(uint32_t childIndex);
    bool isResultDue() const;
    void showStripIcon(ICON_INFO_tag& icon, int stripIndex);
    IRollerIcon* showShadow(int row);
    void play(Animations& animations, TimeLine* animation, IWindow* shadow);
    void stopAnimations(Animations& animations);

    std::vector<IRollerIcon*> m_overlays;  // behind the windows: the shadows of icons that win
    bool m_isResultPending = false;
    LivePtr<TimeLine> m_host;
    Animations m_lowWins;
    Animations m_highWins;
    Animations m_wildWins;
};
