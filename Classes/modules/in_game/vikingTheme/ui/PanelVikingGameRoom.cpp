/*
 * Connects the room's layout to its members and passes button states on to the spin bar. The
 * binding runs from the outside in, since nested controls are looked up through a parent that must
 * be bound before them. The chests can be taken out of the room during play, so their first
 * position is stored and resetTreasureChest brings them home.
 */
#include "modules/in_game/vikingTheme/ui/PanelVikingGameRoom.h"

#include "custom_controls/LabelBMFont.h"
#include "modules/in_game/vikingTheme/reels/PanelVikingRoller.h"
#include "modules/in_game/vikingTheme/ui/PanelVikingJackpot.h"
#include "modules/in_game/vikingTheme/ui/PanelVikingSpinBar.h"
#include "modules/in_game/vikingTheme/ui/VikingTreasureChests.h"
#include "modules/in_game/vikingTheme/VikingWindows.h"
#include "ui/CoordinateUtil.h"
#include "utils/Localization.h"

PanelVikingGameRoom* PanelVikingGameRoom::getInstance() { return oneForTheScene<PanelVikingGameRoom>(); }

// The chests may be away.
PanelVikingGameRoom::~PanelVikingGameRoom() { delete m_PicChests.get(); }

bool PanelVikingGameRoom::initialize() { return attachVikingLayout("vikingGameRoom.xml", this); }

bool PanelVikingGameRoom::postAttachedFromXml() {
    CoordinateUtil::centerWindow(this);
    bind(m_PanelSpinBar, "m_PanelSpinBar");
    bind(m_PanelJackPot, "m_PanelJackPot");
    for (int i = 0; i < VikingGameDefine::COLUMNS; ++i) {
        PanelVikingRoller* roller = nullptr;
        // Column 2, for example, is found at m_PanelRollers/m_PanelCell2/m_PanelRoller2.
        bind(roller, formatText("m_PanelRollers/m_PanelCell%d/m_PanelRoller%d", i, i));
        // Added without a check, so that the place in the list stays equal to the column index.
        m_rollers.push_back(roller);
    }
    bind(m_PanelFrirNode, "m_PanelFrirNode");
    bind(m_ReelMask, "m_ReelMask");
    bind(m_PanelFreeSpinBetFireNode, "m_PanelFreeSpinBetFireNode");
    m_PanelFreeSpinBetFireNode->bind(m_PanelBlowUpFireNode, "m_PanelBlowUpFireNode");
    m_PanelFreeSpinBetFireNode->bind(m_LbFreeSpinBet, "m_LbFreeSpinBet");
    m_LbFreeSpinBet->setFontName(FREESPIN_BET_FONT_NAME);
    bind(m_PaneFreeSpinTime, "m_PaneFreeSpinTime");
    // Hidden from the start, until other code shows it.
    m_PaneFreeSpinTime->setVisible(false);
    m_PaneFreeSpinTime->bind(m_LbLastTime, "m_LbLastTime");
    m_LbLastTime->setFontName(FREESPIN_BET_FONT_NAME);
    m_LbLastTime->setScale(0.35f);

    VikingTreasureChests* chests = nullptr;
    bind(m_ChestParent, "m_ChestParent");
    m_ChestParent->bind(chests, "m_PicChests");
    m_PicChests = chests;
    // Must be read before anything moves the chests, as it is the position they return to.
    m_chestsHome = chests->getPosition();
    bind(m_PanelParticle, "m_PanelParticle");
    m_PanelParticle->bind(m_NearWinEffectNode, "m_NearWinEffectNode");
    return true;
}

void PanelVikingGameRoom::setSpinBarBtnState(bool bet, bool payTable, bool maxBet, bool gamble, bool spin,
                                             bool autoSpin) {
    m_PanelSpinBar->setBtnState(bet, payTable, maxBet, gamble, spin, autoSpin);
}

void PanelVikingGameRoom::updateAutoSpinBtn(bool on) { m_PanelSpinBar->setAutoSpinBtn(on); }
void PanelVikingGameRoom::updateNormalSpinBtn(bool normal) { m_PanelSpinBar->setNormalSpinBtn(normal); }

void PanelVikingGameRoom::resetTreasureChest() {
    auto* chests = m_PicChests.get();
    // The chests may have been destroyed elsewhere, and then there is nothing to reset.
    if (!chests) return;
    // They may hang under another parent by now and must leave it before they are added here. They
    // are used again below, so the removal must not destroy them.
    if (chests->getParent()) chests->getParent()->removeChild(chests, false);
    chests->resetChests();
    m_ChestParent->addChild(chests);
    // Position, rotation, scale and alpha are all set, so nothing remains of an animation that
    // moved the chests.
    chests->setPosition(m_chestsHome);
    chests->setRotation(0);
    chests->setScale(1);
    chests->setAlpha(1);
}
