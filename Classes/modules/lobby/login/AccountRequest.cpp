/*
 * Builds the address of an account service call piece by piece and sorts the reply into good,
 * refused, failed or unreadable.
 */
#include "modules/lobby/login/AccountRequest.h"

#include <limits>
#include <utility>

#include "platform/Config.h"
#include "utils/StringUtil.h"

AccountRequest::AccountRequest(const std::string& path) : m_url("https://" + Config::get().accountServiceHost + path) {}

AccountRequest& AccountRequest::add(const std::string& key, const std::string& value) {
    // The first parameter follows "?", later ones "&": k=1 and j=2 give "?k=1&j=2". Only the value
    // is encoded, so keys must be fit for a URL.
    m_url += (m_url.find('?') == std::string::npos ? "?" : "&") + key + "=" + StringUtil::encodeUrlString(value);
    return *this;
}

AccountAnswer::AccountAnswer(const LoadDataEvent& event) {
    if (!event.isSuccess()) {
        state = REQUEST_FAILED;
        return;
    }
    const auto answer = JsonValue::parse(event.getData());
    const int64_t code = answer["errCode"].asInt(std::numeric_limits<int64_t>::max());
    // A code that is missing or too big for an int leaves the state at UNREADABLE.
    if (!std::in_range<int>(code)) return;
    errorCode = static_cast<int>(code);
    errorText = answer["errStr"].asString();
    result = answer["result"];
    state = errorCode ? REFUSED : GOOD;
}
