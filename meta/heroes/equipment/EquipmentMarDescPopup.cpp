#include "meta/heroes/equipment/EquipmentMarDescPopup.h"

#include <utility>

#include "core/sound/SoundManager.h"
#include "engine/system/Languages.h"
#include "engine/ui/Button.h"
#include "engine/ui/PointerEvents.h"
#include "meta/heroes/equipment/EquipTexts.h"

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
    GetObject().SetActive(false);  // it doesn't come back with its page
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
    GetObject().Get<TrapDescPopup>().ShowInOver(*cell.Rect(), std::move(name), std::move(info));
    shownAt = &cell;
}

void EquipmentMarDescPopup::OnPress(Object* pressed) {
    if (!shownAt || pressed == shownAt.Get()) return;
    const bool isSilent = !pressed || !pressed->FindInParents<Button>();
    if (isSilent) SoundManager::Instance().PlayUISound(SoundDefine::ui_click);
    GetObject().SetActive(false);
}
