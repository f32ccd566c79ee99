#pragma once

#include <string>
#include <string_view>

class Device {
public:
    virtual ~Device() = default;

    virtual std::string Name() const = 0;
    /// Two capital letters: "US".
    virtual std::string Region() const = 0;
    virtual bool IsReachable() const = 0;
    /// In the browser; false when it can't.
    virtual bool OpenLink(const std::string& address) = 0;
};

/// The game's own plugin on a phone. Its methods are called by name and return nothing: it answers, and
/// speaks unasked, with messages to `SDKListener`.
class Bridge {
public:
    virtual ~Bridge() = default;

    virtual void CallStatic(std::string_view method, const std::string& argument) = 0;
};
