#include "engine/net/http.h"

#include <curl/curl.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <sys/mman.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <mutex>
#include <stdexcept>
#include <thread>

#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/hash.h"
#include "engine/base/log.h"
#include "engine/world/world.h"

namespace {

constexpr int downloadsAtOnce = 10;
constexpr std::size_t largestErrorPage = 64 << 10;
constexpr long receiveBuffer = 256 << 10;
// Seconds. Servers hang up idle connections, often just when the next record of a course is due.
constexpr long longestIdle = 20;
constexpr std::size_t readBlock = 64 << 10;
constexpr std::string_view fileScheme = "file://";

using Clock = std::chrono::steady_clock;

// Content addresses hold Chinese names and spaces as people write them.
std::string sendable(std::string_view url) {
    std::string text;
    for (unsigned char c : url) {
        if (c <= ' ' || c >= 0x7f ||
            std::string_view("\"<>\\^`{|}").find(char(c)) != std::string_view::npos) {
            char escaped[4];
            std::snprintf(escaped, sizeof escaped, "%%%02X", c);
            text += escaped;
        } else {
            text += char(c);
        }
    }
    return text;
}

// A file on its way: written aside as ".part" and renamed when it is whole.
class IncomingFile {
public:
    IncomingFile(const std::string& file, std::string sha256)
        : file_(file), part_(file), sha256_(std::move(sha256)) {
        part_ += ".part";
    }
    ~IncomingFile() { close(); }
    IncomingFile(const IncomingFile&) = delete;
    IncomingFile& operator=(const IncomingFile&) = delete;

    // Opens it and tells how much is there already. Only a file with a known hash is worth going on with.
    std::int64_t open() {
        close();
        std::error_code ignored;
        std::filesystem::create_directories(part_.parent_path(), ignored);
        EVP_DigestInit_ex(hash_.get(), EVP_sha256(), nullptr);
        size_ = 0;
        if (!sha256_.empty()) {
            std::ifstream kept(part_, std::ios::binary);
            std::vector<char> block(readBlock);
            while (kept.read(block.data(), std::streamsize(block.size())), kept.gcount() > 0) {
                EVP_DigestUpdate(hash_.get(), block.data(), std::size_t(kept.gcount()));
                size_ += kept.gcount();
            }
        }
        out_ = std::fopen(part_.c_str(), size_ > 0 ? "ab" : "wb");
        return size_;
    }

    std::int64_t restart() {
        close();
        std::error_code ignored;
        std::filesystem::remove(part_, ignored);
        return open();
    }

    bool write(const char* data, std::size_t size) {
        if (!out_ || std::fwrite(data, 1, size, out_) != size) return false;
        if (!sha256_.empty()) EVP_DigestUpdate(hash_.get(), data, size);
        size_ += std::int64_t(size);
        return true;
    }

    bool matches() const {
        if (sha256_.empty()) return true;
        unsigned char digest[EVP_MAX_MD_SIZE];
        unsigned length = 0;
        std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> copy(EVP_MD_CTX_new(), EVP_MD_CTX_free);
        EVP_MD_CTX_copy_ex(copy.get(), hash_.get());
        EVP_DigestFinal_ex(copy.get(), digest, &length);
        std::string text;
        for (unsigned i = 0; i < length; ++i) {
            text += "0123456789abcdef"[digest[i] >> 4];
            text += "0123456789abcdef"[digest[i] & 15];
        }
        return text == sha256_;
    }

    HttpState finish() {
        if (!close()) return discard(), HttpState::notStored;
        if (!matches()) return discard(), HttpState::unreadable;
        std::error_code error;
        std::filesystem::rename(part_, file_, error);
        if (error) return discard(), HttpState::notStored;
        return HttpState::done;
    }

    // After a failure: what arrived is kept only where the next try can use it.
    void abandon() {
        if (!close() || sha256_.empty() || size_ == 0) discard();
    }

    void discard() {
        close();
        std::error_code ignored;
        std::filesystem::remove(part_, ignored);
    }

private:
    bool close() { return !out_ || std::fclose(std::exchange(out_, nullptr)) == 0; }

    std::filesystem::path file_, part_;
    std::string sha256_;
    std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> hash_{EVP_MD_CTX_new(), EVP_MD_CTX_free};
    std::FILE* out_ = nullptr;
    std::int64_t size_ = 0;
};

// A file without a place on the disk, for a library that insists on a path.
class MemoryFile {
public:
    explicit MemoryFile(std::string_view content) : file_(memfd_create("authorities", MFD_CLOEXEC)) {
        if (file_ < 0 || ::write(file_, content.data(), content.size()) != ssize_t(content.size()))
            throw std::runtime_error("no memory file");
    }
    MemoryFile(MemoryFile&& other) noexcept : file_(std::exchange(other.file_, -1)) {}
    MemoryFile& operator=(MemoryFile&&) = delete;
    ~MemoryFile() {
        if (file_ >= 0) ::close(file_);
    }
    std::string path() const { return "/proc/self/fd/" + std::to_string(file_); }

private:
    int file_;
};

}  // namespace

struct Http::Transfer {
    Id id = 0;
    HttpRequest request;
    int tries = 0;
    Clock::time_point notBefore{};
    std::atomic<std::int64_t> received{0}, total{0};

    // The try under way.
    CURL* handle = nullptr;
    curl_slist* headers = nullptr;
    std::unique_ptr<IncomingFile> incoming;
    std::int64_t kept = 0;  // of the file, from an earlier try
    bool answered = false;  // the body has begun
    bool toldEnough = false;
    HttpAnswer answer;  // state: why the body was refused

    bool isDownload() const { return !request.file.empty(); }
    const std::string& address() const {
        return tries % 2 && !request.fallbackUrl.empty() ? request.fallbackUrl : request.url;
    }

    bool refuse(HttpState why, std::string error) {
        answer.state = why;
        answer.error = std::move(error);
        return false;
    }

    bool receive(const char* data, std::size_t size, int status, std::int64_t length) {
        if (!answered) {
            answered = true;
            answer.status = status;
            if (kept > 0 && status == 200) kept = incoming->restart();  // this server sends whole files only
            received = kept;
            total = length > 0 ? length + kept : 0;
        }
        if (isDownload() && status < 300) {
            if (received + std::int64_t(size) > request.largestFile)
                return refuse(HttpState::unreadable, "the file is longer than expected");
            if (!incoming->write(data, size))
                return refuse(HttpState::notStored, "the file could not be written");
            received += std::int64_t(size);
            return true;
        }
        received += std::int64_t(size);
        std::size_t limit = isDownload() ? largestErrorPage : request.largestBody;
        if (answer.body.size() + size > limit) {
            toldEnough = status >= 300;  // the start of an error page
            return !toldEnough && refuse(HttpState::unreadable, "the answer is longer than expected");
        }
        answer.body.append(data, size);
        return true;
    }
};

struct Http::Worker {
    using Job = std::shared_ptr<Transfer>;

    Worker() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        multi = curl_multi_init();
        thread = std::thread([this] { run(); });
    }

    ~Worker() {
        {
            std::lock_guard lock(mutex);
            stopping = true;
        }
        curl_multi_wakeup(multi);
        thread.join();
        for (const Job& job : active) release(*job);
        curl_multi_cleanup(multi);
    }

    void run() {
        for (;;) {
            std::vector<Id> cancels;
            {
                std::lock_guard lock(mutex);
                if (stopping) return;
                queue.insert(queue.end(), inbox.begin(), inbox.end());
                inbox.clear();
                cancels.swap(toCancel);
            }
            for (Id id : cancels) cancel(id);

            int running = 0;
            curl_multi_perform(multi, &running);
            int left = 0;
            while (CURLMsg* message = curl_multi_info_read(multi, &left)) {
                if (message->msg != CURLMSG_DONE) continue;
                auto job = std::find_if(active.begin(), active.end(),
                                        [&](const Job& one) { return one->handle == message->easy_handle; });
                Job ended = *job;
                active.erase(job);
                finish(ended, message->data.result);
            }
            curl_multi_poll(multi, nullptr, 0, startDue(), nullptr);
        }
    }

    // Starts what may run now; answers how many milliseconds the next one has to wait.
    int startDue() {
        Clock::time_point now = Clock::now(), next = now + std::chrono::seconds(10);
        for (std::size_t i = 0; i < queue.size();) {
            Job job = queue[i];
            if (job->notBefore <= now && mayStart(*job)) {
                queue.erase(queue.begin() + long(i));
                start(job);  // one that fails at once may line up again
                continue;
            }
            if (job->notBefore > now) next = std::min(next, job->notBefore);
            ++i;
        }
        return int(std::chrono::ceil<std::chrono::milliseconds>(next - now).count());
    }

    // Posts never wait for downloads, and no two downloads write the same file.
    bool mayStart(const Transfer& transfer) const {
        if (!transfer.isDownload()) return true;
        return std::count_if(active.begin(), active.end(), [](const Job& job) { return job->isDownload(); }) <
                   downloadsAtOnce &&
               std::none_of(active.begin(), active.end(),
                            [&](const Job& job) { return job->request.file == transfer.request.file; });
    }

    void start(const Job& job) {
        Transfer& transfer = *job;
        transfer.answered = transfer.toldEnough = false;
        transfer.answer = {};
        transfer.kept = 0;
        if (transfer.isDownload()) {
            if (!transfer.incoming)
                transfer.incoming =
                    std::make_unique<IncomingFile>(transfer.request.file, transfer.request.sha256);
            transfer.kept = transfer.incoming->open();
            if (transfer.kept > 0 &&
                transfer.incoming->matches()) {  // all there, only the renaming was missed
                transfer.answer.status = 200;
                transfer.answer.state = transfer.incoming->finish();
                return deliver(job);
            }
        }
        transfer.received = transfer.kept;
        if (std::string_view(transfer.address()).starts_with(fileScheme)) return readFile(job);
        if (offline) {
            transfer.refuse(HttpState::noConnection, "no network");
            return settle(job);
        }

        const HttpRequest& request = transfer.request;
        CURL* handle = transfer.handle = curl_easy_init();
        curl_easy_setopt(handle, CURLOPT_URL, sendable(transfer.address()).c_str());
        curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
        curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
        curl_easy_setopt(handle, CURLOPT_BUFFERSIZE, receiveBuffer);
        curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT_MS, long(request.connectLimit.count()));
        curl_easy_setopt(handle, CURLOPT_MAXAGE_CONN, longestIdle);
        curl_easy_setopt(handle, CURLOPT_TIMEOUT_MS, long(request.totalLimit.count()));
        curl_easy_setopt(handle, CURLOPT_LOW_SPEED_LIMIT, 1L);
        curl_easy_setopt(handle, CURLOPT_LOW_SPEED_TIME,
                         long(std::chrono::ceil<std::chrono::seconds>(request.silenceLimit).count()));
        curl_easy_setopt(handle, CURLOPT_CAPATH,
                         nullptr);  // one file alone is parsed once, not per connection
        {
            std::lock_guard lock(mutex);
            if (!authorities.empty())
                curl_easy_setopt(handle, CURLOPT_CAINFO, authorities.back().path().c_str());
        }

        for (const auto& [name, value] : request.headers)
            transfer.headers = curl_slist_append(transfer.headers, (name + ": " + value).c_str());
        if (request.body) {
            transfer.headers = curl_slist_append(transfer.headers, "Expect:");
            curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request.body->size()));
            curl_easy_setopt(handle, CURLOPT_POSTFIELDS, request.body->c_str());
        } else if (request.headers.empty()) {  // headers may carry the user's token: never to another server
            curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
            curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 5L);
            // What was asked for in secret never comes in the open, where anybody could change it.
            bool open = transfer.address().starts_with("http://");
            curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, open ? "http,https" : "https");
        }
        curl_easy_setopt(handle, CURLOPT_HTTPHEADER, transfer.headers);
        // Files come as they are, but some servers store them compressed and send nothing else.
        curl_easy_setopt(handle, CURLOPT_ACCEPT_ENCODING, transfer.isDownload() ? "identity" : "");
        if (transfer.kept > 0)
            curl_easy_setopt(handle, CURLOPT_RANGE, (std::to_string(transfer.kept) + "-").c_str());

        curl_easy_setopt(handle, CURLOPT_WRITEDATA, &transfer);
        curl_easy_setopt(
            handle, CURLOPT_WRITEFUNCTION, +[](char* data, std::size_t, std::size_t size, void* to) {
                auto* target = static_cast<Transfer*>(to);
                long status = 0;
                curl_off_t length = 0;
                curl_easy_getinfo(target->handle, CURLINFO_RESPONSE_CODE, &status);
                curl_easy_getinfo(target->handle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
                return target->receive(data, size, int(status), length) ? size : std::size_t(0);
            });
        curl_multi_add_handle(multi, handle);
        active.push_back(job);
    }

    void readFile(const Job& job) {
        std::string path = job->address().substr(fileScheme.size());
        std::ifstream in(path, std::ios::binary);
        std::error_code error;
        std::int64_t size = std::int64_t(std::filesystem::file_size(path, error));
        job->answer.status = in && !error ? 200 : 404;
        if (job->answer.status == 404) job->answer.error = "no such file: " + path;
        std::vector<char> block(readBlock);
        while (job->answer.status == 200 &&
               (in.read(block.data(), std::streamsize(block.size())), in.gcount() > 0) &&
               job->receive(block.data(), std::size_t(in.gcount()), 200, size)) {
        }
        settle(job);
    }

    void finish(const Job& job, CURLcode code) {
        Transfer& transfer = *job;
        long status = 0;
        curl_off_t connected = 0;
        curl_easy_getinfo(transfer.handle, CURLINFO_RESPONSE_CODE, &status);
        curl_easy_getinfo(transfer.handle, CURLINFO_PRETRANSFER_TIME_T, &connected);
        transfer.answer.status = int(status);
        release(transfer);

        if (code != CURLE_OK && transfer.answer.state == HttpState::done && !transfer.toldEnough) {
            transfer.answer.error = curl_easy_strerror(code);
            if (code == CURLE_OPERATION_TIMEDOUT)
                transfer.answer.state = connected > 0 ? HttpState::timeout : HttpState::connectTimeout;
            else if (connected == 0) transfer.answer.state = HttpState::noConnection;
            else if (code == CURLE_BAD_CONTENT_ENCODING || code == CURLE_TOO_MANY_REDIRECTS ||
                     code == CURLE_UNSUPPORTED_PROTOCOL)
                transfer.answer.state = HttpState::unreadable;
            else transfer.answer.state = HttpState::lost;
        }
        settle(job);
    }

    // A try has ended: completes the file, and either plans the next try or hands the answer out.
    void settle(const Job& job) {
        Transfer& transfer = *job;
        HttpAnswer& answer = transfer.answer;
        if (transfer.isDownload()) {
            if (answer.ok()) {
                if (!transfer.answered && transfer.kept > 0)
                    transfer.incoming->restart();  // now an empty file
                answer.state = transfer.incoming->finish();
                if (answer.state == HttpState::notStored) answer.error = "the file could not be written";
                if (answer.state == HttpState::unreadable) answer.error = "the file is not the one expected";
            } else if (answer.state == HttpState::notStored || answer.state == HttpState::unreadable ||
                       answer.status >= 400) {
                transfer.incoming->discard();  // some gateways send whole files, but refuse the rest of one
            } else {
                transfer.incoming->abandon();
            }
        }
        if (!answer.ok() && transfer.tries < transfer.request.retries && worthAnotherTry(transfer)) {
            transfer.notBefore = Clock::now() + transfer.request.retryPause;
            ++transfer.tries;
            queue.push_back(job);
            return;
        }
        deliver(job);
    }

    static bool worthAnotherTry(const Transfer& transfer) {
        const HttpAnswer& answer = transfer.answer;
        if (answer.state == HttpState::notStored) return false;
        if (transfer.request.body)
            return answer.state == HttpState::noConnection || answer.state == HttpState::connectTimeout;
        if (!transfer.request.fallbackUrl.empty()) return true;
        return answer.state != HttpState::done || answer.status >= 500;
    }

    void deliver(const Job& job) {
        job->incoming.reset();
        if (!job->answer.ok() && job->answer.error.empty())
            job->answer.error = "status " + std::to_string(job->answer.status);
        std::lock_guard lock(mutex);
        outbox.emplace_back(job->id, std::move(job->answer));
    }

    void cancel(Id id) {
        auto isIt = [id](const Job& job) { return job->id == id; };
        Job job;
        if (auto found = std::find_if(active.begin(), active.end(), isIt); found != active.end()) {
            job = *found;
            active.erase(found);
            release(*job);
        } else if (found = std::find_if(queue.begin(), queue.end(), isIt); found != queue.end()) {
            job = *found;
            queue.erase(found);
        } else {
            return;  // its answer is under way
        }
        if (job->incoming) job->incoming->abandon();
        job->answer = {HttpState::cancelled, 0, "", "cancelled"};
        deliver(job);
    }

    void release(Transfer& transfer) {
        curl_multi_remove_handle(multi, transfer.handle);
        curl_easy_cleanup(std::exchange(transfer.handle, nullptr));
        curl_slist_free_all(std::exchange(transfer.headers, nullptr));
    }

    std::atomic<bool> offline = false;

    std::mutex mutex;  // guards these five
    bool stopping = false;
    std::vector<Job> inbox;
    std::vector<Id> toCancel;
    std::vector<std::pair<Id, HttpAnswer>> outbox;
    std::vector<MemoryFile> authorities;  // the last one counts; all stay, since curl knows them by path

    CURLM* multi = nullptr;  // from here on only the thread's
    std::vector<Job> queue;
    std::vector<Job> active;
    std::thread thread;
};

Http::Http() = default;
Http::~Http() = default;

Http::Worker& Http::worker() {
    if (!worker_) worker_ = std::make_unique<Worker>();
    return *worker_;
}

Http::Id Http::send(HttpRequest request, Callback callback) {
    auto transfer = std::make_shared<Transfer>();
    transfer->id = ++lastId_;
    waiting_[lastId_] = {std::move(callback), std::exchange(request.progress, nullptr), transfer};
    transfer->request = std::move(request);
    {
        std::lock_guard lock(worker().mutex);
        worker().inbox.push_back(std::move(transfer));
    }
    curl_multi_wakeup(worker().multi);
    return lastId_;
}

void Http::cancel(Id id) {
    auto waiting = waiting_.find(id);
    if (waiting == waiting_.end()) return;
    waiting->second.cancelled = true;
    {
        std::lock_guard lock(worker().mutex);
        worker().toCancel.push_back(id);
    }
    curl_multi_wakeup(worker().multi);
}

// Callbacks may send and cancel requests, so nothing here holds on to the table while one runs.
void Http::pump() {
    if (!worker_) return;
    std::vector<Id> moved;
    for (auto& [id, waiting] : waiting_) {
        std::int64_t received = waiting.transfer->received;
        if (waiting.progress && std::exchange(waiting.reported, received) != received) moved.push_back(id);
    }
    for (Id id : moved) {
        auto waiting = waiting_.find(id);
        if (waiting == waiting_.end() || waiting->second.cancelled) continue;
        run([report = waiting->second.progress, received = waiting->second.reported,
             total = waiting->second.transfer->total.load()] { report(received, total); });
    }

    std::vector<std::pair<Id, HttpAnswer>> answers;
    {
        std::lock_guard lock(worker().mutex);
        answers.swap(worker().outbox);
    }
    for (auto& [id, answer] : answers) {
        auto waiting = waiting_.extract(id);
        if (!waiting || !waiting.mapped().callback) continue;
        if (waiting.mapped().cancelled) answer = {HttpState::cancelled, 0, "", "cancelled"};
        run([&] { waiting.mapped().callback(std::move(answer)); });
    }
}

void Http::run(const std::function<void()>& call) {
    try {
        call();
    } catch (const std::exception& error) {
        logText(LogLevel::exception, "HTTP callback: {}", error.what());
    }
}

std::string Http::trust(const std::string& certificate) {
    std::unique_ptr<BIO, decltype(&BIO_free)> text(
        BIO_new_mem_buf(certificate.data(), int(certificate.size())), BIO_free);
    std::unique_ptr<X509, decltype(&X509_free)> parsed(
        PEM_read_bio_X509(text.get(), nullptr, nullptr, nullptr), X509_free);
    if (!parsed) throw std::runtime_error("not a certificate");
    trusted_ += certificate + "\n";
    const char* system = curl_version_info(CURLVERSION_NOW)->cainfo;
    MemoryFile file((system ? readText(system) : "") + "\n" + trusted_);
    std::lock_guard lock(worker().mutex);
    worker().authorities.push_back(std::move(file));
    return worker().authorities.back().path();
}

void Http::setOffline(bool offline) { offline_ = worker().offline = offline; }

bool Http::reachable(std::string_view url) const {
    if (offline_) return false;
    std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parts(curl_url(), curl_url_cleanup);
    char* host = nullptr;
    if (curl_url_set(parts.get(), CURLUPART_URL, sendable(url).c_str(), 0) == CURLUE_OK)
        curl_url_get(parts.get(), CURLUPART_HOST, &host, 0);
    std::string name = host ? host : "";
    curl_free(host);
    if (name == "localhost" || name.starts_with("127.")) return true;

    ifaddrs* interfaces = nullptr;
    if (getifaddrs(&interfaces) != 0) return true;  // unknown: let the request find out
    bool found = false;
    for (ifaddrs* one = interfaces; one; one = one->ifa_next) {
        bool up =
            (one->ifa_flags & IFF_UP) && (one->ifa_flags & IFF_RUNNING) && !(one->ifa_flags & IFF_LOOPBACK);
        found |= up && one->ifa_addr &&
                 (one->ifa_addr->sa_family == AF_INET || one->ifa_addr->sa_family == AF_INET6);
    }
    freeifaddrs(interfaces);
    return found;
}

Http& http() {
    // First, so that the encryption it sets up is still there when the transport's thread ends at the app's
    // end.
    [[maybe_unused]] static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
    static Http transport;
    return transport;
}

static PhaseHook pumpEachFrame(Phase::input, 0, [] { http().pump(); });

Task<HttpAnswer> fetch(HttpRequest request) {
    struct UnderWay {
        Http::Id id;
        ~UnderWay() { http().cancel(id); }  // when the task is stopped
    };
    bool atOnce = clockIsVirtual() && request.url.starts_with(fileScheme);  // the same frames in every run
    auto answer = std::make_shared<std::optional<HttpAnswer>>();
    UnderWay underWay{
        http().send(std::move(request), [answer](HttpAnswer got) { *answer = std::move(got); })};
    while (atOnce && !answer->has_value()) {
        std::this_thread::sleep_for(std::chrono::microseconds(50));
        http().pump();
    }
    if (!answer->has_value()) co_await until([answer] { return answer->has_value(); });
    co_return std::move(**answer);
}

HttpRequest postJson(std::string url, std::string json) {
    HttpRequest request;
    request.url = std::move(url);
    request.headers = {{"Content-Type", "application/json; charset=utf-8"}};
    request.body = std::move(json);
    return request;
}

HttpRequest postForm(std::string url, const std::vector<std::pair<std::string, std::string>>& fields) {
    HttpRequest request;
    request.url = std::move(url);
    request.headers = {{"Content-Type", "application/x-www-form-urlencoded"}};
    request.body = "";
    for (const auto& [name, value] : fields)
        *request.body += (request.body->empty() ? "" : "&") + urlEncoded(name) + "=" + urlEncoded(value);
    return request;
}
