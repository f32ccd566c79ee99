#pragma once

#include <string>
#include <vector>

#include "engine/base/Registration.h"
#include "engine/scene/Component.h"

/// For those who draw maps: writes a map's cells and weight layers to the log, turned a quarter clockwise,
/// ready to be pasted into its file.
class RotateMapData final : public Component {
public:
    std::string mapText;  // the file's address

    static std::string Turned(const std::vector<std::string>& rows);
    void OnCreate() override;

    FIELDS(RotateMapData, mapText);
};
REGISTER_COMPONENT(RotateMapData);
