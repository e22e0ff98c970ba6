/*
 * Lays out product cards in pages of a sideways scrolling container and keeps a slider in step
 * with it. The layout's sample card and two alignment panels are measured once for the grid, then
 * removed. Showing the page starts a one-second timer and fills the list; hiding it stops the
 * timer and returns the cards to their pool. The derived lists differ only in which ids they hand
 * to setProductIds.
 */
#include "modules/mall/PanelProductList.h"

#include <algorithm>
#include <utility>

#include "custom_controls/PanelVernier.h"
#include "modules/mall/HandlerMall.h"
#include "modules/mall/PanelProductEntry.h"
#include "ui/controls/ScrollContainer.h"
#include "ui/registerWindow.h"

static const bool registered = registerWindow<PanelProductList, PanelParser>("PanelProductList") &&
                               registerWindow<PanelAllProductList, PanelParser>("PanelAllProductList") &&
                               registerWindow<PanelHotProductList, PanelParser>("PanelHotProductList");

namespace {

constexpr int GRID_COLUMNS = 4;
// Two rows of four.
constexpr int ENTRIES_A_PAGE = 2 * GRID_COLUMNS;

std::vector<int> getProductsOnSale() {
    std::vector<int> ids;
    HandlerMall::getInstance()->getAllProductIds(ids);
    // Filters the list in place, so what is not on sale drops out before the derived lists see it.
    HandlerMall::getInstance()->filterOnSaleProductIds(ids);
    return ids;
}

}  // namespace

bool PanelProductList::postAttachedFromXml() {
    // The slider may be missing from a layout; the container may not, and without it attaching
    // fails.
    if (bind(m_PanelSlider, "m_PanelSlider")) {
        m_PanelSlider->setCrollType(PanelVernier::SCROLL_TYPE_HORIZONTAL);
        m_PanelSlider->setVisible(false);
    }
    if (!bind(m_ScrollContainer, "m_ScrollContainer")) return false;
    PanelProductEntry* model = nullptr;
    Panel* right = nullptr;
    Panel* below = nullptr;
    if (bind(model, "m_ScrollContainer/m_ProductTemplate") && bind(right, "m_ScrollContainer/m_PanelAlignmentH") &&
        bind(below, "m_ScrollContainer/m_PanelAlignmentV")) {
        m_firstPlace = model->getPosition();
        // The gap is what remains between the sample's far edge and the alignment panel: a sample
        // at x 10, 100 wide, with the panel at 125 gives 15.
        m_gap = {right->getPosition().x - m_firstPlace.x - model->getSize().width,
                 below->getPosition().y - m_firstPlace.y - model->getSize().height};
    }
    // The sample and the alignment panels go here, so they must be measured before this.
    m_ScrollContainer->removeAllChildren(true);
    m_ScrollContainer->setPageSize(m_ScrollContainer->getSize().width, m_ScrollContainer->getSize().height);
    m_ScrollContainer->setScrollState(ScrollContainer::SCROLL_STATE_VERTICAL, false);
    m_ScrollContainer->registerEvent(ScrollEvent::SCROLL_CHANGE, this, &PanelProductList::updateSlider);
    return true;
}

void PanelProductList::onPageShow() {
    // Zero means that no timer runs, so showing the page twice in a row does not start a second
    // one.
    if (m_timer == 0)
        m_timer = TimerDispatcher::getInstance()->scheduleTimerFunction(this, &PanelProductList::onSecond, 1.0f);
    updateProductList();
}

void PanelProductList::onPageHide() {
    // Stops the ticks before the cards are given up, and leaves the handle at zero for the next
    // showing.
    TimerDispatcher::getInstance()->unScheduleTimerFunction(std::exchange(m_timer, 0));
    setProductIds({});
}

void PanelProductList::onSecond(const TimerDispatcher::TIMER_INFO* /*timer*/) {
    // Refreshes the cards in place. Which products are listed changes only when setProductIds is
    // called again.
    for (PanelProductEntry* entry : m_entries) entry->updateTime();
}

void PanelProductList::setProductIds(const std::vector<int>& ids) {
    if (!m_ScrollContainer) return;
    const auto count = static_cast<int>(ids.size());
    // Adjusts the number of cards first; the loop below relies on one for each id.
    setEntryCount(ids.size());
    for (int i = 0; i < count; ++i) {
        m_entries[i]->setProductId(ids[i]);
        m_entries[i]->setPosition(getPlace(i, m_entries[i]->getSize()));
    }
    const Size& view = m_ScrollContainer->getSize();
    // Rounds up to full pages: 17 products give (17 + 7) / 8 = 3. An empty list still keeps one
    // page, so the content is never narrower than the view.
    const auto pages = static_cast<float>(std::max((count + ENTRIES_A_PAGE - 1) / ENTRIES_A_PAGE, 1));
    m_ScrollContainer->setContentSize(pages * view.width, view.height);
    m_ScrollContainer->scrollToPageX(0);
    // Called directly because the content may have changed its width without any scrolling.
    updateSlider();
}

void PanelProductList::setEntryCount(size_t count) {
    for (; m_entries.size() > count; m_entries.pop_back()) {
        // Detached without being deleted, since the pool takes the card over or deletes it itself.
        // The vector drops its pointer after both steps.
        m_ScrollContainer->removeChild(m_entries.back(), false);
        PanelProductEntry::checkInEntry(m_entries.back());
    }
    while (m_entries.size() < count)
        m_ScrollContainer->addChild(m_entries.emplace_back(PanelProductEntry::checkOutEntry()));
}

// No gap lies between the first two columns or rows; layouts count on that.
Point PanelProductList::getPlace(int index, const Size& entrySize) const {
    // Places 0, 1 and 2 start at 0, at one length, and at two lengths plus one gap.
    const auto along = [](int place, float length, float gap) {
        return static_cast<float>(place) * length + static_cast<float>(std::max(place - 1, 0)) * gap;
    };
    // Index 14 falls on page 1, column 2, row 1 (14 % 8 = 6, 6 / 4 = 1). Its x is one view width,
    // two card widths and a gap; its y is one card height.
    const int page = index / ENTRIES_A_PAGE;
    return m_firstPlace + Point{static_cast<float>(page) * m_ScrollContainer->getSize().width +
                                    along(index % GRID_COLUMNS, entrySize.width, m_gap.width),
                                along(index % ENTRIES_A_PAGE / GRID_COLUMNS, entrySize.height, m_gap.height)};
}

void PanelProductList::updateSlider() {
    IWindow* block = m_PanelSlider ? m_PanelSlider->getVernierBlock() : nullptr;
    if (!block) return;
    const float content = m_ScrollContainer->getContentSize().width;
    const float scrollable = content - m_ScrollContainer->getSize().width;
    m_PanelSlider->setVisible(scrollable > 0);
    // With a single page there is nothing to scroll, and the division below would be by zero.
    if (scrollable <= 0) return;
    // The block takes the share of the slider that the panel's width has of the content: 800 of
    // 2400 on a slider of 600 gives 200.
    block->setSize(m_PanelSlider->getSize().width * getSize().width / content, block->getSize().height);
    // Clamped so that a position outside the scroll range does not push the block off the slider.
    m_PanelSlider->setPosProportion(std::clamp(m_ScrollContainer->getScrollPosition().x / scrollable, 0.0f, 1.0f));
}

void PanelAllProductList::updateProductList() { setProductIds(getProductsOnSale()); }

void PanelHotProductList::updateProductList() {
    std::vector<int> ids = getProductsOnSale();
    // Narrows the products on sale further, so a hot product that is off sale is not listed.
    HandlerMall::getInstance()->filterHotOrPromotionProductIds(ids);
    setProductIds(ids);
}
