#pragma once

#include <filesystem>
#include <memory>

#include "engine/base/Singleton.h"
#include "services/platform/AdNetwork.h"
#include "services/platform/Cloud.h"
#include "services/platform/Device.h"
#include "services/platform/EventSinks.h"
#include "services/platform/Store.h"

/// Everything outside of the program. Each role is a small interface that knows no rule of the game. At first
/// they are the stand-ins; a platform or a test replaces them before the services start. They answer on the
/// game's thread, at once or later, and the game doesn't rely on getting exactly one answer.
class Platform final : public Singleton<Platform> {
public:
    Platform();

    /// The folder in which the stand-ins keep their files, beside the save. When it is empty they keep none.
    static inline std::filesystem::path folder;

    std::shared_ptr<AdNetwork> ads;
    std::shared_ptr<Store> store;
    std::shared_ptr<Bridge> bridge;
    std::shared_ptr<Identity> identity;
    std::shared_ptr<DocumentStore> documents;
    std::shared_ptr<EventSinks> sinks;
    std::shared_ptr<Device> device;
};
