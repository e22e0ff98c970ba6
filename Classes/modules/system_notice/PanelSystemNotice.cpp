/*
 * Queues texts and scrolls them one by one through a bar near the top of the screen.
 * addSystemNotice loads the bar on first use, wraps the text in a MarqueeATL and hangs it behind
 * the last one in the group m_notices, which runs under the RootTimeLine. The group shows and
 * hides the bar, and places it on its updates. Once the group has ended or a game reset has
 * dropped it, the next text starts a new one.
 */
#include "modules/system_notice/PanelSystemNotice.h"

#include "modules/mise/HandlerMise.h"
#include "modules/scene/SceneMgr.h"
#include "modules/system_notice/MarqueeATL.h"
#include "timeline/ProxyTimeLine.h"
#include "ui/UiParser.h"
#include "ui/UiSystem.h"

static constexpr float BELOW_THE_TOP_BAR = 65;
static constexpr float ABOVE_THE_BOXES = 11;

// The layer that shows it takes it along when the game ends.
PanelSystemNotice* PanelSystemNotice::getInstance() {
    static LivePtr<PanelSystemNotice> instance;
    if (!instance) instance = new PanelSystemNotice;
    return instance.get();
}

bool PanelSystemNotice::postAttachedFromXml() {
    if (bind(m_Marquee, "m_Marquee")) m_Marquee->setVisible(false);
    setVisible(false);
    return true;
}

bool PanelSystemNotice::takePlace() {
    if (getParent()) return true;
    IWindow* layer = UiSystem::getInstance()->getParticleLayer();
    // Without a layer or a layout the notice is dropped, and the next one tries again.
    if (!layer || !UiParser::getInstance()->attachFromFile("ui/huds/1280x720/system_notice.xml", this)) return false;
    layer->addChild(this);
    setPosition((layer->getSize().width - getSize().width) / 2, BELOW_THE_TOP_BAR);
    HandlerMise::getInstance()->registerEvent(HandlerMiseEvent::RESET_GAME, this, &PanelSystemNotice::dropNotices);
    return true;
}

void PanelSystemNotice::addSystemNotice(const std::string& text, int loops) {
    constexpr float SPEED = 80;
    if (!takePlace() || !m_Marquee) return;
    TimeLine* notice = MarqueeATL::createATL({m_Marquee, SPEED, text, loops}, "MarqueeATL");
    TimeLine* before = std::exchange(m_lastNotice, notice).get();
    // Else the end of the earlier notice would clear m_lastNotice, which already points to the new
    // one.
    if (before) before->unregisterEvent(this);
    notice->registerEvent(TimeLineEvent::TIME_LINE_END, this, &PanelSystemNotice::onLastNoticeEnd);
    notice->registerEvent(TimeLineEvent::TIME_LINE_SKIP_BEGIN, this, &PanelSystemNotice::onLastNoticeEnd);

    const bool isFirst = !m_notices;
    if (isFirst) m_notices = createNoticeATL();
    m_notices->addSubTimeLine(notice, before);
    // The group joins the root only once its first notice is in it.
    if (isFirst) RootTimeLine::getInstance()->addSubTimeLine(m_notices.get());
}

TimeLine* PanelSystemNotice::createNoticeATL() {
    auto* notices = new ProxyTimeLine("PanelSystemNotice:NoticeATL", this, &PanelSystemNotice::onNoticesStart);
    notices->setFlag(TimeLine::FLAG_RELEASE_ENDED, true);
    notices->setOnPostUpdate(&PanelSystemNotice::onNoticesUpdate);
    notices->setOnStop(&PanelSystemNotice::onNoticesStop);
    notices->registerEvent(TimeLineEvent::TIME_LINE_END, this, &PanelSystemNotice::onNoticesEnd);
    notices->registerEvent(TimeLineEvent::TIME_LINE_SKIP_BEGIN, this, &PanelSystemNotice::onNoticesEnd);
    return notices;
}

// Its layer is hidden over a sub-scene, but not while a curtain plays there.
bool PanelSystemNotice::onNoticesUpdate(float /*dt*/) {
    const auto* scenes = SceneMgr::getInstance();
    setVisible(scenes->getCurrentSubSceneId() == 0);
    // m_Marquee needs no check, because addSystemNotice makes no group without it.
    m_Marquee->setVisible(scenes->getCurrSceneId() != SceneMgr::SCENE_LOADING);
    // The titles of tall boxes stand where it runs.
    const bool isBoxOpen = UiSystem::getInstance()->getModalLayer()->isVisible();
    // x keeps the centred place from takePlace; y is 11 or 65.
    setPosition(getPosition().x, isBoxOpen ? ABOVE_THE_BOXES : BELOW_THE_TOP_BAR);
    return false;
}

void PanelSystemNotice::dropNotices() {
    if (m_notices) RootTimeLine::getInstance()->removeSubTimeLine(m_notices.get());
    // A null m_notices makes the next addSystemNotice build a fresh group.
    m_notices = m_lastNotice = nullptr;
    setVisible(false);
}
