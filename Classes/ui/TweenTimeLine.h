#pragma once

#include <map>
#include <string>
#include <vector>

#include "timeline/ProxyTimeLine.h"
#include "ui/WndProp.h"

// The way of each property through the key frames, evenly from one to the next.
class Tween {
  public:
    struct Key {
        float value;
        float time;
    };
    using Track = std::vector<Key>;

    // Relative values count from what the window has now.
    Tween(const std::vector<const WndProp*>& keyFrames, IWindow* window, float timeScale);
    virtual ~Tween() = default;

    bool addScalarValue(const std::string& name, float value, float time);
    void updateProps(IWindow* window, float time) const;
    float getMaxTime() const { return m_maxTime; }
    static float getScalarValue(const Track& track, float time);
    static float tweenValue(float a, float b, float t) { return b * t + a * (1 - t); }

  private:
    std::map<std::string, Track> m_tracks;
    float m_maxTime = 0;
};

// Plays key frames on a window: new TweenTimeLine(icon, "t=0,s=1|t=0.2,s=1.3|t=0.8,s=1"). The other key frames are
// added to the window when the tween is aborted, or has ended by itself.
class TweenTimeLine : public ProxyTimeLine {
  public:
    TweenTimeLine(IWindow* window, const std::string& keyFrameText, const WndProp* abortProps = nullptr,
                  const WndProp* stopProps = nullptr, float timeScale = 1);
    TweenTimeLine(IWindow* window, const std::vector<const WndProp*>& keyFrames, const WndProp* abortProps = nullptr,
                  const WndProp* stopProps = nullptr, float timeScale = 1);

  protected:
    ~TweenTimeLine() override;
    void onStart() override;
    bool onInternalUpdate(float dt) override;
    void onInternalStop() override;
    void onInternalAbort() override;

  private:
    TweenTimeLine(const std::string& name, IWindow* window, Tween tween, const WndProp* abortProps,
                  const WndProp* stopProps);

    LivePtr<IWindow> m_window;
    WndProp* m_abortProps;
    WndProp* m_stopProps;
    Tween m_tween;
    float m_elapsed = 0;
};
