#pragma once

#include "ui/IWindow.h"

// A panel that waits for the server. Its layout has a "m_PanelLoading" that holds a "m_PicLoading".
class PanelWithSpinner : public Panel {
  public:
    explicit PanelWithSpinner(IWindow* parent = nullptr);
    ~PanelWithSpinner() override;

    bool postAttachedFromXml() override;  // binds the two, and hides them

    void startLoadingAct();
    void removeLoadingAct();

  protected:
    // For a layout that has them elsewhere; both may be the same window.
    void bindSpinner(const std::string& panel, const std::string& picture);

    IWindow* m_PanelLoading = nullptr;

  private:
    IWindow* m_PicLoading = nullptr;
    const uint32_t m_actionId;
};
