/*
 * Counts the holders of each sheet by base name, so that the frame cache drops a sheet only with
 * its last holder.
 */
#include "movie_clips/SpriteSheet.h"

#include <utility>

#include "engine/scene/SpriteFrame.h"

using engine::SpriteFrameCache;

bool SpriteSheet::load(const std::string& base) {
    release();
    if (!SpriteFrameCache::getInstance().addSheet(base + ".plist", base + ".png")) return false;
    m_base = base;
    ++m_mTexRef[base];
    return true;
}

void SpriteSheet::release() {
    // Emptied first, so a second release(), as from the destructor, does nothing.
    const std::string base = std::exchange(m_base, "");
    if (base.empty() || --m_mTexRef[base] > 0) return;
    m_mTexRef.erase(base);
    SpriteFrameCache::getInstance().removeSheet(base + ".plist");
}

engine::SpriteFrame* SpriteSheet::find(const std::string& name) const {
    return SpriteFrameCache::getInstance().find(name, m_base + ".plist");
}
