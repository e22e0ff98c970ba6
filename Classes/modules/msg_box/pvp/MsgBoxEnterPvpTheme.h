/*
 * Declares the PvP buy-in box and the cell that stands for one prize row in its list. The cell
 * holds its own rank and prize, while the box holds just a room index and reads the room afresh on
 * each update.
 */
#pragma once

#include "custom_controls/CellList.h"
#include "custom_controls/TemplateCell.h"
#include "modules/msg_box/MsgBoxBase.h"

class Label;
class Picture;

// What a place wins.
class PanelPvpPrizeInfo : public TemplateCell<PanelPvpPrizeInfo> {
  public:
    using TemplateCell::TemplateCell;
    bool postAttachedFromXml() override;
    void setData(int rank, int64_t prize);
    void updateUi();

  private:
    Label* m_Lbl_Rank = nullptr;
    Label* m_Lbl_Prize = nullptr;
    // Counted from 1, as the box passes the row index plus one.
    int m_rank = 0;
    int64_t m_prize = 0;
};

// A PvP room and its prizes, before the player buys in.
class MsgBoxEnterPvpTheme : public MsgBoxBase {
  public:
    MsgBoxEnterPvpTheme() : MsgBoxBase("ui/huds/1280x720/MsgBoxEnterPvpTheme.xml") {}
    static MsgBoxEnterPvpTheme* getInstance();
    bool postAttachedFromXml() override;

    void setupUi(int roomIndex);
    void updateUi();

  private:
    Label* m_Lbl_TotalDuration = nullptr;
    Label* m_Lbl_TotalPrize = nullptr;
    Picture* m_Pic_ThemeIcon = nullptr;
    Label* m_Lbl_BuyIn_Big = nullptr;
    CellList<PanelPvpPrizeInfo> m_prizes;
    // Stays -1 until setupUi is called, and binding already runs updateUi with it.
    int m_roomIndex = -1;
};
