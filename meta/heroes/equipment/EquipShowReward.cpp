#include "meta/heroes/equipment/EquipShowReward.h"

#include "core/EventCenter.h"
#include "core/sound/SoundManager.h"
#include "data/UIName.h"
#include "meta/heroes/equipment/EquipTexts.h"
#include "ui/UIEvent.h"
#include "ui/motion/Flourish.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Rows.h"

void EquipShowReward::Open(const EquipRefund& refund, const EquipItem& item, Vec2 from) {
    if (refund.IsEmpty()) return;
    GUIManager::Instance().ShowUI<EquipShowReward>(UIName::EquipShowRewardPopup, [=](EquipShowReward& page) {
        page.Show(refund, item);
        if (item) FlyIn(page.equipNode->GetObject(), from, 0.25f);
    });
    EventCenter::Broadcast(UIEvent::EQUIP_STATE);
}

void EquipShowReward::Show(const EquipRefund& refund, const EquipItem& item) {
    SoundManager::Instance().PlaySound(SoundDefine::CardUpgrade);
    equipNode->GetObject().SetActive(item != nullptr);
    if (item) equipNode->InitEquips(*item);
    Fill(*node, refund, item.get());
}

void EquipShowReward::ShowExample(std::string_view) {
    Show({84'000, {{2, 126}}, 8}, EquipTexts::ExampleItem());
}

void EquipShowReward::Fill(Object& cells, const EquipRefund& refund, const BaseEquipItem* item) {
    const bool hasStones = item && refund.materials > 0;
    ShowRows(cells, refund.blueprints.size() + (refund.gold > 0 ? 1 : 0) + (hasStones ? 1 : 0));
    std::size_t next = 0;
    if (refund.gold > 0) cells.Child(next++).Get<EquipCell>().ShowGold(refund.gold);
    for (const auto& [area, count] : refund.blueprints)
        cells.Child(next++).Get<EquipCell>().ShowBlueprints(area, count);
    if (hasStones)
        cells.Child(next).Get<EquipCell>().ShowStones(static_cast<int>(item->Quality),
                                                      EquipRules::RowOf(*item).area, refund.materials);
}

void EquipShowReward::OnCreate() {
    BaseWindow::OnCreate();
    close->onClick.Listen(*this, [this] { Hide(); });
}
