#pragma once

#include <string>

// Every host, key and salt that the game is built with. The file that the environment variable REELHARBOR_CONFIG names
// replaces single values, one "name = value" a line, so that the game can be run against servers on this machine.
struct Config {
    // The settings' file below the external folder. No download may take its place.
    static constexpr const char* SETTINGS_FILE = "settings.txt";

    std::string GAME_ID = "1704";
    // Packages and patch lists stand below it. Ends in "/".
    std::string RESOURCE_SERVER = "https://res.reelharbor.example/";
    // The account service: hosts alone, or with a port. The standby's name contains the main host's.
    std::string accountServiceHost = "account.reelharbor.example";
    std::string accountServiceStandbyHost = "standby.account.reelharbor.example";
    // "%s" is the game id.
    std::string UPDATE_SERVER_URL = "https://conf.reelharbor.example/appconf/%s/server_config";
    std::string UPDATE_SERVER_URL_RESERVE_1 = "https://conf2.reelharbor.example/appconf/%s/server_config";
    std::string UPDATE_SERVER_URL_RESERVE_2;
    std::string AD_SERVER_URL = "https://conf.reelharbor.example/appconf/%s/pop_config";
    std::string AD_SERVER_URL_RESERVE_1 = "https://conf2.reelharbor.example/appconf/%s/pop_config";
    std::string AD_SERVER_URL_RESERVE_2;
    std::string LIVE_SUPPORT_URL = "https://support.reelharbor.example/?gid=%s";
    // The maker's log of starts: game id, device, run, step, account.
    std::string PLATFORM_LOG_FORMAT =
        "https://log.reelharbor.example/sns/q4m/api/dump_log.php"
        "?game_id=%s&cookie_id=%s&session_id=%s&newbie=0&step=%d&account=%lld&client_type=android";
    std::string PLATFORM_LOG_FORMAT2 =
        "https://log.reelharbor.example:8088/"
        "?game_id=%s&cookie_id=%s&session_id=%s&newbie=0&step=%d&account=%lld&client_type=android";
    // Access token, version, whether the player came with Facebook, device.
    std::string LIVE_SUPPORT_PURCHASE_URL =
        "https://support.reelharbor.example/mobile/livesupport.php"
        "?id=109&signed_key=%s&game_info=Game%%20version%sFacebookApp%sdev_ver%s";
    std::string ORV_SLOT_FORUM_URL = "https://www.reelharbor.example/game/forum/%s?signed_key=%s";
    std::string TERMS_OF_SERVICE_URL = "https://www.reelharbor.example/member/agreement.php";
    std::string PRIVACY_POLICY_URL = "https://www.reelharbor.example/about/privacy_policy.php";
    // Game id, access token, device, version.
    std::string BUG_REPORT_URL =
        "https://support.reelharbor.example/?login&gid=%s&signed_key=%s&dev_ver=%s&game_ver=%s";
    std::string FAQ_URL =
        "https://support.reelharbor.example/faqs.php?login&gid=%s&signed_key=%s&dev_ver=%s&game_ver=%s";
    // Game id; for the page also the access token.
    std::string ORV_NEWS_NUM_URL = "https://news.reelharbor.example/get_event_count.php?g_id=%s";
    std::string ORV_NEWS_URL = "https://news.reelharbor.example/event/?g_id=%s&signed_key=%s";
    // Scheme and host of the packs that are sold for money, and of the offers on them.
    std::string paymentServiceHost = "https://pay.reelharbor.example";
    std::string promotionServiceHost = "https://offers.reelharbor.example";
    // "0" for a host without billing of its own: packs are then sold on a web page.
    std::string inAppBilling = "1";
    std::string supportEmail = "support@reelharbor.example";
    std::string SVN_VERSION = "8336";  // the build's number
    // Game id, account, digests of the Android id and of the MAC address, action.
    std::string GET_ORV_RECOMMEND_GAME_INFO =
        "https://promo.reelharbor.example/app-install/client-api.php"
        "?gid=%s&uid=%s&platform=android&apc=%s&pcfm=%s&action=%s";
    std::string promotionSalt = "test-salt0";
    // Sign the requests to the account service. Test values, like the salt.
    std::string PUBLIC_KEY = "5b0e1f6c2d7a4938b1c60f9e8d3a7245";
    std::string BIND_ORV_PUBILC_KEY = "c4d81a90e73f4b25a6f20d5b9e1c8837";
    // A transfer that stands still for so many seconds has failed.
    std::string downloadStallSeconds = "30";
    // The account service must have answered a first attempt after so many seconds; a second one gets 3 at most.
    std::string accountServiceSeconds = "5";
    // What a download thread rests after each transfer.
    std::string downloadPauseMilliseconds = "200";
    // Scheme and host of the crash reports.
    std::string crashReportHost = "https://crash.reelharbor.example";
    // Certificates to trust in place of the system's: a PEM file. Empty: the system's.
    std::string trustedCertificates;
    // The key for the platform's billing, scrambled with the one below it (StringUtil::xorBase64String gives it back),
    // which is no protection. These are test values; a release sets its own.
    std::string ANDROID_ENCRYPTED_PAYMENT_KEY =
        "QudkTlhsdGtF9GXykn51LGpgeXHnZGNoUfBjZXCvdWRz2yspS2vTYqo0AT0TRxpTh3cug2GuvKefHHCswFwkmQZLCoH8sgLdBF"
        "9qeFY9LN+Dl6ZKonf9+7Nn3FSH5Xo4EsOZRhVeEz+tCe4KHC0HJOq+qVguG6i+cSsp/Fdm1d1akgdKYRh5z+P1hJBADWDxPnEu"
        "ipvUbvNQezX92pNzLv5w/RKXCSLat4WTkzYfbNE0fIltYmZ2p4+4jaJQgxMJG26uee9z2RLGsZBODVsNtiBWpM9ArRL8OCZyPp"
        "KmMaqhuHbAuMIspubZ+FxA6WfLQGgWIwygVLL6+XlEtYalMjiqJSIGVbzKQbOopyWB0otex7qWIG++Pb8KfGLxNIf9t2pic2Ju";
    std::string ANDROID_ENCRYPTED_SECRET_KEY = "reelharbor-test-key";

    // A new value needs its line here as well.
    template <class Visitor>
    void visit(Visitor&& value) {
        value("GAME_ID", GAME_ID);
        value("RESOURCE_SERVER", RESOURCE_SERVER);
        value("accountServiceHost", accountServiceHost);
        value("accountServiceStandbyHost", accountServiceStandbyHost);
        value("UPDATE_SERVER_URL", UPDATE_SERVER_URL);
        value("UPDATE_SERVER_URL_RESERVE_1", UPDATE_SERVER_URL_RESERVE_1);
        value("UPDATE_SERVER_URL_RESERVE_2", UPDATE_SERVER_URL_RESERVE_2);
        value("AD_SERVER_URL", AD_SERVER_URL);
        value("AD_SERVER_URL_RESERVE_1", AD_SERVER_URL_RESERVE_1);
        value("AD_SERVER_URL_RESERVE_2", AD_SERVER_URL_RESERVE_2);
        value("LIVE_SUPPORT_URL", LIVE_SUPPORT_URL);
        value("PLATFORM_LOG_FORMAT", PLATFORM_LOG_FORMAT);
        value("PLATFORM_LOG_FORMAT2", PLATFORM_LOG_FORMAT2);
        value("LIVE_SUPPORT_PURCHASE_URL", LIVE_SUPPORT_PURCHASE_URL);
        value("ORV_SLOT_FORUM_URL", ORV_SLOT_FORUM_URL);
        value("TERMS_OF_SERVICE_URL", TERMS_OF_SERVICE_URL);
        value("PRIVACY_POLICY_URL", PRIVACY_POLICY_URL);
        value("BUG_REPORT_URL", BUG_REPORT_URL);
        value("FAQ_URL", FAQ_URL);
        value("ORV_NEWS_NUM_URL", ORV_NEWS_NUM_URL);
        value("ORV_NEWS_URL", ORV_NEWS_URL);
        value("paymentServiceHost", paymentServiceHost);
        value("promotionServiceHost", promotionServiceHost);
        value("inAppBilling", inAppBilling);
        value("supportEmail", supportEmail);
        value("SVN_VERSION", SVN_VERSION);
        value("GET_ORV_RECOMMEND_GAME_INFO", GET_ORV_RECOMMEND_GAME_INFO);
        value("promotionSalt", promotionSalt);
        value("PUBLIC_KEY", PUBLIC_KEY);
        value("BIND_ORV_PUBILC_KEY", BIND_ORV_PUBILC_KEY);
        value("downloadStallSeconds", downloadStallSeconds);
        value("accountServiceSeconds", accountServiceSeconds);
        value("downloadPauseMilliseconds", downloadPauseMilliseconds);
        value("crashReportHost", crashReportHost);
        value("trustedCertificates", trustedCertificates);
        value("ANDROID_ENCRYPTED_PAYMENT_KEY", ANDROID_ENCRYPTED_PAYMENT_KEY);
        value("ANDROID_ENCRYPTED_SECRET_KEY", ANDROID_ENCRYPTED_SECRET_KEY);
    }

    static const Config& get() { return change(); }
    static Config& change();  // for tests, before anything reads it
    // False, with a line in the log for each, when the file is missing or names a value that there isn't.
    bool load(const std::string& path);
};
