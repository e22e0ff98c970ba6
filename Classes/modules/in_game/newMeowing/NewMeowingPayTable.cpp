/*
 * Fills the theme's pay table: the award panel shows the wild and bonus icons and the bonus text,
 * and the table listens for the handler's enter event from its construction on.
 */
#include "modules/in_game/newMeowing/NewMeowingPayTable.h"

#include "modules/in_game/GameDefine.h"
#include "modules/in_game/newMeowing/HandlerNewMeowing.h"
#include "modules/in_game/special/sceneWindow.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "utils/Localization.h"

// The initializer of this static registers the class under its name; the variable itself is not
// read.
static const bool registered = registerWindow<NewMeowingAwardInfo, PanelParser>("NewMeowingAwardInfo");

void NewMeowingAwardInfo::updateSpecialIcon(int /*themeId*/, int resId, int /*minBonusIcons*/) {
    showIcon(m_Pic11_Wild, resId, GameDefine::ICON_WILD);
    showIcon(m_Pic13_Bonus, resId, GameDefine::ICON_BONUS);
    // The sentence is also what the translation lookup receives, so rewording it changes the
    // lookup. Its reels count from 1: 2, 3 and 4 are columns 1 to 3 in NewMeowingDefine.
    setTextIfPresent(m_LbBonusDes, locateGetTranslation(
                                       "Bonus appears on reels 2,3 and 4. Any 3 Bonus symbols trigger 10 Free Games."));
}

NewMeowingPayTable::NewMeowingPayTable() : SpecialPayTable("theme45/huds/1280x720/newmeowing_pay_table.xml") {
    HandlerNewMeowing::getInstance()->registerEvent(HandlerNewMeowingEvent::ENTER_NEWMEOWING_GAME, this,
                                                    &NewMeowingPayTable::changedGameTheme);
}

NewMeowingPayTable* NewMeowingPayTable::getInstance() { return sceneWindow<NewMeowingPayTable>(); }

IWindow* NewMeowingPayTable::bindBonusPage() {
    Panel* page = nullptr;
    bind(page, "m_PanelMinigameDes");
    return page;
}
