#include "modules/lobby/login/AccountRequest.h"

#include "platform/Config.h"
#include "utils/StringUtil.h"

AccountRequest::AccountRequest(const std::string& path) : m_url("https://" + Config::get().accountServiceHost + path) {}

AccountRequest& AccountRequest::add(const std::string& key, const std::string& value) {
    m_url += (m_url.find('?') == std::string::npos ? "?" : "&") + key + "=" + StringUtil::encodeUrlString(value);
    return *this;
}

AccountAnswer::AccountAnswer(const LoadDataEvent& event) {
    if (!event.isSuccess()) {
        state = REQUEST_FAILED;
        return;
    }
    const auto answer = JsonValue::parse(event.getData());
    if (!answer.isObject()) return;
    errorCode = static_cast<int>(answer["errCode"].asInt());
    errorText = answer["errStr"].asString();
    result = answer["result"];
    state = errorCode ? REFUSED : GOOD;
}
