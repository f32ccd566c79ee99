#pragma once

/// Something that goes back to its pool instead of being destroyed.
class IRecycle {
public:
    virtual ~IRecycle() = default;
    virtual void Recycle() = 0;
};
