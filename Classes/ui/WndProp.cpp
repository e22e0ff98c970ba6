#include "ui/WndProp.h"

#include <utility>
#include <vector>

#include "ui/IWindow.h"
#include "utils/StringUtil.h"

namespace {

constexpr float DEGREE = 3.14f / 180;

struct XPropHandler : IPropHandler {
    float getScalarValue(IWindow* window) override { return window->getPosition().x; }
    void setScalarValue(IWindow* window, float value) override { window->setPosition(value, window->getPosition().y); }
};

struct YPropHandler : IPropHandler {
    float getScalarValue(IWindow* window) override { return window->getPosition().y; }
    void setScalarValue(IWindow* window, float value) override { window->setPosition(window->getPosition().x, value); }
};

struct RPropHandler : IPropHandler {
    float getScalarValue(IWindow* window) override { return window->getRotation(); }
    void setScalarValue(IWindow* window, float value) override { window->setRotation(value); }
};

struct DPropHandler : IPropHandler {
    float getScalarValue(IWindow* window) override { return window->getRotation() / DEGREE; }
    void setScalarValue(IWindow* window, float value) override { window->setRotation(value * DEGREE); }
};

struct AlphaPropHandler : IPropHandler {
    float getScalarValue(IWindow* window) override { return window->getAlpha(); }
    void setScalarValue(IWindow* window, float value) override { window->setAlpha(value); }
};

struct ScalePropHandler : IPropHandler {
    float getScalarValue(IWindow* window) override { return window->getScale().x; }
    void setScalarValue(IWindow* window, float value) override { window->setScale(value); }
};

struct ScaleXPropHandler : IPropHandler {
    float getScalarValue(IWindow* window) override { return window->getScale().x; }
    void setScalarValue(IWindow* window, float value) override { window->setScale(value, window->getScale().y); }
};

struct ScaleYPropHandler : IPropHandler {
    float getScalarValue(IWindow* window) override { return window->getScale().y; }
    void setScalarValue(IWindow* window, float value) override { window->setScale(window->getScale().x, value); }
};

// Above 1 the window shines.
struct TintPropHandler : AlphaPropHandler {};

}  // namespace

std::map<std::string, std::unique_ptr<IPropHandler>> WndProp::m_mPropHandler;

WndProp::WndProp(const std::string& keyFrameText) {
    registerPropHandlers();
    std::vector<std::string> pairs;
    StringUtil::splitString(pairs, keyFrameText, ",");
    for (const std::string& pair : pairs) {
        std::vector<std::string> parts;
        if (StringUtil::splitString(parts, pair, "=") != 2) continue;
        float value = 0;
        StringUtil::str2float(value, parts[1]);
        if (parts[0] == T) {
            m_startTime = value;
        } else {
            m_values[parts[0]] = value;
        }
    }
}

WndProp* WndProp::clone() const {
    auto* copy = new WndProp(*this);
    copy->m_references = 0;
    return copy;
}

void WndProp::release() {
    if (m_references > 1) {
        --m_references;
    } else {
        delete this;
    }
}

void WndProp::updateProp(IWindow* window) const {
    for (const auto& [name, value] : m_values) {
        if (!isRelativeProp(name)) continue;
        const std::string property = getPropNameByRelativePropName(name);
        setScalarValue(window, property, getScalarValue(window, property) + value);
    }
}

bool WndProp::isSupported(const std::string& name) { return m_mPropHandler.count(name) > 0; }

std::string WndProp::getPropNameByRelativePropName(const std::string& name) {
    return isRelativeProp(name) ? name.substr(1) : "";
}

float WndProp::getScalarValue(IWindow* window, const std::string& name) {
    const auto handler = m_mPropHandler.find(name);
    return window && handler != m_mPropHandler.end() ? handler->second->getScalarValue(window) : 0;
}

void WndProp::setScalarValue(IWindow* window, const std::string& name, float value) {
    const auto handler = m_mPropHandler.find(name);
    if (window && handler != m_mPropHandler.end()) handler->second->setScalarValue(window, value);
}

void WndProp::registerPropHandler(const std::string& name, IPropHandler* handler) {
    if (handler) m_mPropHandler[name].reset(handler);
}

bool WndProp::registerPropHandlers() {
    if (std::exchange(m_bIsPropHandlerRegistered, true)) return false;
    registerPropHandler("x", new XPropHandler);
    registerPropHandler("y", new YPropHandler);
    registerPropHandler("r", new RPropHandler);
    registerPropHandler("d", new DPropHandler);
    registerPropHandler("a", new AlphaPropHandler);
    registerPropHandler("s", new ScalePropHandler);
    registerPropHandler("sx", new ScaleXPropHandler);
    registerPropHandler("sy", new ScaleYPropHandler);
    registerPropHandler("tint", new TintPropHandler);
    return true;
}
