/*
 * Declares the loading panel for start and login. It adds the texts, the logo and the live support
 * button to the progress that PanelLoadingBase runs.
 */
#pragma once

#include "modules/loading/PanelLoadingBase.h"
#include "particles/MovieClipParticle.h"

class Button;
class Label;

// While the game starts and logs in.
class PanelLoading : public PanelLoadingBase {
  public:
    static constexpr const char* LAYOUT = "ui/huds/1280x720/loading.xml";

    using PanelLoadingBase::PanelLoadingBase;

    bool postAttachedFromXml() override;
    bool onKeyPressed(int key) override;
    // Returns what the base returns, so false means that a loading is running already.
    bool startLoading(int destScene) override;
    void updatePercent(float target, float elapsed, const std::string& text) override;

  protected:
    void onLoadingEnd() override;

  private:
    void onLogoComplete(MovieClipParticleEvent& event);
    void onLiveChat();

    Panel* m_PanelBg = nullptr;
    Label* m_LblMsg = nullptr;
    Label* m_LblDetail = nullptr;
    Panel* m_PanelLiveSupport = nullptr;
    Button* m_BtnLiveChat = nullptr;
    // Null while no logo is playing.
    engine::RefPtr<MovieClipParticle> m_logo;
};
