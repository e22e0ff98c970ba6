#pragma once

#include "modules/msg_box/MsgBoxBase.h"
#include "modules/msg_box/WrappedText.h"

class Picture;

// Says what a bonus game is about, before it begins.
class MsgBoxBonusGameStart : public MsgBoxBase {
  public:
    enum BUTTON_TYPE : uint32_t { BUTTON_START = 6 };

    MsgBoxBonusGameStart() : MsgBoxBase("ui/huds/1280x720/MsgBoxBonusGameStart.xml") {}
    static MsgBoxBonusGameStart* getInstance();

    // The background is a picture file; the style "bs_" and its bare name shows it.
    void setupUi(const std::string& welcome, const std::string& description, const std::string& background);
    void updateBg(const std::string& path);  // a picture file over that; empty for none

    void terminate() override;
    bool postAttachedFromXml() override;

  private:
    void onBack() override {}

    Picture* m_PicBg = nullptr;
    Label* m_LblWelcome = nullptr;
    Label* m_LblDesc = nullptr;
    WrappedText m_description;
    std::string m_spritePath;
};
