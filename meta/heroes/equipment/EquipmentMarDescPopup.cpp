#include "meta/heroes/equipment/EquipmentMarDescPopup.h"

#include <utility>

#include "core/sound/SoundManager.h"
#include "engine/system/Languages.h"
#include "engine/ui/Button.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/ScrollView.h"
#include "meta/heroes/equipment/EquipTexts.h"

namespace {

bool AreInOneList(const Object& pressed, const Object& pile) {
    const ScrollView* list = pile.FindInParents<ScrollView>();
    return list && pressed.FindInParents<Button>() && pressed.FindInParents<ScrollView>() == list;
}

}  // namespace

EquipmentMarDescPopup* EquipmentMarDescPopup::FindFor(const Object& cell) {
    for (const Object* around = cell.Parent(); around; around = around->Parent()) {
        if (const Object* bubble = around->FindChild("EquipmentMarDescPanel"))
            return bubble->Find<EquipmentMarDescPopup>();
    }
    return nullptr;
}

void EquipmentMarDescPopup::OnCreate() {
    OnAnyPress().Listen(*this, &EquipmentMarDescPopup::OnPress);
}

void EquipmentMarDescPopup::OnDisable() {
    shownAt = nullptr;
    GetObject().SetActive(false);  // or it would come back with its page
}

void EquipmentMarDescPopup::ShowTip(const Object& cell, int area, int quality) {
    TextParameters names;
    names["Area"] = EquipTexts::AreaName(area);
    names["Quality"] = EquipTexts::GradeName(static_cast<QualityState>(quality));
    ShowOrHide(cell, Languages::Translate("Gear_Stone", names),
               Languages::Translate("Gear_StoneInfo", names));
}

void EquipmentMarDescPopup::ShowBlueprintTip(const Object& cell, int area) {
    TextParameters names;
    names["Area"] = EquipTexts::AreaName(area);
    ShowOrHide(cell, Languages::Translate("Gear_Blueprint", names),
               Languages::Translate("Gear_BlueprintInfo", names));
}

void EquipmentMarDescPopup::ShowOrHide(const Object& cell, std::string name, std::string info) {
    if (shownAt.Get() == &cell) return GetObject().SetActive(false);
    const Vec2 before = GetObject().LocalPosition();
    hop.Kill();
    GetObject().Get<TrapDescPopup>().ShowInOver(*cell.Rect(), std::move(name), std::move(info));
    if (shownAt) HopFrom(before);
    shownAt = &cell;
    pointsAt = cell.Position().x;
}

void EquipmentMarDescPopup::HopFrom(Vec2 before) {
    constexpr float height = 40.0f;
    const Vec2 goal = GetObject().LocalPosition();
    GetObject().SetLocalPosition(before);
    hop = StartTween(this, 0.2f, [this, before, goal](float time) {
        GetObject().SetLocalPosition(Lerp(before, goal, time) +
                                     Vec2{0.0f, 4.0f * height * time * (1.0f - time)});
    });
    hop.Ease(Easing::Linear).InRealTime();
}

/// Hides the bubble when its pile is scrolled away.
void EquipmentMarDescPopup::OnFrame() {
    if (shownAt && std::abs(shownAt->Position().x - pointsAt) > shownAt->Rect()->WorldBox().width * 0.5f)
        GetObject().SetActive(false);
}

void EquipmentMarDescPopup::OnPress(Object* pressed) {
    if (!shownAt || pressed == shownAt.Get() || (pressed && AreInOneList(*pressed, *shownAt))) return;
    const bool isSilent = !pressed || !pressed->FindInParents<Button>();
    if (isSilent) SoundManager::Instance().PlayUISound(SoundDefine::ui_click);
    GetObject().SetActive(false);
}
