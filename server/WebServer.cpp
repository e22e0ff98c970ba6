/*
 * Answers the game's HTTP and HTTPS requests with two httplib servers on the loopback interface.
 * Both lead into one handler, which looks for a fault, then for the answer, and sends the answer
 * as the fault demands. Answers come from tables that callers may change while it runs, from
 * callbacks, from the account service or from files. Request threads and callers share the tables,
 * the request log and the ending flag under one mutex. The pauses of faulty answers wait on a
 * condition variable, so that the destructor can cut them short.
 */
#include "server/WebServer.h"

#include <httplib.h>

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <fstream>
#include <iterator>

#include "platform/Config.h"
#include "server/Folders.h"
#include "utils/Md5.h"

namespace {

constexpr const char* LOOPBACK = "127.0.0.1";
constexpr const char* PATCH_LIST = "/PatchList_1704.xml";
constexpr const char* PACKAGE_FOLDER = "/packages/";
constexpr size_t THREADS = 12;  // a silent answer holds one
// A slow answer gets this much between two pauses, so about 20,000 bytes a second.
constexpr size_t SLOW_BYTES = 1000;
constexpr int SLOW_PAUSE_MS = 50;
// Enough for any test; a server that plays for days must not grow.
constexpr size_t KEPT_REQUESTS = 10000;

// The file has to exist, since file_size throws otherwise. Binary mode keeps the bytes as they
// are, so that size and checksum agree with the patch list.
std::string readFile(const std::filesystem::path& path) {
    std::string content(std::filesystem::file_size(path), '\0');
    std::ifstream(path, std::ios::binary).read(content.data(), static_cast<std::streamsize>(content.size()));
    return content;
}

std::string getCertificateFile(WebServer::Certificate certificate, const std::string& extension) {
    const char* name = certificate == WebServer::Certificate::Trusted ? "trusted" : "untrusted";
    return getCertificateFolder() + "/" + name + extension;
}

Json::Value makeServerConfig(const std::vector<std::string>& loginServers) {
    Json::Value config;
    config["isMaintain"] = "0";
    config["maintainMsg"] = "";
    config["guestFirstLogin"] = "0";
    config["dailyPvp"] = "1";
    // Set as an array at once, so that without hosts it is written as [] and not as null.
    config["loginServer"] = Json::Value(Json::arrayValue);
    for (const std::string& host : loginServers) {
        Json::Value server;
        server["isOpen"] = "1";
        server["host"] = host;
        config["loginServer"].append(server);
    }
    config["clientUpdate"]["isUpdate"] = "0";
    config["clientUpdate"]["version_last"] = "1.0.0";
    return config;
}

std::string write(const Json::Value& value) { return Json::writeString(Json::StreamWriterBuilder(), value); }

}  // namespace

// The library's two servers.
struct WebServer::Implementation {
    Implementation(WebServer& owner, Certificate certificate)
        : owner(owner),
          https(getCertificateFile(certificate, ".pem").c_str(), getCertificateFile(certificate, ".key").c_str()) {}

    int start(httplib::Server& server, int port, bool isSecure);  // where it listens, 0 when the port is taken
    void serve(const Request& request, httplib::Response& response);
    // A part of what is left of the answer. False ends the connection.
    bool sendWithFault(Fault fault, const Request& request, std::string_view rest, bool isStart,
                       httplib::DataSink& sink);

    // The WebServer that holds this object, so it outlives it.
    WebServer& owner;
    httplib::Server http;
    httplib::SSLServer https;
    // One for each server that listens. They have to be joined before they are destroyed, or the
    // program is terminated.
    std::vector<std::thread> threads;
};

// Sets the handlers, binds the port and then listens on a thread of its own. The thread refers to
// the server, which therefore must stay until the thread is joined.
int WebServer::Implementation::start(httplib::Server& server, int port, bool isSecure) {
    const auto take = [this, isSecure](const httplib::Request& received, httplib::Response& response) {
        Request request;
        const std::string host = received.get_header_value("Host");
        // "conf.localhost:8080" becomes "conf.localhost". Without a colon find gives npos, and the
        // whole name stays.
        request.host = host.substr(0, host.find(':'));
        request.path = received.path;
        request.isSecure = isSecure;
        // Of a name that is repeated in the query the first value stays; of a repeated form field
        // below, the last.
        request.query.insert(received.params.begin(), received.params.end());
        for (const auto& [name, part] : received.files) request.form[name] = part.content;
        serve(request, response);
    };
    // The library takes ownership of the pool. Each of the two servers has its own.
    server.new_task_queue = [] { return new httplib::ThreadPool(THREADS); };
    server.Get("/.*", take);
    server.Post("/.*", take);
    if (port == 0) {
        port = server.bind_to_any_port(LOOPBACK);
    } else if (!server.bind_to_port(LOOPBACK, port)) {
        port = 0;
    }
    // The port is bound already, so the caller learns its number at once, and only the accepting
    // of connections happens on the thread.
    if (port > 0) threads.emplace_back([&server] { server.listen_after_bind(); });
    return port;
}

// The fault is looked up once to choose the way of answering. The ways that last look it up again,
// so that a test can lift the fault in the middle of an answer.
void WebServer::Implementation::serve(const Request& request, httplib::Response& response) {
    constexpr const char* CONTENT_TYPE = "application/octet-stream";
    const Fault fault = owner.findFault(request);
    // Asked even when the fault is Silent: this logs the request, and a callback for the path runs
    // too.
    const Answer known = owner.answer(request);
    if (fault == Fault::Silent) {
        // Looks again every 50 ms. It ends when the fault is lifted or the server ends, and the
        // answer is a 503 in both cases.
        while (owner.findFault(request) == Fault::Silent && !owner.waitForEnd(SLOW_PAUSE_MS)) {
        }
        response.status = 503;
    } else if (known.isRedirect) {
        response.set_redirect(known.text);
        response.set_content("Moved to " + known.text, "text/plain");
    } else if (!known.isKnown) {
        response.status = 404;
    } else if (fault == Fault::None) {
        response.set_content(known.text, CONTENT_TYPE);
    } else if (fault == Fault::Garbage) {
        // The length is right, so only a look at the content shows that it is wrong.
        response.set_content(std::string(known.text.size(), '?'), CONTENT_TYPE);
    } else {
        // The library calls this after serve has returned, so the request and the text are copied
        // into it; a reference to either would dangle.
        const auto send = [this, fault, request, text = known.text](size_t offset, size_t length,
                                                                    httplib::DataSink& sink) {
            return sendWithFault(fault, request, std::string_view(text).substr(offset, length), offset == 0, sink);
        };
        response.set_content_provider(known.text.size(), CONTENT_TYPE, send);
    }
}

// Called again and again with what is left until all is sent or it returns false. The fault is the
// one that the answer began with: setting another one meanwhile doesn't change the way of sending,
// only lifting it does.
bool WebServer::Implementation::sendWithFault(Fault fault, const Request& request, std::string_view rest, bool isStart,
                                              httplib::DataSink& sink) {
    if (fault == Fault::Cut) {
        // On the first call the rest is the whole answer, so of 1000 bytes 500 are sent. The
        // header has announced 1000, and the client sees the connection break off.
        sink.write(rest.data(), rest.size() / 2);
        return false;
    }
    // The fault was lifted meanwhile, so the rest goes out in one piece.
    if (owner.findFault(request) == Fault::None) return sink.write(rest.data(), rest.size());
    if (fault == Fault::Halt)
        return isStart ? sink.write(rest.data(), rest.size() / 2) : !owner.waitForEnd(SLOW_PAUSE_MS);
    // 2500 bytes go as 1000, 1000 and 500, with a pause after each.
    return sink.write(rest.data(), std::min(rest.size(), SLOW_BYTES)) && !owner.waitForEnd(SLOW_PAUSE_MS);
}

WebServer::WebServer(std::string packageFolder, Certificate certificate, int httpPort, int httpsPort)
    : m_packageFolder(std::move(packageFolder)),
      m_implementation(std::make_unique<Implementation>(*this, certificate)) {
    // The answers are there before the servers start, so that the first request finds them.
    setLoginServers({});
    answer("/appconf/" + Config::get().GAME_ID + "/pop_config", [](const Request&) { return "{}"; });
    setAnswer("/get_event_count.php", R"({"count": 2, "list": "1,2"})");

    auto& http = m_implementation->http;
    auto& https = m_implementation->https;
    m_httpPort = m_implementation->start(http, httpPort, false);
    // Without a usable certificate and key the port stays 0, and isRunning() is false.
    m_httpsPort = https.is_valid() ? m_implementation->start(https, httpsPort, true) : 0;
    // Returns only when both servers accept connections. A destructor that came earlier could try
    // to stop a server that doesn't listen yet, and then wait for its thread for ever.
    while ((m_httpPort > 0 && !http.is_running()) || (m_httpsPort > 0 && !https.is_running())) {
        std::this_thread::yield();
    }
}

// The flag comes first: handlers in a faulty answer hold threads of the pools, and a server ends
// only when these are done. Then both servers stop, and last their threads are joined.
WebServer::~WebServer() {
    {
        // Without the lock a handler that has just looked at the flag, but doesn't sleep yet,
        // would miss the notification.
        const std::lock_guard guard(m_lock);
        m_isEnding = true;
    }
    m_changed.notify_all();
    m_implementation->http.stop();
    m_implementation->https.stop();
    for (std::thread& thread : m_implementation->threads) thread.join();
}

// The common source of configure and describe. Only the ports are filled in here; the %s, %d and
// %lld stay in the text as they are.
std::map<std::string, std::string> WebServer::makeSettings() const {
    const std::string http = ":" + std::to_string(m_httpPort);
    const std::string https = ":" + std::to_string(m_httpsPort);
    const std::string startQuery =
        "?game_id=%s&cookie_id=%s&session_id=%s&newbie=0&step=%d&account=%lld&client_type=android";
    return {
        {"RESOURCE_SERVER", "http://res.localhost" + http + "/"},
        {"accountServiceHost", "acc.localhost" + https},
        {"accountServiceStandbyHost", "standby.acc.localhost" + https},
        {"UPDATE_SERVER_URL", "http://conf.localhost" + http + "/appconf/%s/server_config"},
        {"UPDATE_SERVER_URL_RESERVE_1", "http://backup.conf.localhost" + http + "/appconf/%s/server_config"},
        {"AD_SERVER_URL", "http://conf.localhost" + http + "/appconf/%s/pop_config"},
        {"AD_SERVER_URL_RESERVE_1", "http://backup.conf.localhost" + http + "/appconf/%s/pop_config"},
        {"GET_ORV_RECOMMEND_GAME_INFO", "http://promo.localhost" + http +
                                            "/app-install/client-api.php"
                                            "?gid=%s&uid=%s&platform=android&apc=%s&pcfm=%s&action=%s"},
        {"ORV_NEWS_NUM_URL", "http://news.localhost" + http + "/get_event_count.php?g_id=%s"},
        {"PLATFORM_LOG_FORMAT", "http://track.localhost" + http + "/sns/q4m/api/dump_log.php" + startQuery},
        {"PLATFORM_LOG_FORMAT2", "http://track.localhost" + http + "/" + startQuery},
        {"paymentServiceHost", "http://localhost" + http},  // the host asks it too, and Java knows no other name
        {"promotionServiceHost", "http://offers.localhost" + http},
        {"crashReportHost", "http://crash.localhost" + http},
        {"trustedCertificates", getCertificateFile(Certificate::Trusted, ".pem")},
    };
}

void WebServer::configure(Config& config) const {
    const auto settings = makeSettings();
    config.visit([&](const char* name, std::string& value) {
        const auto setting = settings.find(name);
        // A value that has no setting here stays as it was.
        if (setting != settings.end()) value = setting->second;
    });
}

std::string WebServer::describe() const {
    std::string lines;
    for (const auto& [name, value] : makeSettings()) lines += name + " = " + value + "\n";
    return lines;
}

std::string WebServer::getAddress() const {
    const std::string host = LOOPBACK;
    return "http://" + host + ":" + std::to_string(m_httpPort);
}

// Replaces the whole server configuration, not only the hosts. An empty list leaves no login
// server in it.
void WebServer::setLoginServers(const std::vector<std::string>& hosts) {
    setAnswer("/appconf/" + Config::get().GAME_ID + "/server_config", write(makeServerConfig(hosts)));
}

// Applies to the path on every host and over both protocols. A redirect for the same path still
// goes before it.
void WebServer::setAnswer(const std::string& path, const std::string& text) {
    const std::lock_guard guard(m_lock);
    m_answers[path] = text;
}

void WebServer::setRedirect(const std::string& path, const std::string& url) {
    const std::lock_guard guard(m_lock);
    m_redirects[path] = url;
}

// Fault::None lifts a fault, but only with exactly the text that set it. It makes no exception
// from a shorter one: None for "conf.localhost/appconf" changes nothing while "conf.localhost" has
// a fault.
void WebServer::setFault(const std::string& hostAndPath, Fault fault) {
    {
        const std::lock_guard guard(m_lock);
        m_faults[hostAndPath] = fault;
    }
    m_changed.notify_all();
}

WebServer::Fault WebServer::findFault(const Request& request) const {
    const std::lock_guard guard(m_lock);
    const std::string asked = request.host + request.path;
    // The map is sorted, so a shorter beginning comes before the longer ones: if "conf.localhost"
    // and "conf.localhost/appconf" both have a fault, the first one counts. Entries with None stay
    // in the map and are passed over.
    for (const auto& [hostAndPath, fault] : m_faults) {
        if (fault != Fault::None && asked.starts_with(hostAndPath)) return fault;
    }
    return Fault::None;
}

bool WebServer::hasFaults() const {
    const std::lock_guard guard(m_lock);
    return std::any_of(m_faults.begin(), m_faults.end(), [](const auto& fault) { return fault.second != Fault::None; });
}

void WebServer::answer(const std::string& path, std::function<std::string(const Request&)> call) {
    const std::lock_guard guard(m_lock);
    m_calls[path] = std::move(call);
}

// Serves as a pause that the destructor can cut short. The lock is free while it waits, so other
// requests go on, but the caller must not hold it.
bool WebServer::waitForEnd(int milliseconds) const {
    std::unique_lock guard(m_lock);
    return m_changed.wait_for(guard, std::chrono::milliseconds(milliseconds), [this] { return m_isEnding; });
}

// A copy, so that the caller can go through it while new requests come in.
std::vector<WebServer::Request> WebServer::requests() const {
    const std::lock_guard guard(m_lock);
    return m_requests;
}

// Counts only what is still kept, so at most KEPT_REQUESTS. It must not take the lock itself,
// since requests() does and the mutex isn't recursive.
int WebServer::countRequests(const std::string& hostAndPath) const {
    const auto all = requests();
    return static_cast<int>(std::count_if(all.begin(), all.end(), [&](const Request& request) {
        return (request.host + request.path).starts_with(hostAndPath);
    }));
}

void WebServer::forgetRequests() {
    const std::lock_guard guard(m_lock);
    m_requests.clear();
}

// The first match counts: redirect, set text, callback, and only then what the server knows by
// itself. The tables go by the path alone, whatever the host.
WebServer::Answer WebServer::answer(const Request& request) {
    std::function<std::string(const Request&)> call;
    {
        const std::lock_guard guard(m_lock);
        // The oldest goes before the new one is added, so the log never exceeds its limit.
        if (m_requests.size() == KEPT_REQUESTS) m_requests.erase(m_requests.begin());
        m_requests.push_back(request);
        if (m_redirects.contains(request.path)) return {m_redirects[request.path], true, true};
        const auto known = m_answers.find(request.path);
        if (known != m_answers.end()) return {known->second, true};
        // Only copied here and called after the lock is released. A callback may thus use
        // setAnswer or requests(), which would otherwise wait for ever on the same mutex.
        if (const auto found = m_calls.find(request.path); found != m_calls.end()) call = found->second;
    }
    if (call) return {call(request), true};
    // Over HTTPS only the account service is left; such a request never reaches the patch list or
    // the files. What the service doesn't know becomes a 404.
    if (request.isSecure) {
        const auto text = m_accounts.answer(request.path, request.query);
        return {text.value_or(""), text.has_value()};
    }
    if (request.host == "track.localhost" || request.host == "crash.localhost") return {"ok", true};
    if (request.path == PATCH_LIST) return {makePatchList(), true};
    if (request.path.find("..") != std::string::npos) return {};
    const auto path = request.path.starts_with(PACKAGE_FOLDER)
                          ? std::filesystem::path(m_packageFolder) / request.path.substr(strlen(PACKAGE_FOLDER))
                          : std::filesystem::path(getFileFolder() + request.path);
    // A folder or a missing file counts as unknown, and readFile isn't called for it.
    if (!std::filesystem::is_regular_file(path)) return {};
    return {readFile(path), true};
}

// Made anew for each request, with the checksum of every package, so a changed folder shows at
// once. The order is that of the directory and not sorted.
std::string WebServer::makePatchList() const {
    std::string list = "<?xml version=\"1.0\" encoding=\"utf-8\"?>\n<Root>\n    <PatchList redir=\"packages\">\n";
    for (const auto& file : std::filesystem::directory_iterator(m_packageFolder)) {
        if (file.path().extension() != ".zip") continue;
        list += "        <Patch md5=\"" + md5OfFile(file.path()) + "\" file_id=\"" + file.path().filename().string() +
                "\" size=\"" + std::to_string(file.file_size()) + "\"/>\n";
    }
    return list + "    </PatchList>\n</Root>\n";
}
