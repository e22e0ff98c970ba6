/*
 * Lists the places of a ranking challenge with their prizes in a modal window. The window doesn't
 * fetch rules: the caller hands them to updateRewardRule, which turns each into a range of places
 * and a prize text for one cell, and then calls show. Later calls replace the cells, so an open
 * window can follow a change of the award event.
 */
#include "modules/billboard/PanelBillboardRewardRule.h"

#include "modules/billboard/RankingAward.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "ui/UiSystem.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

static const bool registered = registerWindow<PanelBillboardRuleCard, PanelParser>("PanelBillboardRuleCard");

bool PanelBillboardRuleCard::postAttachedFromXml() {
    bind(m_LbRank, "m_LbRank");
    bind(m_LbReward, "m_LbReward");
    return true;
}

void PanelBillboardRuleCard::updateCardInfo(const std::string& rankText, const std::string& rewardText) {
    setTextIfPresent(m_LbRank, rankText);
    setTextIfPresent(m_LbReward, rewardText);
}

PanelBillboardRewardRule* PanelBillboardRewardRule::getInstance() { return onlyOne<PanelBillboardRewardRule>(); }

PanelBillboardRewardRule::PanelBillboardRewardRule() {
    UiParser::getInstance()->attachFromFile("ui/huds/1280x720/PanelBillboardRewardRule.xml", this);
}

bool PanelBillboardRewardRule::postAttachedFromXml() {
    bind(m_BtnClose, "m_PanelCont/m_BtnClose");
    onClick(m_BtnClose, &PanelBillboardRewardRule::close);
    m_list.bind(this, "m_ScrollContainer1", "m_PanelTemplatRule", "m_PanelScrollBar");
    return SoundPanel::postAttachedFromXml();
}

// Shows whatever the last updateRewardRule left in the list.
void PanelBillboardRewardRule::show() { UiSystem::getInstance()->showModalWindow(this); }
void PanelBillboardRewardRule::close() { UiSystem::getInstance()->closeModalWindow(this); }

bool PanelBillboardRewardRule::onKeyPressed(int key) {
    if (key != UiSystem::KEY_CODE_BACK) return false;
    close();
    return true;
}

// Without rules it is empty: those of the ranking before would promise what this one doesn't pay.
void PanelBillboardRewardRule::updateRewardRule(const HandlerTournament::RewardRules* rules) {
    // With null the count is 0, so the lambda isn't run and rules is never dereferenced.
    m_list.fill(rules ? rules->size() : 0, [rules](PanelBillboardRuleCard& card, int index) {
        const HandlerTournament::RewardRule& rule = (*rules)[index];
        // A rule carries only its last place; the first follows from the rule before. With rankTo
        // 1, 3 and 10 the cells read "1", "2 - 3" and "4 - 10". This needs rules sorted by rising
        // rankTo, without gaps in what they mean.
        const int first = index == 0 ? 1 : (*rules)[index - 1].rankTo + 1;
        const int last = rule.rankTo;
        // A range of a single place is written as one number. The prize is an item and a count,
        // turned into coins first, because formatRankingAward multiplies and formats coins.
        card.updateCardInfo(last > first ? formatTranslated("%d - %d", first, last) : formatText("%d", last),
                            formatRankingAward(HandlerTournament::getItemCoins(rule.itemId, rule.itemCount)));
    });
}
