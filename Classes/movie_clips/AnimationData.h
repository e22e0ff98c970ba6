#pragma once

#include <map>
#include <string>
#include <vector>

#include "movie_clips/TextureData.h"

// The movements of a clip: for every bone, what it looks like from which frame on.
struct AnimationData {
    struct FRAME_DATA_tag {
        float x = 0, y = 0;
        int z = 0;
        float cX = 1, cY = 1;  // scale
        float kX = 0, kY = 0;  // skew, radians
        float red = 1, green = 1, blue = 1, alpha = 1;
        int start = 0;  // frames of the keys before it
        int duration = 0;
        float twE = 0;
        const TextureData* display = nullptr;  // null: the bone is hidden
    };
    struct BONE_DATA_tag {
        std::string name;
        float sc = 1;
        float dl = 0;
        std::vector<FRAME_DATA_tag> frames;
    };
    struct MOVEMENT_DATA_tag {
        std::string name;
        int duration = 0;  // frames
        bool loop = false;
        std::map<std::string, BONE_DATA_tag> bones;
    };

    static constexpr const char* PLAY = "play";  // the movement that every clip has

    const MOVEMENT_DATA_tag* findMovementData(const std::string& movement) const {
        const auto found = movements.find(movement);
        return found == movements.end() ? nullptr : &found->second;
    }
    // In the order of the file; "play" past its end.
    std::string getMovementName(int index) const {
        return index >= 0 && index < static_cast<int>(names.size()) ? names[index] : PLAY;
    }

    std::string name;
    std::map<std::string, MOVEMENT_DATA_tag> movements;
    std::vector<std::string> names;
};
