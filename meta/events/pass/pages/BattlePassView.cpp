#include "meta/events/pass/pages/BattlePassView.h"

#include <algorithm>
#include <cmath>

#include "core/EventCenter.h"
#include "data/save/MissionRecords.h"
#include "data/tables/DataManager.h"
#include "data/tables/EventSheets.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Numbers.h"
#include "engine/system/Languages.h"
#include "meta/events/pass/BattlePassSystem.h"
#include "meta/events/pass/PassRewards.h"
#include "meta/events/pass/pages/BattlePassItem.h"
#include "meta/events/pass/pages/BattlePassPayPopup.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "ui/UIEvent.h"
#include "ui/lists/Track.h"
#include "ui/pages/GUIManager.h"

namespace {

BattlePassSeasonData ShownPassRecord() {
    const BattlePassSeasonData* record = BattlePassSystem::Instance().PassData();
    return record ? *record : BattlePassSeasonData{};
}

}  // namespace

void BattlePassView::OnCreate() {
    BaseWindow::OnCreate();
    rewardList->fill = [](Object& row, int index) { row.Get<BattlePassItem>().Init(index + 1); };
    btn_back->onClick.Listen(*this, &BattlePassView::OnBackClick);
    btn_buy->onClick.Listen(*this, [] { BattlePassPayPopup::Open(BP_IAP_PayClickState::Main); });
    btn_nav->onClick.Listen(*this, [this] { MoveToTargetLevel(nav5Level); });
    btn_getAllReward->onClick.Listen(*this, &BattlePassView::GetAllReward);
    EventCenter::AddListener(UIEvent::BattlePass_RefreshPassView, this, &BattlePassView::RefreshItems);
}

void BattlePassView::OnShow() {
    ShowSeason();
    SocialManager::Instance().LogEvent("Game_UI", "BattlePass");
    DTLogEvent::Logui_enter(DTLogEvent::ui_enter::battlepass);
}

void BattlePassView::OnLateFrame() {
    if (shownSeason != BattlePassSystem::Instance().CurrentSeason()) ShowSeason();  // the next one has begun
    CheckNavigation();
}

void BattlePassView::OnBackClick() {
    EventCenter::Broadcast(UIEvent::DYNAMIC_UPDATE_ROLE);
    GUIManager::Instance().CloseUI(UIName::BattlePassView);
}

void BattlePassView::ShowSeason() {
    const BattlePassSystem& pass = BattlePassSystem::Instance();
    shownSeason = pass.CurrentSeason();
    TextParameters number;
    number["Season"] = std::to_string(shownSeason);
    txt_season->SetText(Languages::Translate("BattlePass_Season", number));
    if (const BattlePassSeason* season = pass.GetSeasonSheet()) {
        txt_title->SetText(Tools::GetLanguageText(*season, "title"));
        if (season->roleunlock != 0) {
            Tools::UpdateRoleSpine(season->roleunlock, *seasonPrize);
        } else if (const TrapSheet* trap = DataManager::Instance().GetData<TrapSheet>(season->trapRewardId)) {
            Tools::UpdateTrapSpine(*trap, *seasonPrize);
            Tools::SetTrapSkinEnsure(*trap, *seasonPrize);
        }
    }
    nav5Level = 0;
    lastRootPosY.reset();
    btn_nav->GetObject().SetActive(false);
    EventCenter::Broadcast(UIEvent::BattlePass_RefreshExpBar);
    EventCenter::Broadcast(UIEvent::BattlePass_RefreshMenuPass);
    RefreshItems();
}

void BattlePassView::RefreshItems() {
    const BattlePassSeasonData record = ShownPassRecord();
    const int maxLevel = BattlePassSystem::MaxLevel();
    rewardList->Show(maxLevel);
    RectTransform& content = *rewardRootScroll->content;
    content.SetHeight(content.Height() + goldPoolItem->GetObject().Rect()->Height());
    goldPoolItem->RefreshUI();

    const float toNext = static_cast<float>(record.exp) /
                         static_cast<float>(std::max(BattlePassSystem::GetExpOfLevel(record.level + 1), 1));
    rail->SetHeight(static_cast<float>(maxLevel - 1) * RowHeight());  // from the first disc to the last
    railFill->SetHeight(
        std::clamp((static_cast<float>(record.level - 1) + toNext) * RowHeight(), 0.0f, rail->Height()));
    RefreshBuy();
    btn_getAllReward->LookDisabled(!PassRewards::IsAnyLevelToClaim());
    MoveToTargetLevel(1 + (record.isPayPass ? std::min(record.freeGetProgress, record.payGetProgress)
                                            : record.freeGetProgress));
}

void BattlePassView::RefreshBuy() {
    btn_buy->GetObject().SetActive(!BattlePassSystem::Instance().IsGoldPass());
}

float BattlePassView::RowHeight() const {
    return rewardList->cell->Rect()->Height();
}

void BattlePassView::MoveToTargetLevel(int level) {
    GlideTo(*rewardRootScroll, static_cast<float>(level) * RowHeight());
}

void BattlePassView::CheckNavigation() {
    constexpr int greatPrizeEvery = 5;
    const float scrolled = rewardRootScroll->content->AnchoredPosition().y;
    if (lastRootPosY && std::abs(scrolled - *lastRootPosY) <= 0.1f) return;
    lastRootPosY = scrolled;
    const int bottom = Truncate((scrolled + rewardRootScroll->View().Height()) / RowHeight() - 0.5f);
    const int next = (bottom / greatPrizeEvery + 1) * greatPrizeEvery;
    if (next > BattlePassSystem::MaxLevel()) return btn_nav->GetObject().SetActive(false);
    if (ShownPassRecord().payGetProgress >= next) return;
    btn_nav->GetObject().SetActive(true);
    if (std::exchange(nav5Level, next) == next) return;
    TextParameters level;
    level["Level"] = std::to_string(next);
    txt_navLevel->SetText(Languages::Translate("BattlePass_Level", level));
    const std::vector<ShowRewardData> prizes = PassRewards::GetReward(PassArgRewardType::Gold, next);
    nav_reward->GetObject().SetActive(!prizes.empty());
    if (!prizes.empty()) nav_reward->Init(prizes.front());
}

std::vector<Ref<TrackPrizes>> BattlePassView::FindClaimableInSight() const {
    std::vector<Ref<TrackPrizes>> groups;
    for (int level = 1; level <= rewardList->Count(); ++level) {
        Object* row = rewardList->FindCell(level - 1);
        for (const PassArgRewardType track : PassRewards::Tracks) {
            if (row && PassRewards::GetState(track, level) == ShowRewardItemState::Claim)
                groups.emplace_back(&row->Get<BattlePassItem>().PrizesOf(track));
        }
    }
    return groups;
}

void BattlePassView::GetAllReward() {
    if (lighting.IsRunning()) return;
    const std::vector<Ref<TrackPrizes>> groups = FindClaimableInSight();
    const Receipt receipt = PassRewards::GetAllReward();
    if (!receipt) return GUIManager::Instance().ShowTipViewByI2("BattlePass_ReceivedRewards");

    constexpr float apart = 0.08f, allLit = 0.2f;
    std::vector<Tween> steps;
    for (const Ref<TrackPrizes>& group : groups)
        steps.push_back(After(*this, apart, [group] { group->LightUp(); }));
    steps.push_back(After(*this, allLit, [this, receipt] {
        receipt.Show();
        if (GetObject().IsActive()) RefreshItems();
    }));
    lighting = InSequence(std::move(steps)).InRealTime();
}
