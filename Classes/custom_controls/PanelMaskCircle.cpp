#include "custom_controls/PanelMaskCircle.h"

#include <GLES2/gl2.h>

#include "engine/graphics/GLState.h"
#include "engine/graphics/Texture.h"
#include "ui/Actions.h"
#include "ui/CoordinateUtil.h"
#include "ui/registerWindow.h"
#include "ui/UiRenderer.h"
#include "ui/UiResMgr.h"

using engine::GLState;

static const bool registered = registerWindow<PanelMaskCircle, PanelParser>("PanelMaskCircle");

void PanelMaskCircle::setPieceInfo(const std::string& id) { m_piece = UiResMgr::getInstance()->findPieceInfo(id); }

bool PanelMaskCircle::zoom(float from, float to, float duration) {
    return ActionMgr::getInstance()->runAction(new ActionLerp(this, &PanelMaskCircle::setRadius, from, to, duration),
                                               true);
}

void PanelMaskCircle::render(const Point& origin, int /*state*/) {
    if (!m_piece) setPieceInfo(DEFAULT_PIECEINFO);
    engine::ShaderProgram* program = UiResMgr::getInstance()->findShaderProgram("mask_circel");
    engine::Texture* texture = m_piece->getTexture();
    if (!program || !texture) return;

    UiRenderer::getInstance()->flush();
    const Point corner = CoordinateUtil::uiPosition2ScenePosition(origin + getPosition());
    const Size& size = getSize();
    const Rect& uv = m_piece->getTextureRect();
    const VertexCache::VERTEX_ATTR_tag strip[] = {
        {corner.x, corner.y, uv.x, uv.y},
        {corner.x, corner.y - size.height, uv.x, uv.y + uv.height},
        {corner.x + size.width, corner.y, uv.x + uv.width, uv.y},
        {corner.x + size.width, corner.y - size.height, uv.x + uv.width, uv.y + uv.height},
    };
    GLState::enableAttributes(1 << GLState::POSITION | 1 << GLState::TEX_COORD);
    program->use();
    texture->bind();
    program->setUniform("v_center", Point{corner.x + size.width / 2, corner.y - size.height / 2});
    program->setUniform("f_radius", m_radius);
    GLState::pointAttribute(GLState::POSITION, 2, &strip[0].x, sizeof(strip[0]));
    GLState::pointAttribute(GLState::TEX_COORD, 2, &strip[0].u, sizeof(strip[0]));
    GLState::drawArrays(GL_TRIANGLE_STRIP, 0, 4);
}
