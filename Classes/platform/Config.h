#pragma once

#include <string>

// Every host, key and salt that the game is built with. The file that the environment variable REELHARBOR_CONFIG names
// replaces single values, one "name = value" a line, so that the game can be run against servers on this machine.
struct Config {
    std::string gameId = "1704";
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
        value("gameId", gameId);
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
