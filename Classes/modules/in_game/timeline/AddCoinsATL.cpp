/*
 * Shows a win on the spin bar when its time line starts, and makes no time line for a win of zero
 * or less.
 */
#include "modules/in_game/timeline/AddCoinsATL.h"

#include "ui/controls/Label.h"
#include "utils/CoinsUtil.h"
#include "utils/Saturated.h"

std::string formatWin(int64_t coins, int mode, int64_t before) {
    // The new coins alone decide, not the sum: in mode 2, 50 on top of 1000 passes 2, while 100
    // passes 0.
    return CoinsUtil::formatMoney(saturatedSum(before, coins), mode, coins < 100 && mode == 2 ? 2 : 0, 0, true, false,
                                  2);
}

AddCoinsATL* AddCoinsATL::createATL(const INFO_tag& info, const std::string& name) {
    return info.coins > 0 ? new AddCoinsATL(info, name) : nullptr;
}

AddCoinsATL::AddCoinsATL(const INFO_tag& info, const std::string& name)
    : TimeLine(name), m_info(info), m_winLabel(info.winLabel), m_winTitle(info.winTitle) {}

void AddCoinsATL::onStart() {
    if (m_winTitle) m_winTitle->setVisible(true);
    if (m_winLabel) m_winLabel->setText(formatWin(m_info.coins, m_info.mode));
}
