#include "battle/modes/hud/WaveBar.h"

#include <algorithm>
#include <array>

#include "battle/map/controller/MapController.h"
#include "core/state/GameManager.h"
#include "data/PathDefine.h"
#include "data/tables/DataManager.h"
#include "data/tables/UnitSheets.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/Tween.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Text.h"
#include "ui/pages/NodePath.h"
#include "ui/pages/Rows.h"
#include "ui/widgets/LongPressButton.h"

namespace {

constexpr float MarkerSpacing = 88.0f;  // page units
constexpr float PreviewSeconds = 5.0f;
constexpr Vec2 PreviewUnit{104.0f, 114.0f};
constexpr Vec2 PreviewEdges{40.0f, 36.0f};
constexpr std::size_t MostAbreast = 3;  // more kinds stand in two rows, beside the portal
constexpr int SmallFireRage = 5;

struct RageColors {
    Color border;
    Color bar;
    Color marker;
};
/// The colours for each `GameWaveList::RageLook`, from wood and parchment to embers.
constexpr auto RageLooks = std::to_array<RageColors>({
    {{0.42f, 0.26f, 0.15f}, {0.98f, 0.80f, 0.29f}, {0.96f, 0.91f, 0.78f}},
    {{0.55f, 0.31f, 0.13f}, {0.99f, 0.67f, 0.22f}, {1.00f, 0.87f, 0.56f}},
    {{0.62f, 0.27f, 0.12f}, {0.99f, 0.52f, 0.18f}, {1.00f, 0.76f, 0.42f}},
    {{0.62f, 0.18f, 0.14f}, {0.96f, 0.36f, 0.22f}, {1.00f, 0.63f, 0.40f}},
    {{0.52f, 0.11f, 0.18f}, {0.89f, 0.23f, 0.33f}, {1.00f, 0.54f, 0.54f}},
    {{0.33f, 0.11f, 0.42f}, {0.80f, 0.29f, 0.86f}, {0.89f, 0.62f, 1.00f}},
});

int NextWave() {
    return MapController::Instance().waveNum + 1;
}

void ShowUnitOfWave(Object& row, const GameWaveList::PreviewItem& item) {
    Puppet& figure = row.Get<Puppet>("Icon");
    figure.SetFigure(PathDefine::GetUnitSpinePath(item.type));
    if (const UnitSheet* unit = DataManager::Instance().GetUnitSheetByType(item.type))
        figure.SetSkin(unit->spineSkin);
    row.GetChild("Boss").SetActive(item.isBoss);
    row.Get<Text>("Num").SetText(item.isBoss ? "" : "x" + std::to_string(item.count));
}

}  // namespace

void WaveBar::Init(GameWaveList& waves, Object& button) {
    NodePath::LinkNode(*this);  // must be done here: it is inactive until the battle begins
    waveList = &waves;
    callButton = &button;
    previewY = preview->LocalPosition().y;
    waves.OnWaveStart += {this, &WaveBar::OnWaveStart};
    auto& holding = fightBtn->GetObject().Get<LongPressButton>();
    holding.OnPress += {&waves, &GameWaveList::ShowBar};
    holding.OnRelease += {&waves, &GameWaveList::HideBar};
    stopBtn->onClick.Listen(waves, &GameWaveList::OnStopClick);
    for (std::size_t i = 0; i < list->ChildCount(); ++i)
        list->Child(i).Get<Button>().onClick.Listen(*this, &WaveBar::OnMarkerClick, static_cast<int>(i));
    NumberMarkers();
}

void WaveBar::OnFrame() {
    if (!waveList) return;
    PlaceMarkers();
    MatchRage();
    ShowFightButton();
    FollowPreview();
}

// ---- The markers

void WaveBar::OnWaveStart() {
    NumberMarkers();
    PlaceMarkers();
    hitEffect->Play();
    KillTweensOf(*end);
    end->SetLocalScale({1.3f, 1.3f});
    ScaleTo(*end, 1.0f, 0.2f).Ease(Easing::OutBack);
    HidePreview();
    ShowPreview(NextWave());
}

void WaveBar::NumberMarkers() {
    for (std::size_t i = 0; i < list->ChildCount(); ++i) {
        const int wave = NextWave() + static_cast<int>(i);
        Object& marker = list->Child(i);
        marker.SetActive(wave <= MapController::Instance().waveMax);
        marker.Get<Text>("Text").SetText(wave);
        marker.GetChild("Boss").SetActive(
            std::ranges::any_of(GameWaveList::GetPreview(wave), &GameWaveList::PreviewItem::isBoss));
    }
}

/// Moves the markers along the rail. The last one grows at the rail's beginning.
void WaveBar::PlaceMarkers() {
    const float marched = waveList->MarchShare();
    for (std::size_t i = 0; i < list->ChildCount(); ++i)
        list->Child(i).SetLocalPosition({(marched - static_cast<float>(i + 1)) * MarkerSpacing, 0.0f});
    const float size = Clamp01(0.6f + 4.0f * marched);
    list->Child(list->ChildCount() - 1).SetLocalScale({size, size});
}

void WaveBar::MatchRage() {
    rageBar->GetObject().SetActive(waveList->RageShare() > 0.0f);
    rageBar->GetRect().SetAnchors({0.0f, 0.0f}, {waveList->RageShare(), 1.0f});
    const int level = GameManager::Instance().rageLevel;
    if (std::exchange(shownRageLevel, level) == level) return;
    const RageColors& look = RageLooks[static_cast<std::size_t>(waveList->RageLook())];
    border->color = look.border;
    rageBar->color = look.bar;
    topFire->SetActive(level >= SmallFireRage);
    for (std::size_t i = 0; i < list->ChildCount(); ++i) {
        Object& marker = list->Child(i);
        marker.Get<Shape>("Icon").color = look.marker;
        marker.GetChild("UIParticleSmall").SetActive(level == SmallFireRage);
        marker.GetChild("UIParticleBig").SetActive(level > SmallFireRage);
    }
}

// ---- The button

void WaveBar::ShowFightButton() {
    const bool isRaging = waveList->IsRaging();
    fightBtn->GetObject().SetActive(!isRaging);
    stopBtn->GetObject().SetActive(isRaging);
    timeBar->SetValue(waveList->WaveShare());

    const float pressed = waveList->PressShare();
    pressBar->GetObject().SetActive(waveList->IsPressed());
    pressBar->SetValue(pressed);
    pressBar->fill->GetObject().Get<Image>().color = Lerp(Color{}, Color{1.0f, 0.25f, 0.3f}, pressed);
    const float size = 1.0f + 0.1f * pressed;
    fightBtn->GetObject().SetLocalScale({size, size});
}

// ---- The preview of a wave

void WaveBar::OnMarkerClick(int place) {
    ShowPreview(NextWave() + place);
}

void WaveBar::ShowPreview(int wave) {
    const std::vector<GameWaveList::PreviewItem> units = GameWaveList::GetPreview(wave);
    if (wave == previewNum || units.empty()) return HidePreview();
    previewNum = wave;
    previewTimer = PreviewSeconds;
    preview->SetActive(true);
    FillRows(*previewUnits, units, ShowUnitOfWave);
    const std::size_t rows = units.size() > MostAbreast ? 2 : 1, abreast = (units.size() + rows - 1) / rows;
    previewUnits->Get<GridLayout>().columns = static_cast<int>(abreast);
    const float scale = std::min(static_cast<float>(MostAbreast) / static_cast<float>(abreast), 1.0f);
    previewUnits->SetLocalScale({scale, scale});
    preview->Rect()->SetSize(
        scale * PreviewUnit * Vec2{static_cast<float>(abreast), static_cast<float>(rows)} + PreviewEdges);
    FollowPreview();
}

void WaveBar::HidePreview() {
    previewNum = 0;
    preview->SetActive(false);
}

/// Keeps the preview above its marker, as far as the page's edge allows.
void WaveBar::FollowPreview() {
    if (previewNum == 0) return;
    previewTimer -= Time().realDelta;
    if (previewTimer <= 0.0f) return HidePreview();
    const Object& marker = list->Child(static_cast<std::size_t>(previewNum - NextWave()));
    const float markerX = list->LocalPosition().x + marker.LocalPosition().x;
    const float x = std::min(markerX, GetObject().Rect()->Box().Right() - preview->Rect()->Width() / 2.0f);
    const float lift = callButton->IsActiveSelf() ? callButton->Rect()->Height() : 0.0f;
    preview->SetLocalPosition({x, previewY + lift});
    previewTail->SetLocalPosition(
        {std::min(markerX - x, preview->Rect()->Width() / 2.0f - 56.0f), previewTail->LocalPosition().y});
}
