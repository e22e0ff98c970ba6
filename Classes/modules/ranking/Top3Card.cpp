/*
 * Looks up the four parts of a card by id and fills them, skipping those that weren't found.
 */
#include "modules/ranking/Top3Card.h"

#include "modules/role/UserImage.h"
#include "ui/ifPresent.h"

void Top3Card::bind(IWindow* card) {
    if (card) {
        m_LbName = dynamic_cast<Label*>(card->findChildById("m_LbName"));
        m_PicHead = dynamic_cast<UserImage*>(card->findChildById("m_PicHead"));
        m_LbScore = dynamic_cast<Label*>(card->findChildById("m_LbScore"));
        m_LbPrize = dynamic_cast<Label*>(card->findChildById("m_LbPrize"));
    }
    // A child of the wrong type is null after the cast and counts as missing, and so does a null
    // card on first use.
    if (!m_LbName || !m_PicHead || !m_LbScore || !m_LbPrize) ASSERT_ERROR();
}

void Top3Card::show(int64_t orvId, const std::string& name, const std::string& score, const std::string& prize) {
    setTextIfPresent(m_LbName, name);
    setTextIfPresent(m_LbScore, score);
    setTextIfPresent(m_LbPrize, prize);
    if (m_PicHead) m_PicHead->setOrvId(orvId);
}
