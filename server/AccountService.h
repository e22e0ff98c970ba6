#pragma once

#include <json/json.h>

#include <cstdint>
#include <functional>
#include <map>
#include <mutex>
#include <optional>
#include <set>
#include <string>

// The accounts that the players log in with. Every call of the service is one line in its constructor: a path, and a
// function from the query to the answer.
class AccountService {
  public:
    using Query = std::map<std::string, std::string>;
    struct Account {
        int64_t id = 0;
        std::string accessKey;
        std::string name;
        std::string picture;
        std::set<std::string> devices;  // that lead back to it
    };
    // Turns into "errCode" and "errStr".
    struct Refusal {
        int code;
        std::string text;
    };

    AccountService();

    // The JSON text; nothing when there is no such call.
    std::optional<std::string> answer(const std::string& path, const Query& query);
    // What a call answers from now on.
    void setCall(const std::string& path, std::function<Json::Value(const Query&)> call);

    // The account that this login leads to, made when it is asked for first: "guest " and the device, "Facebook " and
    // the user id there, "orv " and the e-mail address, "key " and the key of another platform.
    int64_t accountOf(const std::string& login, const std::string& name = "");
    // One that has been there before, with a number of its own.
    void addAccount(const std::string& login, int64_t id, const std::string& name, const std::string& picture);
    // Whether the account is there and this is its key, for the login server.
    bool isValid(int64_t id, const std::string& accessKey) const;
    std::optional<Account> find(int64_t id) const;

  private:
    Json::Value loginGuest(const Query& query);
    Json::Value logIn(const Query& query);
    Json::Value signUp(const Query& query);
    Json::Value loginByFacebook(const Query& query);
    Json::Value findByHostKey(const Query& query);
    Json::Value findByFacebookId(const Query& query) const;
    Json::Value createLogin(const Query& query);
    Json::Value bindDevice(const Query& query);
    Json::Value getUserInfo(const Query& query) const;
    Json::Value enter(int64_t id);
    Account& findByAccessKey(const std::string& accessKey);

    mutable std::recursive_mutex m_lock;
    std::map<std::string, std::function<Json::Value(const Query&)>> m_calls;
    std::map<int64_t, Account> m_accounts;
    int64_t m_newAccounts = 0;
    std::map<std::string, int64_t> m_logins;
    std::map<std::string, std::string> m_passwords;  // digests, by login
};
