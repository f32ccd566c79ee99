#include "services/platform/Platform.h"

#include "services/standins/DesktopDevice.h"
#include "services/standins/EventFile.h"
#include "services/standins/StandInAds.h"
#include "services/standins/StandInBridge.h"
#include "services/standins/StandInCloud.h"
#include "services/standins/StandInStore.h"

Platform::Platform()
    : ads(std::make_shared<StandInAds>()),
      store(std::make_shared<StandInStore>()),
      bridge(std::make_shared<StandInBridge>()),
      identity(std::make_shared<StandInIdentity>()),
      documents(std::make_shared<StandInDocuments>()),
      sinks(std::make_shared<EventFile>()),
      device(std::make_shared<DesktopDevice>()) {}
