/*
 * Moves properties of a window through timed key frames. The constructor of Tween sorts the key
 * frames into one track for each property; every update adds to the elapsed time and sets each
 * property from the two keys around it, until the last key frame's time is reached. The abort and
 * stop props are retained for the life of the timeline and put on the window when it ends in that
 * way.
 */
#include "ui/TweenTimeLine.h"

#include <algorithm>

#include "ui/IWindow.h"
#include "utils/StringUtil.h"

namespace {

Tween readTween(const std::string& text, IWindow* window, float timeScale) {
    std::vector<std::string> pieces;
    StringUtil::splitString(pieces, text, "|");
    std::vector<const WndProp*> keyFrames;
    std::vector<WndProp*> owned;
    for (const std::string& piece : pieces) keyFrames.push_back(owned.emplace_back(new WndProp(piece)));
    Tween tween(keyFrames, window, timeScale);
    // The tween has copied names, values and times, so the key frames are no longer needed.
    for (WndProp* keyFrame : owned) keyFrame->release();
    return tween;
}

// Key frames are given as constant; their count is no part of what they say.
WndProp* retained(const WndProp* props) {
    // Null stays null, as both props are optional.
    auto* counted = const_cast<WndProp*>(props);
    if (counted) counted->retain();
    return counted;
}

}  // namespace

Tween::Tween(const std::vector<const WndProp*>& keyFrames, IWindow* window, float timeScale) {
    for (const WndProp* keyFrame : keyFrames) {
        const float time = keyFrame->getStartTime() * timeScale;
        for (const auto& [name, value] : keyFrame->getScalarValueMap()) {
            if (WndProp::isRelativeProp(name)) {
                const std::string property = WndProp::getPropNameByRelativePropName(name);
                // Counts from the window's present value, not from the key frame before: at 100,
                // steps of 10 and 20 lead to 110 and 120, not 130.
                addScalarValue(property, WndProp::getScalarValue(window, property) + value, time);
            } else {
                addScalarValue(name, value, time);
            }
        }
        // A key frame without properties still lengthens the tween.
        m_maxTime = std::max(m_maxTime, time);
    }
    for (auto& [name, track] : m_tracks) {
        // A property first named later than 0 starts from its value at construction. No track is
        // empty here, since addScalarValue() creates one only together with a key.
        if (track.front().time > 0) track.insert(track.begin(), {WndProp::getScalarValue(window, name), 0});
    }
}

bool Tween::addScalarValue(const std::string& name, float value, float time) {
    if (!WndProp::isSupported(name)) return false;
    Track& track = m_tracks[name];
    // Keeps the track sorted whatever the order of the key frames. Of two keys with the same time,
    // the one added later goes in front.
    const auto behind = std::find_if(track.begin(), track.end(), [time](const Key& key) { return key.time >= time; });
    track.insert(behind, {value, time});
    return true;
}

float Tween::getScalarValue(const Track& track, float time) {
    for (size_t i = 0; i + 1 < track.size(); ++i) {
        const Key& from = track[i];
        const Key& to = track[i + 1];
        // Spans already over are skipped, also those of no length, which would divide by zero.
        // With s=1 at 0 and s=1.3 at 0.2, time 0.1 gives 1.15.
        if (to.time <= time) continue;
        return from.value == to.value ? from.value
                                      : tweenValue(from.value, to.value, (time - from.time) / (to.time - from.time));
    }
    // Behind the last key its value holds.
    return track.empty() ? 0 : track.back().value;
}

void Tween::updateProps(IWindow* window, float time) const {
    for (const auto& [name, track] : m_tracks) WndProp::setScalarValue(window, name, getScalarValue(track, time));
}

TweenTimeLine::TweenTimeLine(IWindow* window, const std::string& keyFrameText, const WndProp* abortProps,
                             const WndProp* stopProps, float timeScale)
    : TweenTimeLine("TweenTimeLine " + keyFrameText, window, readTween(keyFrameText, window, timeScale), abortProps,
                    stopProps) {}

TweenTimeLine::TweenTimeLine(IWindow* window, const std::vector<const WndProp*>& keyFrames, const WndProp* abortProps,
                             const WndProp* stopProps, float timeScale)
    : TweenTimeLine("TweenTimeLine", window, Tween(keyFrames, window, timeScale), abortProps, stopProps) {}

TweenTimeLine::TweenTimeLine(const std::string& name, IWindow* window, Tween tween, const WndProp* abortProps,
                             const WndProp* stopProps)
    : ProxyTimeLine(name),
      m_window(window),
      m_abortProps(retained(abortProps)),
      m_stopProps(retained(stopProps)),
      m_tween(std::move(tween)) {}

TweenTimeLine::~TweenTimeLine() {
    if (m_abortProps) m_abortProps->release();
    if (m_stopProps) m_stopProps->release();
}

void TweenTimeLine::onStart() {
    ProxyTimeLine::onStart();
    // A new start runs from the beginning, but over the tracks as built, with the start values
    // read then.
    m_elapsed = 0;
}

bool TweenTimeLine::onInternalUpdate(float dt) {
    m_elapsed += dt;
    // Set before the end is checked, so an update that overshoots still puts the final values on
    // the window: from 0.79 to 0.81 with the last key at 0.8 sets that key's value and returns
    // false.
    m_tween.updateProps(m_window.get(), m_elapsed);
    return m_elapsed < m_tween.getMaxTime();
}

void TweenTimeLine::onInternalStop() {
    if (m_stopProps) m_stopProps->updateProp(m_window.get());
    ProxyTimeLine::onInternalStop();
}

void TweenTimeLine::onInternalAbort() {
    if (m_abortProps) m_abortProps->updateProp(m_window.get());
    ProxyTimeLine::onInternalAbort();
}
