// A win is doubled, lost, bought back, quadrupled and taken.
#include "player/Tour.h"

namespace {

constexpr const char* DOUBLE = "m_BtnDoubleSpecialA";
constexpr const char* CONTINUE = "PanelDsaLose/m_Button2";

Story play(Tour& tour) {
    co_await tour.reachLobby();
    co_await tour.enterTheme(1);
    // Needs both the offer and reels at rest, so the gamble starts from a settled win.
    co_await tour.spinUntil([] { return Finger::find(DOUBLE) && Tour::canSpin(); }, "the offer of a gamble");
    co_await tour.look("offer", 1);
    co_await tour.insist(DOUBLE);
    co_await tour.untilWindow("m_Picture8");
    co_await tour.look("table");

    // The numbered pictures mark the progress: 9 appears after the doubling, 10 after the loss has
    // been bought back, and 11 after the quadrupling. Waiting for the next one keeps a tap from
    // falling into the round before.
    co_await tour.tap("m_Panel2/m_Button1");
    co_await tour.untilWindow("m_PanelToast");
    co_await tour.look("doubled", 0.3F);
    co_await tour.untilWindow("m_Picture9");
    co_await tour.pause(0.3F);

    co_await tour.tap("m_Panel1/m_Picture3");
    co_await tour.untilWindow(CONTINUE);
    co_await tour.look("lost", 0.2F);
    co_await tour.tap(CONTINUE);
    co_await tour.untilWindow("m_Picture10");
    co_await tour.pause(0.3F);

    co_await tour.tap("m_Panel1/m_Picture5");
    co_await tour.untilWindow("m_Picture11");
    co_await tour.look("quadrupled", 0.3F);
    // The first button ends the gamble, and the second closes the panel with the win. Only then
    // can the reels be ready again.
    co_await tour.tap("PanelDsa/m_Button1");
    co_await tour.look("won", 0.2F);
    co_await tour.tap("PanelDsaWon5/m_Button1");
    co_await tour.untilSpinIsPossible();
    co_await tour.look("back");
}

const bool registered = Tour::addChapter("CardGamble", play);

}  // namespace
