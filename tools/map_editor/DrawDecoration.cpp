#include "tools/map_editor/DrawDecoration.h"

#include <algorithm>

#include "battle/map/field/Field.h"
#include "battle/map/format/FormatMapData.h"
#include "engine/assets/Assets.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteIndex.h"
#include "engine/scene/Template.h"
#include "engine/system/Input.h"
#include "engine/system/Languages.h"
#include "engine/ui/Image.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/TextField.h"
#include "tools/map_editor/MapEditorController.h"

namespace {

constexpr auto PenLayers =
    std::to_array<const char*>({"Lava", "ShadowOnWater", "Shadow", "Unit", "OnWall", "SecondAbove", "Above"});
constexpr std::pair<Key, float> PenTurns[] = {
    {Key{'1'}, 5.0f}, {Key{'2'}, -5.0f}, {Key{'3'}, 1.0f}, {Key{'4'}, -1.0f}};

/// Gives the drawings that maps can use, each with its name in a map. They are shown as in the first chapter.
std::vector<std::pair<std::string, std::string>> DecorationPictures() {
    std::vector<std::pair<std::string, std::string>> pictures;
    for (const SpriteIndex::Entry& entry : SpriteIndex::Read(LoadText(SpriteIndex::Address)).entries) {
        const std::string& name = entry.name;
        if (name.starts_with("tiles/c1/deco_")) pictures.emplace_back(name, name.substr(name.rfind('/') + 1));
    }
    return pictures;
}

}  // namespace

void DrawDecoration::OnStart() {
    items = {{"Ice", Languages::Translate("Editor_Ice"), FindSprite("objects/things/ice_patch"), true},
             {"Boulder", Languages::Translate("Editor_Boulder"), FindSprite("objects/things/boulder_stone"),
              true}};
    for (const auto& [picture, name] : DecorationPictures())
        items.push_back({name, name.substr(name.find('_') + 1), FindSprite(picture)});
    for (std::size_t i = 0; i < items.size(); ++i) {
        Object& item = Instantiate("DecorationItem", content.Get());
        item.name = items[i].label;
        item.Get<Text>("Name").SetText(items[i].label);
        item.Get<Image>("Icon").sprite = items[i].sprite;
        item.Find<Button>()->onClick.Listen(*this, &DrawDecoration::Choose, i);
    }
    refreshBtn->onClick.Listen(*this, [] { MapEditorController::Instance->Edit(); });
}

void DrawDecoration::Choose(std::size_t item) {
    selectItem = selectItem == item ? std::nullopt : std::optional(item);
    for (std::size_t i = 0; i < items.size(); ++i)
        content->Child(i).GetChild("Select").SetActive(selectItem == i);
    MapEditorController::Instance->IsDrawDecoration = selectItem.has_value();
    DrawDecorationPen->GetObject().SetActive(selectItem.has_value());
    DrawDecorationPen->sprite = items[item].sprite;
    penInfo->SetText(selectItem ? PenLayers[static_cast<std::size_t>(layerIndex)] : "");
}

void DrawDecoration::OnLateFrame() {
    if (!selectItem) return;
    DrawDecorationPen->GetObject().SetPosition(FindMainCamera()->ToWorld(Input::PointerPosition()));
    for (const InputEvent& event : Input::Events()) {
        if (event.kind == InputKind::KeyDown) Press(event);
        if (event.kind == InputKind::PointerDown && event.button == 0 && !FindElementAt(event.position))
            AddDecoration();
    }
}

void DrawDecoration::Press(const InputEvent& event) {
    if (TextField::Focused()) return;
    Object& pen = DrawDecorationPen->GetObject();
    for (const auto& [key, degrees] : PenTurns) {
        if (event.key == key) pen.SetRotation(pen.Rotation() + degrees);
    }
    // On many keyboards the key for + is named after its other sign.
    const int step = (event.key == Key{'+'} || event.key == Key{'='}) - (event.key == Key{'-'});
    layerIndex = std::clamp(layerIndex + step, 0, static_cast<int>(PenLayers.size()) - 1);
    penInfo->SetText(PenLayers[static_cast<std::size_t>(layerIndex)]);
}

void DrawDecoration::AddDecoration() {
    MapEditorController& editor = *MapEditorController::Instance;
    const DecorationItem& item = items[*selectItem];
    const Object& pen = DrawDecorationPen->GetObject();
    const Tile* tile = editor.ClickTile(pen.Position());
    if (!tile) return;  // the battle ignores things outside of the map
    const Vec2 place = item.isTemplate ? tile->GetObject().Position() : pen.Position();
    DecorationData decoration = FormatMapData::DecorationAt(place);
    decoration.Rotation = RoundHalfEven(pen.Rotation());
    (item.isTemplate ? decoration.Type : decoration.Name) = item.name;
    if (!item.isTemplate) decoration.Layer = PenLayers[static_cast<std::size_t>(layerIndex)];
    Object& standIn = pen.Clone(nullptr);
    standIn.SetPosition(place);
    editor.PlaceDecoration(decoration, standIn);
}
