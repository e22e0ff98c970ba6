/*
 * Plays touches, frames and clock time to small widgets and checks their scale, text, pictures,
 * colours and clicks. Most are made by add at one fixed place, so that inside and outside fit
 * them; wait then lets actions run on in small frames. Results are read from getters or, where
 * only the screen can tell, from the pixels of draw.
 */
#include <gtest/gtest.h>

#include "custom_controls/LabelBMFont.h"
#include "custom_controls/PictureBg.h"
#include "custom_controls/TouchableButton.h"
#include "custom_controls/TouchablePicture.h"
#include "engine/base/Clock.h"
#include "modules/role/HandlerOtherUserInfo.h"
#include "modules/role/LabelUserName.h"
#include "modules/role/UserImage.h"
#include "modules/top_bar/PictureCoin.h"
#include "tests/support/DeviceFixture.h"
#include "ui/controls/ScrollContainer.h"
#include "ui/UiParser.h"
#include "ui/UiResMgr.h"

namespace {

class Widgets : public DeviceFixture {
  protected:
    // Running actions and a manual clock belong to singletons and would otherwise reach into the
    // next test.
    ~Widgets() override {
        ActionMgr::getInstance()->removeAllActions();
        engine::Clock::setSystem();
    }

    // From its layout, 200 by 100 at (100, 100).
    template <class Window>
    Window* add(const std::string& className, const std::string& properties = "") {
        auto* window = dynamic_cast<Window*>(UiParser::getInstance()->loadFromXml(
            "<" + className + " id='w' x='100' y='100' width='200' height='100'>" + properties + "</" + className + ">",
            screen.get()));
        EXPECT_NE(window, nullptr) << className;
        return window;
    }
    static void wait(float seconds) {
        // Runs at least as long as asked and overshoots by less than a frame: 0.2 s becomes seven
        // frames, 0.21 s.
        for (; seconds > 0; seconds -= 0.03f) step(0.03f);
    }

    struct Ear : IEventDispatcher {
        void onClick() { ++clicks; }
        int clicks = 0;
    } ear;
    // The middle of a window made by add, 100 + 200 / 2 and 100 + 100 / 2, and a point well past
    // its far corner at (300, 200).
    const Point inside{200, 150}, outside{500, 400};
};

}  // namespace

TEST_F(Widgets, ShrinkUnderTheFinger) {
    struct {
        const char* className;
        float pressedScale;
    } cases[] = {{"TouchableButton", 0.85f}, {"TouchablePicture", 0.9f}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.className);
        auto* window = add<IWindow>(c.className);
        window->registerEvent(ButtonEvent::BUTTON_CLICKED, &ear, &Ear::onClick);
        const auto expectScale = [&](float scale) {
            wait(0.2f);
            EXPECT_NEAR(window->getScale().x, scale, 0.001f);
        };
        ear.clicks = 0;
        touchBegin(inside);
        expectScale(c.pressedScale);
        touchEnd(inside);
        expectScale(1);
        EXPECT_EQ(ear.clicks, 1);

        touchBegin(inside);
        wait(0.2f);
        // Leaving the window is enough to make it grow back, before the finger lifts. Lifting
        // outside is no click, so the count stays at 1.
        touchMove(outside);
        expectScale(1);
        touchEnd(outside);
        EXPECT_EQ(ear.clicks, 1);

        touchBegin(inside);
        touchCancelled(inside);
        expectScale(1);
        tap(inside);
        EXPECT_EQ(ear.clicks, 2) << "a cancelled touch must not keep the next ones";
        // Both windows stand at the same place, so the first has to go before the second is
        // touched.
        screen->removeAllChildren(true);
    }
}

TEST_F(Widgets, AButtonWhoseTouchOpensABoxGrowsBack) {
    struct : IEventDispatcher {
        void open() { UiSystem::getInstance()->showModalWindow(&box); }
        Panel box;
    } opener;
    auto* button = add<TouchableButton>("TouchableButton");
    // The box opens in the middle of the touch, before the finger lifts, and the button must still
    // come back to its full size.
    button->registerEvent(ButtonEvent::BUTTON_TOUCHED, &opener, &decltype(opener)::open);
    touchBegin(inside);
    touchEnd(inside);
    wait(0.3f);
    EXPECT_EQ(button->getScale().x, 1);
}

TEST_F(Widgets, APictureInAScrolledListIsClicked) {
    auto* list = new ScrollContainer(screen.get());
    list->setSize(400, 300);
    auto* picture = new TouchablePicture(list);
    picture->setPosition(0, 500);
    picture->setSize(100, 100);
    list->updateContainer();
    // The content reaches to 500 + 100 = 600, so 300 is the far end for a list 300 high. The
    // picture then shows at 200 to 300, under the touch at 250. A move of 2 each way still leaves
    // it a click.
    list->setScrollPosition(0, 300);
    picture->registerEvent(ButtonEvent::BUTTON_CLICKED, &ear, &Ear::onClick);
    touchBegin({50, 250});
    touchMove({52, 252});
    touchEnd({52, 252});
    EXPECT_EQ(ear.clicks, 1);
}

TEST_F(Widgets, ShowAPlayerOnceHeIsKnown) {
    auto* name = add<LabelUserName>("LabelUserName");
    auto* image = add<UserImage>("UserImage");
    name->setDefaultName("Nobody");
    EXPECT_EQ(name->getText(), "Nobody");
    EXPECT_EQ(image->getPieceInfo()->getId(), "slots_border_avatar4");

    name->setOrvId(5001);
    image->setOrvId(5001);
    OTHER_USER_INFO_tag player;
    player.orvId = 5001;
    player.name = "Ada";
    player.picUrl = "https://pictures/5001.jpg";
    player.state = OTHER_USER_INFO_tag::COMPLETE;
    // Both widgets already wait for 5001 and change without being given the id again.
    HandlerOtherUserInfo::getInstance()->learn(player);
    EXPECT_EQ(name->getText(), "Ada");
    EXPECT_EQ(image->getPieceInfo()->getId(), "orv/5001.png");
    // Knowing the address loads nothing yet; the picture is fetched, and its sign turns, from the
    // first time it is drawn.
    EXPECT_FALSE(ActionMgr::getInstance()->isActionRunning(LoadingPicture::LOOP_ROTATE_ACTION_ID));
    draw();
    EXPECT_TRUE(ActionMgr::getInstance()->isActionRunning(LoadingPicture::LOOP_ROTATE_ACTION_ID)) << "on its way";

    name->setOrvId(5003);
    image->setOrvId(5003);
    EXPECT_EQ(name->getText(), "Nobody") << "nobody bears the name of the one before";
    EXPECT_EQ(image->getPieceInfo()->getId(), "slots_border_avatar1");

    // This player is known but has no picture, so the placeholder stays and drawing starts no
    // loading.
    player.orvId = 5002;
    player.picUrl = "";
    HandlerOtherUserInfo::getInstance()->learn(player);
    image->setOrvId(5002);
    EXPECT_EQ(image->getPieceInfo()->getId(), "slots_border_avatar1");
    draw();
    EXPECT_FALSE(ActionMgr::getInstance()->isActionRunning(LoadingPicture::LOOP_ROTATE_ACTION_ID));
    name->setOrvId(0);
    EXPECT_EQ(name->getText(), "Nobody");
}

TEST_F(Widgets, ACoinJumpsOnceForHintsThatComeTogether) {
    // Whether hints belong together goes by engine::Clock, while the pulse moves with step, so the
    // test moves both by itself.
    engine::Clock::setManual(1'000'000'000);
    auto* coin = add<PictureCoin>("PictureCoin", "<piece_id>icon_coin</piece_id>");
    coin->hint();
    step(0.05f);
    engine::Clock::advance(0.05);
    coin->hint();
    // The second hint came 0.05 s after the first and did not start the pulse anew: it has gone
    // from 1.5 down to 1.45. The hint 0.2 s later does start again at 1.5.
    EXPECT_NEAR(coin->getPulse(), 1.45f, 0.001f);
    engine::Clock::advance(0.2);
    coin->hint();
    EXPECT_EQ(coin->getPulse(), 1.5f);
    wait(0.6f);
    EXPECT_EQ(coin->getPulse(), 1);
    EXPECT_EQ(coin->getAlpha(), 1);
}

TEST_F(Widgets, ATintBlendsUntilAnotherIsSet) {
    auto* picture = add<PictureBg>("PictureBg", "<piece_id>icon_coin</piece_id><scale_mode>stretch</scale_mode>");
    // In a tint, −1 takes a channel down to 0 and 1 takes it up to 255, whatever the picture's own
    // colour, as the drawn pixels show.
    const PictureBg::Tint black{-1, -1, -1}, red{1, -1, -1}, blue{-1, -1, 1};
    picture->blendTo(black, red, 1);
    wait(0.5f);
    // Asked for halfway through the first blend, this one is dropped, although it would take no
    // time. After 0.5 + 0.6 s the first is over and stands at red.
    picture->blendTo(black, blue, 0);
    wait(0.6f);
    EXPECT_EQ(picture->getColor(), red) << "the first blend goes on";
    expectColorAt(draw(), {200, 165}, {255, 0, 0});
    picture->blendTo(red, black, 1);
    // Unlike a second blendTo, this ends the running blend. Half a second later a blend still at
    // work would show a tint between red and black.
    picture->setFinalColor(blue);
    wait(0.5f);
    EXPECT_EQ(picture->getColor(), blue);
    expectColorAt(draw(), {200, 165}, {0, 0, 255});
}

TEST_F(Widgets, ABitmapTextStandsWhereItShould) {
    auto* label = add<LabelBMFont>("LabelBMFont", "<text_align>center</text_align>");
    label->setText("8888");
    const auto image = draw();
    // Starts inside out, so that the first lit pixel sets all four sides and later ones widen
    // them.
    Rect drawn{1280, 720, 0, 0};  // left, top, right, bottom
    for (int y = 0; y < image.height; ++y) {
        for (int x = 0; x < image.width; ++x) {
            if (image.at(x, y)[0] < 100) continue;
            drawn = {std::min(drawn.x, 1.0f * x), std::min(drawn.y, 1.0f * y), std::max(drawn.width, 1.0f * x),
                     std::max(drawn.height, 1.0f * y)};
        }
    }
    // The middle of the window made by add is at (200, 150).
    EXPECT_NEAR((drawn.x + drawn.width) / 2, 200, 3);
    EXPECT_NEAR((drawn.y + drawn.height) / 2, 150, 8);
    label->setFontName("fonts/missing.fnt");
    expectColorAt(draw(), {200, 150}, {0, 0, 0});
}
