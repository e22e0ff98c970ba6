/*
 * Declares the loading panel for theme packages. Progress comes from the base class, the icon from
 * an event.
 */
#pragma once

#include "modules/loading/PanelLoadingBase.h"
#include "particles/LobbyThemeParticle.h"

class Label;
class Picture;
class ProgressBarH;
class ThemeResMgrEvent;

// While the packages of a theme are fetched.
class PanelLoading2 : public PanelLoadingBase {
  public:
    static constexpr const char* LAYOUT = "ui/huds/1280x720/loading2.xml";

    using PanelLoadingBase::PanelLoadingBase;

    bool postAttachedFromXml() override;
    void updatePercent(float target, float elapsed, const std::string& text) override;

  private:
    void onThemeDownload(ThemeResMgrEvent& event);

    Label* m_LblStatusInfo = nullptr;
    ProgressBarH* m_PbrProgress = nullptr;
    Panel* m_PanelParticle = nullptr;
    Picture* m_PicLogo = nullptr;
    // Keeps a reference of its own besides the node in m_PanelParticle; null if it could not be
    // created.
    engine::RefPtr<LobbyThemeParticle> m_particle;
};
