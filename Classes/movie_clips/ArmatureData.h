#pragma once

#include <map>
#include <string>
#include <vector>

#include "movie_clips/TextureData.h"

// The bones of a clip, each with the pictures it can show.
struct ArmatureData {
    struct BONE_INFO_tag {
        std::string name;
        float x = 0, y = 0;
        int z = 0;
        float kX = 0, kY = 0;
        float cX = 1, cY = 1;
        float red = 1, green = 1, blue = 1, alpha = 1;
        std::vector<const TextureData*> displays;  // null where the picture is missing
    };

    const BONE_INFO_tag* findBoneInfo(const std::string& bone) const {
        const auto found = bones.find(bone);
        return found == bones.end() ? nullptr : &found->second;
    }

    std::string name;
    std::map<std::string, BONE_INFO_tag> bones;
};
