#pragma once

#include <condition_variable>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "server/AccountService.h"

struct Config;

// Everything that the game fetches over HTTP and HTTPS: configuration, patch list and packages, catalogue, the account
// service, and what it reports to. Each of its names is a host of its own to the game, all of them on the loopback
// interface:
//
//     conf.localhost, backup.conf.localhost          server and pop-up configuration
//     res.localhost                                  patch list, packages and whatever lies in server/files
//     acc.localhost, standby.acc.localhost           account service, over HTTPS
//     localhost, offers.localhost                    the shop's packs and receipts, and its offers
//     news.localhost                                 which news there are
//     track.localhost, crash.localhost               logs and crash reports
class WebServer {
  public:
    struct Request {
        std::string host;  // without its port
        std::string path;
        std::map<std::string, std::string> query;
        std::map<std::string, std::string> form;  // of a crash report
        bool isSecure = false;
    };
    enum class Fault {
        None,
        Silent,  // takes the request and says nothing
        Cut,     // half of the answer, then the end of the connection
        Slow,    // a few bytes at a time, for ever
        Halt,    // half of the answer, and the rest when the fault is over
        Garbage  // as many bytes as it should be, and none of them right
    };
    enum class Certificate { Trusted, Untrusted };

    // Offers the packages in this folder. A port of 0 is the system's choice.
    explicit WebServer(std::string packageFolder, Certificate certificate = Certificate::Trusted, int httpPort = 0,
                       int httpsPort = 0);
    WebServer(const WebServer&) = delete;
    WebServer& operator=(const WebServer&) = delete;
    ~WebServer();

    // False when a port is taken.
    bool isRunning() const { return m_httpPort > 0 && m_httpsPort > 0; }
    // Points the game here. As lines of a configuration file: describe().
    void configure(Config& config) const;
    std::string describe() const;
    // "http://127.0.0.1:17040": for the Java host, which doesn't find the names above.
    std::string getAddress() const;

    AccountService& accounts() { return m_accounts; }

    // Of the server configuration: "127.0.0.1:7000".
    void setLoginServers(const std::vector<std::string>& hosts);
    // The whole answer for a path, whatever it was before.
    void setAnswer(const std::string& path, const std::string& text);
    // Made for each request, on a thread of the web server's own. An answer that was set goes before it.
    void answer(const std::string& path, std::function<std::string(const Request&)> call);
    void setRedirect(const std::string& path, const std::string& url);
    // For everything that begins with this host and path, as in "conf.localhost/appconf".
    void setFault(const std::string& hostAndPath, Fault fault);
    bool hasFaults() const;

    // What was asked, oldest first.
    std::vector<Request> requests() const;
    int countRequests(const std::string& hostAndPath) const;
    void forgetRequests();

  private:
    struct Implementation;
    struct Answer {
        std::string text;
        bool isKnown = false;
        bool isRedirect = false;  // to the text
    };

    Answer answer(const Request& request);
    std::string makePatchList() const;
    std::map<std::string, std::string> makeSettings() const;
    Fault findFault(const Request& request) const;
    // True when the server ends meanwhile.
    bool waitForEnd(int milliseconds) const;

    std::string m_packageFolder;
    AccountService m_accounts;
    int m_httpPort = 0;
    int m_httpsPort = 0;
    mutable std::mutex m_lock;
    mutable std::condition_variable m_changed;
    bool m_isEnding = false;
    std::map<std::string, std::string> m_answers;
    std::map<std::string, std::function<std::string(const Request&)>> m_calls;
    std::map<std::string, std::string> m_redirects;
    std::map<std::string, Fault> m_faults;
    std::vector<Request> m_requests;
    std::unique_ptr<Implementation> m_implementation;
};
