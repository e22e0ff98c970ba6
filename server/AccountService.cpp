/*
 * Answers the account calls of the web service: a path picks a function from a table, the function
 * reads the query, and answer() wraps what it returns in "errCode", "errStr" and "result". Each
 * way to log in becomes one text with a prefix for its kind; m_logins leads from it to a number
 * and m_accounts from there to the account, so several logins can share one account. Logging in
 * leaves an access key in the account, by which later calls and isValid know the player. One
 * recursive lock guards all this, because the functions run while answer() holds it and take it
 * again in accountOf and find.
 */
#include "server/AccountService.h"

#include <random>

#include "platform/Config.h"
#include "utils/Md5.h"

namespace {

constexpr int64_t FIRST_ACCOUNT_ID = 100001;
constexpr int WRONG_SIGNATURE = 5;
constexpr int NO_SUCH_ACCOUNT = 6;
constexpr int WRONG_PASSWORD = 7;
constexpr int ACCOUNT_EXISTS = 8;
constexpr const char* PLATFORM_PLAYER = "Skipper";  // as the sample host calls its player, on every platform

// A missing key and an empty value look the same to the callers, so they test for empty only.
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
    // The functions capture this, which stays right because the mutex member keeps the service
    // from being copied or moved.
    setCall("/public/guest_user_login_orv", [this](const Query& query) { return loginGuest(query); });
    setCall("/public/orv_login", [this](const Query& query) { return logIn(query); });
    setCall("/public/orv_register", [this](const Query& query) { return signUp(query); });
    setCall("/public/3rd_guest_login_orv_by_key", [this](const Query& query) { return loginByFacebook(query); });
    setCall("/public/get_orvid_by_key", [this](const Query& query) { return findByHostKey(query); });
    setCall("/public/GetMIDBy3rdId", [this](const Query& query) { return findByFacebookId(query); });
    setCall("/public/CreateORVAccountByKey", [this](const Query& query) { return createLogin(query); });
    // The slash at the end counts, since answer() looks for exactly this text.
    setCall("/public/BindToOrvByKey/", [this](const Query& query) { return bindDevice(query); });
    setCall("/public/getUserInfoById", [this](const Query& query) { return getUserInfo(query); });
}

void AccountService::setCall(const std::string& path, std::function<Json::Value(const Query&)> call) {
    const std::lock_guard guard(m_lock);
    m_calls[path] = std::move(call);
}

std::optional<std::string> AccountService::answer(const std::string& path, const Query& query) {
    // Held for the whole call: logIn, signUp and the others touch the maps without locking
    // themselves.
    const std::lock_guard guard(m_lock);
    const auto call = m_calls.find(path);
    if (call == m_calls.end()) return {};
    Json::Value answer;
    answer["errCode"] = 0;
    answer["errStr"] = "";
    try {
        // The right side runs first, so a refusal leaves the answer without "result".
        answer["result"] = call->second(query);
    } catch (const Refusal& refusal) {
        answer["errCode"] = refusal.code;
        answer["errStr"] = refusal.text;
    }
    return Json::writeString(Json::StreamWriterBuilder(), answer);
}

int64_t AccountService::accountOf(const std::string& login, const std::string& name) {
    const std::lock_guard guard(m_lock);
    // Looks up and inserts in one step; a new entry holds 0 until the number is set below.
    const auto [place, isNew] = m_logins.try_emplace(login);
    if (isNew) {
        // Numbers run 100001, 100002 and so on. Those given to addAccount don't move this count,
        // so they must come from another range, as 400001 and 500001 do.
        place->second = FIRST_ACCOUNT_ID + m_newAccounts++;
        Account& account = m_accounts[place->second];
        account.id = place->second;
        // The name counts only when the account is made; for a login that is known already it is
        // ignored.
        account.name = name.empty() ? "Sailor " + std::to_string(account.id) : name;
    }
    return place->second;
}

void AccountService::addAccount(const std::string& login, int64_t id, const std::string& name,
                                const std::string& picture) {
    const std::lock_guard guard(m_lock);
    m_logins[login] = id;
    // Replaces an account that has this number, with its key and devices. The empty key means that
    // nobody has logged in yet, and isValid refuses it.
    m_accounts[id] = {.id = id, .accessKey = "", .name = name, .picture = picture, .devices = {}};
}

// What every login answers.
Json::Value AccountService::enter(int64_t id) {
    // Throws when there is no such account. The numbers come from accountOf, and whoever writes a
    // number into m_logins sees to it that its account exists.
    Account& account = m_accounts.at(id);
    // The key from an earlier login stops working here, as an account holds only one.
    account.accessKey = makeAccessKey();
    Json::Value answer;
    answer["orvid"] = std::to_string(account.id);
    answer["access_key"] = account.accessKey;
    answer["platformUid"] = "";
    answer["login"] = 1;
    return answer;
}

// Goes through all accounts, as there is no index by key. An empty key must not match, or it would
// find the first account that has never logged in. The reference stays good while others are
// added, since a map doesn't move its entries.
AccountService::Account& AccountService::findByAccessKey(const std::string& accessKey) {
    for (auto& [id, account] : m_accounts) {
        if (!accessKey.empty() && account.accessKey == accessKey) return account;
    }
    throw Refusal{NO_SUCH_ACCOUNT, "no such account"};
}

Json::Value AccountService::loginGuest(const Query& query) {
    const std::string guest = get(query, "m_guest");
    const std::string signature = md5OfText(guest + Config::get().PUBLIC_KEY + get(query, "m_key"));
    // Without the test for empty, all requests that name no device would share the login "guest ".
    if (guest.empty() || get(query, "m_data") != signature) throw Refusal{WRONG_SIGNATURE, "wrong signature"};
    Json::Value answer = enter(accountOf("guest " + guest));
    answer["hasbind"] = 0;
    return asFirst(answer);
}

Json::Value AccountService::logIn(const Query& query) {
    const std::string login = "orv " + get(query, "m_name");
    const auto password = m_passwords.find(login);
    // The digest covers the login with its prefix, so equal passwords of two players differ here.
    // signUp and createLogin must build it the same way.
    if (password == m_passwords.end() || password->second != md5OfText(login + get(query, "m_pass"))) {
        throw Refusal{WRONG_PASSWORD, "Wrong account or password."};
    }
    // This makes no new account: a password is stored only along with its login.
    return enter(accountOf(login));
}

Json::Value AccountService::signUp(const Query& query) {
    const std::string login = "orv " + get(query, "email");
    const std::string password = get(query, "m_pass");
    if (m_logins.contains(login)) throw Refusal{ACCOUNT_EXISTS, "This account exists already."};
    if (password.empty() || password != get(query, "m_pass2")) throw Refusal{WRONG_PASSWORD, "Two passwords differ."};
    // Both checks are behind us, so a refused request has changed nothing.
    m_passwords[login] = md5OfText(login + password);
    return enter(accountOf(login));
}

// The sample host gives its players keys in this form, and the keys of other platforms begin with "signed-".
Json::Value AccountService::loginByFacebook(const Query& query) {
    const std::string user = get(query, "platform_id");
    // For the user 71001 the key has to be "key-1-71001".
    if (user.empty() || get(query, "platform_key") != "key-1-" + user) throw Refusal{WRONG_SIGNATURE, "wrong key"};
    return enter(accountOf("Facebook " + user, PLATFORM_PLAYER));
}

Json::Value AccountService::findByHostKey(const Query& query) {
    const std::string key = get(query, "signed_key");
    if (!key.starts_with("signed-")) throw Refusal{WRONG_SIGNATURE, "wrong key"};
    // The whole key is the login: "signed-5-70001" leads to the account that Binding.cpp has added
    // as "key signed-5-70001", and an unknown key gets a new one.
    Account& account = m_accounts.at(accountOf("key " + key, PLATFORM_PLAYER));
    account.accessKey = key;  // the game logs in with it
    Json::Value answer;
    answer["orvid"] = std::to_string(account.id);
    return answer;
}

Json::Value AccountService::findByFacebookId(const Query& query) const {
    // Only looks, where accountOf would make an account; "0" stands for an unknown user.
    const auto login = m_logins.find("Facebook " + get(query, "b_key"));
    Json::Value answer;
    answer["return"] = login == m_logins.end() ? "0" : std::to_string(login->second);
    return asFirst(answer);
}

// A guest's account gets an e-mail address and a password.
Json::Value AccountService::createLogin(const Query& query) {
    const Account& account = findByAccessKey(get(query, "access_key"));
    const std::string login = "orv " + get(query, "email");
    const std::string password = get(query, "m_pass");
    Json::Value answer;
    if (m_logins.contains(login)) throw Refusal{ACCOUNT_EXISTS, "This account exists already."};
    if (password.empty() || password != get(query, "m_pass2")) throw Refusal{WRONG_PASSWORD, "Two passwords differ."};
    // A second login for the same number. The guest's device still leads to the account, and its
    // coins and name needn't move.
    m_logins[login] = account.id;
    m_passwords[login] = md5OfText(login + password);
    answer["result"] = "1";
    return asFirst(answer);
}

Json::Value AccountService::bindDevice(const Query& query) {
    const std::string key = get(query, "signed_key");
    const std::string device = get(query, "b_key");
    const std::string signature =
        md5OfText(key + device + Config::get().BIND_ORV_PUBILC_KEY + get(query, "m_key") + "guest");
    if (get(query, "m_data") != signature) throw Refusal{WRONG_SIGNATURE, "wrong signature"};
    // The key is the account's current access key, either from enter or set by findByHostKey.
    // Binding a device twice changes nothing, as the devices are a set.
    findByAccessKey(key).devices.insert(device);
    Json::Value answer;
    answer["return"] = "1";
    return asFirst(answer);
}

Json::Value AccountService::getUserInfo(const Query& query) const {
    // Text without a leading number becomes 0, which accountOf never hands out.
    const auto account = find(strtoll(get(query, "m_id").c_str(), nullptr, 10));
    if (!account) throw Refusal{NO_SUCH_ACCOUNT, "no such account"};
    Json::Value answer;
    answer["m_id"] = std::to_string(account->id);
    answer["m_fullname"] = account->name;
    answer["m_gender"] = "0";
    answer["m_photo"] = account->picture;
    return asFirst(answer);
}

// Gives a copy, so that the caller can read it after the lock is released; later changes don't
// reach it.
std::optional<AccountService::Account> AccountService::find(int64_t id) const {
    const std::lock_guard guard(m_lock);
    const auto account = m_accounts.find(id);
    if (account != m_accounts.end()) return account->second;
    return {};
}

bool AccountService::isValid(int64_t id, const std::string& accessKey) const {
    const auto account = find(id);
    return account && !accessKey.empty() && account->accessKey == accessKey;
}
