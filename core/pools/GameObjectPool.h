#pragma once

#include <string>
#include <vector>

#include "engine/base/Registration.h"
#include "engine/scene/Object.h"

/// Copies of one template that belong to one object, lie below it and end with it.
class GameObjectPool final : public Component {
public:
    std::string poolItem;  // the template
    int minPoolSize = 10;  // room is made for so many at once
    int maxPoolSize = 50;  // idle ones beyond are destroyed

    /// Active.
    Object& Get();
    /// Returning it twice is an error in the log.
    void Release(Object& object);

    void OnCreate() override;

private:
    std::vector<Ref<Object>> idle;

    FIELDS(GameObjectPool, poolItem, minPoolSize, maxPoolSize);
};
REGISTER_COMPONENT(GameObjectPool);
