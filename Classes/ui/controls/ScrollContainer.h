#pragma once

#include "ui/IWindow.h"

// Shows a part of its children, which the finger drags about. A short touch goes to the child under it.
class ScrollContainer : public IWindow {
  public:
    enum SCROLL_STATE : uint32_t {
        SCROLL_STATE_HORIZONTAL = 1,
        SCROLL_STATE_VERTICAL = 2,
        SCROLL_STATE_PAGING = 4,   // comes to rest at a page
        SCROLL_STATE_LIMITED = 8,  // can't be dragged past the content
        SCROLL_STATE_DEFAULT = SCROLL_STATE_HORIZONTAL | SCROLL_STATE_VERTICAL | SCROLL_STATE_PAGING,
    };

    explicit ScrollContainer(IWindow* parent = nullptr);

    virtual bool setScrollState(uint32_t flags, bool on);
    virtual bool checkScrollState(uint32_t flags) const { return (m_scrollState & flags) == flags; }
    virtual void updateContainer();  // measures the content again, after children came or went

    bool postAttachedFromXml() override;
    void onSizeChagnge() override { updateClipRect(); }
    bool onPreTouchBegin(const Point& point) override;
    bool onPreTouchMove(const Point& point) override;
    bool onPreTouchEnd(const Point& point) override { return endTouch(true); }
    bool onPreTouchCancelled(const Point& point) override { return endTouch(false); }

    bool isScrolling() const { return m_scrolling; }
    void setContentSize(float width, float height) { m_contentSize = {width, height}; }
    const Size& getContentSize() const { return m_contentSize; }
    void setPageSize(float width, float height);
    const Size& getPageSize() const { return m_pageSize; }
    void updateClipRect();

    int getNumPagesX() const { return getNumPages(&Size::width); }
    int getNumPagesY() const { return getNumPages(&Size::height); }
    int getPageIndexX() const { return getPageIndex(getScrollPosition().x, &Size::width); }
    int getPageIndexY() const { return getPageIndex(getScrollPosition().y, &Size::height); }
    void setNormalShowPageX(int page);
    void scrollToPageX(int page);
    void scrollToPageY(int page);
    // Raise SCROLL_ACTION_START and SCROLL_ACTION_STOP, except for a way under 20 units, which takes no time.
    void tweenScrollPosX(float from, float to, float seconds);
    void tweenScrollPosY(float from, float to, float seconds);

  private:
    using Length = float Size::*;

    int getNumPages(Length length) const;
    int getPageIndex(float position, Length length) const;
    float getLimit(Length length) const;  // the furthest scroll position
    float limitDelta(float delta, float start, Length length) const;
    bool endTouch(bool limited);
    void adjustScrollPos(const Point& delta);
    void setScrollX(float x) { setScrollPosition(x, getScrollPosition().y); }
    void setScrollY(float y) { setScrollPosition(getScrollPosition().x, y); }
    void tween(void (ScrollContainer::*setter)(float), float from, float to, float seconds, uint32_t actionId);
    void onTweenStarted();
    void onTweenStopped();

    uint32_t m_touchNumber = 0;
    Point m_touchStart;
    Point m_scrollStart;
    Size m_contentSize;
    Size m_pageSize{1, 1};
    uint32_t m_scrollState = SCROLL_STATE_DEFAULT;
    bool m_scrolling = false;
    uint32_t m_actionIdX;
    uint32_t m_actionIdY;
};
