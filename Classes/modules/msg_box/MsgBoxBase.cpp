/*
 * Builds a modal box from its layout file, opens and closes it, and carries the code of a pressed
 * button to one listener. show() names that listener, an owner's callback or a script handler, and
 * opens the window unless makeWait() takes over. A press goes through onReportingButton() to
 * notifyEvent(), which refuses to run nested.
 */
#include "modules/msg_box/MsgBoxBase.h"

#include "platform/IUiInterface.h"
#include "platform/LogUtil.h"
#include "ui/UiParser.h"
#include "ui/UiSystem.h"

MsgBoxBase::MsgBoxBase(std::string layoutFile, uint32_t type) : m_layoutFile(std::move(layoutFile)), m_type(type) {}

bool MsgBoxBase::initialize() {
    if (UiParser::getInstance()->attachFromFile(m_layoutFile, this)) return true;
    LogUtil::getInstance()->debug("parseing message box failed %s", m_layoutFile.c_str());
    return false;
}

// The object stays for its next start, its layout and styles go.
void MsgBoxBase::terminate() {
    if (isShown()) close();
    m_reports.clear();
    removeAllChildren(true);
    setBgStyle(nullptr);
}

bool MsgBoxBase::postAttachedFromXml() {
    m_BtnClose = bindButton("m_BtnClose", MsgBoxEvent::BUTTON_CLOSE);
    return SoundPanel::postAttachedFromXml();
}

bool MsgBoxBase::onKeyPressed(int key) {
    if (key != UiSystem::KEY_CODE_BACK) return false;
    onBack();
    return true;
}

Button* MsgBoxBase::bindButton(const std::string& path, uint32_t code, BUTTON_FORM form,
                               const std::source_location& caller) {
    Button* button = nullptr;
    if (!bind(button, path, caller)) return nullptr;
    m_reports[button] = {code, form};
    onClick(button, &MsgBoxBase::onReportingButton);
    return button;
}

void MsgBoxBase::onReportingButton(ButtonEvent& event) {
    // A copy, because the listener may terminate the box, which empties m_reports.
    const Report report = m_reports.at(event.getEventDispatcher());
    if (report.form == CLOSES) return closeWith(report.code);
    const LivePtr<MsgBoxBase> box(this);  // the owner may give it back to a pool that is full
    notifyEvent(report.code);
    if (box && report.form == CLOSES_AFTER) close();
}

void MsgBoxBase::closeWith(uint32_t code) {
    // Closing comes first, so a listener that shows the same box again doesn't have it closed by
    // this press.
    close();
    notifyEvent(code);
}

bool MsgBoxBase::isAwaited() const {
    return isShown() && !m_notifying && (m_callback || m_notifyKind == NOTIFY_SCRIPT);
}

void MsgBoxBase::show(const EventCallback& callback) {
    // When makeWait() returns true it has taken charge of the newcomer and of showing the box
    // later, so neither happens here.
    if (makeWait(callback)) return;
    setCallBackFunction(callback);
    specialShow();
}

void MsgBoxBase::show(int scriptHandler) {
    // Stored before makeWait(), which gets only an empty callback and so can't learn of the script
    // handler.
    m_notifyKind = NOTIFY_SCRIPT;
    m_callback = {};
    m_scriptHandler = scriptHandler;
    if (!makeWait({})) specialShow();
}

void MsgBoxBase::specialShow() {
    if (getNumChildren() == 0) {
        LogUtil::getInstance()->error("a box without its layout is shown: does MsgBoxes.cpp name that of %s?",
                                      m_layoutFile.c_str());
    }
    if (UiSystem::getInstance()->showModalWindow(this)) onShow();
}

void MsgBoxBase::close() {
    if (UiSystem::getInstance()->closeModalWindow(this)) onClose();
}

void MsgBoxBase::setCallBackFunction(const EventCallback& callback) {
    m_notifyKind = NOTIFY_OWNER;
    m_callback = callback;
    m_scriptHandler = 0;
}

bool MsgBoxBase::notifyEvent(uint32_t buttonType) {
    if (m_notifying || m_notifyKind == NOTIFY_NOBODY) return false;
    if (m_notifyKind == NOTIFY_OWNER && !m_callback) return false;
    MsgBoxEvent event(buttonType);
    event.setEventDispatcher(this);
    // The handler may show the box again for somebody else, or destroy it.
    const LivePtr<MsgBoxBase> box(this);
    ++m_notifying;
    if (m_notifyKind == NOTIFY_OWNER) {
        // Copied, because the listener may name another callback or destroy the box while this one
        // is still running.
        const EventCallback callback = m_callback;
        callback(event);
    } else {
        IUiInterface::getInstance()->executeScriptEvent(&event, m_scriptHandler);
    }
    if (box) --m_notifying;
    return true;
}
