/*
 * Fills the one shared error box and stretches it to the length of the description. Each fill
 * moves what stands below the text, and grows the panel and the box, by the difference from the
 * previous fill, so the sizes left by the last text are the starting point for the next.
 */
#include "modules/msg_box/MsgBoxError.h"

#include <utility>

#include "modules/msg_box/LiveSupport.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

std::string MsgBoxError::STR_OK;

MsgBoxError::MsgBoxError() : SharedMsgBox("ui/huds/1280x720/MsgBoxError.xml") { STR_OK = locateGetTranslation("OK"); }

MsgBoxError* MsgBoxError::getInstance() { return onlyOne<MsgBoxError>(); }

bool MsgBoxError::postAttachedFromXml() {
    MsgBoxBase::postAttachedFromXml();
    bind(m_LblTitle, "m_LblTitle");
    bind(m_PanelContent, "m_PanelContent");
    bind(m_LbErrorId, "m_PanelContent/m_LbErrorId");
    bind(m_LbErrorDes, "m_PanelContent/m_LbErrorDes");
    m_BtnLiveSupport = bindButton("m_BtnLiveSupport", &MsgBoxError::onLiveSupport);
    m_BtnOk = bindButton("m_BtnOk", MsgBoxEvent::BUTTON_OK);
    m_description.attach(m_LbErrorDes);
    // A freshly attached layout has not grown yet; an old value here would shift the first fill by
    // the wrong amount.
    m_moreText = 0;
    return true;
}

void MsgBoxError::setupUi(const std::string& title, const std::string& errorId, const std::string& description,
                          const std::string& okText) {
    fill([=, this] {
        m_LblTitle->setText(title);
        m_LbErrorId->setVisible(!errorId.empty());
        m_LbErrorId->setText(errorId);
        m_BtnOk->setText(okText);
        const float moreText = m_description.setAndFit(description);
        // Only the change counts. After a text that needs 40 more, one that needs 60 moves things
        // by 20, and one that fits then moves them back by 60.
        const float growth = moreText - std::exchange(m_moreText, moreText);
        for (Label* below : std::initializer_list<Label*>{m_LbErrorId, m_BtnLiveSupport, m_BtnOk}) {
            below->setPosition(below->getPosition() + Point{0, growth});
        }
        m_PanelContent->setSize(m_PanelContent->getSize().width, m_PanelContent->getSize().height + growth);
        resize(getSize().height + growth);
    });
}

void MsgBoxError::onLiveSupport() { openLiveSupportPage(); }
