#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

// Sends a crash dump, with what is known of the device and the last lines of the log, as one form. Runs on the thread
// that crashed.
class HTTPUpload {
  public:
    using FIELDS = std::map<std::string, std::string>;  // sent in this order

    static bool ProcessDumpFileUpload(const std::string& path, bool compress);

    // The file is gone afterwards, sent or not. The answer's body, its status and the reason of a failure go where the
    // caller wants them.
    static bool SendRequest(const std::string& url, const FIELDS& fields, const std::string& path,
                            const std::string& fileField, const std::string& proxy, const std::string& proxyCredentials,
                            bool compress, std::string* response, int* responseCode, std::string* errorText);
    static bool SendRequest(const std::string& url, const FIELDS& fields, const std::string& path,
                            const std::string& fileField, const uint8_t* data, size_t size, const std::string& proxy,
                            const std::string& proxyCredentials, std::string* response, int* responseCode,
                            std::string* errorText);

    static bool CheckParameters(const FIELDS& fields);
};
