#include "menu/fightvalue/FightValueView.h"

#include "core/EventCenter.h"
#include "core/Tools.h"
#include "online/ranking/RankingSystem.h"
#include "ui/UIEvent.h"

void FightValueView::OnCreate() {
    BaseWindow::OnCreate();
    EventCenter::AddListener(UIEvent::FIGHTVALUE_REFRESH, this, &FightValueView::OnFlghtValueRefresh);
    OnFlghtValueRefresh(RankingSystem::CombatPower());
}

void FightValueView::OnEnable() {
    caption->SetActive(!Tools::IsUnlockFunction(Feature::Rankings));
}

void FightValueView::OnDestroy() {
    EventCenter::RemoveListener(UIEvent::FIGHTVALUE_REFRESH, this, &FightValueView::OnFlghtValueRefresh);
}

void FightValueView::OnFlghtValueRefresh(std::int64_t fightValue) {
    FightValueText->SetText(fightValue);
}
