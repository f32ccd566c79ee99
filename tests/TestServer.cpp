#include "tests/TestServer.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <vector>

namespace {

std::string ReadQuestion(int client) {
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

}  // namespace

TestServer::TestServer(Answer answer) : answer(std::move(answer)), listener(socket(AF_INET, SOCK_STREAM, 0)) {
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

TestServer::~TestServer() {
    shutdown(listener, SHUT_RDWR);
    thread.join();
    close(listener);
}

std::string TestServer::Ok(const std::string& body) {
    return "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
}

void TestServer::Run() const {
    std::vector<int> waiting;
    for (int client; (client = accept(listener, nullptr, nullptr)) >= 0;) {
        const std::string text = answer(ReadQuestion(client));
        if (text.empty()) {
            waiting.push_back(client);
            continue;
        }
        send(client, text.data(), text.size(), MSG_NOSIGNAL);
        close(client);
    }
    for (const int client : waiting)
        close(client);
}
