#pragma once

#include <filesystem>
#include <memory>

#include "core/Singleton.h"
#include "services/platform/AdNetwork.h"
#include "services/platform/Cloud.h"
#include "services/platform/Device.h"
#include "services/platform/EventSinks.h"
#include "services/platform/Store.h"

/// Everything outside of the program, each role behind a thin port without any rule of the game. They begin
/// as the stand-ins; a platform, or a test, puts its own in their place before the services start. Ports
/// speak on the game's thread, at once or later, and are not trusted to answer exactly once.
class Platform final : public Singleton<Platform> {
public:
    Platform();

    /// Beside the save: where the stand-ins keep their files. Without one they keep none.
    static inline std::filesystem::path folder;

    std::shared_ptr<AdNetwork> ads;
    std::shared_ptr<Store> store;
    std::shared_ptr<Bridge> bridge;
    std::shared_ptr<Identity> identity;
    std::shared_ptr<DocumentStore> documents;
    std::shared_ptr<EventSinks> sinks;
    std::shared_ptr<Device> device;
};
