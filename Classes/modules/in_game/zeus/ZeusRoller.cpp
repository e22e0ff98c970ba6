/*
 * Keeps the wilds of one column in whole stacks of three and lays big icons over them. When a
 * result is set, the strip around the rows is rewritten: stacks that the rows cut are completed,
 * and remains of overwritten ones go. While the column moves, each new offset places an upper and
 * a lower big icon over the wilds in view. Locking freezes the column and remembers the visible
 * icon in m_lockedBigIcon, which the attack needs, so locking comes first. initIcons thaws the
 * column and forgets that icon.
 */
#include "modules/in_game/zeus/ZeusRoller.h"

#include "modules/in_game/GameDefine.h"
#include "modules/in_game/special/SequenceATL.h"
#include "modules/in_game/zeus/ZeusDefine.h"
#include "modules/in_game/zeus/ZeusParticleMgr.h"
#include "particles/EffectTimeLines.h"
#include "ui/CoordinateUtil.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "ui/TweenTimeLine.h"
#include "utils/Localization.h"

static const bool registered = registerWindow<ZeusRoller, PanelParser>("ZeusRoller");

namespace {

// setResultIcon builds its mask with TOP << row, so the three flags have to be adjacent bits in
// this order.
constexpr int TOP = ZeusDefine::ICON_0_IS_WILD_FLAG;
constexpr int MIDDLE = ZeusDefine::ICON_1_IS_WILD_FLAG;
constexpr int BOTTOM = ZeusDefine::ICON_2_IS_WILD_FLAG;
constexpr int STACK = 3;

// It backs away from the rows before it slides onto them, and takes longer for two rows than for one.
std::string describeSlide(int rowMask, float from, float to) {
    // With TOP and MIDDLE held, the icon moves 10 up from its start by t=0.1 and reaches its goal
    // at t=0.3; with TOP alone it has two rows to go and arrives at t=0.4. A full mask gives no
    // nudge.
    constexpr float NUDGE_TIME = 0.1f;
    const bool isAbove = rowMask == TOP || rowMask == (TOP | MIDDLE);
    const bool isBelow = rowMask == BOTTOM || rowMask == (MIDDLE | BOTTOM);
    const float nudge = isAbove ? -10 : isBelow ? 10 : 0;
    const float time = rowMask == TOP || rowMask == BOTTOM ? 0.4f : 0.3f;
    return formatText("t=0,y=%f|t=%f,y=%f|t=%f,y=%f", from, NUDGE_TIME, from + nudge, time, to);
}

}  // namespace

bool ZeusRoller::postAttachedFromXml() {
    Picture* bigSample = nullptr;
    const bool hasBigSample = bind(bigSample, "m_PicBigIcon");
    if (hasBigSample) m_bigIconSize = bigSample->getSize();
    SpecialRoller::postAttachedFromXml();
    centerIcons();
    // Without a sample picture the big icon is as wide as one symbol and three symbols high. This
    // is worked out after the base call and centerIcons, as it reads m_iconSize.
    if (!hasBigSample) m_bigIconSize = {m_iconSize.width, STACK * m_iconSize.height};
    m_iconScale = m_iconSize.width / GameDefine::DEFAULT_ICON_WIDTH;
    return true;
}

void ZeusRoller::initIcons(int themeId, int windows, const Strip& strip, int column, TimeLine* host, bool mainGame) {
    m_isMainGame = mainGame;
    // Must be cleared for a new strip, since setIconsOffset ignores every offset while the column
    // is frozen.
    m_isFrozen = false;
    m_lockedBigIcon = nullptr;
    SpecialRoller::initIcons(themeId, windows, strip, column, host, mainGame);
}

void ZeusRoller::setIconsOffset(float offset) {
    // Neither the symbols nor the big icons may move once locked; placeBigIcons would otherwise
    // undo the slide of the locked icon.
    if (m_isFrozen) return;
    SpecialRoller::setIconsOffset(offset);
    placeBigIcons();
}

// --- No stack is left in part

ZeusRoller::FILLING_TYPE ZeusRoller::getFillingIconType() const {
    // The tests below read rows 0 to 2, so a result that is too short is turned away first. Wild,
    // wild, other gives FILL_ONE_ABOVE; other, other, wild gives FILL_TWO_BELOW; wild, other, wild
    // belongs to two stacks, each lacking two. A lone wild in the middle fills nothing.
    if (m_result.size() < GameDefine::ROWS) return FILL_NOTHING;
    const auto isWild = [this](int row) { return m_result[row].iconId == GameDefine::ICON_WILD; };
    if (isWild(0) && isWild(2)) return isWild(1) ? FILL_NOTHING : FILL_BOTH_SIDES;
    if (isWild(0)) return isWild(1) ? FILL_ONE_ABOVE : FILL_TWO_ABOVE;
    if (isWild(2)) return isWild(1) ? FILL_ONE_BELOW : FILL_TWO_BELOW;
    return FILL_NOTHING;
}

void ZeusRoller::setResultIcon() {
    // The base call comes first: the loop below looks in m_replacedIcons for what stood on the
    // strip in the result's rows.
    SpecialRoller::setResultIcon();
    int formerRows = 0;  // in which the strip had wilds
    for (int row = 0; row < GameDefine::ROWS; ++row) {
        const auto former = m_replacedIcons.find(wrap(m_targetIndex + row));
        if (former != m_replacedIcons.end() && former->second.iconId == GameDefine::ICON_WILD) formerRows |= TOP << row;
    }
    const FILLING_TYPE type = getFillingIconType();
    const bool fillsAbove = type == FILL_TWO_ABOVE || type == FILL_ONE_ABOVE || type == FILL_BOTH_SIDES;
    const bool fillsBelow = type == FILL_TWO_BELOW || type == FILL_ONE_BELOW || type == FILL_BOTH_SIDES;
    const int lacking = type == FILL_ONE_ABOVE || type == FILL_ONE_BELOW ? 1 : 2;
    if (fillsAbove) fillingIcon(UPWARD, lacking);
    if (fillsBelow) fillingIcon(DOWNWARD, lacking);
    const bool wasAbove = formerRows & TOP;
    // If the new result fills on the side where the old stack reached out, fillingIcon has already
    // dealt with the remains. Otherwise they are removed here.
    if (!(wasAbove ? fillsAbove : fillsBelow)) removeWildIcon(formerRows);
}

int ZeusRoller::getIndexBeyond(DIRECTION direction, int distance) const {
    // Distance 1 is the cell next to the rows. On a strip of 5 with three rows, distance 2 is the
    // last free cell; 3 upward would come round to the bottom row.
    if (distance > m_stripCount - GameDefine::ROWS) return -1;
    return wrap(direction == UPWARD ? m_targetIndex - distance : m_targetIndex + GameDefine::ROWS - 1 + distance);
}

bool ZeusRoller::isWildAt(int stripIndex) const {
    return stripIndex >= 0 && m_strip[stripIndex].iconId == GameDefine::ICON_WILD;
}

// A stack of the strip that the new one runs into goes.
void ZeusRoller::fillingIcon(DIRECTION direction, int count) {
    // Has to be read before the loop, which writes wilds over that very cell. If the farthest new
    // wild lands on an old stack, at most two of its wilds lie beyond; if not, a whole stack of
    // three may adjoin and is cut, so that no run grows longer than three.
    const bool endsInStack = isWildAt(getIndexBeyond(direction, count));
    for (int distance = 1; distance <= count; ++distance) {
        const int index = getIndexBeyond(direction, distance);
        if (index >= 0) replaceIcon(index, {GameDefine::ICON_WILD, formatText("%02d", int{GameDefine::ICON_WILD})});
    }
    cutWilds(direction, count + 1, endsInStack ? STACK - 1 : STACK);
}

// The rest of a stack that the result has written over.
void ZeusRoller::removeWildIcon(int formerRows) {
    // The count is three less the rows the old stack had in view: one wild in the top row leaves
    // two above, two leave one. A stack that was wholly in view leaves nothing outside.
    switch (formerRows) {
        case TOP:
            return cutWilds(UPWARD, 1, 2);
        case TOP | MIDDLE:
            return cutWilds(UPWARD, 1, 1);
        case BOTTOM:
            return cutWilds(DOWNWARD, 1, 2);
        case MIDDLE | BOTTOM:
            return cutWilds(DOWNWARD, 1, 1);
        default:
            return;
    }
}

void ZeusRoller::cutWilds(DIRECTION direction, int firstDistance, int count) {
    for (int distance = firstDistance; distance < firstDistance + count; ++distance) {
        const int index = getIndexBeyond(direction, distance);
        // Stops at the first cell that is not wild, or at index −1, so symbols beyond the stack
        // keep their place.
        if (!isWildAt(index)) return;
        replaceIcon(index, {1, "01"});
    }
}

// --- The big icons

void ZeusRoller::initBigWildIocn() {
    // Both icons are created together, so testing the upper one is enough, and a second call makes
    // no further pair.
    if (m_needsBigIcon && !m_upperBigIcon) {
        for (auto* big : {&m_upperBigIcon, &m_lowerBigIcon}) {
            *big = new ZeusBigIcon(this);
            (*big)->setBigIconInfo(m_bigIconSize.width, m_bigIconSize.height, m_isMainGame);
            (*big)->setPosition(m_firstIconPosition.x, -getSize().height);
        }
    }
    placeBigIcons();
    createOverlayIcons();
}

void ZeusRoller::removeBigIcon() {
    // The LivePtrs are not reset here; the other methods test them for null and so rely on them to
    // notice the deletion.
    delete m_upperBigIcon.get();
    delete m_lowerBigIcon.get();
}

void ZeusRoller::placeBigIcons() {
    if (!m_upperBigIcon || !m_lowerBigIcon) return;
    int upperRows = 0;
    bool hasLower = false;
    for (int row = 0; m_stripCount > 0 && !hasLower && getWindow(row); ++row) {
        const IRollerIcon* icon = getWindow(row);
        if (icon->getIconId() != GameDefine::ICON_WILD) continue;
        // Wilds that run unbroken from window 0 belong to the upper icon, and each moves it so
        // that its lowest third covers that wild. With wilds in windows 0 and 1 it ends one symbol
        // above window 0. The first wild after a gap, or after three, starts the lower icon.
        if (row == upperRows && row < STACK) {
            ++upperRows;
            m_upperBigIcon->setPosition(icon->getPosition() - Point{0, (STACK - 1) * m_iconSize.height});
        } else {
            hasLower = true;
            m_lowerBigIcon->setPosition(icon->getPosition());
        }
    }
    m_upperBigIcon->setVisible(upperRows > 0);
    m_lowerBigIcon->setVisible(hasLower);
}

TimeLine* ZeusRoller::createChangeBigIconATL(int rowMask, bool isNewlyLocked) {
    constexpr float SLIDE_DELAY = 0.3f;
    constexpr float OUTLINE_DELAY = 0.4f;
    if (!m_needsBigIcon) return nullptr;
    m_isFrozen = true;
    // The upper icon comes second and so wins when both are visible.
    for (const auto& big : {m_lowerBigIcon, m_upperBigIcon}) {
        if (big && big->isVisible()) m_lockedBigIcon = big;
    }
    if (!m_lockedBigIcon) return nullptr;
    // A second stack in view would lie over the one that fills the column.
    if (m_lockedBigIcon.get() == m_upperBigIcon.get()) showIfPresent(m_lowerBigIcon.get(), false);

    auto* change = new SequenceATL("ZeusRoller::preBigIconOffsetATL");
    if (m_effectNode) {
        change->add(new MovieClipATL({.clipName = ZeusParticleMgr::getClipFile(ZeusParticleMgr::LOCK_LIGHTNING),
                                      .window = m_effectNode,
                                      .position = {10, 0},
                                      .flags = EFFECT_CENTERED,
                                      .scale = m_iconScale * 2.1f},
                                     "LinghtningATL"));
        change->add(new MovieClipATL({.clipName = "theme46_minigame/movie_clips/zeus5_hg.xml",
                                      .window = m_effectNode,
                                      .flags = EFFECT_CENTERED,
                                      .scale = m_iconScale * 1.05f,
                                      .additive = true},
                                     "YellowLinghtningATL"),
                    nullptr, OUTLINE_DELAY);
    }
    // A column that was locked before has its icon in place already and gets just the lightning.
    if (isNewlyLocked) {
        const std::string slide = describeSlide(rowMask, m_lockedBigIcon->getPosition().y, m_firstIconPosition.y);
        change->add(new TweenTimeLine(m_lockedBigIcon.get(), slide), nullptr, SLIDE_DELAY);
    }
    return change;
}

TimeLine* ZeusRoller::createZeusAttackATL() {
    constexpr float LIGHT_DELAY = 0.2f;
    constexpr float ATTACK_TIME = 3;
    auto* attack = new SequenceATL("ZeusRoller::createZeusAttackATL");
    ZeusBigIcon* zeus = m_lockedBigIcon.get();
    // Without a locked icon the caller still gets a timeline, an empty one.
    if (!zeus) return attack;
    attack->add(createStepATL("ZeusRoller::ShiftLayerATL", zeus,
                              [zeus, layer = m_floatLayer] { CoordinateUtil::shiftLayer(zeus, layer); }));
    TimeLine* act = attack->then(createStepATL("ZeusRoller::PlayZeusAttackActATL", zeus,
                                               [zeus] { zeus->playZeusAct(ZeusBigIcon::ACT_ATTACK, false); }));
    attack->add(zeus->createZeusLightATL(), act, LIGHT_DELAY);
    auto* end = new ProxyTimeLine("ZeusRoller::PlayZeusAttackActEndATL", this, &ZeusRoller::onAttackEnd);
    // Skipping the animation has to end it as well, or Zeus would stay on the float layer in his
    // attack pose.
    end->setOnSkipBegin(&ZeusRoller::onAttackEnd);
    attack->add(end, act, ATTACK_TIME);
    return attack;
}

void ZeusRoller::onAttackEnd(TimeLineEvent& /*event*/) {
    // The end comes three seconds after the act starts, and the icon may have been removed by
    // then.
    if (!m_lockedBigIcon) return;
    m_lockedBigIcon->playZeusAct(ZeusBigIcon::ACT_WAIT, true);
    CoordinateUtil::shiftLayer(m_lockedBigIcon.get(), this);
}
