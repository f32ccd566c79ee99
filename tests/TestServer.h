#pragma once

#include <functional>
#include <string>
#include <thread>

/// A small server on 127.0.0.1 that runs in a thread of its own.
class TestServer {
public:
    /// Receives the whole request, headers included, and returns the whole answer. With an empty answer the
    /// client keeps waiting.
    using Answer = std::function<std::string(const std::string& question)>;

    explicit TestServer(Answer answer);
    ~TestServer();

    /// Gives an answer with the status 200.
    static std::string Ok(const std::string& body);

    std::string url;  // without a slash at the end

private:
    void Run() const;

    const Answer answer;
    const int listener;
    std::thread thread;
};
