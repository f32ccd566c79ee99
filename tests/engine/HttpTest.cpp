#include "engine/system/Http.h"

#include <dlfcn.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <netdb.h>

#include <chrono>
#include <thread>

#include "tests/TestScene.h"
#include "tests/TestServer.h"

using testing::HasSubstr;
using testing::Not;

/// Replaces the system's function for the HTTP library, so that one host name takes a second to fail.
extern "C" int getaddrinfo(const char* host, const char* service, const addrinfo* hints, addrinfo** found) {
    if (host && std::string_view(host) == "slow.test") {
        std::this_thread::sleep_for(std::chrono::seconds(1));
        return EAI_AGAIN;
    }
    static const auto ask = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    return ask(host, service, hints, found);
}

namespace {

/// Returns the request itself, or the answer that its path asks for.
std::string AnswerTo(const std::string& question) {
    const auto asksFor = [&question](const char* path) { return question.find(path) != question.npos; };
    if (asksFor(" /silent")) return "";
    if (asksFor(" /missing")) return "HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\nnone";
    if (asksFor(" /trap"))
        return "HTTP/1.1 302 Found\r\nLocation: file:///etc/passwd\r\nContent-Length: 0\r\n\r\n";
    if (asksFor(" /dated"))
        return "HTTP/1.1 200 OK\r\ndate: Wed, 18 Jun 2025 10:00:00 GMT\r\nContent-Length: 0\r\n\r\n";
    return TestServer::Ok(question);
}

/// Runs frames until the reply has arrived.
HttpReply Await(TestScene& scene, const Task<HttpReply>& task) {
    EXPECT_FALSE(task.IsDone()) << "completed within the call";
    for (int frame = 0; frame < 5000 && !task.IsDone(); ++frame) {
        scene.RunFrames(1);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_TRUE(task.IsDone());
    return task.Result();
}

}  // namespace

TEST(Http, SendsWhatTheServersExpect) {
    const TestServer server(AnswerTo);
    TestScene scene;
    const HttpReply got = Await(scene, Http::Get(server.url + "/select?appid=1"));
    EXPECT_TRUE(got.IsOk()) << got.error;
    EXPECT_THAT(got.body, HasSubstr("GET /select?appid=1 HTTP"));

    const HttpReply form = Await(scene, Http::PostForm(server.url, {{"name", "Zoë & co"}, {"data", "{}"}}));
    EXPECT_THAT(form.body, HasSubstr("POST / HTTP"));
    EXPECT_THAT(form.body, HasSubstr("Content-Type: application/x-www-form-urlencoded"));
    EXPECT_THAT(form.body, HasSubstr("\r\n\r\nname=Zo%C3%AB%20%26%20co&data=%7B%7D"));

    const std::string save(2'000'000, 's');
    const HttpReply large = Await(scene, Http::Send({.url = server.url, .body = save}));
    EXPECT_TRUE(large.body.ends_with("\r\n\r\n" + save));
}

TEST(Http, ABodyFollowsToWhereItsServerHasMoved) {
    const TestServer server(AnswerTo);
    TestScene scene;
    for (const char* moved : {"301", "302", "307", "308"}) {
        const TestServer before([&](const std::string&) {
            return std::string("HTTP/1.1 ") + moved + " Moved\r\nLocation: " + server.url +
                   "/save\r\nContent-Length: 0\r\n\r\n";
        });
        const HttpReply reply = Await(
            scene,
            Http::Send({.url = before.url,
                        .headers = {{"Content-Type", "application/json"}, {"Authorization", "a secret"}},
                        .body = "{}"}));
        EXPECT_THAT(reply.body, HasSubstr("POST /save HTTP")) << moved;
        EXPECT_THAT(reply.body, HasSubstr("Content-Type: application/json")) << moved;
        EXPECT_TRUE(reply.body.ends_with("\r\n\r\n{}")) << moved;
        EXPECT_THAT(reply.body, Not(HasSubstr("a secret"))) << moved << ": it was meant for the first server";
    }
}

TEST(Http, RepliesSayWhatTimeItIsAtTheServer) {
    const TestServer server(AnswerTo);
    TestScene scene;
    EXPECT_EQ(Await(scene, Http::Get(server.url + "/dated")).sentAt, 1'750'240'800);
    EXPECT_EQ(Await(scene, Http::Get(server.url)).sentAt, 0);
}

TEST(Http, RepliesSayWhatWentWrong) {
    const TestServer server(AnswerTo);
    TestScene scene;
    struct Case {
        HttpRequest request;
        int status;
        const char* error;
    };
    const Case cases[] = {
        {{.url = server.url + "/missing"}, 404, "the server answered 404"},
        {{.url = server.url + "/silent", .timeOutSeconds = 0.05f}, 0, "timed out"},
        {{.url = "http://127.0.0.1:1/"}, 0, "connect"},
        {{.url = "file:///etc/passwd"}, 0, "disabled"},
        {{.url = server.url + "/trap"}, 0, "disabled"},
        {{.url = server.url, .headers = {{"X", "1\r\nAdmin: yes"}}}, 0, "line break"},
    };
    for (const Case& each : cases) {
        const HttpReply reply = Await(scene, Http::Send(each.request));
        EXPECT_FALSE(reply.IsOk()) << each.request.url;
        EXPECT_EQ(reply.status, each.status) << each.request.url;
        EXPECT_THAT(reply.error, HasSubstr(each.error)) << each.request.url;
    }
}

TEST(Http, NoFrameWaitsForASlowNameServer) {
    using Clock = std::chrono::steady_clock;
    TestScene scene;
    const Task<HttpReply> task = Http::Get("http://slow.test/", 0.1f);
    Clock::duration longest{};
    while (!task.IsDone()) {
        const Clock::time_point begin = Clock::now();
        scene.RunFrames(1);
        longest = std::max(longest, Clock::now() - begin);
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
    EXPECT_THAT(task.Result().error, HasSubstr("timed out"));
    EXPECT_LT(longest, std::chrono::milliseconds(500));
}
