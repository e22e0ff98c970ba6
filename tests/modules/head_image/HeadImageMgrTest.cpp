/*
 * Plays the host that downloads player pictures: a HeadImage leads to a request, the test takes it
 * with asked(), and answer() writes a file and reports the outcome. Images with the same file id
 * share one piece, which has no texture until the download ends and then shows either the picture
 * or the default one. Downloads run one at a time, so a request that is left unanswered holds up
 * those behind it.
 */
#include "modules/head_image/HeadImageMgr.h"

#include <gtest/gtest.h>
#include <filesystem>

#include "engine/files/FileSystem.h"
#include "engine/graphics/Image.h"
#include "loader/HandlerLoaderFromPlatform.h"
#include "loader/LoaderMgr.h"
#include "messages/HostFileMessages.h"
#include "modules/mise/HandlerMise.h"
#include "tests/support/Deliver.h"
#include "tests/support/DeviceFixture.h"
#include "ui/UiResMgr.h"

namespace {

class HeadImageMgrTest : public DeviceFixture {
  protected:
    HeadImageMgrTest() { HandlerLoaderFromPlatform::getInstance()->initialize(); }

    // What the host is asked to download now.
    std::string asked() {
        // Taking a request removes it, so a second call returns an empty string unless something
        // new was asked for.
        const auto request = host.take<MsgRequestLoaderFile>();
        return request ? request->fileId : "";
    }
    void answer(const std::string& fileId, bool success, const std::string& content = "") {
        // File ids contain the folder orv, which must exist before a file can be written there.
        std::filesystem::create_directories(downloads.localPath("orv"));
        // The file has to be in place before the message is delivered, because success is the
        // signal to load it. A failed download leaves no file.
        if (success) engine::FileSystem::replaceFile(downloads.localPath(fileId), content);
        MsgFileLoaderProgressInfo message;
        message.fileId = fileId;
        message.kind = 1;
        message.state = success ? 1 : 2;
        deliver(message);
    }
    std::string makePicture(int width, int height) {
        engine::Image image;
        image.width = width;
        image.height = height;
        // Four bytes per pixel, so a picture of 30 by 20 takes 2400 bytes.
        image.pixels.assign(static_cast<size_t>(width * height * 4), 200);
        const std::string path = downloads.localPath("made.png");
        image.savePng(path);
        return Downloads::contentOf(path);
    }
    PieceInfo* defaultPiece = UiResMgr::getInstance()->findPieceInfo(HeadImageMgr::DEFAULT_PIC_ID);
};

}  // namespace

TEST_F(HeadImageMgrTest, ShowsAPictureOnceItIsThere) {
    HeadImage first("orv/101.png", "https://pictures/101.jpg");
    HeadImage second("orv/101.png", "https://pictures/101.jpg");
    // Same id, same piece: one download serves both, and one texture appears in both.
    EXPECT_EQ(first.getPiece(), second.getPiece());
    EXPECT_EQ(first.getPiece()->getTexture(), nullptr);
    EXPECT_EQ(asked(), "orv/101.png");
    answer("orv/101.png", true, makePicture(30, 20));
    EXPECT_EQ(asked(), "") << "asked for twice";
    ASSERT_NE(first.getPiece()->getTexture(), nullptr);
    EXPECT_EQ(first.getPiece()->getSize().width, 30);

    // Assigning an empty HeadImage gives up one share; the piece must keep its texture until the
    // last share is gone.
    first = HeadImage();
    EXPECT_NE(second.getPiece()->getTexture(), nullptr) << "somebody still shows it";
    second = HeadImage();
    const HeadImage again("orv/101.png", "https://pictures/101.jpg");
    EXPECT_EQ(asked(), "") << "it lies on the device";
    EXPECT_NE(again.getPiece()->getTexture(), nullptr);
}

TEST_F(HeadImageMgrTest, ShowsTheDefaultPictureInPlaceOfNone) {
    // Without an address there is nothing to load, so the default piece itself is used.
    EXPECT_EQ(HeadImage("orv/102.png", "").getPiece(), defaultPiece);
    struct {
        const char* fileId;
        // The first case fails to download. The second reports success but delivers a web page,
        // which cannot be decoded as a picture. Both keep their own piece, which borrows the
        // texture and the rectangle of the default one.
        bool success;
    } cases[] = {{"orv/103.png", false}, {"orv/104.png", true}};
    for (const auto& c : cases) {
        const HeadImage image(c.fileId, "https://pictures/x");
        answer(c.fileId, c.success, "<html>Please log in</html>");
        EXPECT_EQ(image.getPiece()->getTexture(), defaultPiece->getTexture()) << c.fileId;
        EXPECT_EQ(image.getPiece()->getTextureRect(), defaultPiece->getTextureRect()) << c.fileId;
    }
}

TEST_F(HeadImageMgrTest, ASharedPictureOutlivesWhoeverHadNoAddressForIt) {
    const HeadImage shown("orv/105.png", "https://pictures/105");
    { const HeadImage alsoShown("orv/105.png", ""); }
    { const HeadImage unknown("orv/106.png", ""); }
    // The two short-lived images have ended by now. Giving up their shares must not take away the
    // piece that is still shown, nor its pending download.
    EXPECT_EQ(shown.getPiece()->getId(), "orv/105.png");
    answer("orv/105.png", true, makePicture(10, 10));
    EXPECT_NE(shown.getPiece()->getTexture(), nullptr);
}

TEST_F(HeadImageMgrTest, LoadsWhatWasAskedForLastFirstAndOneAtATime) {
    std::vector<HeadImage> images;
    // The first image starts loading at once and the other 13 wait. The growing vector also
    // relocates its images, which must not cause further requests.
    for (int i = 1; i <= 14; ++i) images.emplace_back("orv/20" + std::to_string(i) + ".png", "https://pictures/x");
    std::string order = asked();
    // Each failure frees the place for the next request. The step after the body also runs for the
    // final empty answer, which is why the expected text ends with a space.
    for (std::string next = order; !next.empty(); order += " " + next) {
        answer(next, false);
        next = asked();
    }
    EXPECT_EQ(order,
              "orv/201.png orv/2014.png orv/2013.png orv/2012.png orv/2011.png orv/2010.png orv/209.png orv/208.png "
              "orv/207.png orv/206.png orv/205.png orv/204.png "
              "orv/203.png orv/202.png ");
}

TEST_F(HeadImageMgrTest, GoesOnAfterAGameReset) {
    const HeadImage running("orv/301.png", "https://pictures/301");
    const HeadImage waiting("orv/302.png", "https://pictures/302");
    EXPECT_EQ(asked(), "orv/301.png");
    HandlerMise::getInstance()->reset();
    LoaderMgr::getInstance()->reset();
    // The reset drops the running download without an answer; the request comes again after a
    // short timer, not at once.
    EXPECT_EQ(asked(), "");
    TimerDispatcher::getInstance()->run(0.03f);
    EXPECT_EQ(asked(), "orv/301.png");
    answer("orv/301.png", false);
    EXPECT_EQ(asked(), "orv/302.png");
    // Finishes the last download, so that none is left running in the shared loader.
    answer("orv/302.png", false);
}
