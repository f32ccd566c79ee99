#pragma once

/// Something that lures units, if its value is at least their resistance.
class IAllure {
public:
    virtual ~IAllure() = default;
    virtual int AllureValue() const = 0;
};
