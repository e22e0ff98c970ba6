#include "custom_controls/PictureBg.h"

#include "ui/Actions.h"
#include "ui/PieceInfo.h"
#include "ui/registerWindow.h"
#include "ui/UiRenderer.h"
#include "ui/UiResMgr.h"
#include "ui/UiSystem.h"

static const bool registered = registerWindow<PictureBg, PictureParser>("PictureBg");

PictureBg::PictureBg(IWindow* parent) : Picture(parent), m_actionId(ActionMgr::getInstance()->genId()) {}
PictureBg::~PictureBg() { ActionMgr::getInstance()->removeActionById(m_actionId); }

void PictureBg::setFlipXY(bool x, bool y) {
    m_flipX = x;
    m_flipY = y;
}

void PictureBg::setFinalColor(const Tint& tint) {
    ActionMgr::getInstance()->removeActionById(m_actionId);
    m_tint = tint;
}

void PictureBg::blendTo(const Tint& from, const Tint& to, float duration) {
    if (ActionMgr::getInstance()->isActionRunning(m_actionId)) return;
    m_startTint = from;
    m_targetTint = to;
    if (duration <= 0) return setBlend(1);
    ActionMgr::getInstance()->runAction(new ActionLerp(this, &PictureBg::setBlend, 0, 1, duration, m_actionId), true);
}

void PictureBg::setBlend(float t) {
    const auto between = [t](float from, float to) { return from + (to - from) * t; };
    m_tint = {between(m_startTint.r, m_targetTint.r), between(m_startTint.g, m_targetTint.g),
              between(m_startTint.b, m_targetTint.b)};
}

void PictureBg::render(const Point& origin, int state) {
    IWindow::render(origin, state);
    const Rect rect = getPieceRect(origin, getPieceInfo()->getSize(), getScaleMode());
    renderPiece(getPieceInfo(), {rect.x, rect.y}, {rect.width, rect.height}, m_flipX, m_flipY);
}

void PictureBg::renderPiece(PieceInfo* piece, const Point& origin, const Size& size, bool flipX, bool flipY) const {
    UiSystem::getInstance()->addArea(size.width * size.height);
    engine::Texture* texture = piece->getTexture();
    engine::ShaderProgram* program = UiResMgr::getInstance()->findShaderProgram("ui_tint");
    if (!texture || !program) return;
    program->setUniform("u_tintColor", Color4F{m_tint.r, m_tint.g, m_tint.b, 0});
    UiRenderer::getInstance()->drawQuad(program, texture, {origin.x, origin.y, size.width, size.height},
                                        piece->getTextureRect(flipX, flipY));
}
