#include "modules/msg_box/promotions/PosterBox.h"

#include "ui/ifPresent.h"
#include "utils/Localization.h"

void PosterBox::terminate() {
    m_poster.release();
    MsgBoxBase::terminate();
}

bool PosterBox::postAttachedFromXml() {
    bind(m_PicPoster, "m_PicPoster");
    bind(m_PicLoading, "m_PicLoading");
    m_BtnAct = bindButton("m_BtnAct", &PosterBox::onAct);
    if (m_BtnAct) m_layoutCaption = m_BtnAct->getText();
    m_poster.attach(m_PicPoster, m_PicLoading);
    return MsgBoxBase::postAttachedFromXml();
}

void PosterBox::setPoster(const std::string& imageName, const std::string& linkAddress, const PromotedPlace& place,
                          const std::string& caption) {
    m_place = place;
    setTextIfPresent(m_BtnAct, caption.empty() ? m_layoutCaption : locateGetTranslation(caption));
    m_poster.load(imageName, linkAddress + imageName);
}

void PosterBox::onAct() {
    close();
    m_place.open();
    notifyEvent(MsgBoxEvent::BUTTON_CLOSE);
}
