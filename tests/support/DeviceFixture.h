#pragma once

#include "modules/game_setting/GameSettingMgr.h"
#include "tests/support/LoaderFixture.h"
#include "tests/support/ToldHost.h"
#include "tests/support/UiFixture.h"
#include "ui/UiParser.h"

// Windows, downloads and a host: what a screen of the game stands on.
class DeviceFixture : public UiFixture {
  protected:
    DeviceFixture() {
        GameSettingMgr::getInstance()->initialize();
        UiParser::getInstance()->initialize();
        UiParser::getInstance()->addRegisteredParsers();
        UiSystem::getInstance()->getModalLayer()->setBgStyle("ngs_slots_border_mask0");
    }

    struct Downloads : LoaderFixture {
        void TestBody() override {}
    };
    Downloads downloads;
    ToldHost host;
};
