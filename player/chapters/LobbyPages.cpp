// The page of tournaments, the level's information, the time bonus, and the fortune wheel after four of them.
#include "modules/lobby/time_bonus/HandlerTimeBonus.h"
#include "modules/role/HandlerRole.h"
#include "player/Tour.h"

namespace {

// HandlerTimeBonus sets the pace: the bonus is claimed until its fortune wheel mode begins, and
// only then do the steps of the wheel make sense. The first claim is pictured apart, and turnPages
// visits the other pages before the claims go on. At the end the label of the stopped wheel is
// compared with the rate worked out from the handler's numbers.
Story turnPages(Tour& tour) {
    co_await tour.insist("m_SocietyFunctionBar/m_BtnTournaments");
    co_await tour.look("tournaments");
    co_await tour.tap("m_SocietyFunctionBar/m_BtnBack");
    co_await tour.untilWindow("m_SocietyFunctionBar/m_BtnTournaments");
    co_await tour.tap("m_BtnLoginStart");
    co_await tour.tap("m_BtnExp");
    co_await tour.look("level_info");
}

Story play(Tour& tour) {
    const auto* bonus = HandlerTimeBonus::getInstance();
    co_await tour.reachLobby();
    tour.savePicture("lobby");
    co_await tour.insist("m_Btn_NormalBonus");
    co_await tour.look("claimed", 0.7F);
    co_await turnPages(tour);

    // The claim above counts too, so the loop makes only those still lacking, and none if the mode
    // has already come.
    while (!bonus->isFortuneWheelMode()) {
        co_await tour.insist("m_Btn_NormalBonus");
        co_await tour.untilWindow("m_Pic_CountDown");
    }
    tour.savePicture("countdown");
    co_await tour.carryOnUntil([] { return Finger::find("m_Pic_WheelTip") != nullptr; }, 60, "the wheel's tip");
    co_await tour.look("mega_bonus");
    co_await tour.insist("m_Btn_MegaBonus");
    co_await tour.look("wheel");
    co_await tour.tap("PanelFortuneWheel/m_BtnSpin");
    co_await tour.look("wheel_spins", 2);
    co_await tour.untilWindow("m_Lbl_TagClaim");
    co_await tour.look("wheel_stopped", 0.1F);
    // The label shows how many times the base is won: a bonus of 5000 on a base of 1000 gives 5,
    // and the text must be just "5".
    const int64_t rate = bonus->getFortuneWheelBonus() / bonus->getFortuneWheelBase();
    tour.check(Finger::getText("m_Lbl_BonusRate") == std::to_string(rate),
               "the wheel has stopped on the server's rate");
    co_await tour.tap("m_Btn_Claim");
    co_await tour.look("wheel_claimed", 0.9F);
}

const bool registered = Tour::addChapter("LobbyPages", play);

}  // namespace
