#include "modules/msg_box/promotions/PromotedPlace.h"

#include "messages/HostMessages.h"
#include "modules/game_events/HandlerNewPlayerPoster.h"
#include "modules/loading/UpdateMgr.h"
#include "modules/lobby/HandlerNews.h"
#include "modules/lobby/PanelLobby.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/mall/PanelMall.h"
#include "modules/mise/HandlerMise.h"
#include "platform/ISystemUtil.h"
#include "utils/StringUtil.h"

namespace {

void showView(const std::string& url) {
    MsgShowView view;
    view.url = url;
    ISystemUtil::getInstance()->sendLocalMessage(&view);
}

// A theme that the lobby doesn't know may be one of a newer version.
void openTheme(const std::string& number) {
    constexpr int UPDATE_IN_STORE = 1;
    int themeId = 0;
    StringUtil::str2int(themeId, number);
    if (HandlerLobby::getInstance()->isValidThemeId(themeId)) {
        PanelLobby::getInstance()->requestEnterTheme(themeId);
    } else if (UpdateMgr::getInstance()->getUpdateBehave() == UPDATE_IN_STORE) {
        HandlerMise::getInstance()->openAppPageInStore();
    }
}

}  // namespace

PromotedPlace::KIND PromotedPlace::ofAction(int action, std::initializer_list<KIND> kinds) {
    return action >= 0 && action < static_cast<int>(kinds.size()) ? kinds.begin()[action] : NOWHERE;
}

void PromotedPlace::open() const {
    switch (kind) {
        case NOWHERE:
            return;
        case COIN_PAGE:
            return PanelMall::getInstance()->openRechargeCoinPage();
        case CASH_PAGE:
            return PanelMall::getInstance()->openRechargeCashPage();
        case STORE_PAGE:
            return HandlerMise::getInstance()->openAppPageInStore();
        case NEWS_PAGE:
            return HandlerNews::getInstance()->openNewsPage();
        case SITE:
            return showView(siteUrl);
        case APP:
            return showView(appUrl);
        case THEME:
            return openTheme(extra);
        case NEW_PLAYER_GIFT:
            return HandlerNewPlayerPoster::getInstance()->requestGife();
    }
}
