#pragma once

#include <functional>
#include <string>
#include <thread>

/// A small server on 127.0.0.1 with a thread of its own.
class TestServer {
public:
    /// Gets the whole question, headers included, and gives the whole answer. An empty one keeps the client
    /// waiting.
    using Answer = std::function<std::string(const std::string& question)>;

    explicit TestServer(Answer answer);
    ~TestServer();

    /// The answer of a server that is content.
    static std::string Ok(const std::string& body);

    std::string url;  // without a slash at its end

private:
    void Run() const;

    const Answer answer;
    const int listener;
    std::thread thread;
};
