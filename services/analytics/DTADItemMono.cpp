#include "services/analytics/DTADItemMono.h"

#include <algorithm>
#include <array>

#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollView.h"
#include "services/analytics/DTLogEvent.h"

namespace {

using namespace DTLogEvent::RewardADScene;

constexpr std::array BetweenTheShopsBars{shop_DailyRefreshBtn, shop_DailyFree, shop_FreeGold, shop_BasicBox};
constexpr std::array InAPopupsList{dailyMission_WayBtn, dailyMission_RefreshBtn, dailyMission_ClaimBtn,
                                   flashSale};
constexpr float ShopTopBar = 190.0f, ShopBottomBar = 180.0f;

bool IsAmong(const std::array<DTLogEvent::Source, 4>& scenes, std::string_view name) {
    return std::ranges::find(scenes, name, &DTLogEvent::Source::name) != scenes.end();
}

Object* FindListAround(Object& object) {
    Object* around = object.Parent();
    while (around && !around->Find<ScrollView>())
        around = around->Parent();
    return around;
}

}  // namespace

void DTADItemMono::OnFrame() {
    const bool isInView = IsInView();
    if (isInView && needtolog) DTLogEvent::Logad_in_view({rewardADScene});
    needtolog = !isInView;
}

bool DTADItemMono::IsInView() {
    Object* frame = IsAmong(InAPopupsList, rewardADScene) ? FindListAround(GetObject()) : nullptr;
    if (Canvas* canvas = Canvas::Of(GetObject()); !frame && canvas) frame = &canvas->GetObject();
    if (!frame) return false;
    const Rect box = frame->Get<RectTransform>().Box();
    const float aboveBottom = (frame->ToWorld().Inverse() * GetObject().Position()).y - box.y;
    const bool hasBars = IsAmong(BetweenTheShopsBars, rewardADScene);
    return aboveBottom > (hasBars ? ShopBottomBar : 0.0f) &&
           aboveBottom < box.height - (hasBars ? ShopTopBar : 0.0f);
}
