/*
 * Finds out at run time what an object really is, for the code that hands objects to scripts. Both
 * getClassName overloads try dynamic_casts in a fixed order and return the first name that fits;
 * pushDispatcher and pushEvent in Runtime.cpp use that name to choose the members a script can
 * reach. isPlainContainer asks a stricter question, the exact type, and Possessions::takeUp
 * depends on it before a window may be taken out of its parent. No state is kept here.
 */
#include "script/BoundClasses.h"

#include "custom_controls/ClipPanel.h"
#include "custom_controls/LabelBMFont.h"
#include "custom_controls/TouchablePicture.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/in_game/reels/PanelLines.h"
#include "modules/in_game/reels/PanelRoller.h"
#include "modules/in_game/reels/RollIcon.h"
#include "modules/in_game/windows/PanelBg.h"
#include "modules/in_game/windows/PanelFrontBg.h"
#include "modules/mini_game/HandlerMiniGame.h"
#include "modules/mini_game/MiniGameMgr.h"
#include "modules/msg_box/rewards/MsgBoxBonusGameAward.h"
#include "modules/msg_box/rewards/MsgBoxBonusGameStart.h"
#include "modules/role/HandlerRole.h"
#include "modules/sound/SoundMgr.h"
#include "ui/Actions.h"
#include "ui/controls/EditBox.h"
#include "ui/controls/ProgressBarH.h"
#include "ui/controls/TabBar.h"
#include "ui/controls/ToggleButton.h"
#include "ui/UiSystem.h"

// A class stands before its bases.
#define TRY_CLASS(Name) \
    if (dynamic_cast<const Name*>(&object)) return #Name

// The first match wins. A Panel is also an IWindow, so with IWindow tested first a script would
// get it without the members of Panel. A name returned here should also be one that declareClass
// has seen, since getClass answers an unknown name with an empty class.
const char* script::getClassName(const IEventDispatcher& object, const char* declaredClass) {
    TRY_CLASS(PanelMiniGame);
    TRY_CLASS(PanelRoller);
    TRY_CLASS(PanelBg);
    TRY_CLASS(PanelFrontBg);
    TRY_CLASS(PanelLines);
    TRY_CLASS(ClipPanel);
    TRY_CLASS(MsgBoxBonusGameStart);
    TRY_CLASS(MsgBoxBonusGameAward);
    TRY_CLASS(MsgBoxBase);
    TRY_CLASS(Panel);
    TRY_CLASS(RollIcon);
    TRY_CLASS(TouchablePicture);
    TRY_CLASS(Picture);
    TRY_CLASS(TabButton);
    TRY_CLASS(Button);
    TRY_CLASS(ToggleButton);
    TRY_CLASS(EditBox);
    TRY_CLASS(LabelBMFont);
    TRY_CLASS(Label);
    TRY_CLASS(ProgressBarH);
    TRY_CLASS(TabBar);
    TRY_CLASS(IScreen);
    TRY_CLASS(IWindow);
    TRY_CLASS(ActionAlphaTo);
    TRY_CLASS(ActionBeizer);
    TRY_CLASS(ActionCombine);
    TRY_CLASS(ActionSequeue);
    TRY_CLASS(ActionDelay);
    TRY_CLASS(ActionMoveBy);
    TRY_CLASS(ActionMoveTo);
    TRY_CLASS(ActionRotateBy);
    TRY_CLASS(ActionRotateTo);
    TRY_CLASS(ActionScaleBy);
    TRY_CLASS(ActionScaleTo);
    TRY_CLASS(ActionCallback);
    TRY_CLASS(ActionLerp);
    TRY_CLASS(ActionTintTo);
    TRY_CLASS(ActionLoop);
    TRY_CLASS(IAction);
    TRY_CLASS(HandlerMiniGame);
    TRY_CLASS(HandlerTheme);
    TRY_CLASS(HandlerRole);
    TRY_CLASS(IMsgHandler);
    TRY_CLASS(MiniGameMgr);
    TRY_CLASS(ActionMgr);
    TRY_CLASS(UiSystem);
    TRY_CLASS(SoundMgr);
    // Outside the list, the object goes by the type that the bound function declares.
    return declaredClass;
}

const char* script::getClassName(const IEvent& object) {
    TRY_CLASS(ButtonEvent);
    TRY_CLASS(TouchEvent);
    TRY_CLASS(ActionEvent);
    TRY_CLASS(HandlerMiniGameEvent);
    TRY_CLASS(PanelRollerEvent);
    TRY_CLASS(MsgBoxEvent);
    return "IEvent";
}

#undef TRY_CLASS

// typeid of a reference gives the dynamic type, so a class derived from a listed one doesn't
// count, where a dynamic_cast would let it through.
template <class... Classes>
static bool isExactlyOneOf(const IWindow& window) {
    return ((typeid(window) == typeid(Classes)) || ...);
}

bool script::isPlainContainer(const IWindow& window) {
    return isExactlyOneOf<IWindow, Panel, PanelMiniGame, PanelBg, ClipPanel, Picture, TouchablePicture, RollIcon, Label,
                          LabelBMFont, Button, ToggleButton, ProgressBarH>(window);
}
