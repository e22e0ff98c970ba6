/*
 * Steps the actions, the scheduler and the windows by the same sixtieth of a second, in that
 * order, so that effects which span them stay in time.
 */
#pragma once

#include "engine/base/Scheduler.h"
#include "engine/scene/ActionRunner.h"
#include "engine/scene/Director.h"
#include "tests/support/UiFixture.h"

// Windows and the nodes that they show, stepped together.
struct EffectFixture : UiFixture {
    static constexpr float FRAME = 1.0f / 60;

    using UiFixture::UiFixture;

    Panel* addPanel(const Rect& rect = {0, 0, 1280, 720}) const {
        auto* panel = new Panel(screen.get());
        panel->setPosition(rect.x, rect.y);
        panel->setSize(rect.width, rect.height);
        return panel;
    }

    static void stepFrame() {
        engine::Director::getInstance().getActionRunner().update(FRAME);
        engine::Director::getInstance().getScheduler().update(FRAME);
        step(FRAME);
    }
    static void run(float seconds) {
        // Rounds to the nearest frame, so 0.1 s is 6 frames even if the division ends just below
        // 6.
        for (int frames = static_cast<int>(seconds / FRAME + 0.5f); frames > 0; --frames) stepFrame();
    }
};
