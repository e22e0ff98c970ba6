/*
 * Draws a pay line as a textured strip whose points come from GameDefine, with a lead added at
 * both ends. reset() collects the points and rebuilds the vertices if something changed; blendIn()
 * and blendOut() set a direction, and update() then moves the fade and writes it into the
 * vertices' alpha. The spark is a child that follows the same points. A new line has a fade of 0,
 * so it isn't drawn until blendIn() has been called and an update has passed.
 */
#include "modules/in_game/effects/LineLinkerParticle.h"

#include <algorithm>
#include <cmath>
#include <cstring>

#include "modules/in_game/GameDefine.h"
#include "ui/PieceInfo.h"
#include "ui/UiResMgr.h"

using engine::RefPtr;

namespace {

constexpr float SPARK_SPEED = 1000;

float dot(const Point& a, const Point& b) { return a.x * b.x + a.y * b.y; }
Point normalized(const Point& vector) {
    const float length = std::hypot(vector.x, vector.y);
    return length > 0 ? vector * (1 / length) : Point{};
}

// Out of the reels to the number buttons, level, and bent on the way when the button stands higher or lower.
void addLead(std::vector<Point>& points, bool front, float offset) {
    const float direction = front ? -1.0f : 1.0f;
    const auto put = [&](float x, float y) {
        const Point end = front ? points.front() : points.back();
        points.insert(front ? points.begin() : points.end(), end + Point{direction * x, y});
    };
    // Either way the lead is 120 wide. With an offset of 30 the front gets a point 60 to the left
    // and 30 higher, then another 60 to the left on that level.
    if (offset != 0) put(60, offset);
    put(offset != 0 ? 60 : 120, 0);
}

}  // namespace

RefPtr<LineLinkerParticle> LineLinkerParticle::create(IWindow* window, int line, int group, float scale) {
    const RefPtr<LineLinkerParticle> effect = new LineLinkerParticle;
    effect->m_piece = UiResMgr::getInstance()->findPieceInfo("slots_ingame_lines00");
    effect->reset(line, group, scale);
    enterByHand(*effect);
    effect->attach(window, EFFECT_IN_FRONT);
    return effect;
}

void LineLinkerParticle::moveTo(IWindow* window) {
    if (window == getHost()) return;
    // end() may release the last reference while this method still needs the object.
    const RefPtr<LineLinkerParticle> keepAlive(this);
    end();
    attach(window, EFFECT_IN_FRONT);
}

// Off its window it doesn't go on fading, and must not come back at full strength.
void LineLinkerParticle::onRemovedFromParent() {
    Effect::onRemovedFromParent();
    m_fadeTime = 0;
    showFade();
}

// The same line lies elsewhere in another room.
void LineLinkerParticle::reset(int line, int group, float scale) {
    std::vector<Point> points;
    if (GameDefine::getLinePoints(points, line, group, scale) && points.size() >= 2) {
        const auto& offsets = GameDefine::getLineOffsetInfo(line, group);
        addLead(points, true, static_cast<float>(offsets.offset_begin) * scale);
        addLead(points, false, static_cast<float>(offsets.offset_end) * scale);
    }
    // An unchanged line keeps its vertices, so calling this again with the same values costs no
    // rebuild.
    if (line == m_line && points == m_points) return;
    m_line = line;
    m_points = std::move(points);
    m_vertices.clear();
    if (m_points.size() >= 2) buildRibbon();
}

// As wide everywhere as the piece is high, corners included.
void LineLinkerParticle::buildRibbon() {
    const float height = m_piece->getSize().height;
    const Rect& texture = m_piece->getTextureRect();
    const float u = texture.x + texture.width / 2;
    const uint32_t color = GameDefine::getLineColor(m_line);

    const size_t count = m_points.size();
    for (size_t i = 0; i < count; ++i) {
        const Point& point = m_points[i];
        // The ends have no neighbour on one side, so the other neighbour is mirrored through the
        // point. The strip is then cut off square there.
        const Point before = i > 0 ? m_points[i - 1] : point * 2 - m_points[1];
        const Point after = i + 1 < count ? m_points[i + 1] : point * 2 - m_points[count - 2];
        const Point in = normalized(point - before);
        const Point out = normalized(after - point);
        const Point miter = normalized(Point{-in.y - out.y, in.x + out.x});
        const float angle = std::acos(std::clamp(-dot(in, out), -1.0f, 1.0f));
        // On a straight stretch the angle is 180 degrees and the side is half the height. At a
        // right angle it is height / 2 / 0.707, about 0.71 of the height. The lower limit of 0.1
        // keeps very sharp corners within 5 heights.
        const Point side = miter * (height / 2 / std::max(std::sin(angle / 2), 0.1f));
        for (const bool above : {true, false}) {
            const Point corner = above ? point + side : point - side;
            engine::TexturedVertex vertex{corner.x, corner.y, u, above ? texture.y : texture.y + texture.height, {}};
            std::memcpy(vertex.color, &color, sizeof(color));
            m_vertices.push_back(vertex);
        }
    }
    showFade();
}

void LineLinkerParticle::showFade() {
    // Overwrites the alpha that came with the line's colour. Half way through the fade it is 127.
    for (auto& vertex : m_vertices) vertex.color[3] = static_cast<uint8_t>(getFade() * 255);
}

void LineLinkerParticle::blendIn() {
    m_fadeDirection = 1;
    if (m_fadeTime < FADE_TIME) scheduleUpdate();
}

void LineLinkerParticle::blendOut() {
    m_fadeDirection = -1;
    if (m_fadeTime > 0) scheduleUpdate();
}

void LineLinkerParticle::update(float dt) {
    m_fadeTime = std::clamp(m_fadeTime + dt * m_fadeDirection, 0.0f, FADE_TIME);
    // The clamp returns the limit itself, so comparing floats for equality is exact here.
    if (m_fadeTime == (m_fadeDirection > 0 ? FADE_TIME : 0)) unscheduleUpdate();
    showFade();
}

void LineLinkerParticle::draw() {
    engine::Texture* texture = m_piece->getTexture();
    if (!texture || m_fadeTime <= 0 || m_points.size() < 2) return;
    engine::draw::texturedStrip(*texture, BLEND_NORMAL, m_vertices.data(), static_cast<int>(m_vertices.size()));
}

void LineLinkerParticle::playParticle() {
    if (!m_spark) {
        m_spark = LineParticle::create("particles/line.plist", m_points, SPARK_SPEED, 1);
        if (!m_spark) return;
        addChild(m_spark);
    }
    // The spark is made once and used again. It may have been hidden, and reset() may have changed
    // the points since, so both are set anew.
    m_spark->setVisible(true);
    m_spark->initLinesAction(m_points, SPARK_SPEED, 1);
}

void LineLinkerParticle::hideParticle() {
    if (m_spark) m_spark->setVisible(false);
}

void LineLinkerParticle::stopParticle() {
    if (m_spark) m_spark->stopEmitting();
}
