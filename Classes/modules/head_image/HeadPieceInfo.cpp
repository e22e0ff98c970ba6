/*
 * Creates the texture of a player's picture when it is first asked for, and not when the download
 * ends. setTexture merely notes the path; getTexture then makes the texture or settles on the
 * default piece, and releaseTexture forgets both, so that the next call decides anew.
 */
#include "modules/head_image/HeadPieceInfo.h"

#include "engine/graphics/TextureCache.h"
#include "modules/head_image/HeadImageMgr.h"
#include "platform/LogUtil.h"
#include "ui/UiResMgr.h"

engine::Texture* HeadPieceInfo::getTexture() {
    if (m_loadingState != LOADING_STATE_FINISHED) return nullptr;
    // When both are unset, nothing has been tried yet. A file that gives no texture leads to the
    // default piece and is not tried again until releaseTexture.
    if (!m_texture && !m_defaultPiece) makeTexture();
    return m_texture ? m_texture.get() : m_defaultPiece->getTexture();
}

void HeadPieceInfo::makeTexture() {
    if (!m_texturePath.empty()) {
        auto* log = LogUtil::getInstance();
        log->info("create texture %s", m_texturePath.c_str());
        m_texture = engine::TextureCache::getInstance().add(m_texturePath);
        log->info("create texture %d", m_texture ? 1 : 0);
    }
    if (m_texture) {
        setRect({0, 0, m_texture->getSize().width, m_texture->getSize().height}, m_texture->getSize());
        return;
    }
    // The id is put aside and set again after copyFrom, so the piece keeps its own id along with
    // the look of the default picture.
    const std::string id = getId();
    m_defaultPiece = UiResMgr::getInstance()->findPieceInfo(HeadImageMgr::DEFAULT_PIC_ID);
    copyFrom(*m_defaultPiece);
    setId(id);
}

bool HeadPieceInfo::setTexture(const std::string& path) {
    if (path == m_texturePath) return false;
    // This comes before the new path is stored, because releaseTexture clears m_texturePath.
    releaseTexture();
    m_texturePath = path;
    return true;
}

void HeadPieceInfo::releaseTexture() {
    if (m_texture) {
        LogUtil::getInstance()->info("free texture %s", m_texturePath.c_str());
        // m_texture still holds its reference here, so the pointer is valid while the cache
        // removes it.
        engine::TextureCache::getInstance().remove(m_texture.get());
    }
    m_texture = nullptr;
    m_texturePath.clear();
    m_defaultPiece = nullptr;
}
