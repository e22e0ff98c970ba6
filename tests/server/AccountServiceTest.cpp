/*
 * Asks AccountService directly, with a path and a query, and reads the JSON it returns. A guest
 * logs in with a signed request and gets an id and an access key; the id then serves to look up
 * the user, and logging in again must give the same id.
 */
#include "server/AccountService.h"

#include <gtest/gtest.h>

#include "platform/Config.h"
#include "utils/Json.h"
#include "utils/Md5.h"

TEST(AccountService, LetsGuestsInByASignedRequest) {
    AccountService service;
    const auto call = [&](const std::string& path, const AccountService::Query& query) {
        return JsonValue::parse(service.answer(path, query).value_or(""));
    };
    AccountService::Query login{{"m_guest", "adid=RH1,RH2"}, {"m_key", "1700000000"}, {"m_data", "forged"}};
    EXPECT_EQ(call("/public/guest_user_login_orv", login)["errCode"].asInt(), 5);

    // The signature is the MD5 sum of guest text, public key and m_key, joined in this order with
    // nothing between them. The same request with a wrong signature was refused with error 5.
    login["m_data"] = md5OfText("adid=RH1,RH2" + Config::get().PUBLIC_KEY + "1700000000");
    const auto guest = call("/public/guest_user_login_orv", login)["result"]["0"];
    const int64_t id = guest["orvid"].asInt();
    EXPECT_GT(id, 0);
    EXPECT_TRUE(service.isValid(id, guest["access_key"].asString()));
    EXPECT_FALSE(service.isValid(id, ""));
    EXPECT_EQ(call("/public/guest_user_login_orv", login)["result"]["0"]["orvid"].asInt(), id) << "the same guest";

    const auto user = call("/public/getUserInfoById", {{"m_id", std::to_string(id)}})["result"]["0"];
    EXPECT_EQ(user["m_id"].asInt(), id);
    EXPECT_FALSE(user["m_fullname"].asString().empty());
    EXPECT_EQ(call("/public/getUserInfoById", {{"m_id", "1"}})["errCode"].asInt(), 6);
    // An unknown path gives no answer at all, unlike an unknown user, who gets JSON with error 6.
    EXPECT_FALSE(service.answer("/public/none", {}));
}
