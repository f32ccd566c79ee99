#pragma once

#include <string>

#include "engine/base/Registration.h"
#include "engine/time/Tasks.h"
#include "engine/ui/Button.h"

/// Makes its battle play a map and waves that are no level's: the map that the editor has kept, if there is
/// one.
class MapDemoController : public Component {
public:
    static inline Ref<MapDemoController> Instance;

    std::string MapText() const;
    std::string WaveText() const;

    void Test();
    void ShowChallengeModePopup();
    void ShowMapCellPopup();
    /// Lays a short rail at fixed cells.
    void FloorTest();

    void OnCreate() override;

private:
    std::string mapAddress;
    std::string waveAddress;
    bool playsEditedMap = false;
    Ref<Object> buttons;

    FIELDS(MapDemoController, mapAddress, waveAddress, playsEditedMap, buttons);
};
REGISTER_COMPONENT(MapDemoController);
