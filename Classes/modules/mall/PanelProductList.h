/*
 * Declares a paged list of product cards with two variants that choose their own products. The
 * base class does the layout, the timer and the borrowing of cards; a variant overrides
 * updateProductList and passes its ids to setProductIds. Cards are held between onPageShow and
 * onPageHide.
 */
#pragma once

#include <vector>

#include "modules/mall/SubPagePanel.h"
#include "utils/TimerDispatcher.h"

class PanelProductEntry;
class PanelVernier;
class ScrollContainer;

// Products of the boost shop, eight to a page.
class PanelProductList : public SubPagePanel {
  public:
    using SubPagePanel::SubPagePanel;

    bool postAttachedFromXml() override;
    void onPageShow() override;
    void onPageHide() override;
    // Runs each time the page is shown. The base version leaves the list as it is.
    virtual void updateProductList() {}

    void setProductIds(const std::vector<int>& ids);

  private:
    void setEntryCount(size_t count);
    Point getPlace(int index, const Size& entrySize) const;
    void updateSlider();
    void onSecond(const TimerDispatcher::TIMER_INFO* timer);

    std::vector<PanelProductEntry*> m_entries;  // the container's
    Point m_firstPlace;
    Size m_gap;
    // Zero while no timer runs.
    int m_timer = 0;
    ScrollContainer* m_ScrollContainer = nullptr;
    PanelVernier* m_PanelSlider = nullptr;
};

class PanelAllProductList : public PanelProductList {
  public:
    using PanelProductList::PanelProductList;
    void updateProductList() override;
};

class PanelHotProductList : public PanelProductList {
  public:
    using PanelProductList::PanelProductList;
    void updateProductList() override;
};
