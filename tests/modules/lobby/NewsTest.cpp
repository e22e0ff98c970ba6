/*
 * Checks which news count as unread, using a local web server for the list. The ids that were read
 * live in the settings, so they outlast a reset of the handler, which here takes the place of a
 * new login.
 */
#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "messages/HostMessages.h"
#include "modules/game_setting/GameSettingMgr.h"
#include "modules/lobby/HandlerNews.h"
#include "server/WebServer.h"
#include "tests/support/GameRun.h"

TEST(News, KnowsWhatThePlayerHasReadAfterTheNextLogin) {
    GameRun game;
    WebServer web("");
    // The web server fills in a copy of the configuration, and the news address alone is taken
    // over from it.
    Config servers = Config::get();
    web.configure(servers);
    Config::change().ORV_NEWS_NUM_URL = servers.ORV_NEWS_NUM_URL;
    auto* news = HandlerNews::getInstance();
    auto* settings = GameSettingMgr::getInstance();
    const auto query = [&](const char* answer) {
        web.setAnswer("/get_event_count.php", answer);
        news->reset();
        EXPECT_TRUE(news->queryNewsInfo());
        // A second query is refused while the first is under way.
        EXPECT_FALSE(news->queryNewsInfo());
        const auto hasArrived = [&] {
            // The answer comes in real time while the game's clock runs ahead, so each look waits
            // a moment.
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            return news->getNumTotalNews() > 0;
        };
        EXPECT_TRUE(game.waitFor(hasArrived, 60));
    };
    // Of 12, 13 and 14 just 12 was read. The 7 is no longer in the list and is gone from the
    // setting once the page has been opened.
    settings->setString(GameSettingMgrEvent::SETTING_READ_NEWS_IDS, "12,7");
    settings->setString(GameSettingMgrEvent::SETTING_LAST_ACCESS_TOKEN, "a&b");
    query(R"({"count": "3", "list": "12,13,14"})");
    EXPECT_EQ(news->getUnReadNewsIds(), (HandlerNews::NewsIds{"13", "14"}));

    news->openNewsPage();
    EXPECT_EQ(news->getNumUnReadNews(), 0);
    EXPECT_EQ(settings->getString(GameSettingMgrEvent::SETTING_READ_NEWS_IDS), "12,13,14");
    const auto page = game.host.take<MsgShowView>();
    ASSERT_NE(page, nullptr);
    EXPECT_TRUE(page->url.ends_with("signed_key=a%26b")) << page->url;

    // The count is a number here and was text before; both must be understood.
    query(R"({"count": 4, "list": "13,14,15"})");
    EXPECT_EQ(news->getUnReadNewsIds(), HandlerNews::NewsIds{"15"});
}
