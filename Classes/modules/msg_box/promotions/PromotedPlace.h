#pragma once

#include <initializer_list>
#include <string>

// Where the button of an advertisement or a poster leads. Each kind of box numbers these places in its own way.
struct PromotedPlace {
    enum KIND { NOWHERE, COIN_PAGE, CASH_PAGE, STORE_PAGE, NEWS_PAGE, SITE, APP, THEME, NEW_PLAYER_GIFT };

    // The kind that stands at this number; nowhere for one outside the list.
    static KIND ofAction(int action, std::initializer_list<KIND> kinds);
    void open() const;

    KIND kind = NOWHERE;
    std::string siteUrl = {};
    std::string appUrl = {};
    std::string extra = {};  // the theme
};
