#pragma once

#include <string>

#include "ui/controls/Label.h"

struct HandlerOtherUserInfoEvent;

// The name of a player, by account id.
class LabelUserName : public Label {
  public:
    explicit LabelUserName(IWindow* parent = nullptr);

    bool postAttachedFromXml() override;
    void setOrvId(long long orvId);
    long long getOrvId() const { return m_orvId; }
    void updateInfo();
    void setDefaultName(const std::string& name);  // shown while there is no player
    const std::string& getDefaultName() const { return m_defaultName; }

  private:
    void onGetUserInfo(HandlerOtherUserInfoEvent& event);

    long long m_orvId = 0;
    std::string m_defaultName;
};
