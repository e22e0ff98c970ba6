#pragma once

#include <string>

#include "engine/graphics/Texture.h"
#include "ui/PieceInfo.h"

// A player's picture as a piece that any window can show: nothing while it is being loaded, the default picture when
// there is none.
class HeadPieceInfo : public PieceInfo {
  public:
    enum LOADING_STATE { LOADING_STATE_NONE = 0, LOADING_STATE_LOADING = 1, LOADING_STATE_FINISHED = 2 };

    explicit HeadPieceInfo(const std::string& pieceId) { setHeadPieceInfoId(pieceId); }
    ~HeadPieceInfo() override { releaseTexture(); }

    engine::Texture* getTexture() override;
    bool setTexture(const std::string& path);  // false when it is the one it has
    void releaseTexture();

    void setHeadPieceInfoId(const std::string& id) { setId(id); }
    void setLoadingState(LOADING_STATE state) { m_loadingState = state; }
    LOADING_STATE getLoadingState() const { return m_loadingState; }

  private:
    void makeTexture();

    std::string m_texturePath;
    engine::RefPtr<engine::Texture> m_texture;
    PieceInfo* m_defaultPiece = nullptr;
    LOADING_STATE m_loadingState = LOADING_STATE_NONE;
};
