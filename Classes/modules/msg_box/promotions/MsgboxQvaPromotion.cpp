#include "modules/msg_box/promotions/MsgboxQvaPromotion.h"

#include <algorithm>

#include "modules/game_events/HandlerQvaPromotion.h"
#include "modules/lobby/social/PanelSocietyBar.h"
#include "ui/controls/ScrollContainer.h"
#include "utils/OnlyOne.h"

MsgboxQvaPromotion* MsgboxQvaPromotion::getInstance() { return onlyOne<MsgboxQvaPromotion>(); }

void MsgboxQvaPromotion::terminate() {
    m_entries.clear();
    m_template.reset();
    MsgBoxBase::terminate();
}

bool MsgboxQvaPromotion::postAttachedFromXml() {
    PanelQvaPromotion *first = nullptr, *second = nullptr;
    if (bind(m_ScrollContainer1, "m_ScrollContainer1") && bind(first, "m_ScrollContainer1/m_PanelQvaPromotion0") &&
        bind(second, "m_ScrollContainer1/m_PanelQvaPromotion1") &&
        bind(m_PanelQvaPromotionOnlyOne, "m_PanelQvaPromotionOnlyOne")) {
        m_firstPosition = first->getPosition();
        m_step = second->getPosition().x - m_firstPosition.x;
        m_template.reset(first->clone());
        m_ScrollContainer1->removeAllChildren(true);
        m_ScrollContainer1->setPageSize(m_ScrollContainer1->getSize().width, m_ScrollContainer1->getSize().height);
        m_ScrollContainer1->setScrollState(ScrollContainer::SCROLL_STATE_VERTICAL, false);
        m_PanelQvaPromotionOnlyOne->setVisible(false);
    }
    addExcludeSubWndId("m_PanelQvaPromotionOnlyOne");  // it clicks by itself
    return MsgBoxBase::postAttachedFromXml();
}

void MsgboxQvaPromotion::setPromotionInfon() {
    if (!m_template) return;
    const auto& games = HandlerQvaPromotion::getInstance()->getQvaPromotionInfo();
    const bool isOnlyOne = games.size() == 1;
    m_entries.clear();
    m_ScrollContainer1->removeAllChildren(true);
    m_ScrollContainer1->setVisible(!isOnlyOne);
    m_PanelQvaPromotionOnlyOne->setVisible(isOnlyOne);
    for (const auto& game : games) {
        m_entries.push_back(isOnlyOne ? m_PanelQvaPromotionOnlyOne : addEntry());
        m_entries.back()->setPromotion(game.title, game.img, game.content, game.clickUrl, game.isInstalled,
                                       game.targetAppSign, game.isAwarded);
    }
    const Size& room = m_ScrollContainer1->getSize();
    const float width = m_firstPosition.x + m_step * static_cast<float>(games.size());
    m_ScrollContainer1->setScrollPosition(0, 0);
    m_ScrollContainer1->updateContainer();
    m_ScrollContainer1->setContentSize(std::max(room.width, width), room.height);
}

PanelQvaPromotion* MsgboxQvaPromotion::addEntry() {
    PanelQvaPromotion* entry = m_template->clone();
    entry->setPosition(m_firstPosition.x + m_step * static_cast<float>(m_entries.size()), m_firstPosition.y);
    entry->registerEvent(PanelQvaPromotionEvent::DOWN_APK, this, &MsgboxQvaPromotion::onDownload);
    entry->registerEvent(PanelQvaPromotionEvent::PLAY_GAME, this, &MsgboxQvaPromotion::onPlay);
    m_ScrollContainer1->addChild(entry);
    return entry;
}

void MsgboxQvaPromotion::updateAppInstalledState() {
    const auto& games = HandlerQvaPromotion::getInstance()->getQvaPromotionInfo();
    for (size_t i = 0; i < std::min(games.size(), m_entries.size()); ++i) {
        m_entries[i]->updateAppInstalledState(games[i].isInstalled);
    }
}

void MsgboxQvaPromotion::onShow() { PanelSocietyBar::getInstance()->resetQvaPromtoinTip(); }
