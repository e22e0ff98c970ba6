#pragma once

#include "messages/MiniGameMessages.h"
#include "modules/in_game/SpecialThemeHandler.h"

struct HandlerNewMeowingEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string ENTER_NEWMEOWING_GAME = "ENTER_NEWMEOWING_GAME";
    inline static const std::string ENTER_NEWMEOWING_GAME_FAIL = "ENTER_NEWMEOWING_GAME_FAIL";
    inline static const std::string LEAVE_NEWMEOWING_GAME = "LEAVE_NEWMEOWING_GAME";
    inline static const std::string LEAVE_NEWMEOWING_GAME_FAIL = "LEAVE_NEWMEOWING_GAME_FAIL";
    inline static const std::string ENTER_NEWMEOWING_MINI_GAME_RET = "ENTER_NEWMEOWING_MINI_GAME_RET";
    inline static const std::string LEAVE_NEWMEOWING_MINI_GAME_RET = "LEAVE_NEWMEOWING_MINI_GAME_RET";
};

// The New Meowing theme, and the notes that its cats collect in the bonus game.
class HandlerNewMeowing : public SpecialThemeHandler<HandlerNewMeowingEvent> {
  public:
    using COLLECT_ICON_INFO_tag = MsgRollingIconMinigameSpinReturn::COLLECT_ICON_INFO_tag;
    using Collection = std::map<int8_t, COLLECT_ICON_INFO_tag>;  // by cat
    struct NODTS_ICON_INFO_tag {
        int row = 0;
        int column = 0;
    };
    using NoteCells = std::vector<NODTS_ICON_INFO_tag>;

    static HandlerNewMeowing* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    // Whether a column is all that lacks for free spins, and for the bonus game.
    void judgeNearWinState(const ResultIcons& icons, bool& freeSpinNearWin, bool& bonusNearWin) const;

    // For a spin of the bonus game. Both go by the notes that were collected before it.
    void statisticalNoteIconInfo(const ResultIcons& icons);
    void renameTargetIcon(ResultIcons& icons) const;

    int getSpinsLeft() const { return m_spinsLeft; }
    const Collection& getCollection() const { return m_collection; }
    int getNotesCollected() const { return m_notesCollected; }
    bool isCollectionComplete() const;  // all cats have turned wild
    const NoteCells& getNoteCells() const { return m_noteCells; }

  private:
    void onMsgRollingIconMinigameSpinReturn(const MsgRollingIconMinigameSpinReturn& message);

    int m_spinsLeft = 0;
    Collection m_collection;
    int m_notesCollected = 0;
    NoteCells m_noteCells;  // of the last spin
};
