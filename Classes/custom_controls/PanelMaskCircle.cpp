/*
 * Draws a picture through a shader that receives the centre and the radius of a circle. zoom()
 * lets an action call setRadius() over time, and each render() passes the current radius on.
 */
#include "custom_controls/PanelMaskCircle.h"

#include "ui/Actions.h"
#include "ui/CoordinateUtil.h"
#include "ui/registerWindow.h"
#include "ui/UiRenderer.h"
#include "ui/UiResMgr.h"

static const bool registered = registerWindow<PanelMaskCircle, PanelParser>("PanelMaskCircle");

void PanelMaskCircle::setPieceInfo(const std::string& id) { m_piece = UiResMgr::getInstance()->findPieceInfo(id); }

bool PanelMaskCircle::zoom(float from, float to, float duration) {
    return ActionMgr::getInstance()->runAction(new ActionLerp(this, &PanelMaskCircle::setRadius, from, to, duration),
                                               true);
}

void PanelMaskCircle::render(const Point& origin, int /*state*/) {
    // The default picture is looked up at the first drawing if none was set before.
    if (!m_piece) setPieceInfo(DEFAULT_PIECEINFO);
    engine::ShaderProgram* program = UiResMgr::getInstance()->findShaderProgram("mask_circel");
    engine::Texture* texture = m_piece->getTexture();
    // Without the shader or the texture nothing is drawn, not even the picture without its hole.
    if (!program || !texture) return;

    const Point corner = origin + getPosition();
    const Size& size = getSize();
    // The shader gets the centre in scene coordinates, while the quad below stays in those of the
    // UI.
    program->setUniform("v_center",
                        CoordinateUtil::uiPosition2ScenePosition(corner + Point{size.width / 2, size.height / 2}));
    program->setUniform("f_radius", m_radius);
    UiRenderer::getInstance()->drawQuad(program, texture, {corner.x, corner.y, size.width, size.height},
                                        m_piece->getTextureRect());
}
