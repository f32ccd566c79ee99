#include "battle/modes/endless/pages/MapCellPopup.h"

#include <utility>

#include "battle/modes/endless/ChallengeMode.h"
#include "battle/modes/endless/pages/MapCellUI.h"
#include "core/Tools.h"
#include "data/I2KeysDefine.h"
#include "data/save/PlayerData.h"
#include "engine/system/Languages.h"
#include "engine/ui/Newcomers.h"
#include "meta/events/achievements/AchievementSystem.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "ui/motion/Flourish.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Rows.h"

void MapCellPopup::OnCreate() {
    BaseWindow::OnCreate();
    refreshButton->onClick.Listen(*this, &MapCellPopup::OnRefreshClickAsync);
}

void MapCellPopup::OnShow() {
    if (ChallengeMode* mode = ChallengeMode::Find())
        InitUI(mode->deck, [mode](std::size_t index) { mode->SelectPiece(index); });
}

void MapCellPopup::InitUI(MapCellDeck& offering, std::function<void(std::size_t)> onSelect) {
    deck = &offering;
    OnSelect = std::move(onSelect);
    InitList();
    for (std::size_t i = 0; i < deck->Offer().size(); ++i)
        DriftIn(panel->Child(i), {0.0f, 60.0f}, 0.2f, 0.08f * static_cast<float>(i));
}

void MapCellPopup::InitList() {
    FillRows<MapCellUI>(*panel, deck->Offer(), [this](MapCellUI& card, const MapCell& piece, int index) {
        card.Init(piece);
        card.GetObject().Get<Button>().onClick.ListenAnew(*this, [this, index] { Select(index); });
    });
    MatchCostText();
}

void MapCellPopup::Select(int index) {
    if (!std::exchange(deck, nullptr)) return;
    const Object& card = panel->Child(static_cast<std::size_t>(index));
    OnSelect(static_cast<std::size_t>(index));
    Vanish(card, {1.05f, 1.05f}, 0.15f);
    if (const ChallengeMode* mode = ChallengeMode::Find(); mode && mode->mcc.Waiting())
        FlyOff(card.GetChild("window"), mode->mcc.WaitingBox().Center(), 0.3f);
}

void MapCellPopup::MatchCostText() {
    times->SetText(std::to_string(deck->RedrawsLeft()) + "/" + std::to_string(deck->MostRedraws()));
    const int costNum = deck->RedrawCost();
    costIcon->SetActive(costNum > 0);
    videoIcon->SetActive(costNum > 0);
    cost->SetText(costNum > 0
                      ? Tools::GetShowColor(PlayerData::Instance().data.gem, costNum, std::to_string(costNum))
                      : Languages::Translate("Common_Free"));
}

void MapCellPopup::OnRefreshClickAsync() {
    if (!deck) return;
    ChallengeRun::ReportRedraw("block", false, "MapCellTimes");
    if (deck->RedrawsLeft() < 1) return GUIManager::Instance().ShowTipViewByI2(I2KeysDefine::TIPS_NOTIMES);
    if (deck->RedrawCost() == 0) return static_cast<void>(DoRefresh());
    SocialManager::Instance().RewardAdCheckTicket(
        [page = Ref(this)](bool isWatched) {
            if (isWatched && page && page->DoRefresh())
                ChallengeRun::ReportRedraw("block", true, "ADmapCellTimes");
        },
        DTLogEvent::RewardADScene::mapCellRefresh.name, {}, {},
        AchievementSystem::AudioViewLogicStruct{AchievementSystem::AudioViewLogicType::challengeRefreshMap});
}

bool MapCellPopup::DoRefresh() {
    if (!deck) return false;
    const int price = deck->RedrawCost();
    if (!deck->DoRefresh()) return false;
    if (deck->RedrawCost() > price) GuardNewcomer(refreshButton->GetObject());  // nobody has seen that price
    InitList();
    for (std::size_t i = 0; i < panel->ChildCount(); ++i)
        FlipIn(panel->Child(i), 0.2f);
    return true;
}
