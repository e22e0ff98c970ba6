/*
 * Shows a record window with twenty rows and a close button. Attaching binds the scroll list
 * before updateUi fills it, and closing sends RECORD_CLOSE.
 */
#include "modules/pvp/entrance/PanelPvpRecord.h"

#include "modules/pvp/entrance/PanelPvpEntrance.h"
#include "ui/registerWindow.h"

static const bool registered = registerWindow<PanelPvpRecord, PanelParser>("PanelPvpRecord") &&
                               registerWindow<PanelPvpRecordListTemplate, PanelParser>("PanelPvpRecordListTemplate");

bool PanelPvpRecord::postAttachedFromXml() {
    Button* close = nullptr;
    bind(close, "m_BtnClose");
    onClick(close, &PanelPvpRecord::onClose);
    m_rows.bind(this, "m_Panel_Bg0/m_Scr_Ranks", "m_PanelTemplate", "m_Panel_Bg0/m_PanelScrollBar");
    updateUi();
    return true;
}

void PanelPvpRecord::updateUi() {
    constexpr int PLACES = 20;
    // The filler leaves its cell alone, so the number of rows is all that is set.
    m_rows.fill(PLACES, [](auto&, int) {});
}

void PanelPvpRecord::onClose() { dispatchEvent(PvPUiEvent(PvPUiEvent::RECORD_CLOSE)); }
