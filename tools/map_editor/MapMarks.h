#pragma once

#include <vector>

#include "battle/map/format/MapDataStruct.h"
#include "engine/base/Registration.h"

class Field;

/// The signs on and around the edited map: numbers of rows and columns, points, weights. They are drawn as
/// interface elements that follow the map.
class MapMarks final : public Component {
public:
    static constexpr LatePhase Late = LatePhase::Canvas;

    /// `weightLayer` counts from 1; 0 shows no weights.
    void Show(const Field& field, const std::vector<MapPoint>& lineFlow, const std::vector<MapPoint>& connect,
              int weightLayer);

    void OnLateFrame() override;

private:
    /// Without a colour no disc is drawn under the text.
    void Put(MapPoint cell, std::string text, std::optional<Color> disc);
    void PutNumbers(const Field& field);

    std::size_t count = 0;
    std::string markTemplate;

    FIELDS(MapMarks, markTemplate);
};
REGISTER_COMPONENT(MapMarks);
