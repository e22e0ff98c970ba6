/*
 * Loads the background of a theme and keeps its parts as templates for others to fetch.
 * initTheme() clears the old contents and attaches the new layout; postAttachedFromXml() then
 * binds the parts and takes them out of the panel.
 */
#include "modules/in_game/windows/PanelBg.h"

#include "modules/in_game/GameDefine.h"
#include "modules/in_game/windows/PanelFrontBg.h"
#include "modules/in_game/windows/PanelThemeIntroduction.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "ui/CoordinateUtil.h"
#include "ui/registerWindow.h"
#include "ui/UiParser.h"
#include "utils/Localization.h"

static const bool registered = registerWindow<PanelBg, PanelParser>("PanelBg");

void PanelBg::initTheme(int themeId) {
    if (themeId == m_themeId) return;
    // Set before the layout is attached, because postAttachedFromXml() checks it.
    m_themeId = themeId;
    m_resId = HandlerLobby::getInstance()->getThemeResId(themeId);
    removeAllChildren(true);
    m_PanelBg = nullptr;
    m_PanelFrontBg = nullptr;
    m_PanelIntroduction = nullptr;
    // Theme 0 means none: the panel is left empty.
    if (themeId == 0) return;
    UiParser::getInstance()->attachFromFile(formatText("theme%02d/in_game_bg.xml", m_resId), this,
                                            GameDefine::getScale());
}

bool PanelBg::postAttachedFromXml() {
    CoordinateUtil::centerWindow(this);
    if (m_themeId == 0) return true;
    Panel* back = nullptr;
    PanelFrontBg* front = nullptr;
    // bind() fills plain pointers, which are then handed to the members.
    bind(back, "m_PanelBg");
    bind(front, "m_PanelFrontBg");
    m_PanelBg = back;
    m_PanelFrontBg = front;
    // The introduction is optional: if it is absent or of another type, the result is null.
    m_PanelIntroduction = dynamic_cast<PanelThemeIntroduction*>(findChildById("m_PanelIntroduction"));
    for (IWindow* part : getParts()) {
        // Taken out but not destroyed, as the getters still hand these parts out.
        if (part) removeChild(part, false);
    }
    return true;
}

Panel* PanelBg::getBackBgTemplate() const { return m_PanelBg.get(); }
PanelFrontBg* PanelBg::getFrontBgTemplate() const { return m_PanelFrontBg.get(); }
PanelThemeIntroduction* PanelBg::getThemeIntroductionPanel() const { return m_PanelIntroduction.get(); }

std::array<IWindow*, 3> PanelBg::getParts() const {
    return {m_PanelBg.get(), m_PanelFrontBg.get(), m_PanelIntroduction.get()};
}
