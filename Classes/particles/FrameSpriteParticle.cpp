/*
 * Gives each particle its own sprite animation by changing its texture rectangle as it ages.
 * create() loads the sheet, turns the frames into fractions of one texture and initialises the
 * system; updateParticle() then picks from that list.
 */
#include "particles/FrameSpriteParticle.h"

#include <algorithm>

#include "engine/base/Missing.h"
#include "engine/scene/SpriteFrame.h"
#include "particles/WinPictures.h"
#include "platform/LogUtil.h"

using engine::RefPtr;
using engine::SpriteFrameCache;

RefPtr<FrameSpriteParticle> FrameSpriteParticle::create(const std::string& particleFile, const std::string& framesFile,
                                                        const std::string& frameNameFormat, int frameCount,
                                                        int firstIndex) {
    const RefPtr<FrameSpriteParticle> system = new FrameSpriteParticle;
    if (!SpriteFrameCache::getInstance().addSheet(framesFile)) return nullptr;
    system->m_framesFile = framesFile;
    // Counted together with setting m_framesFile, so the destructor lowers the count also when
    // create() fails further down. A sheet that doesn't load leaves the name unset and the count
    // untouched.
    ++m_mTexRef[framesFile];

    engine::Texture* texture = nullptr;
    for (int i = firstIndex; i < firstIndex + frameCount; ++i) {
        const engine::SpriteFrame* frame = SpriteFrameCache::getInstance().find(getFrameName(frameNameFormat, i));
        if (!frame) engine::logMissing("frame", getFrameName(frameNameFormat, i));
        if (!frame || !frame->getTexture()) continue;
        // The first usable frame supplies the texture for all particles, so the frames must share
        // one sheet texture. Missing frames are skipped, which shortens the animation.
        if (!texture) texture = frame->getTexture();
        const Size& size = texture->getSize();
        const Rect& rect = frame->getRect();
        system->m_frames.push_back(
            {rect.x / size.width, rect.y / size.height, rect.width / size.width, rect.height / size.height});
    }
    if (system->m_frames.empty() || !system->initWithFile(particleFile)) return nullptr;
    system->setTexture(texture);
    return system;
}

FrameSpriteParticle::~FrameSpriteParticle() {
    if (m_framesFile.empty()) return;
    // The count goes down inside the call's arguments, so a change to the logging must keep the
    // decrement.
    LogUtil::getInstance()->debug("%s: %d particle systems left", m_framesFile.c_str(), --m_mTexRef[m_framesFile]);
}

void FrameSpriteParticle::updateParticle(Particle& particle, float) {
    constexpr int TURNS = 12;  // in its life
    const float time = std::clamp((getLife() - particle.life) / getLife(), 0.0f, 1.0f);
    // With 8 frames, a life of 2 and 1.25 left, time is 0.375 and the product 36, so frame 36 % 8
    // = 4 is shown. At time 1 the product is 96, which the remainder wraps to 0.
    const int frame = static_cast<int>(time * static_cast<float>(m_frames.size()) * TURNS);
    particle.textureRect = m_frames[frame % m_frames.size()];
}
