#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "events/EventCallback.h"
#include "modules/msg_box/MsgBoxEvent.h"
#include "modules/sound/SoundPanel.h"
#include "ui/controls/Button.h"

// A window over the current screen that keeps the touches for itself, and tells whoever showed it which button was
// pressed: MsgBoxWelcomeBack::getInstance()->show(this, &PanelLobby::onWelcomed).
class MsgBoxBase : public SoundPanel {
  public:
    enum MSG_BOX_TYPE : uint32_t { TYPE_IMMEDIATE = 1, TYPE_LEVEL_UP = 2, TYPE_PROMOTION = 4 };

    MsgBoxBase(std::string layoutFile, uint32_t type = TYPE_IMMEDIATE);

    // Builds the box from its layout.
    virtual bool initialize();
    virtual void terminate();
    virtual void onShow() {}
    virtual void onClose() {}
    bool postAttachedFromXml() override;
    bool onKeyPressed(int key) override;

    // Whoever showed it last is told. An owner that is gone by then is not.
    template <class Listener, class Owner>
    void show(Listener* owner, void (Owner::*handler)(MsgBoxEvent&)) {
        show(EventCallback(owner, handler));
    }
    void show(const EventCallback& callback = {});  // without one nobody is told
    void show(int scriptHandler);
    void specialShow();  // for whoever was named before
    void close();

    template <class Listener, class Owner>
    void setCallBackFunction(Listener* owner, void (Owner::*handler)(MsgBoxEvent&)) {
        setCallBackFunction(EventCallback(owner, handler));
    }
    void setCallBackFunction(const EventCallback& callback);
    // False when nobody was told, or when the box is telling somebody right now.
    bool notifyEvent(uint32_t buttonType);

    uint32_t getMsgBoxType() const { return m_type; }
    bool isShown() const { return getParent() != nullptr; }

  protected:
    enum BUTTON_FORM {
        CLOSES,        // and then reports its code
        STAYS,         // closing is left to the owner
        CLOSES_AFTER,  // it has reported
    };

    // For postAttachedFromXml(): a button by its way from the box, and what it reports or does. Null, after the assert
    // box, when the layout has none.
    Button* bindButton(const std::string& path, uint32_t code, BUTTON_FORM form = CLOSES,
                       const std::source_location& caller = std::source_location::current());
    template <class Box>
    Button* bindButton(const std::string& path, void (Box::*method)(),
                       const std::source_location& caller = std::source_location::current()) {
        Button* button = nullptr;
        bind(button, path, caller);
        onClick(button, method);
        return button;
    }
    void closeWith(uint32_t code);
    virtual void onBack() { closeWith(MsgBoxEvent::BUTTON_CLOSE); }

    // Somebody waits for what the player will press.
    bool isAwaited() const;
    const EventCallback& getCallback() const { return m_callback; }
    virtual bool makeWait(const EventCallback& /*newcomer*/) { return false; }

    Button* m_BtnClose = nullptr;

  private:
    enum NOTIFY_KIND { NOTIFY_NOBODY, NOTIFY_OWNER, NOTIFY_SCRIPT };
    struct Report {
        uint32_t code;
        BUTTON_FORM form;
    };

    void onReportingButton(ButtonEvent& event);

    std::string m_layoutFile;
    uint32_t m_type;
    std::map<const IEventDispatcher*, Report> m_reports;  // by button
    NOTIFY_KIND m_notifyKind = NOTIFY_NOBODY;
    EventCallback m_callback;
    int m_scriptHandler = 0;
    int m_notifying = 0;
};
