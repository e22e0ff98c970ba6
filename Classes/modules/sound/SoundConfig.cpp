/*
 * Reads a theme's sounds from XML into a map by type and looks them up there, going on to the
 * parent config for a type the map lacks.
 */
#include "modules/sound/SoundConfig.h"

#include "engine/files/Xml.h"
#include "utils/Localization.h"

bool SoundConfig::fromXml(const engine::XmlElement& root) {
    clear();
    if (!root) return false;
    for (const auto& sound : root.getChildren("sound")) {
        SOUND_INFO_tag info;
        info.soundType = sound.getAttribute("soundType");
        info.isBgm = sound.getInt("isBgm") != 0;
        // Without a loop attribute, music loops and an effect plays once.
        info.loop = sound.getInt("loop", info.isBgm) != 0;
        info.resId = m_resId;
        const std::string fileName = sound.getAttribute("fileName");
        if (!fileName.empty()) info.filePath = getFolder(m_resId) + fileName;
        // emplace keeps the entry already there, so the first of two sounds with one type wins.
        m_infos.emplace(info.soundType, info);
    }
    return true;
}

const SoundConfig::SOUND_INFO_tag* SoundConfig::getSoundInfo(const std::string& type) const {
    const auto found = m_infos.find(type);
    if (found != m_infos.end()) return &found->second;
    return m_parent ? m_parent->getSoundInfo(type) : nullptr;
}

std::string SoundConfig::getFolder(int32_t resId) {
    return resId == 0 ? "base_sound/" : formatText("theme%02d_sound/", resId);
}
