#pragma once

#include <map>
#include <memory>
#include <string>

class IWindow;

// Reads and writes one property of a window as a number.
class IPropHandler {
  public:
    virtual ~IPropHandler() = default;
    virtual float getScalarValue(IWindow* window) = 0;
    virtual void setScalarValue(IWindow* window, float value) = 0;
};

// A key frame: what a window's properties are at a time, as in "t=0.2,s=1.3,+x=15". Known are x, y, r (radians), d
// (degrees), a (alpha), s, sx, sy (scale) and tint; a "+" adds to what the window has. Counted by retain() and
// release() from 0.
class WndProp {
  public:
    explicit WndProp(const std::string& keyFrameText);

    WndProp* clone() const;
    void retain() { ++m_references; }
    void release();

    void setScalarProp(const std::string& name, float value) { m_values[name] = value; }
    const std::map<std::string, float>& getScalarValueMap() const { return m_values; }
    float getStartTime() const { return m_startTime; }
    void setStartTime(float seconds) { m_startTime = seconds; }
    void updateProp(IWindow* window) const;  // the relative ones only

    static bool isSupported(const std::string& name);
    static bool isRelativeProp(const std::string& name) { return name.size() >= 2 && name[0] == '+'; }
    static std::string getPropNameByRelativePropName(const std::string& name);
    static float getScalarValue(IWindow* window, const std::string& name);
    static void setScalarValue(IWindow* window, const std::string& name, float value);
    static void registerPropHandler(const std::string& name, IPropHandler* handler);  // owned from now on
    static bool registerPropHandlers();                                               // false when it was done

  private:
    WndProp(const WndProp&) = default;
    ~WndProp() = default;

    inline static const std::string T = "t";
    static std::map<std::string, std::unique_ptr<IPropHandler>> m_mPropHandler;
    static inline bool m_bIsPropHandlerRegistered = false;

    std::map<std::string, float> m_values;
    float m_startTime = 0;
    int m_references = 0;
};
