/*
 * Draws a piece into its window, or turns a spinner while the piece's texture is missing. render()
 * makes that choice on each call, so starting and stopping have to bear repetition. The spinner
 * comes from postAttachedFromXml(); without it, nothing is shown during the wait.
 */
#include "custom_controls/LoadingPicture.h"

#include <algorithm>

#include "ui/PieceInfo.h"
#include "ui/registerWindow.h"

static const bool registered = registerWindow<LoadingPicture, PictureParser>("LoadingPicture");

const uint32_t LoadingPicture::LOOP_ROTATE_ACTION_ID = ActionMgr::getInstance()->genId();

namespace {

constexpr Size SPINNER_SIZE{54, 56};
constexpr float SECONDS_A_TURN = 2;

}  // namespace

bool LoadingPicture::postAttachedFromXml() {
    auto* spinner = new Picture(this);
    spinner->setSize(SPINNER_SIZE);
    spinner->setPosition((getSize().width - SPINNER_SIZE.width) / 2, (getSize().height - SPINNER_SIZE.height) / 2);
    // A picture 28 high gets a spinner of half size; a higher one than 56 doesn't enlarge it.
    spinner->setScale(std::min(getSize().height / SPINNER_SIZE.height, 1.0F));  // within a small picture
    spinner->setPieceInfo("slots_loading_picture4");
    spinner->setVisible(false);
    m_spinner = spinner;
    return Picture::postAttachedFromXml();
}

bool LoadingPicture::setPieceInfo(PieceInfo* piece) {
    if (!Picture::setPieceInfo(piece)) return false;
    m_hasNoPiece = false;
    // Ends the wait for the former piece; the next render() starts it again if the new texture is
    // missing too.
    stopLoading();
    return true;
}

void LoadingPicture::render(const Point& origin, int state) {
    IWindow::render(origin, state);
    PieceInfo* piece = getPieceInfo();
    if (!piece->getTexture()) {
        // Until a piece has been accepted there is nothing to wait for, so an empty picture shows
        // no spinner.
        if (!m_hasNoPiece) startLoading();
        return;
    }
    stopLoading();
    const Rect rect = getPieceRect(origin, piece->getSize(), SCALE_MODE_FIT_XY);
    piece->render({rect.x, rect.y}, {rect.width, rect.height},
                  isEnable() ? IStyle::RENDER_EFFECT_NONE : IStyle::RENDER_EFFECT_GREY);
}

void LoadingPicture::startLoading() {
    // render() comes here again and again during the wait; a second action would turn the spinner
    // twice as fast.
    if (m_spinAction || !m_spinner) return;
    m_spinner->setVisible(true);
    auto* turn = new ActionRotateBy(m_spinner.get(), 6.28f, SECONDS_A_TURN);
    m_spinAction = new ActionLoop(turn, -1, LOOP_ROTATE_ACTION_ID);
    ActionMgr::getInstance()->runAction(m_spinAction.get(), true);
}

void LoadingPicture::stopLoading() {
    if (m_spinAction) ActionMgr::getInstance()->removeAction(m_spinAction.get());
    m_spinAction = nullptr;
    if (m_spinner) m_spinner->setVisible(false);
}
