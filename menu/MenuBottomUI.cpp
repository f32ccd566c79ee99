#include "menu/MenuBottomUI.h"

#include "core/EventCenter.h"
#include "core/sound/SoundDefine.h"
#include "core/sound/SoundManager.h"
#include "data/formulas/Globality.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "engine/system/Languages.h"
#include "engine/time/Tween.h"
#include "menu/MenuView.h"
#include "meta/campaign/Campaign.h"
#include "ui/UIEvent.h"

namespace {

constexpr float TurnSeconds = 0.3f;

struct TabLook {
    Vec2 size;
    float iconScale;
    float labelSize;
    Color label;
};
constexpr TabLook Selected{{240.0f, 260.0f}, 1.0f, 40.0f, {1.0f, 0.973f, 0.918f}};
constexpr TabLook Resting{{216.0f, 228.0f}, 0.74f, 32.0f, {0.886f, 0.78f, 0.604f}};

}  // namespace

void MenuBottomUI::OnCreate() {
    BaseWindow::OnCreate();
    defaultImage = btn1->GetObject().Get<Image>().sprite;
    selectImage = btn3->GetObject().Get<Image>().sprite;
    if (PlayerData::Instance().data.missionProgress < Globality::TalentLockMissionID) LockTalents();
    for (int i = 0; i < 5; ++i)
        ShowTab(*Buttons()[static_cast<std::size_t>(i)], i == selectIndex, 0.0f);
}

void MenuBottomUI::LockTalents() {
    Object& tab = btn5->GetObject();
    for (std::size_t i = 0; i < tab.ChildCount(); ++i)
        tab.Child(i).SetActive(tab.Child(i).name == "Lock");
    const Levels* level = DataManager::Instance().GetData<Levels>(Globality::TalentLockMissionID);
    if (!level) return;
    const auto tell = [this, name = Campaign::NameOf(*level)] {
        lockInfo->SetText(name + Languages::Translate("Common_UnLock"));
    };
    tell();
    Languages::OnChange().Listen(*this, tell);
}

bool MenuBottomUI::IsLocked(MenuTab tab) const {
    const Object* lock = ButtonOf(tab).GetObject().FindChild("Lock");
    return lock && lock->IsActiveSelf();
}

void MenuBottomUI::OnButtonClick(MenuTab tab, bool isPlaySound) {
    const int index = static_cast<int>(tab);
    if (index != selectIndex && isPlaySound) SoundManager::Instance().PlayUISound(SoundDefine::ui_click);
    if (IsLocked(tab)) return;
    selectIndex = index;
    for (int i = 0; i < 5; ++i)
        ShowTab(*Buttons()[static_cast<std::size_t>(i)], i == selectIndex, TurnSeconds);
    // The world tab shows again what it showed last; every other tab leads back to the campaign.
    const int menu = tab == MenuTab::World ? MenuView::menuIndex : 0;
    EventCenter::Broadcast(UIEvent::Menu_Bottom_Click, menu);
}

void MenuBottomUI::ShowTab(Button& tab, bool isSelected, float seconds) {
    const TabLook& look = isSelected ? Selected : Resting;
    Object& object = tab.GetObject();
    if (!object.FindChild("txtMenu") || !object.FindChild("Icon")) return;  // a placeholder has neither
    object.Get<Image>().sprite = isSelected ? selectImage : defaultImage;
    if (isSelected) object.SetAsLastSibling();  // the raised tab overlaps its neighbours
    if (Text* label = object.GetChild("txtMenu").Find<Text>()) {
        label->style.size = look.labelSize;
        label->color = look.label;
        label->style.edge.a = isSelected ? 1.0f : 0.0f;
    }
    Object& icon = object.GetChild("Icon");
    if (seconds == 0.0f) {
        object.Rect()->SetSize(look.size);
        icon.SetLocalScale({look.iconScale, look.iconScale});
        return;
    }
    ResizeTo(*object.Rect(), look.size, seconds).Ease(Easing::OutBack).InRealTime();
    ScaleTo(icon, look.iconScale, seconds).Ease(Easing::OutBack).InRealTime();
}
