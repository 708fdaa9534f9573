#include "server/local_server.h"

#include <httplib.h>

#include <condition_variable>
#include <cstdio>
#include <filesystem>
#include <mutex>
#include <stdexcept>
#include <thread>

#include "engine/base/files.h"
#include "server/api/api.h"
#include "server/certificate.h"
#include "server/features/training/course.h"

namespace {

using server::contentRoot;

constexpr std::size_t connections = 64;
constexpr std::size_t reportsKept = 10'000;
constexpr std::size_t largestRequest = 1 << 20;
constexpr int deepestBody = 32;  // copying a value takes stack for each level
constexpr double mostDaysAtOnce = 3660;

const std::map<std::string, ServerFault::Kind> faultNames = {
    {"slow", ServerFault::slow},       {"silent", ServerFault::silent},     {"broken", ServerFault::broken},
    {"expired", ServerFault::expired}, {"nonsense", ServerFault::nonsense}, {"error", ServerFault::error},
};

bool loadIdentity(SSL_CTX& context, const ServerIdentity& identity) {
    std::unique_ptr<BIO, decltype(&BIO_free)> certificateText(
        BIO_new_mem_buf(identity.certificate.data(), int(identity.certificate.size())), BIO_free);
    std::unique_ptr<BIO, decltype(&BIO_free)> keyText(
        BIO_new_mem_buf(identity.key.data(), int(identity.key.size())), BIO_free);
    std::unique_ptr<X509, decltype(&X509_free)> certificate(
        PEM_read_bio_X509(certificateText.get(), nullptr, nullptr, nullptr), X509_free);
    std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(
        PEM_read_bio_PrivateKey(keyText.get(), nullptr, nullptr, nullptr), EVP_PKEY_free);
    return SSL_CTX_use_certificate(&context, certificate.get()) == 1 &&
           SSL_CTX_use_PrivateKey(&context, key.get()) == 1;
}

std::string normal(const std::string& path) { return std::filesystem::path(path).lexically_normal(); }

void respond(httplib::Response& response, const nlohmann::json& answer) {
    response.set_content(answer.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace),
                         "application/json; charset=utf-8");
}

// No object for what can't be read.
nlohmann::json bodyOf(const httplib::Request& request, bool form) {
    nlohmann::json body = nlohmann::json::object();
    if (!form && !request.body.empty()) {
        auto shallow = [](int depth, auto, auto&) { return depth <= deepestBody; };
        return nlohmann::json::parse(request.body, shallow, false);
    }
    for (const auto& [name, value] : request.params) body[name] = value;
    return body;
}

void addStars(server::Call& call, int count) {
    if (count >= 0) call.account().earn(count, "任务", "老师的奖励");
    else call.account().spend(-count, "兑换", "老师收回");
}

}  // namespace

struct LocalServer::Parts {
    explicit Parts(ServerOptions given)
        : options(std::move(given)),
          identity(serverIdentity(options.identityFolder)),
          server([this](SSL_CTX& context) { return loadIdentity(context, identity); }) {
        server.new_task_queue = [] { return new httplib::ThreadPool(connections); };
        server.set_keep_alive_max_count(1'000'000);
        server.set_keep_alive_timeout(30);
        server.set_tcp_nodelay(true);
        server.set_payload_max_length(largestRequest);
        int listening = -1;
        server.set_socket_options([&](int socket) {
            int yes = 1;  // no sharing of ports: a second server must be refused
            setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
            listening = socket;
        });
        auto handler = [this](const httplib::Request& request, httplib::Response& response) {
            serve(request, response);
        };
        server.Get("/.*", handler);
        server.Post("/.*", handler);

        port = options.port;
        if (port == 0) port = server.bind_to_any_port("127.0.0.1");
        else if (!server.bind_to_port("127.0.0.1", port)) port = -1;
        if (port < 0) throw std::runtime_error("port " + std::to_string(options.port) + " is taken");
        listen(listening, connections);  // the library lets only five wait, and the sixth for a whole second
        address = "https://127.0.0.1:" + std::to_string(port);
        api = std::make_unique<server::Api>(options, address, identity.key);
        thread = std::thread([this] { server.listen_after_bind(); });
    }

    ~Parts() {
        {
            std::lock_guard lock(mutex);
            stopping = true;
        }
        wake.notify_all();
        while (!server.is_running())
            std::this_thread::yield();  // stop() would miss a server that just starts
        server.stop();
        hangUp();
        thread.join();
    }

    // Connections that clients keep for later would hold up the end for a second.
    void hangUp() const {
        for (const auto& entry : std::filesystem::directory_iterator("/proc/self/fd")) {
            int socket = std::atoi(entry.path().filename().c_str());
            sockaddr_in here{};
            socklen_t size = sizeof here;
            if (getsockname(socket, reinterpret_cast<sockaddr*>(&here), &size) == 0 &&
                here.sin_family == AF_INET && ntohs(here.sin_port) == port)
                shutdown(socket, SHUT_RDWR);
        }
    }

    void serve(const httplib::Request& request, httplib::Response& response) {
        if (request.path.starts_with("/control/")) return control(request, response);
        ServerFault fault = takeFault(request.path);
        bool failing = fault.times != 0;
        if (failing && fault.kind == ServerFault::slow) wait(fault.seconds);
        if (failing && fault.kind == ServerFault::silent) holdUntilMended();

        bool lost = fault.kind == ServerFault::silent || fault.kind == ServerFault::expired ||
                    fault.kind == ServerFault::error;
        if (request.path.starts_with(contentRoot)) sendFile(request, response);
        else sendAnswer(request, response, !(failing && lost));

        if (failing) spoil(response, fault);
        if (options.talkative)
            std::printf("%s %s%s\n", request.method.c_str(), request.path.c_str(),
                        failing ? "  (fault)" : "");
    }

    void sendFile(const httplib::Request& request, httplib::Response& response) {
        {
            std::lock_guard lock(mutex);
            record({request.path, {}, false});
        }
        std::string path = normal(request.path);
        for (const std::string& folder : options.contentFolders) {
            std::string file = folder + path;
            if (!std::filesystem::is_regular_file(file)) continue;
            Bytes content = readBytes(file);
            response.set_content(reinterpret_cast<const char*>(content.data()), content.size(),
                                 "application/octet-stream");
            return;
        }
        response.status = 404;
        response.set_content("没有这个文件", "text/plain; charset=utf-8");
    }

    void sendAnswer(const httplib::Request& request, httplib::Response& response, bool carryOut) {
        std::lock_guard lock(mutex);
        bool page = api->isPage(request.path), get = request.method != "POST";
        nlohmann::json body = bodyOf(request, page || get);
        std::string token = request.get_header_value("X-Authorization-Token");
        if (carryOut && page) {
            server::Api::PageAnswer answer = api->page(request.path, body);
            response.status = answer.status;
            response.set_content(answer.content, answer.type);
        } else if (carryOut) {  // any other GET is for the log endpoint, whose answer is not read
            respond(response, get ? nlohmann::json() : api->answer(request.path, body, token));
        }
        if (!body.is_object()) body = nullptr;
        else
            for (const char* secret : {"password", "code", "sign"}) body.erase(secret);
        record({request.path, std::move(body), !token.empty()});
    }

    std::string tokenOf(const std::string& phone) {
        std::string token;
        api->change([&](server::Call& call) { token = call.tokenOf(call.signUp(phone)); });
        return token;
    }

    void change(const std::string& phone, const std::function<void(server::Call&)>& work) {
        std::lock_guard lock(mutex);
        api->change(work, nlohmann::json::object(), tokenOf(phone));
    }

    // Tells the server's time after it.
    std::string passDays(double days) {
        if (!(days >= 0 && days <= mostDaysAtOnce))
            throw std::invalid_argument("days pass forward, ten years at most");
        std::lock_guard lock(mutex);
        api->moveClock(server::Time(days * server::secondsADay));
        std::string time;
        api->change([&](server::Call& call) { time = server::timeText(call.now); });
        return time;
    }

    void record(ServerReport report) {
        if (reports.size() >= reportsKept) reports.erase(reports.begin());
        reports.push_back(std::move(report));
    }

    void spoil(httplib::Response& response, const ServerFault& fault) {
        auto type = response.get_header_value("Content-Type");
        if (fault.kind == ServerFault::expired) {
            respond(response,
                    {{"success", false}, {"code", 401}, {"message", "登录已过期"}, {"result", nullptr}});
        } else if (fault.kind == ServerFault::nonsense) {
            response.body.assign(response.body.size(), '?');
        } else if (fault.kind == ServerFault::error) {
            response.status = fault.status;
            response.set_content(
                fault.body.empty() ? "<html><body>Something went wrong.</body></html>" : fault.body,
                "text/html");
        } else if (fault.kind == ServerFault::broken || fault.kind == ServerFault::silent) {
            bool nothing = fault.kind == ServerFault::silent;
            std::string body = std::move(response.body);
            std::size_t size = body.size();
            response.headers.erase("Content-Type");
            response.set_content_provider(
                size, type.empty() ? "text/plain" : type,
                [body = std::move(body), nothing](std::size_t offset, std::size_t length,
                                                  httplib::DataSink& sink) {
                    if (!nothing) sink.write(body.data() + offset, length / 2);
                    return false;
                });
        }
    }

    void control(const httplib::Request& request, httplib::Response& response) try {
        // Once a browser was told to trust the certificate, a page of any site can send requests here.
        if (request.get_header_value("User-Agent").starts_with("Mozilla/"))
            throw std::runtime_error("not for browsers");
        std::string phone = request.get_param_value("phone");
        auto number = [&](const char* name, int usual) {
            return request.has_param(name) ? std::stoi(request.get_param_value(name)) : usual;
        };
        if (request.path == "/control/faults" && request.method == "POST") {
            std::vector<ServerFault> list;
            for (const auto& one : nlohmann::json::parse(request.body))
                list.push_back({one.at("path"), faultNames.at(one.at("fault")), one.value("seconds", 3.0),
                                one.value("status", 500), one.value("times", -1), one.value("body", "")});
            setFaults(std::move(list));
            respond(response, true);
        } else if (request.path == "/control/reports") {
            nlohmann::json list = nlohmann::json::array();
            for (const ServerReport& report : reportsOf(request.get_param_value("path")))
                list.push_back({{"path", report.path}, {"body", report.body}, {"loggedIn", report.loggedIn}});
            respond(response, list);
        } else if (request.path == "/control/code") {
            std::lock_guard lock(mutex);
            respond(response, api->sms().last(phone, number("type", 0)));
        } else if (request.path == "/control/day") {
            respond(response,
                    passDays(request.has_param("add") ? std::stod(request.get_param_value("add")) : 0));
        } else if (request.path == "/control/stars" && !phone.empty()) {
            change(phone, [&](server::Call& call) {
                addStars(call, number("add", 0));
                respond(response, call.account().stars());
            });
        } else if (request.path == "/control/train" && !phone.empty()) {
            change(phone,
                   [&](server::Call& call) { server::training::trainCourses(call, number("courses", 99)); });
            respond(response, true);
        } else {
            response.status = 404;
        }
    } catch (const std::exception& error) {
        response.status = 400;
        respond(response, error.what());
    }

    void setFaults(std::vector<ServerFault> list) {
        std::lock_guard lock(mutex);
        faults = std::move(list);
        ++faultsSet;
        wake.notify_all();
    }

    ServerFault takeFault(const std::string& path) {
        std::lock_guard lock(mutex);
        for (ServerFault& fault : faults) {
            if (fault.times == 0 || !path.starts_with(fault.path)) continue;
            ServerFault now = fault;
            if (fault.times > 0) --fault.times;
            return now;
        }
        ServerFault none;
        none.times = 0;
        return none;
    }

    void wait(double seconds) {
        std::unique_lock lock(mutex);
        wake.wait_for(lock, std::chrono::duration<double>(seconds), [this] { return stopping; });
    }

    // No longer, or the held requests would use up all connections.
    void holdUntilMended() {
        std::unique_lock lock(mutex);
        wake.wait(lock, [this, known = faultsSet] { return stopping || faultsSet != known; });
    }

    std::vector<ServerReport> reportsOf(const std::string& path) const {
        std::lock_guard lock(mutex);
        std::vector<ServerReport> found;
        for (const ServerReport& report : reports)
            if (report.path.starts_with(path)) found.push_back(report);
        return found;
    }

    ServerOptions options;
    ServerIdentity identity;
    httplib::SSLServer server;
    int port = 0;
    std::string address;

    mutable std::mutex mutex;  // guards the rest
    std::condition_variable wake;
    bool stopping = false;
    std::unique_ptr<server::Api> api;
    std::vector<ServerFault> faults;
    int faultsSet = 0;  // how often
    std::vector<ServerReport> reports;
    std::thread thread;
};

LocalServer::LocalServer(ServerOptions options) : parts_(std::make_unique<Parts>(std::move(options))) {}
LocalServer::~LocalServer() = default;

const std::string& LocalServer::address() const { return parts_->address; }
const std::string& LocalServer::certificate() const { return parts_->identity.certificate; }

void LocalServer::setFaults(std::vector<ServerFault> faults) { parts_->setFaults(std::move(faults)); }

std::vector<ServerReport> LocalServer::reports(const std::string& path) const {
    return parts_->reportsOf(path);
}

std::string LocalServer::smsCode(const std::string& phone, int type) const {
    std::lock_guard lock(parts_->mutex);
    return parts_->api->sms().last(phone, type);
}

nlohmann::json LocalServer::ask(const std::string& phone, const std::string& path,
                                const nlohmann::json& body) {
    std::lock_guard lock(parts_->mutex);
    return parts_->api->answer(path, body, parts_->tokenOf(phone));
}

std::string LocalServer::page(const std::string& path, const nlohmann::json& query) {
    std::lock_guard lock(parts_->mutex);
    return parts_->api->page(path, query).content;
}

void LocalServer::change(const std::string& phone, const std::function<void(server::Call&)>& work) {
    parts_->change(phone, work);
}

int LocalServer::stars(const std::string& phone) {
    int count = 0;
    change(phone, [&](server::Call& call) { count = call.account().stars(); });
    return count;
}

void LocalServer::giveStars(const std::string& phone, int count) {
    change(phone, [&](server::Call& call) { addStars(call, count); });
}

void LocalServer::train(const std::string& phone, int courses) {
    change(phone, [&](server::Call& call) { server::training::trainCourses(call, courses); });
}

void LocalServer::passDays(double days) { parts_->passDays(days); }

void LocalServer::restart() {
    std::lock_guard lock(parts_->mutex);
    parts_->api.reset();
    parts_->api = std::make_unique<server::Api>(parts_->options, parts_->address, parts_->identity.key);
}
