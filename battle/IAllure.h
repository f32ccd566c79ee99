#pragma once

/// Draws units to itself, when its value reaches their resistance.
class IAllure {
public:
    virtual ~IAllure() = default;
    virtual int AllureValue() const = 0;
};
