#pragma once

#include "modules/in_game/special/SequenceATL.h"
#include "modules/in_game/special/SpecialRoller.h"

class NewMeowingIcon : public IRollerIcon {};

// A cat on a reel turns round, and comes back wild.
class NewMeowingRollerFlipIconATL : public SequenceATL {
  public:
    struct INFO_tag {
        IRollerIcon* icon = nullptr;
        int cat = 0;
    };

    static NewMeowingRollerFlipIconATL* createATL(const INFO_tag& info, const std::string& name);  // null without icon
    NewMeowingRollerFlipIconATL(const INFO_tag& info, const std::string& name);

  protected:
    void onStart() override;
    bool onInternalUpdate(float /*dt*/) override { return m_isRunning; }
    void onAbort() override;

  private:
    LivePtr<IRollerIcon> m_icon;
    int m_cat;
    bool m_isRunning = true;
};

// In the bonus game its cats turn wild, one kind after the other. They keep their ids, and change their names.
class NewMeowingRoller : public SpecialRoller {
  public:
    using SpecialRoller::SpecialRoller;
    bool postAttachedFromXml() override;

    void initIcons(int themeId, int windows, const Strip& strip, int column, TimeLine* host, bool mainGame) override;
    void updateIcons(const Strip& strip, bool allNotesCollected);

    TimeLine* createChangeIcon(int cat);  // those that are seen
    void updateIconPieceName(int cat);    // the others; the last cat comes wild with new strips
    void updateMiniGmaeNoteCompletedIcon();
    void initMiniGameSpecialIcon();

  protected:
    IRollerIcon* createIcon() override { return new NewMeowingIcon; }

  private:
    void turnWild(int cat);
};
