/*
 * Runs the HTTP client against a local HTTPS server, and in two tests against bare httplib
 * servers, and checks the state, status, body and files that a request leaves. The fixture puts
 * one picture into the folder the server serves, and download() asks for it with its hash and a
 * target file. Answers come through a callback while the client is pumped, so get() sends a
 * request and wait() pumps until the callback has filled an optional. Most tests set faults on the
 * server first, then send, then look at the target and the ".part" file beside it.
 */
#include "engine/net/http.h"

#include <gtest/gtest.h>
#include <httplib.h>
#include <sys/resource.h>

#include <csignal>
#include <fstream>
#include <thread>

#include "engine/base/files.h"
#include "engine/base/folders.h"
#include "server/local_server.h"

using namespace std::chrono_literals;

class HttpTest : public ::testing::Test {
protected:
    void SetUp() override {
        // The name has a space and Chinese characters, and download() puts it into the URL as it
        // is, so the client has to do the escaping.
        writeFile(folder + "/content/VistaCoachPlus/Texture/休息 一下.bin", picture);
        client.trust(server.certificate());
    }
    ~HttpTest() override { deleteFile(folder); }

    ServerOptions options() {
        ServerOptions chosen;
        chosen.identityFolder = folder + "/identity";
        chosen.contentFolders = {folder + "/content"};
        return chosen;
    }

    HttpAnswer get(HttpRequest request) {
        std::optional<HttpAnswer> answer;
        client.send(std::move(request), [&](HttpAnswer got) { answer = std::move(got); });
        return wait(answer);
    }

    // Gives up after 20 seconds. value() then throws, which ends the test as failed instead of
    // letting it hang.
    HttpAnswer wait(std::optional<HttpAnswer>& answer) {
        for (auto end = std::chrono::steady_clock::now() + 20s;
             !answer && std::chrono::steady_clock::now() < end;) {
            client.pump();
            std::this_thread::sleep_for(1ms);
        }
        return answer.value();
    }

    // A download whose hash is known.
    HttpRequest download() {
        HttpRequest request;
        request.url = server.content() + "/Texture/休息 一下.bin";
        request.file = target;
        request.sha256 = pictureHash;
        request.retryPause = 1ms;
        return request;
    }
    // A download grows in the ".part" file and gets the target's name only when complete, so both
    // names have to be looked at.
    bool noLeftovers() { return !fileExists(target) && !fileExists(target + ".part"); }

    // Members are made from top to bottom: target and options() both read folder, so it has to
    // stay first.
    std::string folder = newFolder("http_test");
    std::string target = folder + "/downloads/picture";
    // 400,001 bytes. Half of that is rounded down to 200,000, the size a broken download is
    // expected to leave.
    std::string picture = std::string(400'000, 'a') + "!";
    std::string pictureHash = "bdc6f00aa5bc75b3f40ef9fcf3252a9e654b2b59122e2348202f6a4873c609c9";
    LocalServer server{options()};
    Http client;
};

// What the callers tell apart, each from a server that really behaves so.
TEST_F(HttpTest, TellsOutcomesApart) {
    struct Case {
        const char* name;
        std::vector<ServerFault> faults;
        HttpState state;
        int status;
    };
    const std::string path = "/statistics/systemMaintenance";
    // A complete answer is done whatever its status, so a 503 is too, and only ok() tells it from
    // a 200. A broken answer keeps the 200 that came before the break; a silent server leaves 0.
    for (const Case& one : std::vector<Case>{
             {"good", {}, HttpState::done, 200},
             {"error page", {{path, ServerFault::error, 0, 503}}, HttpState::done, 503},
             {"silent", {{path, ServerFault::silent}}, HttpState::timeout, 0},
             {"broken off", {{path, ServerFault::broken}}, HttpState::lost, 200},
         }) {
        SCOPED_TRACE(one.name);
        server.setFaults(one.faults);
        HttpRequest request = postJson(server.address() + path, R"({"platform":1})");
        if (one.state == HttpState::timeout) request.totalLimit = 500ms;
        HttpAnswer answer = get(request);
        EXPECT_EQ(answer.state, one.state) << answer.error;
        EXPECT_EQ(answer.status, one.status);
        // The error text is filled exactly when ok() is false, so also for an error page whose
        // state is done.
        EXPECT_EQ(answer.ok(), answer.error.empty());
        if (one.state == HttpState::done) EXPECT_FALSE(answer.body.empty());
    }

    EXPECT_EQ(get({"https://127.0.0.1:1/"}).state, HttpState::noConnection);
    HttpRequest tooLong{server.content() + "/Texture/休息 一下.bin"};
    // The picture has 400,001 bytes. A body over the limit is refused, not cut short.
    tooLong.largestBody = 1000;
    EXPECT_EQ(get(tooLong).state, HttpState::unreadable);
    client.setOffline(true);
    EXPECT_FALSE(client.reachable(server.address()));
    HttpRequest stubborn{server.address() + path};
    stubborn.retries = 5;
    stubborn.retryPause = 0ms;
    EXPECT_EQ(get(stubborn).state, HttpState::noConnection);
}

// This client was never told to trust the certificate. The handshake fails before a request goes
// out, so the server has nothing to report.
TEST_F(HttpTest, RefusesAServerThatCannotProveWhoItIs) {
    Http stranger;
    std::optional<HttpAnswer> answer;
    stranger.send({server.address()}, [&](HttpAnswer got) { answer = got; });
    while (!answer) stranger.pump();
    EXPECT_EQ(answer->state, HttpState::noConnection);
    EXPECT_TRUE(server.reports().empty());
}

// A course's minutes must not be counted twice because an answer was slow.
TEST_F(HttpTest, RepeatsAPostOnlyWhenNothingWasSent) {
    server.setFaults({{"/appUser/keepTime", ServerFault::broken, 0, 0, 1}});
    HttpRequest request = postJson(server.address() + "/appUser/keepTime", "{}");
    // Two retries are allowed, yet the server sees one request: the break came after the POST had
    // arrived, and a second one could count the minutes again.
    request.retries = 2;
    EXPECT_EQ(get(request).state, HttpState::lost);
    EXPECT_EQ(server.reports("/appUser/keepTime").size(), 1u);
}

TEST_F(HttpTest, GoesOnWhereABrokenDownloadStopped) {
    server.setFaults({{"/VistaCoachPlus", ServerFault::broken, 0, 0, 2}});
    EXPECT_EQ(get(download()).state, HttpState::lost);
    EXPECT_FALSE(fileExists(target));
    EXPECT_EQ(fileSize(target + ".part"), picture.size() / 2);

    std::int64_t first = -1;
    HttpRequest again = download();
    again.retries = 1;
    again.progress = [&](std::int64_t received, std::int64_t total) {
        // The first report tells where the download began. Starting over would report less than
        // 200,000 bytes at first.
        if (first < 0) first = received;
        // The total may be unknown, which is 0. When known it is the size of the whole file, not
        // of the rest.
        if (total) EXPECT_EQ(total, std::int64_t(picture.size()));
    };
    EXPECT_TRUE(get(again).ok());
    EXPECT_GE(first, std::int64_t(picture.size() / 2));
    EXPECT_EQ(readText(target), picture);
    EXPECT_FALSE(fileExists(target + ".part"));
}

TEST_F(HttpTest, LeavesNoFileBehindAFailure) {
    // Wrong content, unlike a download that broke off, must not stay as a part, or the next
    // request would go on from it.
    server.setFaults({{"/VistaCoachPlus", ServerFault::nonsense}});
    EXPECT_EQ(get(download()).state, HttpState::unreadable);
    EXPECT_TRUE(noLeftovers());

    server.setFaults({{"/VistaCoachPlus", ServerFault::error, 0, 404}});
    HttpAnswer missing = get(download());
    EXPECT_EQ(missing.status, 404);
    EXPECT_NE(missing.body.find("<html>"), std::string::npos);
    // If the part outlived the refusal, each later try would ask for the same rest and be refused
    // again.
    writeFile(target + ".part", "a broken try");
    get(download());  // asks for the rest, which some gateways always refuse
    EXPECT_TRUE(noLeftovers());

    server.setFaults({{"/VistaCoachPlus", ServerFault::error, 0, 503, -1, picture}});
    writeFile(target + ".part", "a broken try");
    HttpAnswer longPage = get(download());  // its start is enough
    EXPECT_TRUE(noLeftovers());
    EXPECT_EQ(longPage.state, HttpState::done);
    EXPECT_EQ(longPage.status, 503);
    // An error page that is too long is cut and still counts as done, unlike the body over
    // largestBody above.
    EXPECT_LT(longPage.body.size(), picture.size());

    server.setFaults({});
    HttpRequest small = download();
    small.largestFile = std::int64_t(picture.size()) - 1;
    EXPECT_EQ(get(small).state, HttpState::unreadable);
    EXPECT_TRUE(noLeftovers());

    // Writing past the file size limit raises this signal, which ends the process by default.
    // Ignored, the write just fails, as on a full disk.
    std::signal(SIGXFSZ, SIG_IGN);
    // Only the soft limit drops, to 100,000 bytes. It holds for the whole process, so it has to be
    // put back before anything else writes.
    rlimit full{100'000, RLIM_INFINITY}, before{};
    getrlimit(RLIMIT_FSIZE, &before);
    setrlimit(RLIMIT_FSIZE, &full);
    EXPECT_EQ(get(download()).state, HttpState::notStored);
    setrlimit(RLIMIT_FSIZE, &before);
    EXPECT_TRUE(noLeftovers());
}

TEST_F(HttpTest, IsNeverLedFromHttpsToHttp) {
    // Uses the local server's certificate, which the fixture's client trusts already.
    httplib::SSLServer safe((folder + "/identity/certificate.pem").c_str(),
                            (folder + "/identity/key.pem").c_str());
    httplib::Server open;
    std::string safeUrl = "https://127.0.0.1:" + std::to_string(safe.bind_to_any_port("127.0.0.1"));
    std::string openUrl = "http://127.0.0.1:" + std::to_string(open.bind_to_any_port("127.0.0.1"));
    std::vector<std::jthread> threads;
    // Both servers get the same paths, so each direction can be tried; of the four, only https to
    // http must fail.
    for (httplib::Server* one : {static_cast<httplib::Server*>(&safe), &open}) {
        one->set_keep_alive_max_count(1);
        one->Get("/list", [](auto&, auto& answer) { answer.body = "list"; });
        one->Get("/to-safe", [&](auto&, auto& answer) { answer.set_redirect(safeUrl + "/list"); });
        one->Get("/to-open", [&](auto&, auto& answer) { answer.set_redirect(openUrl + "/list"); });
        threads.emplace_back([one] { one->listen_after_bind(); });
    }
    EXPECT_TRUE(get({safeUrl + "/to-safe"}).ok());
    EXPECT_TRUE(get({openUrl + "/to-safe"}).ok());
    EXPECT_TRUE(get({openUrl + "/to-open"}).ok());
    EXPECT_FALSE(get({safeUrl + "/to-open"}).ok());
    // listen_after_bind() returns only after stop(), and the threads are joined when they go out
    // of scope, so both stops have to come first.
    safe.stop();
    open.stop();
}

TEST_F(HttpTest, UnpacksWhatAServerStoresCompressed) {
    httplib::Server packed;
    packed.Get("/list.txt", [](auto&, auto& answer) {
        answer.set_header("Content-Encoding", "gzip");
        // The length is given because the data contains zero bytes; without it the string would
        // end at the first one.
        answer.body =
            std::string("\x1f\x8b\x08\0\0\0\0\0\x02\x03\x7b\xba\x74\x2f\0\xc4\x4c\xc8\x36\x03\0\0\0", 23);
    });
    HttpRequest request{"http://127.0.0.1:" + std::to_string(packed.bind_to_any_port("127.0.0.1")) +
                        "/list.txt"};
    std::jthread thread([&] { packed.listen_after_bind(); });
    request.file = target;
    EXPECT_TRUE(get(request).ok());
    EXPECT_EQ(readText(target), "好");
    packed.stop();
}

TEST_F(HttpTest, TakesTheOtherAddressInTurn) {
    HttpRequest request = download();
    // Moves the good address to fallbackUrl and puts a missing one in its place. The one retry is
    // what reaches the fallback.
    request.fallbackUrl = std::exchange(request.url, server.content() + "/missing");
    request.retries = 1;
    EXPECT_TRUE(get(request).ok());
}

TEST_F(HttpTest, CancelsWithOneLastCall) {
    server.setFaults({{"/VistaCoachPlus", ServerFault::silent}});
    std::optional<HttpAnswer> answer;
    Http::Id id = client.send(download(), [&](HttpAnswer got) { answer = got; });
    std::this_thread::sleep_for(50ms);
    // Cancelling does not drop the callback: it still comes, with the state cancelled, once the
    // client is pumped.
    client.cancel(id);
    EXPECT_EQ(wait(answer).state, HttpState::cancelled);
    EXPECT_TRUE(noLeftovers());
}

TEST_F(HttpTest, ReadsLocalFilesLikeAnswers) {
    std::string path = folder + "/cached 100%?v=2.txt";
    writeFile(path, "好");
    EXPECT_EQ(get({"file://" + path}).body, "好");
    EXPECT_EQ(get({"file://" + path + "x"}).status, 404);
}
