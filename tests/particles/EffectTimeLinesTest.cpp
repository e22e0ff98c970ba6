/*
 * Plays timelines of effects frame by frame and checks how many frames they run and that they
 * leave no particle objects behind. play() drives a timeline until it stops by itself; the
 * expected counts follow from times in seconds at 60 frames a second, with some tolerance.
 */
#include "particles/EffectTimeLines.h"
#include "tests/support/EffectFixture.h"

namespace {

struct EffectTimeLines : EffectFixture {
    // How long it runs, in frames.
    static int play(TimeLine* timeline) {
        timeline->retain();
        timeline->begin();
        int frames = 0;
        // The limit of 600 turns a timeline that never ends into a failed check instead of a hang.
        for (; timeline->isRunning() && frames < 600; ++frames) {
            stepFrame();
            timeline->update(FRAME);
        }
        timeline->release();
        return frames;
    }
};

}  // namespace

TEST_F(EffectTimeLines, ParticlesEndAfterTheirTimeAndTheirSilence) {
    auto* panel = addPanel();
    ParticleSystemATL::Info info;
    info.window = panel;
    info.file = "particles/star.plist";
    info.emitTime = 1.5f;
    info.duration = 2;
    info.silence = 0.5f;
    // The duration of 2 s and the silence of 0.5 s make 2.5 s, or 150 frames; the emission of 1.5
    // s lies within them.
    EXPECT_NEAR(play(new ParticleSystemATL(info, "limited")), 150, 3);

    info = {};
    info.window = panel;
    info.file = "particles/bonus.plist";  // emits for half a second, and its particles live for one at most
    info.endWhenSpent = true;
    // At most 0.5 + 1 = 1.5 s, or 90 frames, and fewer if the last particles die early.
    EXPECT_NEAR(play(new ParticleSystemATL(info, "spent")), 80, 15);

    info.frameSprite = true;
    info.framesFile = "sprite_frames/smallcoin.plist";
    info.frameNameFormat = "smallcoins_a%04d.png";
    info.frameCount = 7;
    EXPECT_NEAR(play(new ParticleSystemATL(info, "coins")), 80, 15);
    EXPECT_EQ(FrameSpriteParticle::getTotalInst(), 0);

    info.file = "particles/unheard.plist";
    EXPECT_LE(play(new ParticleSystemATL(info, "missing")), 2);
}

TEST_F(EffectTimeLines, ClipsEndWithTheirAnimationOrTheirLimit) {
    auto* panel = addPanel();
    MovieClipATL::INFO_tag info;
    info.window = panel;
    info.clipName = "movie_clips/scatter.xml";  // 75 frames
    EXPECT_NEAR(play(new MovieClipATL(info, "whole")), 76, 2);
    info.timeLimited = true;
    info.timeLimit = 0.5f;
    // Half a second is 30 frames, so the limit cuts the clip off well before its 75.
    EXPECT_NEAR(play(new MovieClipATL(info, "limited")), 31, 1);
    EXPECT_EQ(MovieClipParticle::getTotalInst(), 0);

    const auto clip = MovieClipParticle::create(info.clipName);
    // The test owns this clip; with removeAtEnd off, it has to stay on its window after the
    // timeline has ended.
    info.useExisting = true;
    info.clip = clip.get();
    info.removeAtEnd = false;
    play(new MovieClipATL(info, "borrowed"));
    EXPECT_EQ(clip->getHost(), panel);
}

TEST_F(EffectTimeLines, OutlinesGoWithTheirTimeline) {
    OutLineATL::Info_tag info{addPanel(), "particles/outline.plist", 600, 1};
    auto* timeline = new OutLineATL(info, "outline");
    timeline->retain();
    timeline->begin();
    timeline->update(FRAME);
    EXPECT_EQ(OutlineParticle::getTotalInst(), 1);
    // Ended by hand before its time, which has to remove the outline at once.
    timeline->end();
    EXPECT_EQ(OutlineParticle::getTotalInst(), 0);
    timeline->release();
}

TEST_F(EffectTimeLines, EndWhenTheirWindowIsGone) {
    MovieClipATL::INFO_tag clip;
    ParticleSystemATL::Info particles;
    clip.window = particles.window = addPanel();
    clip.clipName = "movie_clips/scatter.xml";
    particles.file = "particles/star.plist";
    particles.endWhenSpent = true;
    TimeLine* timelines[] = {new MovieClipATL(clip, "clip"), new ParticleSystemATL(particles, "particles")};
    // The window dies after the timelines were made but before they begin, so they have to notice
    // that it is gone.
    delete clip.window;
    for (TimeLine* timeline : timelines) EXPECT_LE(play(timeline), 2);
}
