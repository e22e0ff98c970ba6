/*
 * Runs a small HTTP server on the loopback address, so that a test can look at what an upload
 * sends. The constructor binds a port and starts the thread that serves; a post then fills the
 * public fields from the server's side. They have no lock, so stop has to end that thread before
 * they are read.
 */
#pragma once

#include <httplib.h>

#include <string>
#include <thread>
#include <utility>
#include <vector>

// Takes crash reports on this machine and keeps their parts in the order in which they came.
class CrashReceiver {
  public:
    // With another status a test can see how the sender takes a failure; the report is kept all
    // the same.
    explicit CrashReceiver(int status = 200) {
        m_server.Post("/game-api/dump_log.php",
                      [this, status](const httplib::Request& request, httplib::Response& response,
                                     const httplib::ContentReader& content) {
                          ++posts;
                          query = request.get_param_value("action");
                          content(
                              [this](const httplib::MultipartFormData& part) {
                                  parts.emplace_back(part.name, "");
                                  if (!part.filename.empty()) fileName = part.filename;
                                  return true;
                              },
                              [this](const char* data, size_t size) {
                                  // A part may come in several pieces, which all belong to the one
                                  // begun last.
                                  parts.back().second.append(data, size);
                                  return true;
                              });
                          response.status = status;
                          response.set_content("thanks", "text/plain");
                      });
        // Bound before the thread starts, so getAddress knows the port as soon as the object
        // exists.
        m_port = m_server.bind_to_any_port("127.0.0.1");
        m_thread = std::thread([this] { m_server.listen_after_bind(); });
    }
    ~CrashReceiver() { stop(); }

    // What it got may be read after this.
    void stop() {
        if (!m_thread.joinable()) return;
        while (!m_server.is_running()) std::this_thread::yield();
        // Before the server listens this would have no effect, hence the wait above.
        m_server.stop();
        m_thread.join();
    }

    std::string getAddress() const { return "http://127.0.0.1:" + std::to_string(m_port); }
    std::vector<std::string> getNames() const {
        std::vector<std::string> names;
        for (const auto& part : parts) names.push_back(part.first);
        return names;
    }
    std::string get(const std::string& name) const {
        for (const auto& part : parts) {
            if (part.first == name) return part.second;
        }
        // A missing part looks the same as an empty one.
        return "";
    }

    int posts = 0;
    std::string query;
    std::string fileName;
    std::vector<std::pair<std::string, std::string>> parts;

  private:
    httplib::Server m_server;
    std::thread m_thread;
    int m_port = 0;
};
