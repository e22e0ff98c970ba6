/*
 * Introduces a bonus game with a welcome line, a wrapped description and a background. setupUi
 * picks a background style by name, while updateBg lays a picture over it and keeps its path, so
 * that the texture can be dropped when another takes its place.
 */
#include "modules/msg_box/rewards/MsgBoxBonusGameStart.h"

#include "engine/graphics/TextureCache.h"
#include "engine/scene/Sprite.h"
#include "ui/controls/Picture.h"
#include "ui/ifPresent.h"
#include "utils/OnlyOne.h"
#include "utils/StringUtil.h"

MsgBoxBonusGameStart* MsgBoxBonusGameStart::getInstance() { return onlyOne<MsgBoxBonusGameStart>(); }

void MsgBoxBonusGameStart::terminate() {
    // Forgets the path, so that a later updateBg with the same picture loads it instead of taking
    // it for unchanged.
    m_spritePath.clear();
    MsgBoxBase::terminate();
}

bool MsgBoxBonusGameStart::postAttachedFromXml() {
    bind(m_PicBg, "m_PanelContent/m_PicBg");
    bind(m_LblWelcome, "m_PanelContent/m_LblWelcome");
    bind(m_LblDesc, "m_PanelContent/m_LblDesc");
    bindButton("m_BtnStart", BUTTON_START);
    m_description.attach(m_LblDesc);
    return MsgBoxBase::postAttachedFromXml();
}

void MsgBoxBonusGameStart::setupUi(const std::string& welcome, const std::string& description,
                                   const std::string& background) {
    setTextIfPresent(m_LblWelcome, welcome);
    m_description.set(description);
    // A background of "bonus/forest.png" gives the style "bs_forest".
    if (m_PicBg) m_PicBg->setBgStyle("bs_" + StringUtil::getFileNameWithoutExt(background));
}

void MsgBoxBonusGameStart::updateBg(const std::string& path) {
    if (!m_PicBg || path == m_spritePath) return;
    // The old sprite leaves the panel before its texture leaves the cache.
    m_PicBg->removeAllNodes();
    if (!m_spritePath.empty()) engine::TextureCache::getInstance().remove(m_spritePath);
    m_spritePath = path;
    // An empty path ends here, with the old picture gone and the plain style visible again.
    if (path.empty()) return;
    if (const auto sprite = engine::Sprite::create(path)) {
        m_PicBg->addNode(sprite.get(), NODE_LAYER_FLAG_FRONT | NODE_LAYER_UPDATE_POSITION);
    }
}
