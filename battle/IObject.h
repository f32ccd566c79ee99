#pragma once

class Component;

/// What the rules deal with, and the component behind it.
class IObject {
public:
    virtual ~IObject() = default;
    virtual Component& DependenceObject() = 0;
};
