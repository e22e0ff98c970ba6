#include "server/AccountService.h"

#include <random>

#include "platform/Config.h"
#include "utils/Md5.h"

namespace {

constexpr int64_t FIRST_ACCOUNT_ID = 100001;
constexpr int WRONG_SIGNATURE = 5;
constexpr int NO_SUCH_ACCOUNT = 6;

std::string get(const AccountService::Query& query, const std::string& key) {
    const auto value = query.find(key);
    return value == query.end() ? "" : value->second;
}

// 32 characters, which is what the login message has room for.
std::string makeAccessKey() {
    std::random_device random;
    std::string key;
    while (key.size() < 32) key += "0123456789abcdef"[random() % 16];
    return key;
}

// Most answers stand below "0" in "result".
Json::Value asFirst(Json::Value value) {
    Json::Value result(Json::objectValue);
    result["0"] = std::move(value);
    return result;
}

}  // namespace

AccountService::AccountService() {
    setCall("/public/guest_user_login_orv", [this](const Query& query) { return loginGuest(query); });
    setCall("/public/getUserInfoById", [this](const Query& query) { return getUserInfo(query); });
}

void AccountService::setCall(const std::string& path, std::function<Json::Value(const Query&)> call) {
    const std::lock_guard guard(m_lock);
    m_calls[path] = std::move(call);
}

std::optional<std::string> AccountService::answer(const std::string& path, const Query& query) {
    const std::lock_guard guard(m_lock);
    const auto call = m_calls.find(path);
    if (call == m_calls.end()) return {};
    Json::Value answer;
    answer["errCode"] = 0;
    answer["errStr"] = "";
    try {
        answer["result"] = call->second(query);
    } catch (const Refusal& refusal) {
        answer["errCode"] = refusal.code;
        answer["errStr"] = refusal.text;
    }
    return Json::writeString(Json::StreamWriterBuilder(), answer);
}

AccountService::Account& AccountService::getAccount(const std::string& loginName) {
    Account& account = m_accounts[loginName];
    if (!account.id) {
        account.id = FIRST_ACCOUNT_ID + static_cast<int64_t>(m_accounts.size()) - 1;
        account.name = "Sailor " + std::to_string(account.id);
    }
    return account;
}

Json::Value AccountService::loginGuest(const Query& query) {
    const std::string guest = get(query, "m_guest");
    const std::string signature = md5OfText(guest + Config::get().PUBLIC_KEY + get(query, "m_key"));
    if (guest.empty() || get(query, "m_data") != signature) throw Refusal{WRONG_SIGNATURE, "wrong signature"};
    Account& account = getAccount("guest " + guest);
    account.accessKey = makeAccessKey();
    Json::Value answer;
    answer["orvid"] = std::to_string(account.id);
    answer["access_key"] = account.accessKey;
    answer["platformUid"] = "";
    answer["login"] = 1;
    answer["hasbind"] = 0;
    return asFirst(answer);
}

Json::Value AccountService::getUserInfo(const Query& query) const {
    const auto account = find(strtoll(get(query, "m_id").c_str(), nullptr, 10));
    if (!account) throw Refusal{NO_SUCH_ACCOUNT, "no such account"};
    Json::Value answer;
    answer["m_id"] = std::to_string(account->id);
    answer["m_fullname"] = account->name;
    answer["m_gender"] = "0";
    answer["m_photo"] = account->picture;
    return asFirst(answer);
}

std::optional<AccountService::Account> AccountService::find(int64_t id) const {
    const std::lock_guard guard(m_lock);
    for (const auto& [loginName, account] : m_accounts) {
        if (account.id == id) return account;
    }
    return {};
}

bool AccountService::isValid(int64_t id, const std::string& accessKey) const {
    const auto account = find(id);
    return account && !accessKey.empty() && account->accessKey == accessKey;
}
