#pragma once

#include <string>
#include <vector>

#include "engine/base/Registration.h"
#include "engine/scene/Object.h"

/// Lends out copies of one template. They belong to this object: they lie below it and are destroyed with it.
class GameObjectPool final : public Component {
public:
    std::string poolItem;  // the template
    int minPoolSize = 10;  // memory is reserved for this many
    int maxPoolSize = 50;  // further idle ones are destroyed

    /// Returns an active copy.
    Object& Get();
    /// Takes a copy back. Returning it twice is an error in the log.
    void Release(Object& object);

    void OnCreate() override;

private:
    std::vector<Ref<Object>> idle;

    FIELDS(GameObjectPool, poolItem, minPoolSize, maxPoolSize);
};
REGISTER_COMPONENT(GameObjectPool);
