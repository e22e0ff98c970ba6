#pragma once

#include <string>
#include <type_traits>

#include "ui/UiResMgr.h"

// A look that a control holds beside its background. Setting it tells whether it changed.
template <class Style>
class StyleSlot {
  public:
    explicit StyleSlot(const std::string& id) : m_style(find(id)) {}

    bool set(const std::string& id) { return set(find(id)); }
    bool set(Style* style) {
        if (!style || style == m_style) return false;
        m_style = style;
        return true;
    }
    Style* get() const { return m_style; }
    Style* operator->() const { return m_style; }

  private:
    static Style* find(const std::string& id) {
        if constexpr (std::is_same_v<Style, ColorStyle>) {
            return UiResMgr::getInstance()->findColorStyle(id);
        } else {
            return UiResMgr::getInstance()->findGraphicsStyle(id);
        }
    }

    Style* m_style;
};

using GraphicsStyleSlot = StyleSlot<IGraphicsStyle>;
using ColorStyleSlot = StyleSlot<ColorStyle>;
