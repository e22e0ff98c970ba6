#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>

#include "modules/sound/SoundType.h"

namespace engine {
class XmlElement;
}

// Which file each sound of a theme is. What it doesn't name sounds as in the base game.
class SoundConfig : public SoundType {
  public:
    struct SOUND_INFO_tag {
        bool isBgm = false;
        std::string soundType;
        std::string filePath;
        int32_t resId = 0;
        bool loop = false;
    };

    explicit SoundConfig(int32_t resId, const SoundConfig* parent = nullptr) : m_resId(resId), m_parent(parent) {}

    bool fromXml(const engine::XmlElement& root);
    void clear() { m_infos.clear(); }
    const SOUND_INFO_tag* getSoundInfo(const std::string& type) const;
    static std::string getFolder(int32_t resId);  // ends in "/"

  private:
    int32_t m_resId;  // 0 the base game's
    const SoundConfig* m_parent;
    std::map<std::string, SOUND_INFO_tag> m_infos;
};
