/*
 * Lays the portraits out around the shown one and turns touches into a choice of hero. Swipes and
 * taps move nothing themselves: they broadcast CHANGE_ROLEPANEL_SHOW, and the listener added in
 * Launch then resizes and slides the portraits. An index of -1 means that Launch hasn't run yet,
 * and touches are ignored until then.
 */
#include "meta/heroes/carousel/RoleSelectListener.h"

#include <cmath>
#include <utility>
#include <vector>

#include "core/EventCenter.h"
#include "core/sound/SoundDefine.h"
#include "core/sound/SoundManager.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "meta/heroes/roster/Heroes.h"
#include "ui/UIEvent.h"
#include "ui/pages/Rows.h"

namespace {
constexpr float FIXED_OFFSET_Y = 17.0f;
constexpr float NORMAL_SIZE = 206.0f;
constexpr float SHOW_SIZE = 260.0f;
constexpr float ShortestSwipe = 50.0f;

/// The position of the portrait that is so many places to the right of the shown one.
Vec2 PortraitPlace(int places) {
    // Both distances leave 20 between the edges: 253 - (260 + 206) / 2 next to the large portrait,
    // and 226 - 206 further out. Places 1, 2 and -2 give x = 253, 479 and -479.
    constexpr float BesideShown = 253.0f, Further = 226.0f;
    const float way = places == 0 ? 0.0f : BesideShown + Further * static_cast<float>(std::abs(places) - 1);
    return {places < 0 ? -way : way, FIXED_OFFSET_Y};
}
}  // namespace

void RoleSelectListener::Launch() {
    EventCenter::AddListener(UIEvent::CHANGE_ROLEPANEL_SHOW, this, &RoleSelectListener::MovementAssigedItem);
    // The portraits must exist before the broadcast, because its listener reaches for each of them
    // by index.
    CheckUnlock();
    EventCenter::Broadcast(UIEvent::CHANGE_ROLEPANEL_SHOW,
                           static_cast<int>(PlayerData::Instance().GetCurRoleType()));
}

void RoleSelectListener::CheckUnlock() {
    const PlayerData& player = PlayerData::Instance();
    ShowRows(GetObject(), Heroes::Count);
    for (int index = 0; index < Heroes::Count; ++index) {
        const auto hero = static_cast<RoleType>(index);
        const bool isOwned = player.IsUnlockRole(hero);
        Object& item = GetObject().Child(static_cast<std::size_t>(index));
        item.GetChild("txt_used").SetActive(hero == player.GetCurRoleType());
        item.GetChild("img_lock").SetActive(!isOwned);
        Image& portrait = item.Get<Image>("img_role");
        DataManager::Instance().SetRoleIcon_Card(hero, portrait);
        portrait.color = isOwned ? Color{} : Color{0.5f, 0.5f, 0.5f, 1.0f};
    }
}

void RoleSelectListener::MovementAssigedItem(int index) {
    // exchange stores the new index and returns the old one, so a repeat of the shown hero stops
    // here.
    if (std::exchange(curShowRoleIndex, index) == index) return;
    // Ends a slide that is still running, so that two tweens don't pull at the same portraits.
    move.Kill();
    std::vector<Tween> moves;
    for (int hero = 0; hero < Heroes::Count; ++hero) {
        RectTransform& item = *GetObject().Child(static_cast<std::size_t>(hero)).Rect();
        item.SetWidth(hero == index ? SHOW_SIZE : NORMAL_SIZE);
        item.SetHeight(item.Width());
        moves.push_back(MoveAnchoredTo(item, PortraitPlace(hero - index), moveSeconds).Ease(moveEasing));
    }
    move = Together(std::move(moves)).InRealTime();
}

void RoleSelectListener::OnDisable() {
    move.Complete();
}

void RoleSelectListener::OnPointerDown(const PointerEvent&) {
    isDrag = false;
}

void RoleSelectListener::OnPointerUp(const PointerEvent& event) {
    if (!IsLaunched()) return;
    isDrag ? OnSwipe(event.position.x - event.pressPosition.x) : OnTap(event.world);
}

void RoleSelectListener::OnSwipe(float way) {
    // A swipe to the right brings in the portrait on the left. From hero 2, a way of 80 asks for
    // hero 1, while a way of 50 does nothing.
    const int next = curShowRoleIndex + (way > 0.0f ? -1 : 1);
    if (std::abs(way) > ShortestSwipe && next >= 0 && next < Heroes::Count)
        EventCenter::Broadcast(UIEvent::CHANGE_ROLEPANEL_SHOW, next);
}

void RoleSelectListener::OnTap(Vec2 world) {
    for (int hero = 0; hero < Heroes::Count; ++hero) {
        if (!GetObject().Child(static_cast<std::size_t>(hero)).Rect()->ContainsWorld(world)) continue;
        if (hero != curShowRoleIndex) SoundManager::Instance().PlayUISound(SoundDefine::ui_click);
        return EventCenter::Broadcast(UIEvent::CHANGE_ROLEPANEL_SHOW, hero);
    }
}
