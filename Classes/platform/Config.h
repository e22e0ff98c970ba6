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

    // A new value needs its line here as well.
    template <class Visitor>
    void visit(Visitor&& value) {
        value("gameId", gameId);
        value("crashReportHost", crashReportHost);
        value("trustedCertificates", trustedCertificates);
    }

    static const Config& get() { return change(); }
    static Config& change();  // for tests, before anything reads it
    // False, with a line in the log for each, when the file is missing or names a value that there isn't.
    bool load(const std::string& path);
};
