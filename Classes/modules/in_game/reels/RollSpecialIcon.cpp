/*
 * Turns one icon picture into another like a card, with clips of light around it. setEffectsInfo
 * comes first: it chooses the pictures, shows the normal one and creates both clips. createFlip
 * then builds the sequence behind the three flip methods, which differ in who starts it: ActionMgr
 * at once, or the caller with the returned action or timeline. Callbacks in the sequence play the
 * clips and swap the pictures. The last step drops the surrounding clip, so setEffectsInfo is
 * needed again before another run can show it.
 */
#include "modules/in_game/reels/RollSpecialIcon.h"

#include "modules/in_game/GameDefine.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "ui/Actions.h"
#include "ui/actions/ActionTimeLine.h"
#include "ui/registerWindow.h"
#include "utils/Localization.h"

static const bool registered = registerWindow<RollSpecialIcon, PanelParser>("RollSpecialIcon");

// Members are initialized in the order of their declaration, so m_inner has to stay declared
// before the two pictures that take it as parent. The action ids are generated for each object, so
// two icons do not share them.
RollSpecialIcon::RollSpecialIcon(IWindow* parent)
    : Panel(parent),
      m_inner(new Panel(this)),
      m_normal(new Picture(m_inner)),
      m_new(new Picture(m_inner)),
      m_flipId(ActionMgr::getInstance()->genId()),
      m_effectId(ActionMgr::getInstance()->genId()) {
    const Size size = GameDefine::getIconSize(GameDefine::getScale());
    for (IWindow* window : std::initializer_list<IWindow*>{this, m_inner, m_normal, m_new}) {
        window->setSize(size);
    }
    m_normal->setScaleMode(Picture::SCALE_MODE_STRETCH);
    m_new->setScaleMode(Picture::SCALE_MODE_STRETCH);
    m_new->setVisible(false);
}

void RollSpecialIcon::setEffectsInfo(int themeId, int normalIconId) { setEffectsInfo(themeId, normalIconId, 0); }

void RollSpecialIcon::setEffectsInfo(int themeId, int normalIconId, int newIconId) {
    const int resId = HandlerLobby::getInstance()->getThemeResId(themeId);
    m_normal->setPieceInfo(formatText("ingame_icon_%02d_%02d", resId, normalIconId));
    m_normal->setVisible(true);
    m_normal->setScale(1);
    // The form with two arguments passes 0, which leaves the new picture as it is. That is enough
    // for playSpecificAnim, which never shows it.
    if (newIconId > 0) m_new->setPieceInfo(formatText("ingame_icon_%02d_%02d", resId, newIconId));
    m_new->setVisible(false);
    // Closed to no width, which is where its turn in createFlip begins.
    m_new->setScale(0, 1);
    const auto attach = [this](engine::RefPtr<MovieClipParticle>& clip, const char* file) {
        if (clip) clip->bindToWindow(nullptr);
        clip = MovieClipParticle::create(file);
        if (!clip) return;
        clip->setBlendFunc(BLEND_ADDITIVE);
        clip->setScale(GameDefine::getScale());
        clip->bindToWindow(this, EFFECT_UPDATED);
    };
    attach(m_start, "movie_clips/wildspecial_1.xml");
    attach(m_surround, "movie_clips/wildspecial_4.xml");
}

// Adds to the colours, and leaves what is transparent so.
void RollSpecialIcon::setBrightness(IWindow* window, float brightness) {
    Mat4 matrix;
    for (int channel = 0; channel < 3; ++channel) matrix.m[12 + channel] = brightness;
    window->setColorTransform(brightness > 0 ? &matrix : nullptr);
}

IAction* RollSpecialIcon::createTurn(Picture* picture, float from, float to, float duration) {
    auto* turn = new ActionCombine;
    turn->addAction(new ActionScaleTo(picture, Point{from, 1}, Point{to, 1}, duration));
    // Brightness is 1 minus the width, so a picture is brightest when closed: the normal one goes
    // from 0 to 1 as it shuts, the new one from 1 to 0 as it opens. The light takes 0.2 s whatever
    // the duration of the turn.
    turn->addAction(new ActionLerp(
        this, picture == m_new ? &RollSpecialIcon::setNewBrightness : &RollSpecialIcon::setNormalBrightness, 1 - from,
        1 - to, 0.2f));
    return turn;
}

ActionSequeue* RollSpecialIcon::createFlip(uint32_t id, IAction* extra) {
    auto* flip = new ActionSequeue(id);
    flip->addAction(new ActionCallback(this, &RollSpecialIcon::onPlayStart));
    flip->addAction(new ActionDelay(0.2f));
    flip->addAction(createTurn(m_normal, 1, 0, 0.2f));
    // The pictures are swapped 0.4 s after the start, when both have no width, so the change is
    // not seen.
    flip->addAction(new ActionCallback(this, &RollSpecialIcon::onTurned));
    flip->addAction(new ActionCallback(this, &RollSpecialIcon::onPlaySurround, 0, 1));
    flip->addAction(createTurn(m_new, 0, 1, 0.1f));
    flip->addAction(new ActionDelay(1.5f));
    if (extra) flip->addAction(extra);
    flip->addAction(new ActionCallback(this, &RollSpecialIcon::onRemoveSurround));
    return flip;
}

IAction* RollSpecialIcon::getFlipCardAction(IAction* extra) { return createFlip(m_flipId, extra); }

void RollSpecialIcon::playFlipCardAnim(IAction* extra) {
    ActionMgr::getInstance()->runAction(createFlip(m_flipId, extra), true);
}

// Nothing runs yet: the flip is only wrapped, for the caller to place on a timeline.
TimeLine* RollSpecialIcon::getFlipCardTimeLine(IAction* extra) {
    return new ActionTimeLine(createFlip(m_flipId, extra), nullptr, "ActionTimeLine", true);
}

void RollSpecialIcon::playSpecificAnim() {
    auto* sequence = new ActionSequeue(m_effectId);
    sequence->addAction(new ActionCallback(this, &RollSpecialIcon::onPlayStart));
    sequence->addAction(new ActionDelay(0.3f));
    sequence->addAction(new ActionCallback(this, &RollSpecialIcon::onPlaySurround, 0, 0));
    sequence->addAction(new ActionDelay(2.5f));
    sequence->addAction(new ActionCallback(this, &RollSpecialIcon::onRemoveSurround));
    ActionMgr::getInstance()->runAction(sequence, true);
}

void RollSpecialIcon::onPlayStart(ActionEvent& /*event*/) {
    if (m_start) m_start->play(0);
}

void RollSpecialIcon::onPlaySurround(ActionEvent& event) {
    if (m_surround) m_surround->play(static_cast<int>(event.param));
}

void RollSpecialIcon::onTurned(ActionEvent& /*event*/) {
    m_normal->setVisible(false);
    m_new->setVisible(true);
}

void RollSpecialIcon::onRemoveSurround(ActionEvent& /*event*/) {
    if (m_surround) m_surround->bindToWindow(nullptr);
    m_surround = nullptr;
}
