/*
 * Shows the loading of a theme with a progress bar, a status text and the theme's icon. The base
 * class calls updatePercent, while the icon follows the download events of ThemeResMgr.
 */
#include "modules/loading/PanelLoading2.h"

#include "modules/loading/ThemeResMgr.h"
#include "particles/Effect.h"
#include "ui/controls/Label.h"
#include "ui/controls/Picture.h"
#include "ui/controls/ProgressBarH.h"
#include "ui/CoordinateUtil.h"
#include "ui/UiResMgr.h"
#include "utils/Localization.h"

bool PanelLoading2::postAttachedFromXml() {
    bind(m_LblStatusInfo, "m_LblStatusInfo");
    bind(m_PbrProgress, "m_PbrProgress");
    bind(m_PanelParticle, "m_PanelParticle");
    bind(m_PicLogo, "m_PicLogo");
    CoordinateUtil::centerWindow(this);
    m_particle = LobbyThemeParticle::create();
    // The particle is decoration; without it or its panel the loading works just the same.
    if (m_particle && m_PanelParticle) {
        enterByHand(*m_particle);
        m_PanelParticle->addNode(m_particle.get(), EFFECT_UPDATED);
    }
    ThemeResMgr::getInstance()->registerEvent(ThemeResMgrEvent::THEME_RES_DOWNLOAD_START, this,
                                              &PanelLoading2::onThemeDownload);
    return true;
}

void PanelLoading2::updatePercent(float target, float elapsed, const std::string& text) {
    m_LblStatusInfo->setText(text);
    // The bar takes whole numbers, so the fraction is given in thousandths: 0.4567 becomes 456 of
    // 1000.
    m_PbrProgress->setProgress(static_cast<int64_t>(advance(target, elapsed) * 1000), 1000);
}

void PanelLoading2::onThemeDownload(ThemeResMgrEvent& event) {
    if (event.themeId < 1) return;
    // Two digits at least: theme 7 gives slots_lobby_icon07. A theme whose icon isn't there gets
    // the general one.
    const std::string icon = formatText("slots_lobby_icon%02d", event.themeId);
    m_PicLogo->setPieceInfo(UiResMgr::getInstance()->hasPieceInfo(icon) ? icon : "slots_lobby_icon_comming_normal");
}
