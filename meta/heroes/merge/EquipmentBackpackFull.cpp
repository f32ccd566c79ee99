#include "meta/heroes/merge/EquipmentBackpackFull.h"

#include "core/EventCenter.h"
#include "meta/heroes/merge/CompoundPanel.h"
#include "ui/UIEvent.h"
#include "ui/pages/GUIManager.h"

void EquipmentBackpackFull::OnCreate() {
    BaseWindow::OnCreate();
    gotoCompound->onClick.Listen(*this, &EquipmentBackpackFull::ForcibleCompound);
    close->onClick.Listen(*this, [this] { Hide(); });
}

void EquipmentBackpackFull::ForcibleCompound() {
    Hide();
    EventCenter::Broadcast(UIEvent::SHOW_EQUIP_VIEW, true);
    GUIManager::Instance().ShowUI<CompoundPanel>([](CompoundPanel& page) { page.CompoundAll(); });
}
