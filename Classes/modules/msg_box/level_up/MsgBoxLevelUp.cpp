/*
 * Shows the new level, its rewards and a line of level nodes leading to the next theme that a
 * level opens. Attaching the layout takes the designed node and label as patterns and clears the
 * line; setupUi then draws the line anew for each showing. When no such theme is left, the line is
 * hidden and the rewards stand alone.
 */
#include "modules/msg_box/level_up/MsgBoxLevelUp.h"

#include <algorithm>
#include <cmath>

#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/role/HandlerRole.h"
#include "ui/ifPresent.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

MsgBoxLevelUp* MsgBoxLevelUp::getInstance() { return onlyOne<MsgBoxLevelUp>(); }

void MsgBoxLevelUp::terminate() {
    // The pattern node was taken out of the window tree, so the tree doesn't delete it; this box
    // owns it.
    m_PicLvNode.reset();
    LevelRewardBox::terminate();
}

bool MsgBoxLevelUp::postAttachedFromXml() {
    const std::string line = "m_PanelCont/m_PanelLvLine";
    const std::string way = line + "/m_PanelRankDiff";
    bind(m_LbCurLv, "m_PanelCont/m_PicLv/m_LbCurLv");
    bind(m_PanelLvLine, line);
    bind(m_LbFirstNodeLv, way + "/m_LbFirstNodeLv");
    bind(m_PanelRule, way + "/m_PanelRule");
    bind(m_PicTheme, line + "/m_PanelUnlockTheme/m_PicTheme");
    bind(m_LbUnlockLv, line + "/m_PanelUnlockTheme/m_PanelUnlockCase/m_LbUnlockLv");
    bindButton("m_PanelCont/m_BtnContinue", MsgBoxEvent::BUTTON_OK);

    if (Picture* node = nullptr; bind(node, way + "/m_PicLvNode")) {
        // The false keeps the node alive while it is detached, and from here the unique_ptr owns
        // it.
        node->getParent()->removeChild(node, false);
        m_PicLvNode.reset(node);
    }
    // The template label lies inside m_PanelRule and is deleted with its children in the next
    // step, so its height has to be read first.
    if (Label* label = nullptr; bind(label, way + "/m_PanelRule/m_LbLvTemplate")) m_nodeLabelY = label->getPosition().y;
    if (m_PanelRule) m_PanelRule->removeAllChildren(true);
    return LevelRewardBox::postAttachedFromXml();
}

void MsgBoxLevelUp::setupUi(int64_t reward1, int64_t reward2, int64_t reward3, const RewardItems& items) {
    const auto* lobby = HandlerLobby::getInstance();
    const int level = HandlerRole::getInstance()->getLevel();
    const int next = lobby->getMinLockedThemeId(HandlerLobby::LOCKED_BY_LEVEL);
    // DEFAULT_THEME_ID is the lobby's answer when no theme is still locked by level.
    const auto* theme = next == HandlerLobby::DEFAULT_THEME_ID ? nullptr : lobby->findThemeInfo(next, true);
    // The box is reused, so the nodes of the last showing have to go first.
    if (m_PanelRule) m_PanelRule->removeAllChildren(true);
    setTextIfPresent(m_LbCurLv, std::to_string(level));
    showIfPresent(m_PanelLvLine, theme != nullptr);
    if (theme) {
        showLevelLine(level, theme->levelLimit);
        showTheme(m_PicTheme, next);
    }
    setAward(reward1, reward2, reward3, items);
}

// Of a long way only as many levels get a node as there is room for.
void MsgBoxLevelUp::showLevelLine(int level, int unlockLevel) {
    setTextIfPresent(m_LbUnlockLv, formatText("LEVEL %d", unlockLevel));
    if (!m_PanelRule || !m_LbFirstNodeLv || !m_PicLvNode) return;
    m_LbFirstNodeLv->setText(formatText("Lv %d", level));
    const int64_t levels = int64_t{unlockLevel} - level;
    const float width = m_PanelRule->getSize().width;
    // As many places as labels fit side by side. The two lower bounds prevent a division by zero,
    // here and in the stride.
    const auto places =
        std::max<int64_t>(static_cast<int64_t>(width / std::max(m_LbFirstNodeLv->getSize().width, 1.0F)), 1);
    const int64_t stride = std::max<int64_t>((levels + places - 1) / places, 1);
    for (int64_t i = stride; i < levels; i += stride) {
        addLevelNode(width / static_cast<float>(levels) * static_cast<float>(i), static_cast<int>(level + i));
    }
}

void MsgBoxLevelUp::addLevelNode(float x, int level) {
    // The rule panel is the parent of node and label, so clearing its children deletes both.
    auto* node = new Picture(m_PanelRule);
    node->setSize(m_PicLvNode->getSize());
    node->setPieceInfo(m_PicLvNode->getPieceInfo());
    // x is the middle of the node, hence half its width is taken off; the label below is centred
    // on the same x.
    node->setPosition(x - node->getSize().width / 2, 0);

    auto* label = new Label(m_PanelRule);
    label->setSize(m_LbFirstNodeLv->getSize());
    label->setFontSize(m_LbFirstNodeLv->getFontSize());
    label->setColorStyle(m_LbFirstNodeLv->getColorStyle());
    label->resetLabelState(m_LbFirstNodeLv->getLabelState());
    label->setText(formatText("Lv %d", level));
    label->setPosition(x - label->getSize().width / 2, m_nodeLabelY);
}
