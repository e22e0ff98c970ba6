/*
 * Holds the sheet and frame names of the two sets of falling pictures and makes emitters and
 * animations from such names. Each set is built at its first use and then shared. createShower()
 * turns one small kind of a set into an endless emitter, while createAnimation() collects numbered
 * frames from the frame cache, with getFrameName() writing each name.
 */
#include "particles/WinPictures.h"

#include "engine/base/Missing.h"
#include "particles/FrameSpriteParticle.h"
#include "utils/Localization.h"

const WinPictures& WinPictures::coins() {
    // The values follow the order of the struct's fields: small sheet, small formats, big sheet,
    // big format.
    static const WinPictures pictures{"sprite_frames/smallcoin",
                                      {"smallcoins_a%04d.png", "smallcoins_b%04d.png", "smallcoins_c%04d.png"},
                                      "sprite_frames/bigcoin",
                                      "bigcoins_%04d.png"};
    return pictures;
}

const WinPictures& WinPictures::points() {
    static const WinPictures pictures{"slot_dailypvp_ui/sprite_frames/jifen",
                                      {"a%04d.png", "b%04d.png", "c%04d.png"},
                                      "slot_dailypvp_ui/sprite_frames/dajifen",
                                      "%05d.png"};
    return pictures;
}

engine::RefPtr<engine::ParticleSystem> WinPictures::createShower(const std::string& particleFile, int kind) const {
    // kind indexes smallFormats directly and must be 0 to KINDS - 1. A null from create() is
    // passed on to the caller.
    const auto shower = FrameSpriteParticle::create(particleFile, smallSheet + ".plist", smallFormats[kind], FRAMES);
    if (shower) shower->setDuration(engine::ParticleSystem::ENDLESS);
    return shower;
}

// "smallcoins_a%04d.png" with index 3 gives "smallcoins_a0003.png".
std::string getFrameName(const std::string& format, int index) { return formatLoaded(format, "%d", index); }

engine::RefPtr<engine::Animation> createAnimation(const std::string& format, int count, float secondsPerFrame) {
    auto animation = engine::make<engine::Animation>();
    animation->secondsPerFrame = secondsPerFrame;
    for (int i = 0; i < count; ++i) {
        engine::SpriteFrame* frame = engine::SpriteFrameCache::getInstance().find(getFrameName(format, i));
        if (frame) {
            // A gap closes up: if one of 7 frames is missing, the animation has 6 and runs one
            // secondsPerFrame shorter.
            animation->frames.emplace_back(frame);
        } else {
            engine::logMissing("frame", getFrameName(format, i));
        }
    }
    return animation;
}
