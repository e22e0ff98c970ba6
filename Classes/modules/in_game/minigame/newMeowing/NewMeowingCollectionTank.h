#pragma once

#include <array>
#include <map>

#include "modules/in_game/newMeowing/NewMeowingDefine.h"
#include "ui/IWindow.h"

class Label;
class Picture;
class TimeLine;

// A cat, and the notes that it has collected.
class NewMeowingCollectIcon : public Panel {
  public:
    using Panel::Panel;
    bool postAttachedFromXml() override;

    void setIconId(int cat) { m_cat = cat; }
    void initNoteUI(int notes);
    TimeLine* createNoteShowATL(int slot);  // null when it has that note already
    TimeLine* createChangeIconATL();

  private:
    struct SLOT_tag {
        Picture* note = nullptr;
        Picture* anchor = nullptr;
        bool isShown = false;
    };

    void showWild(bool wild);

    int m_cat = 0;
    Picture* m_PicIcon = nullptr;  // wild
    Picture* m_PicIconNoFont = nullptr;
    Label* m_LbAddTime = nullptr;
    std::array<SLOT_tag, NewMeowingDefine::NOTES_A_CAT> m_slots;
};

// The three cats beside the reels of the bonus game. What is asked of another icon is passed over, with null.
class NewMeowingCollectionTank : public Panel {
  public:
    using Panel::Panel;
    bool postAttachedFromXml() override;

    void initCollectionTank();  // empty
    void initCollectIcon(int iconId, int notes);
    TimeLine* createNoteShowATL(int noteIndex, int iconId);
    TimeLine* createChangeIconATL(int iconId);

  private:
    NewMeowingCollectIcon* findIcon(int iconId) const;

    std::map<int, NewMeowingCollectIcon*> m_icons;  // by cat
};
