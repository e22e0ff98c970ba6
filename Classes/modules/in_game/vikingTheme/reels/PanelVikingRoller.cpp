/*
 * Shows a looping strip of icons through a few reused windows and lays one big icon over a run of
 * them. initIcons builds the strip from a template, setResultIcon writes a result into it, and
 * setIconsOffset turns a scroll offset into the icon, size and position of each window. A changed
 * strip therefore becomes visible at the next setIconsOffset. The big icon is tied to a strip
 * index, so the same call carries it along or hides it.
 */
#include "modules/in_game/vikingTheme/reels/PanelVikingRoller.h"

#include <algorithm>
#include <cmath>

#include "modules/lobby/themes/HandlerLobby.h"
#include "ui/registerWindow.h"
#include "utils/Localization.h"

static const bool registered = registerWindow<PanelVikingRoller, PanelParser>("PanelVikingRoller");

// The layout's pictures only say where icons stand.
bool PanelVikingRoller::postAttachedFromXml() {
    Picture* model = nullptr;
    bind(model, "m_PicBigIcon");
    m_iconSize = {VikingGameDefine::ICON_SIZE, VikingGameDefine::ICON_SIZE};
    if (bind(model, "m_PicIcon0")) {
        m_firstIconPosition = model->getPosition();
        m_iconSize = model->getSize();
        m_scaleMode = model->getScaleMode();
    }
    // The geometry is read above because the layout's pictures go away here; the windows made in
    // initIcons use it instead.
    removeAllChildren(true);
    return true;
}

std::string PanelVikingRoller::getIconPieceName(const std::string& code) {
    return formatText("ingame_icon_%02d_%s", m_themeId, code);
}

void PanelVikingRoller::initIcons(int themeId, int iconWindows, const IconCodes& templateStrip,
                                  const std::string& replacementIcon, int columnIndex) {
    if (themeId == 0) return;
    m_themeId = themeId;
    m_resId = HandlerLobby::getInstance()->getThemeResId(themeId);
    m_rollerIndex = columnIndex;
    m_strip = m_templateStrip = templateStrip;
    m_stripCount = static_cast<int>(m_strip.size());
    m_replacedIcons.clear();
    m_placeholders.clear();
    // The indices are kept because m_strip loses these codes in the next step, while setResultIcon
    // has to fill the same cells again.
    filterIconIndexFromName(VikingGameDefine::ICON_AN, m_templateStrip, m_placeholders);
    m_replacementIcon = replacementIcon;
    replaceRollerIconFromIndex(m_placeholders, m_replacementIcon);
    // The heights depend on the icon codes, so the placeholders must be filled first.
    calculateRollerIconTargetPosY(m_strip);

    while (std::ssize(m_icons) < iconWindows) {
        auto* window = new VikingRollIcon;
        window->setScaleMode(m_scaleMode);
        addChild(window, 0);  // below the big icon
        m_icons.push_back({.name = {}, .window = window});
    }
    if (!m_bigIcon) m_bigIcon = new VikingBigIcon(this);
    hideBigIcon();
    setIconsOffset(0);
}

void PanelVikingRoller::resetRoller() {
    for (const auto& icon : m_icons) removeChild(icon.window, true);
    m_icons.clear();
    m_templateStrip.clear();
    m_strip.clear();
    m_stripCount = 0;
    m_placeholders.clear();
    m_replacedIcons.clear();
    hideBigIcon();
}

// An icon that the theme has no picture for leaves a gap of one cell.
Size PanelVikingRoller::getStripIconSize(const std::string& code) {
    Size size;
    getIconSize(code, size);
    return size.height > 0 ? size : m_iconSize;
}

// Each entry is the top of an icon and the extra last one is the strip's length: heights 100, 100
// and 150 give 0, 100, 200, 350.
void PanelVikingRoller::calculateRollerIconTargetPosY(const IconCodes& strip) {
    m_iconOffsets.assign(1, 0);
    for (const auto& code : strip) m_iconOffsets.push_back(m_iconOffsets.back() + getStripIconSize(code).height);
    m_stripLength = m_iconOffsets.back();
}

void PanelVikingRoller::filterIconIndexFromName(const std::string& code, const IconCodes& strip,
                                                std::vector<int>& indices) {
    for (int i = 0; i < std::ssize(strip); ++i) {
        if (strip[i] == code) indices.push_back(i);
    }
}

void PanelVikingRoller::replaceRollerIconFromIndex(const std::vector<int>& indices, const std::string& code) {
    for (const int index : indices) {
        if (index >= 0 && index < m_stripCount) m_strip[index] = code;
    }
}

// A growing offset moves the icons down.
void PanelVikingRoller::setIconsOffset(float offset) {
    if (m_stripCount == 0 || m_stripLength <= 0) return;
    // floor wraps negative offsets too: with a length of 1000, -50 becomes 950 and 1050 becomes
    // 50.
    m_offset = offset - std::floor(offset / m_stripLength) * m_stripLength;
    const float scrolled = m_stripLength - m_offset;
    // Ten cells of ICON_SIZE moved down by half a cell leave 9.5 cells scrolled: index 9 with y at
    // minus half a cell, so the last icon peeks in above the first. At offset 0 the index would be
    // 10, which is out of range, and the strip starts at icon 0.
    int index = static_cast<int>(std::floor(scrolled / VikingGameDefine::ICON_SIZE));
    float y = 0;
    if (index < 0 || index >= m_stripCount) {
        index = 0;
    } else {
        y = m_iconOffsets[index] - scrolled;
    }
    m_currentIndex = index;

    for (auto& icon : m_icons) {
        if (icon.name != m_strip[index]) {
            icon.name = m_strip[index];
            icon.window->setIcon(getIconPieceName(icon.name));
        }
        const Size size = getStripIconSize(icon.name);
        icon.window->setSize(size);
        icon.window->setPosition(m_firstIconPosition + Point{0, y});
        icon.window->setIconIndex(index);
        y += size.height;
        index = (index + 1) % m_stripCount;
    }
    // Comes last because moveBigIcon looks up the indices and positions that the windows have just
    // been given.
    if (m_bigIcon && m_bigIcon->isVisible()) moveBigIcon();
}

bool PanelVikingRoller::setResultIcon(int stripIndex, const IconCodes& icons) {
    // The old result is taken back before the placeholders are filled, since a saved name may be a
    // replacement icon that updateIcons has changed since.
    for (const auto& [index, replaced] : m_replacedIcons) m_strip[index] = replaced.name;
    replaceRollerIconFromIndex(m_placeholders, m_replacementIcon);
    m_replacedIcons.clear();
    if (m_stripCount == 0 || stripIndex < 0) return true;
    // The last window is a spare for scrolling and gets no result. The sizes are signed, so
    // without windows the limit is -1 and nothing is written.
    for (int row = 0; row < std::min(std::ssize(m_icons) - 1, std::ssize(icons)); ++row) {
        const int index = (stripIndex + row) % m_stripCount;
        // On a strip shorter than the result a cell comes up twice: with 3 icons and stripIndex 2,
        // four rows write 2, 0, 1, 2. try_emplace keeps the first save, so the original name isn't
        // lost to a result icon.
        m_replacedIcons.try_emplace(index, BE_REPLACE_ICON_INFO_tag{m_strip[index], index});
        m_strip[index] = icons[row];
    }
    return true;
}

IRollerIcon* PanelVikingRoller::findRollIconFromIndex(int stripIndex) const {
    for (const auto& icon : m_icons) {
        if (icon.window->getIconIndex() == stripIndex) return icon.window;
    }
    return nullptr;
}

PanelVikingRoller::IconCodes PanelVikingRoller::getShownIcons() const {
    IconCodes codes;
    for (size_t row = 0; row + 1 < m_icons.size(); ++row) codes.push_back(m_icons[row].name);
    return codes;
}

// --- The big icon

void PanelVikingRoller::changeBigIcon(int firstRow, const std::string& code, int rows) {
    if (!m_bigIcon || m_stripCount == 0) return;
    const auto type = code == VikingGameDefine::ICON_M1 ? VikingBigIcon::ICON_TYPE_M1 : VikingBigIcon::ICON_TYPE_WD;
    m_bigIcon->setBigIconInfo(type, {m_iconSize.width, static_cast<float>(rows) * m_iconSize.height}, rows);
    m_bigIcon->setPosition(m_firstIconPosition + Point{0, static_cast<float>(firstRow) * m_iconSize.height});
    m_bigIcon->setVisible(true);
    // Kept as a strip index, not a row, so that it holds while scrolling: top icon 38 and row 3 on
    // a strip of 40 give 1.
    m_bigIconIndex = (m_currentIndex + firstRow) % m_stripCount;
}

// It scrolls away with the strip.
void PanelVikingRoller::moveBigIcon() {
    const IRollerIcon* first = findRollIconFromIndex(m_bigIconIndex);
    if (first && m_bigIcon) {
        m_bigIcon->setPosition(first->getPosition());
    } else {
        hideBigIcon();
    }
}

void PanelVikingRoller::hideBigIcon() {
    if (!m_bigIcon) return;
    m_bigIcon->setVisible(false);
    m_bigIcon->removeIconAct();
}

void PanelVikingRoller::removePreludeMcParticle() {
    if (m_bigIcon) m_bigIcon->removePreludeMcParticle();
}

void PanelVikingRoller::playBigIconAct(int movement, bool loop) {
    if (m_bigIcon) m_bigIcon->playBigIconAct(movement, loop);
}

void PanelVikingRoller::playFireParticle(int rows) {
    if (m_bigIcon) m_bigIcon->playFireParticle(rows);
}

void PanelVikingRoller::playBottomFireParticle(int rows) {
    if (m_bigIcon) m_bigIcon->playBottomFireParticle(rows);
}

void PanelVikingRoller::removeFireParticle() {
    if (m_bigIcon) m_bigIcon->removeFireParticle();
}
