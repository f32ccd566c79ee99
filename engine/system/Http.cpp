#include "engine/system/Http.h"

#include <curl/curl.h>

#include <algorithm>
#include <memory>

namespace {

HttpReply (*localServer)(const HttpRequest&) = nullptr;

/// A running request. The library writes into it, so it must stay at the same place in memory.
struct Transfer {
    HttpRequest request;
    HttpReply reply;
    CURL* handle = nullptr;
    curl_slist* headers = nullptr;
    char problem[CURL_ERROR_SIZE] = "";
    bool isDone = false;

    ~Transfer() {
        curl_easy_cleanup(handle);
        curl_slist_free_all(headers);
    }
};

struct Transfers {
    CURLM* library = nullptr;
    std::vector<std::shared_ptr<Transfer>> running;

    Transfers() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        library = curl_multi_init();
    }
};

Transfers& AllTransfers() {
    static Transfers* transfers = new Transfers;  // never destroyed
    return *transfers;
}

std::size_t TakeBody(char* data, std::size_t size, std::size_t count, void* target) {
    std::string& body = static_cast<Transfer*>(target)->reply.body;
    if (body.size() + size * count > Http::LargestReply) return 0;  // ends the transfer with an error
    body.append(data, size * count);
    return size * count;
}

void Prepare(Transfer& transfer) {
    CURL* handle = transfer.handle = curl_easy_init();
    const HttpRequest& request = transfer.request;
    curl_easy_setopt(handle, CURLOPT_URL, request.url.c_str());
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 5L);
    // A server that has moved gets the body, too: otherwise a POST would arrive there as a GET.
    curl_easy_setopt(handle, CURLOPT_POSTREDIR, CURL_REDIR_POST_301 | CURL_REDIR_POST_302);
    curl_easy_setopt(handle, CURLOPT_ACCEPT_ENCODING, "");  // every compression that the library knows
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L);  // otherwise a time-out waits for a slow name server
    // A frame sends and receives at most one buffer for each request.
    curl_easy_setopt(handle, CURLOPT_BUFFERSIZE, 256L << 10);
    curl_easy_setopt(handle, CURLOPT_UPLOAD_BUFFERSIZE, 256L << 10);
    curl_easy_setopt(handle, CURLOPT_TIMEOUT_MS, static_cast<long>(request.timeOutSeconds * 1000.0f));
    curl_easy_setopt(handle, CURLOPT_ERRORBUFFER, transfer.problem);
    curl_easy_setopt(handle, CURLOPT_PRIVATE, &transfer);
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, TakeBody);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, &transfer);
    transfer.headers =
        curl_slist_append(nullptr, "Expect:");  // else large bodies wait a second for permission
    for (const auto& [name, value] : request.headers) {
        transfer.headers = curl_slist_append(transfer.headers, (name + ": " + value).c_str());
    }
    curl_easy_setopt(handle, CURLOPT_HTTPHEADER, transfer.headers);
    if (request.body) {
        curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body->size()));
        curl_easy_setopt(handle, CURLOPT_POSTFIELDS, request.body->data());
    }
}

void Finish(Transfer& transfer, CURLcode result) {
    long status = 0;
    curl_easy_getinfo(transfer.handle, CURLINFO_RESPONSE_CODE, &status);
    transfer.isDone = true;
    if (result != CURLE_OK) {
        transfer.reply.error = transfer.problem[0] ? transfer.problem : curl_easy_strerror(result);
        return;
    }
    transfer.reply.status = static_cast<int>(status);
    curl_header* date = nullptr;
    if (curl_easy_header(transfer.handle, "Date", 0, CURLH_HEADER, -1, &date) == CURLHE_OK)
        transfer.reply.sentAt = std::max<std::int64_t>(curl_getdate(date->value, nullptr), 0);
    if (!transfer.reply.IsOk()) transfer.reply.error = "the server answered " + std::to_string(status);
}

void Begin(const std::shared_ptr<Transfer>& transfer) {
    Prepare(*transfer);
    AllTransfers().running.push_back(transfer);
    curl_multi_add_handle(AllTransfers().library, transfer->handle);
}

/// Returns false for a line break in a header, because it would begin another header.
bool IsSafe(const HttpRequest& request) {
    return std::none_of(request.headers.begin(), request.headers.end(), [](const auto& header) {
        return (header.first + header.second).find_first_of("\r\n") != std::string::npos;
    });
}

}  // namespace

Task<HttpReply> Http::Send(HttpRequest request) {
    const auto transfer = std::make_shared<Transfer>();
    transfer->request = std::move(request);
    if (localServer && transfer->request.url.starts_with("local://")) {
        transfer->reply = localServer(transfer->request);
        transfer->isDone = true;
    } else if (IsSafe(transfer->request)) {
        Begin(transfer);
    } else {
        transfer->reply.error = "a header holds a line break";
        transfer->isDone = true;
    }
    co_await NextFrame();
    co_await Until([&] { return transfer->isDone; });
    co_return std::move(transfer->reply);
}

Task<HttpReply> Http::Get(std::string url, float timeOutSeconds) {
    return Send({.url = std::move(url), .timeOutSeconds = timeOutSeconds});
}

Task<HttpReply> Http::PostForm(std::string url, Fields fields, float timeOutSeconds) {
    std::string body;
    for (const auto& [name, value] : fields) {
        body += (body.empty() ? "" : "&") + EncodeForUrl(name) + "=" + EncodeForUrl(value);
    }
    return Send({.url = std::move(url), .body = std::move(body), .timeOutSeconds = timeOutSeconds});
}

void Http::AnswerLocally(HttpReply (*server)(const HttpRequest&)) {
    localServer = server;
}

std::string Http::EncodeForUrl(std::string_view text) {
    constexpr std::string_view plain = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_.~";
    constexpr std::string_view digits = "0123456789ABCDEF";
    std::string encoded;
    for (const char letter : text) {
        const auto byte = static_cast<unsigned char>(letter);
        if (plain.find(letter) != plain.npos) {
            encoded += letter;
        } else {
            encoded += {'%', digits[byte >> 4], digits[byte & 15]};
        }
    }
    return encoded;
}

void Http::Update() {
    Transfers& transfers = AllTransfers();
    if (transfers.running.empty()) return;
    int count = 0;
    curl_multi_perform(transfers.library, &count);
    while (const CURLMsg* message = curl_multi_info_read(transfers.library, &count)) {
        if (message->msg != CURLMSG_DONE) continue;
        Transfer* transfer = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
        Finish(*transfer, message->data.result);
        curl_multi_remove_handle(transfers.library, transfer->handle);
        std::erase_if(transfers.running, [&](const auto& each) { return each.get() == transfer; });
    }
}
