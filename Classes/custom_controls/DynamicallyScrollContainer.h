#pragma once

#include "custom_controls/PanelVernier.h"
#include "ui/controls/ScrollContainer.h"

// A list to which children are added one behind the other, with an indicator of where it stands.
class DynamicallyScrollContainer : public ScrollContainer {
  public:
    enum SHOWING_TYPE { SHOWING_TYPE_HORIZONTAL = 1, SHOWING_TYPE_VERTICAL = 2 };

    explicit DynamicallyScrollContainer(IWindow* parent = nullptr);

    void updateContainer() override;

    // The base lies before each child, so that it is also the space between them.
    void setBasePosition(const Point& base, SHOWING_TYPE type);
    void setGapSize(const Size& gap) { m_gap = gap; }  // what closes up with a removed child
    void setVernier(PanelVernier* vernier) { m_vernier = vernier; }

    bool addChildToContainer(IWindow* child);
    bool removeChildToContainer(IWindow* child, bool deleteIt);
    void removeAllChildToContainer(bool deleteThem);
    void showSelectedChild(int index);  // as near to the middle as the list goes

  private:
    // What runs along the list.
    struct Axis {
        float Point::*position;
        float Size::*length;
    };
    Axis getAxis() const;
    void updateVernierBlock();
    void updateVernierPosition();

    Size m_gap;
    Point m_base;
    SHOWING_TYPE m_type = SHOWING_TYPE_HORIZONTAL;
    LivePtr<PanelVernier> m_vernier;
};
