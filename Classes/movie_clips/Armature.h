#pragma once

#include <functional>
#include <map>
#include <string>

#include "engine/scene/Sprite.h"
#include "movie_clips/AnimationData.h"
#include "movie_clips/SpriteSheet.h"

struct ArmatureData;

// Plays the movements of one clip: a batch of sprites, one for every bone and picture. Whoever owns it calls update().
class Armature : public engine::SpriteBatchNode {
  public:
    inline static const std::string EVENT_START = "EVENT_START";
    inline static const std::string EVENT_STOPPED = "EVENT_STOPPED";
    inline static const std::string EVENT_LOOP_COMPLETE = "EVENT_LOOP_COMPLETE";
    inline static const std::string PLAY = AnimationData::PLAY;
    static constexpr int ENDLESS = 99999;  // loops

    Armature() = default;

    // "folder/lamp.xml" stands for lamp.xml, lamp.plist and lamp.png.
    bool initialize(const std::string& path);
    void setupCallback(std::function<void(const std::string& event)> callback) { m_callback = std::move(callback); }

    bool play(const std::string& movement, int loops);
    bool play(int index, int loops);
    void stop();
    void gotoAndStop(float seconds, const std::string& movement);
    void gotoFrame(int frame);  // of the current movement, or the first one
    void reset();               // no movement, and nothing to see
    bool isRunning() const { return m_playing; }

    // Multiplies the colours of the clip.
    using engine::SpriteBatchNode::setColor;
    void setColor(const Color4F& color);
    const Color4F& getColor() const { return m_colorFactor; }

    void update(float dt) override;

  private:
    bool internalPlay(const std::string& movement, int loops);
    void internalUpdate(float seconds);
    engine::Sprite* getPicture(const AnimationData::BONE_DATA_tag& bone, const AnimationData::FRAME_DATA_tag& pose);
    void send(const std::string& event);

    SpriteSheet m_sheet;
    const ArmatureData* m_armatureData = nullptr;
    const AnimationData* m_animationData = nullptr;
    const AnimationData::MOVEMENT_DATA_tag* m_movement = nullptr;
    float m_elapsed = 0;
    float m_duration = 0;
    float m_shownTime = 0;
    int m_loopsLeft = 0;
    bool m_playing = false;
    Color4F m_colorFactor;
    std::map<std::pair<const AnimationData::BONE_DATA_tag*, const TextureData*>, engine::Sprite*> m_pictures;
    std::function<void(const std::string& event)> m_callback;
};
