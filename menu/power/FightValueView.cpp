#include "menu/power/FightValueView.h"

#include "core/EventCenter.h"
#include "core/Tools.h"
#include "menu/Amounts.h"
#include "online/ranking/RankingSystem.h"
#include "ui/UIEvent.h"

void FightValueView::OnCreate() {
    BaseWindow::OnCreate();
    constexpr int ranking = 221;
    caption->SetActive(!Tools::IsUnlockFunction(ranking));
    EventCenter::AddListener(UIEvent::FIGHTVALUE_REFRESH, this, &FightValueView::OnFlghtValueRefresh);
    OnFlghtValueRefresh(RankingSystem::CombatPower());
}

void FightValueView::OnDestroy() {
    EventCenter::RemoveListener(UIEvent::FIGHTVALUE_REFRESH, this, &FightValueView::OnFlghtValueRefresh);
}

void FightValueView::OnFlghtValueRefresh(std::int64_t fightValue) {
    FightValueText->SetText(GroupedNumber(fightValue));
}
