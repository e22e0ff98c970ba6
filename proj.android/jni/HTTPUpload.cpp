/*
 * Gathers facts about the device, the memory figures and the compressed log into named fields, and
 * posts them together with a file as one multipart form through libcurl. ProcessDumpFileUpload
 * collects the fields and calls the SendRequest that takes only a path. That one reads the file,
 * removes it from the disk, compresses the bytes if asked and passes them to the SendRequest that
 * takes a buffer, which checks the fields, builds the form and blocks until the transfer ends.
 * Every refusal on the way is logged and returned as false.
 */
#include "HTTPUpload.h"

#include <curl/curl.h>

#include <algorithm>
#include <fstream>
#include <iterator>
#include <memory>

#include "modules/role/HandlerRole.h"
#include "platform/Config.h"
#include "platform/ISystemUtil.h"
#include "platform/LogUtil.h"
#include "utils/Localization.h"
#include "utils/StringUtil.h"

namespace {

constexpr const char* DUMPFILE_URL = "/game-api/dump_log.php?action=post";  // on the configured host
constexpr const char* FULL_VERSION_STRING = "ver: $WCBUILD$ 2018/09/14 16:56:58 (8336)";
// Covers the whole transfer, connecting included. It is a long because curl_easy_setopt is
// variadic and reads this option as one.
constexpr long TIMEOUT_SECONDS = 20;

// The position in the array is the number of the placeholder: figures[2], total minus free,
// replaces "#2". With 2000 kB in total and 500 free it reads 1500. A translation has to keep the
// placeholders and stay in printable ASCII, since CheckParameters refuses the whole form for one
// other byte.
std::string describeMemory() {
    auto* system = ISystemUtil::getInstance();
    const int total = system->getTotalPhysicsMemory();
    const int free = system->getFreePhysicsMemory();
    const std::string figures[] = {std::to_string(total), std::to_string(free), std::to_string(total - free),
                                   std::to_string(system->getProcessAvaMemory()),
                                   std::to_string(system->getProcessMemoryHWM())};
    std::string text =
        locateGetTranslation("Total phy:#0kb Free phy:#1kb Used phy:#2kb App Used Phy:#3kb App HWM Phy:#4kb");
    for (size_t i = 0; i < std::size(figures); ++i) {
        StringUtil::replaceString(text, "#" + std::to_string(i), figures[i]);
    }
    return text;
}

// The keys of the map are case-sensitive, so "Param2" with the memory text and "param2" with the
// processor are two separate fields.
HTTPUpload::FIELDS describeCrash() {
    auto* system = ISystemUtil::getInstance();
    HTTPUpload::FIELDS fields = {
        {"DeviceId", system->getDeviceId()},
        {"DeviceMode", system->getDeviceModel()},
        {"DevicePlatform", std::to_string(system->getDevicePlatform())},
        {"GameId", Config::get().GAME_ID},
        {"OrvAccount", std::to_string(HandlerRole::getInstance()->getOrvId())},
        {"Param2", describeMemory()},
        {"ProName", "RH"},
        {"SvnVersion", FULL_VERSION_STRING},
        {"VersionName", system->getVersionName()},
        {"param2", system->getCPUType()},
    };
    const std::string log = LogUtil::getInstance()->getLogs();
    std::vector<unsigned char> compressed;
    // Base64 turns the compressed bytes into characters that CheckParameters lets through. The
    // entry is only made once compression worked: a form without Param3 can be sent, one with an
    // empty Param3 would be refused.
    if (StringUtil::compressData(compressed, log.data(), static_cast<int>(log.size()))) {
        base64_encode(fields["Param3"], compressed.data(), static_cast<unsigned>(compressed.size()));
    }
    return fields;
}

// libcurl may call this several times for one answer, so it appends. Returning another number than
// the bytes handed in would make libcurl abort the transfer.
size_t appendResponse(const char* data, size_t size, size_t count, void* response) {
    static_cast<std::string*>(response)->append(data, size * count);
    return size * count;
}

// libcurl copies the name and the bytes into the part, so the caller's buffers needn't outlive the
// call. The explicit size keeps zero bytes within a binary dump. The part belongs to the form and
// is freed with it.
void addPart(curl_mime* form, const std::string& name, const void* data, size_t size, const char* fileName = nullptr) {
    curl_mimepart* part = curl_mime_addpart(form);
    curl_mime_name(part, name.c_str());
    curl_mime_data(part, static_cast<const char*>(data), size);
    if (fileName) curl_mime_filename(part, fileName);
}

}  // namespace

// The path is tested before describeCrash, which would otherwise collect and compress the log for
// nothing. The body, status and error text end here; the caller learns only whether it worked.
bool HTTPUpload::ProcessDumpFileUpload(const std::string& path, bool compress) {
    if (path.empty()) {
        LogUtil::getInstance()->debug("dump file path is not exist!");
        return false;
    }
    std::string response;
    int responseCode = 0;
    std::string errorText;
    return SendRequest(Config::get().crashReportHost + DUMPFILE_URL, describeCrash(), path, "UpLoadFile", "", "",
                       compress, &response, &responseCode, &errorText);
}

bool HTTPUpload::SendRequest(const std::string& url, const FIELDS& fields, const std::string& path,
                             const std::string& fileField, const std::string& proxy,
                             const std::string& proxyCredentials, bool compress, std::string* response,
                             int* responseCode, std::string* errorText) {
    auto* log = LogUtil::getInstance();
    if (path.empty()) {
        log->debug("upload file parameter error!");
        return false;
    }
    // Opened at its end so that tellg gives the size. It gives -1 on failure, which the max below
    // turns into an empty buffer.
    std::ifstream file(path, std::ios::binary | std::ios::ate);
    if (!file) {
        log->debug("upload file[%s] is not exist", path.c_str());
        return false;
    }
    std::vector<unsigned char> data(static_cast<size_t>(std::max<std::streamoff>(file.tellg(), 0)));
    file.seekg(0);
    file.read(reinterpret_cast<char*>(data.data()), static_cast<std::streamsize>(data.size()));
    const bool complete = file.gcount() == static_cast<std::streamsize>(data.size());
    file.close();
    // Removed before the read is judged and before anything is sent, so no later failure leaves
    // the file behind, and none can be retried from the disk.
    ISystemUtil::getInstance()->removeFile(path);
    if (!complete) {
        log->debug("file[%s] read error!", path.c_str());
        return false;
    }
    if (compress) {
        std::vector<unsigned char> compressed;
        if (!StringUtil::compressData(compressed, data.data(), static_cast<int>(data.size()))) {
            log->debug("compress data failed!");
            return false;
        }
        data.swap(compressed);
    }
    // The path now serves only for the file name in the form. An empty file that wasn't compressed
    // is refused there because its size is 0.
    return SendRequest(url, fields, path, fileField, data.data(), data.size(), proxy, proxyCredentials, response,
                       responseCode, errorText);
}

bool HTTPUpload::SendRequest(const std::string& url, const FIELDS& fields, const std::string& path,
                             const std::string& fileField, const uint8_t* data, size_t size, const std::string& proxy,
                             const std::string& proxyCredentials, std::string* response, int* responseCode,
                             std::string* errorText) {
    auto* log = LogUtil::getInstance();
    // Cleared before the checks, so an early return leaves 0 instead of an old status. The body
    // and error text aren't touched until a transfer has been tried.
    if (responseCode) *responseCode = 0;
    if (path.empty() || fileField.empty()) {
        log->debug("upload file parameter error!");
        return false;
    }
    if (!data || size == 0) {
        log->debug("upload stream buffer is invalid!");
        return false;
    }
    if (!CheckParameters(fields)) {
        log->debug("CheckParameters failed");
        return false;
    }
    // The owners are destroyed in reverse order on each return: the headers, then the form, then
    // the handle that used them both.
    const std::unique_ptr<CURL, void (*)(CURL*)> transfer(curl_easy_init(), curl_easy_cleanup);
    if (!transfer) {
        log->debug("http uload 'curl easy init' failed");
        return false;
    }
    CURL* curl = transfer.get();

    const std::unique_ptr<curl_mime, void (*)(curl_mime*)> form(curl_mime_init(curl), curl_mime_free);
    for (const auto& [name, value] : fields) addPart(form.get(), name, value.data(), value.size());
    addPart(form.get(), fileField, data, size, StringUtil::getFileNameWithExt(path).c_str());
    addPart(form.get(), "end", "end", 3);
    // A header name with nothing behind the colon makes libcurl leave that header out. Otherwise
    // it may announce a larger body with "Expect: 100-continue" and wait for the server's consent.
    const std::unique_ptr<curl_slist, void (*)(curl_slist*)> headers(curl_slist_append(nullptr, "Expect:"),
                                                                     curl_slist_free_all);
    // An upload that starts with https can't be redirected to plain http; one that starts with
    // http may go to either.
    const char* protocols = url.starts_with("https:") ? "https" : "http,https";
    std::string body;
    const std::string& certificates = Config::get().trustedCertificates;

    curl_easy_setopt(curl, CURLOPT_URL, url.c_str());
    curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, protocols);
    curl_easy_setopt(curl, CURLOPT_REDIR_PROTOCOLS_STR, protocols);
    curl_easy_setopt(curl, CURLOPT_USERAGENT, "Breakpad/1.0 (Linux)");
    curl_easy_setopt(curl, CURLOPT_HTTPHEADER, headers.get());
    curl_easy_setopt(curl, CURLOPT_MIMEPOST, form.get());
    curl_easy_setopt(curl, CURLOPT_TIMEOUT, TIMEOUT_SECONDS);
    curl_easy_setopt(curl, CURLOPT_FOLLOWLOCATION, 1L);
    // A status of 400 or more counts as a failure: a 404 makes this method return false, with 404
    // in responseCode.
    curl_easy_setopt(curl, CURLOPT_FAILONERROR, 1L);
    // Keeps libcurl from using signals for its timeouts, which isn't safe in a program with
    // several threads.
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, appendResponse);
    curl_easy_setopt(curl, CURLOPT_WRITEDATA, &body);
    if (!certificates.empty()) curl_easy_setopt(curl, CURLOPT_CAINFO, certificates.c_str());
    if (!proxy.empty()) curl_easy_setopt(curl, CURLOPT_PROXY, proxy.c_str());
    if (!proxyCredentials.empty()) curl_easy_setopt(curl, CURLOPT_PROXYUSERPWD, proxyCredentials.c_str());

    const CURLcode result = curl_easy_perform(curl);
    // libcurl writes a long here, so an int can't be passed directly. It stays 0 when no answer
    // came.
    long status = 0;
    curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
    if (response) *response = body;
    if (responseCode) *responseCode = static_cast<int>(status);
    if (errorText) *errorText = curl_easy_strerror(result);

    // The log gets the address without its query: "/dump_log.php?action=post" is cut to
    // "/dump_log.php". Without a question mark, find gives npos and the whole address stays.
    const std::string address = url.substr(0, url.find('?'));
    if (result != CURLE_OK) {
        log->debug("Failed to send http request to %s, error: %s\n", address.c_str(), curl_easy_strerror(result));
    } else {
        log->debug("Succeed to send http request to %s\n", address.c_str());
    }
    return result == CURLE_OK;
}

// Looks at the values, not at the names. One that is empty or holds a control character, a double
// quote or a byte from 128 up fails the whole set: "a b" passes, a tab or an accented letter in
// UTF-8 doesn't. No fields at all pass.
bool HTTPUpload::CheckParameters(const FIELDS& fields) {
    return std::all_of(fields.begin(), fields.end(), [](const auto& field) {
        const std::string& value = field.second;
        return !value.empty() &&
               std::none_of(value.begin(), value.end(), [](unsigned char c) { return c < 32 || c == '"' || c >= 128; });
    });
}
