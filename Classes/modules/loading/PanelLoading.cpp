/*
 * Shows the start of the game as a text with a percentage, below a logo that plays in a loop. The
 * base class drives it: each update comes in through updatePercent, and onLoadingEnd removes the
 * logo.
 */
#include "modules/loading/PanelLoading.h"

#include "app/ReelHarbor.h"
#include "modules/msg_box/LiveSupport.h"
#include "ui/controls/Button.h"
#include "ui/CoordinateUtil.h"
#include "ui/UiSystem.h"
#include "utils/Localization.h"

bool PanelLoading::postAttachedFromXml() {
    bind(m_PanelBg, "m_PanelBg");
    bind(m_LblMsg, "m_LblMsg");
    bind(m_LblDetail, "m_LblDetail");
    bind(m_PanelLiveSupport, "m_PanelLiveSupport");
    bind(m_BtnLiveChat, "m_PanelLiveSupport/m_BtnLiveChat");
    onClick(m_BtnLiveChat, &PanelLoading::onLiveChat);
    CoordinateUtil::centerWindow(this);
    return true;
}

bool PanelLoading::onKeyPressed(int key) {
    if (key != UiSystem::KEY_CODE_BACK) return false;
    ReelHarbor::endGame();
    return true;
}

bool PanelLoading::startLoading(int destScene) {
    // The logo lives from the first start to onLoadingEnd, so a start in between doesn't make a
    // second one.
    if (!m_logo) {
        m_logo = MovieClipParticle::create("movie_clips/loading_logo.xml");
        if (m_logo) {
            m_logo->registerAnimEvent(MovieClipParticleEvent::COMPLETE, this, &PanelLoading::onLogoComplete);
            m_logo->bindToWindow(m_PanelBg);
            m_logo->play(0);
        }
    }
    return PanelLoadingBase::startLoading(destScene);
}

// Playing it again from 0 at each end makes the loop.
void PanelLoading::onLogoComplete(MovieClipParticleEvent& event) { event.clip->play(0); }

void PanelLoading::onLoadingEnd() {
    if (!m_logo) return;
    m_logo->end();
    // Letting go of it makes the next startLoading create a new one.
    m_logo = nullptr;
}

void PanelLoading::updatePercent(float target, float elapsed, const std::string& text) {
    m_LblDetail->setText(text);
    // advance moves the bar on, so it must be called once per update. The cast cuts off: 0.456
    // shows as 45%.
    m_LblMsg->setText(
        formatTranslated("Connecting to your buddies... %d%%", static_cast<int>(advance(target, elapsed) * 100)));
}

void PanelLoading::onLiveChat() { openLiveSupportPage(); }
