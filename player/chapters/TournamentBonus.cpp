// The five gifts for finished rounds, and the prize wheel.
#include "player/Tour.h"

namespace {

// The same button closes the box of each plain gift and the box of the wheel's prize.
constexpr const char* GIFT_BOX = "MsgBoxCommon/m_BtnOk";

Story playTournamentBonus(Tour& tour) {
    // The daily gift brings the box up.
    co_await tour.carryOnUntil([] { return Finger::find("MsgBoxMixedBonus") != nullptr; }, 180, "the bonus box");
    co_await tour.pause(0.5F);
    co_await tour.tap("MsgBoxMixedBonus/m_BtnTournament");
    co_await tour.untilWindow("m_BtnClaim");
    co_await tour.look("gifts");
    // Steps 0 to 3 each bring a box that has to be closed before the next gift is claimed. Step 4
    // is left out, since it opens the wheel. Only the third gift, step 2, is pictured.
    for (int step = 0; step < 4; ++step) {
        co_await tour.tap("m_PanelStep" + std::to_string(step) + "/m_BtnClaim");
        co_await tour.untilWindow(GIFT_BOX);
        co_await tour.pause(0.6F);
        if (step == 2) tour.savePicture("gift");
        co_await tour.tap(GIFT_BOX);
    }

    // The fifth claim leads to the wheel and not to a box; the box comes after the wheel has
    // stopped.
    co_await tour.tap("m_PanelStep4/m_BtnClaim");
    co_await tour.untilWindow("m_PicWheel");
    co_await tour.look("wheel");
    co_await tour.tap("PanelTournamentWheel/m_BtnSpin");
    co_await tour.look("turning", 2);
    co_await tour.look("stopped", 3.8F);
    co_await tour.look("win", 4);
    co_await tour.untilWindow(GIFT_BOX);
    co_await tour.look("prize");
    co_await tour.tap(GIFT_BOX);
    // The mark on the fifth step shows that the wheel's gift counts as claimed, so the picture
    // below has all five done.
    co_await tour.untilWindow("m_PanelStep4/m_PictOver");
    co_await tour.look("all_claimed");
    co_await tour.tap("m_PanelTournament/m_BtnStart");
    co_await tour.reachLobby();
}

const bool registered = Tour::addChapter("TournamentBonus", playTournamentBonus);

}  // namespace
