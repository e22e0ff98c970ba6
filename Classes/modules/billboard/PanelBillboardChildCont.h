/*
 * Declares the card for one player and the panel that combines the player's own card with the list
 * of the others; the panel passes each card its entry, and the card fills its controls from it.
 */
#pragma once

#include "custom_controls/CellList.h"
#include "custom_controls/TemplateCell.h"
#include "modules/billboard/HandlerTournament.h"

class Label;
class UserImage;

// Also the index of the main tab, of the contents in PanelBillboard and of the rows in
// getRankType, so the values can't change alone.
enum RANKING_KIND { RANKING_EXP = 0, RANKING_COINS = 1 };

// A player in a ranking.
class PanelBillboardInfoCard : public TemplateCell<PanelBillboardInfoCard> {
  public:
    using TemplateCell::TemplateCell;
    bool postAttachedFromXml() override;

    void updateCardInfo(int index, bool isMine, RANKING_KIND kind, const HandlerTournament::RANK_INFO* entry);

  private:
    Panel* m_PanelMySelfBg = nullptr;
    Panel* m_PanelCellBg = nullptr;
    Label* m_LbRankTitle = nullptr;
    Label* m_LbRank = nullptr;
    UserImage* m_PicHead = nullptr;
    Label* m_LbName = nullptr;
    Label* m_LbValue = nullptr;
    Label* m_LbPrize = nullptr;
    IWindow* m_PicRankValue = nullptr;
    IWindow* m_PicCoins = nullptr;
};

// One ranking: the player's own place, and the best.
class PanelBillboardChildCont : public Panel {
  public:
    using Panel::Panel;
    bool postAttachedFromXml() override;

    // own may be null, and list may be a temporary, as on a reset; neither is to be kept.
    void updateRankCont(RANKING_KIND kind, const HandlerTournament::RankList& list,
                        const HandlerTournament::RANK_INFO* own);

  private:
    PanelBillboardInfoCard* m_PanelMyRank = nullptr;
    CellList<PanelBillboardInfoCard> m_list;
};
