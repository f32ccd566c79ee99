#pragma once

class Component;

/// Something that the battle's rules deal with; gives the component behind it.
class IObject {
public:
    virtual ~IObject() = default;
    virtual Component& DependenceObject() = 0;
};
