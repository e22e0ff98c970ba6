#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Types.h"

namespace engine {
class XmlElement;
}

// A look with a name, for each state of whoever wears it.
class IStyle {
  public:
    enum STATE { STATE_NORMAL, STATE_DOWN, STATE_HOVER, STATE_DISABLED, NUM_STATE };
    enum RENDER_EFFECT { RENDER_EFFECT_NONE, RENDER_EFFECT_DARKER, RENDER_EFFECT_BRIGHTER, RENDER_EFFECT_GREY };

    virtual ~IStyle() = default;
    // Takes over another definition under the same pointer. False when that is of another kind.
    virtual bool copyFrom(const IStyle* style);

    void setId(const std::string& id) { m_id = id; }
    const std::string& getId() const { return m_id; }

  private:
    std::string m_id;
};

// What a window draws as its background. An id that was never defined gives the one with the id "null", which draws
// nothing.
class IGraphicsStyle : public IStyle {
  public:
    enum STYLE_FLAG : uint32_t {
        STYLE_FLAG_AUTO_BITMAP = 1,  // states without a look of their own get the normal one, brighter, darker or grey
        STYLE_FLAG_FLIP_X = 2,
        STYLE_FLAG_FLIP_Y = 4,
    };

    bool copyFrom(const IStyle* style) override;
    // False when the definition can't be used.
    virtual bool fromXml(const engine::XmlElement& element);
    virtual void render(const Point& origin, const Size& size, int state) = 0;

    bool setState(uint32_t flags, bool on);
    bool checkState(uint32_t flags) const { return (m_flags & flags) == flags; }
    void setBestSize(const Size& size) { m_bestSize = size; }
    const Size& getBestSize() const { return m_bestSize; }  // the natural size of the normal look

  protected:
    // How a state without a look of its own shows the normal one.
    RENDER_EFFECT getAutomaticEffect(int state) const;

  private:
    Size m_bestSize;
    uint32_t m_flags = 0;
};

class NoneStyle : public IGraphicsStyle {
  public:
    void render(const Point& origin, const Size& size, int state) override {}
};
