#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "engine/files/Xml.h"
#include "movie_clips/AnimationData.h"
#include "movie_clips/ArmatureData.h"

// The descriptions of all clips that were loaded. Each file is read once, and what it says stays.
class ConnectionData {
  public:
    static ConnectionData* getInstance();

    bool parseAnimationFile(const std::string& path);
    // Clips by folder and name, as in "movie_clips/wild": every theme has its own "special_icon/Wild".
    const ArmatureData* findArmatureData(const std::string& name) const;
    const AnimationData* findAnimationData(const std::string& name) const;
    const TextureData* findTextureData(const std::string& name) const;
    // Only when no clip is left.
    void removeAll();

  private:
    void decodeTextures(const engine::XmlElement& atlas);
    void decodeArmatures(const engine::XmlElement& armatures, const std::string& folder);
    void decodeAnimations(const engine::XmlElement& animations, const std::string& folder);

    std::set<std::string> m_files;
    std::vector<std::unique_ptr<TextureData>> m_textures;
    std::map<std::string, const TextureData*> m_texturesByName;
    std::map<std::string, std::unique_ptr<ArmatureData>> m_armatures;
    std::map<std::string, std::unique_ptr<AnimationData>> m_animations;
};
