// The settings, and what a device would open outside the game: the desktop says where it would lead.
#include "player/Tour.h"

namespace {

// The settings are opened once, and each button that leads out of the game goes through
// followLink, which waits for a dialog of the given title and accepts no question mark in its
// text. The title also names the picture: "E-mail" gives e_mail and any other title web_page, so a
// second web link would take the same name.
Story followLink(Tour& tour, std::string button, std::string title) {
    co_await tour.tap(button);
    co_await tour.untilDialog(title);
    tour.check(Tour::getDialogText().find('?') == std::string::npos, "an address is shown without its query");
    co_await tour.look(title == "E-mail" ? "e_mail" : "web_page", 0.3F);
    co_await tour.pressInDialog("OK");
}

Story playOutsideTheGame(Tour& tour) {
    co_await tour.reachLobby();
    co_await tour.insist("m_BtnSetting");
    co_await tour.look("settings", 0);
    co_await tour.tap("m_TabBar/tab2");
    co_await tour.look("about", 0.3F);
    co_await tour.tap("m_TabBar/tab1");
    co_await tour.look("help", 0.3F);
    co_await followLink(tour, "m_BtnGameFAQ", "Web page");
    co_await tour.tap("m_BtnEmail");
    co_await tour.look("subjects", 0.3F);
    co_await followLink(tour, "m_BtnFeedback", "E-mail");
}

const bool registered = Tour::addChapter("OutsideTheGame", playOutsideTheGame);

}  // namespace
