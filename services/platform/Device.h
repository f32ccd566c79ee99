#pragma once

#include <string>
#include <string_view>

class Device {
public:
    virtual ~Device() = default;

    virtual std::string Name() const = 0;
    /// Gives the country as two capital letters: "US".
    virtual std::string Region() const = 0;
    virtual bool IsReachable() const = 0;
    /// Opens the address in the browser; returns false when that fails.
    virtual bool OpenLink(const std::string& address) = 0;
};

/// The game's own plugin on a phone. Its functions are called by name and return nothing. The plugin answers
/// through messages to `SDKListener`, and can also send them unasked.
class Bridge {
public:
    virtual ~Bridge() = default;

    virtual void CallStatic(std::string_view method, const std::string& argument) = 0;
};
