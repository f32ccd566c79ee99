#include "engine/system/Http.h"

#include <arpa/inet.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <thread>

#include "tests/TestScene.h"

using testing::HasSubstr;

namespace {

/// Answers on 127.0.0.1 with what it was asked, or as the path says.
class TestServer {
public:
    TestServer() {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof(address);
        bind(listener, reinterpret_cast<sockaddr*>(&address), size);
        listen(listener, 8);
        getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
        url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
        thread = std::thread([this] { Run(); });
    }
    ~TestServer() {
        shutdown(listener, SHUT_RDWR);
        thread.join();
        close(listener);
    }

    std::string url;

private:
    void Run() const {
        std::vector<int> silent;
        for (int client; (client = accept(listener, nullptr, nullptr)) >= 0;) {
            const std::string question = Read(client);
            if (question.find(" /silent") != question.npos) {
                silent.push_back(client);
                continue;
            }
            const std::string answer = AnswerTo(question);
            send(client, answer.data(), answer.size(), MSG_NOSIGNAL);
            close(client);
        }
        for (const int client : silent)
            close(client);
    }

    static std::string Read(int client) {
        std::string question;
        char part[4096];
        while (true) {
            const std::size_t head = question.find("\r\n\r\n");
            const std::size_t length = question.find("Content-Length: ");
            const std::size_t expected = length < head ? std::stoul(question.substr(length + 16, 12)) : 0;
            if (head != question.npos && question.size() >= head + 4 + expected) return question;
            const ssize_t count = recv(client, part, sizeof(part), 0);
            if (count <= 0) return question;
            question.append(part, static_cast<std::size_t>(count));
        }
    }

    static std::string AnswerTo(const std::string& question) {
        if (question.find(" /missing") != question.npos) {
            return "HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\nnone";
        }
        if (question.find(" /trap") != question.npos) {
            return "HTTP/1.1 302 Found\r\nLocation: file:///etc/passwd\r\nContent-Length: 0\r\n\r\n";
        }
        return "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(question.size()) + "\r\n\r\n" +
               question;
    }

    const int listener = socket(AF_INET, SOCK_STREAM, 0);
    std::thread thread;
};

/// Runs frames until the reply is there.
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
    const TestServer server;
    TestScene scene;
    const HttpReply got = Await(scene, Http::Get(server.url + "/select?appid=1"));
    EXPECT_TRUE(got.IsOk()) << got.error;
    EXPECT_THAT(got.body, HasSubstr("GET /select?appid=1 HTTP"));

    const HttpReply form = Await(scene, Http::PostForm(server.url, {{"name", "Zoë & co"}, {"data", "{}"}}));
    EXPECT_THAT(form.body, HasSubstr("POST / HTTP"));
    EXPECT_THAT(form.body, HasSubstr("Content-Type: application/x-www-form-urlencoded"));
    EXPECT_THAT(form.body, HasSubstr("\r\n\r\nname=Zo%C3%AB%20%26%20co&data=%7B%7D"));

    const std::string save(2'000'000, 's');
    const HttpReply json = Await(scene, Http::PostJson(server.url, save));
    EXPECT_THAT(json.body, HasSubstr("Content-Type: application/json"));
    EXPECT_TRUE(json.body.ends_with("\r\n\r\n" + save));
}

TEST(Http, RepliesSayWhatWentWrong) {
    const TestServer server;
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
        {{.url = "file:///etc/passwd"}, 0, "not supported"},
        {{.url = server.url + "/trap"}, 0, "not supported"},
        {{.url = server.url, .headers = {{"X", "1\r\nAdmin: yes"}}}, 0, "line break"},
    };
    for (const Case& each : cases) {
        const HttpReply reply = Await(scene, Http::Send(each.request));
        EXPECT_FALSE(reply.IsOk()) << each.request.url;
        EXPECT_EQ(reply.status, each.status) << each.request.url;
        EXPECT_THAT(reply.error, HasSubstr(each.error)) << each.request.url;
    }
}
