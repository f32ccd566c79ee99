#include "battle/modes/endless/pages/MapCellPopup.h"

#include "battle/modes/endless/ChallengeMode.h"
#include "battle/modes/endless/pages/MapCellUI.h"
#include "core/Tools.h"
#include "data/save/PlayerData.h"
#include "engine/system/Languages.h"
#include "meta/events/achievements/AchievementSystem.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Rows.h"

void MapCellPopup::OnCreate() {
    BaseWindow::OnCreate();
    refreshButton->onClick.Listen(*this, &MapCellPopup::OnRefreshClickAsync);
}

void MapCellPopup::OnShow() {
    if (ChallengeMode::Find()) InitList();
}

void MapCellPopup::InitList() {
    ShowRows(*panel, 0);  // they pop in anew
    FillRows<MapCellUI>(*panel, ChallengeMode::Current().deck.Offer(),
                        [this](MapCellUI& card, const MapCell& piece, int index) {
                            card.Init(piece);
                            card.GetObject().Get<Button>().onClick.ListenAnew(*this, [index] {
                                ChallengeMode::Current().SelectPiece(static_cast<std::size_t>(index));
                            });
                        });
    MatchCostText();
}

void MapCellPopup::MatchCostText() {
    const MapCellDeck& deck = ChallengeMode::Current().deck;
    times->SetText(Languages::Translate("Endless_Redraw") + " " + std::to_string(deck.RedrawsLeft()) + "/" +
                   std::to_string(deck.MostRedraws()));
    const int costNum = deck.RedrawCost();
    costIcon->SetActive(costNum > 0);
    videoIcon->SetActive(costNum > 0);
    cost->SetText(costNum > 0
                      ? Tools::GetShowColor(PlayerData::Instance().data.gem, costNum, std::to_string(costNum))
                      : Languages::Translate("Common_Free"));
}

void MapCellPopup::OnRefreshClickAsync() {
    ChallengeRun::ReportRedraw("block", false, "MapCellTimes");
    const MapCellDeck& deck = ChallengeMode::Current().deck;
    if (deck.RedrawsLeft() < 1) return GUIManager::Instance().ShowTipViewByI2("Tips_NoTimes");
    if (deck.RedrawCost() == 0) return static_cast<void>(DoRefresh());
    SocialManager::Instance().RewardAdCheckTicket(
        [page = Ref(this)](bool isWatched) {
            if (isWatched && page && page->DoRefresh())
                ChallengeRun::ReportRedraw("block", true, "ADmapCellTimes");
        },
        DTLogEvent::RewardADScene::mapCellRefresh.name, {}, {},
        AchievementSystem::AudioViewLogicStruct{AchievementSystem::AudioViewLogicType::challengeRefreshMap});
}

bool MapCellPopup::DoRefresh() {
    ChallengeMode& mode = ChallengeMode::Current();
    if (!mode.IsChoosingPiece() || !mode.deck.DoRefresh()) return false;
    InitList();
    return true;
}
