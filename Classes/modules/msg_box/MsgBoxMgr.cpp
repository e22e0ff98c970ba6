/*
 * Starts and ends the boxes, and keeps a queue of those that must take turns. addShowMsgBox shows
 * a box at once only if the queue was empty; removeShowMsgBox drops the front and calls up the
 * next, one of the same type first. Boxes of TYPE_IMMEDIATE pass the queue by in both.
 */
#include "modules/msg_box/MsgBoxMgr.h"

#include <algorithm>

#include "modules/in_game/HandlerTheme.h"
#include "modules/mise/HandlerMise.h"
#include "utils/OnlyOne.h"

namespace {

auto ofType(uint32_t type) {
    return [type](const MsgBoxBase* box) { return box->getMsgBoxType() == type; };
}

}  // namespace

MsgBoxMgr* MsgBoxMgr::getInstance() { return onlyOne<MsgBoxMgr>(); }

bool MsgBoxMgr::initialize() {
    // A reset takes the shown box away without a word, so nobody would call for the next one.
    HandlerMise::getInstance()->registerEvent(HandlerMiseEvent::RESET_GAME, this, &MsgBoxMgr::onResetGame);
    return std::all_of(m_boxes.begin(), m_boxes.end(), [](GET_BOX getBox) { return getBox()->initialize(); });
}

void MsgBoxMgr::terminate() {
    m_queue.clear();
    for (const GET_BOX getBox : m_boxes) getBox()->terminate();
}

void MsgBoxMgr::addShowMsgBox(MsgBoxBase* box, const EventCallback& callback) {
    if (box->getMsgBoxType() == MsgBoxBase::TYPE_IMMEDIATE) return box->show(callback);
    const auto* theme = HandlerTheme::getInstance();
    // A level-up box that comes during free spins or a bonus game is queued but not shown. Boxes
    // added after it then wait as well, since the queue is no longer empty.
    const bool mustWait = box->getMsgBoxType() == MsgBoxBase::TYPE_LEVEL_UP &&
                          (theme->isFreeSpinState() || theme->getBonusGameCount() > 0);
    const bool isFirst = m_queue.empty();
    m_queue.push_back(box);
    if (isFirst && !mustWait) {
        box->show(callback);
    } else {
        // Stored in the box now, because specialShow takes no callback when the turn comes.
        box->setCallBackFunction(callback);
    }
}

void MsgBoxMgr::removeShowMsgBox(MsgBoxBase* box) {
    if (box->getMsgBoxType() == MsgBoxBase::TYPE_IMMEDIATE || m_queue.empty()) return;
    const uint32_t type = m_queue.front()->getMsgBoxType();
    m_queue.pop_front();
    // One kind is shown to its end before another begins.
    const auto next = std::find_if(m_queue.begin(), m_queue.end(), ofType(type));
    if (next != m_queue.end()) {
        // Brings the found box to the front and keeps the order of the others: A B C with C found
        // becomes C A B.
        std::rotate(m_queue.begin(), next, next + 1);
        return m_queue.front()->specialShow();
    }
    if (!m_queue.empty()) m_queue.front()->specialShow();
    if (isNotAboutLevelUpMsgbox()) dispatchEvent(MsgBoxMgrEvent(MsgBoxMgrEvent::NOT_ABOUT_LEVEL_MSGBOX));
}

// False when no level-up box is queued. Otherwise the first one is shown and keeps its place in
// the queue.
bool MsgBoxMgr::showLevelUpMsgBox() {
    const auto found = std::find_if(m_queue.begin(), m_queue.end(), ofType(MsgBoxBase::TYPE_LEVEL_UP));
    if (found == m_queue.end()) return false;
    (*found)->specialShow();
    return true;
}

bool MsgBoxMgr::isNotAboutLevelUpMsgbox() const {
    return std::none_of(m_queue.begin(), m_queue.end(), ofType(MsgBoxBase::TYPE_LEVEL_UP));
}
