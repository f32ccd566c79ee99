/*
 * Plays the opening of a chest whose rewards are already granted. Open parks the reveal in a
 * shared holder, and the loaded window takes it from there through ResetChest; OnShow then starts
 * the chest animation. Its "fire" event starts Present for the current reward, and a tap leads
 * through OpenNext to the following one. After the last of several rewards, or on a skip,
 * ShowResult lists them all in a grid. clickOpen lets taps through only between presentations, and
 * step holds the running routine so that it can be stopped.
 */
#include "meta/heroes/chests/EquipmentChestOpenPanel.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <numbers>
#include <utility>

#include "core/Tools.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "data/PathDefine.h"
#include "data/formulas/CalcUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/RewardSheets.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Log.h"
#include "engine/base/Singleton.h"
#include "engine/scene/Template.h"
#include "engine/system/Languages.h"
#include "engine/time/Tween.h"
#include "engine/ui/Irrevocable.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Newcomers.h"
#include "engine/ui/ScrollView.h"
#include "meta/events/achievements/AchievementSystem.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/UIManager.h"
#include "ui/rewards/RewardPicture.h"

namespace {

constexpr int PurpleGrade = 3;

// Whole cards and card chips both carry the trap's id in rdKey, so both lead to the same row. Null
// for other kinds of reward.
const TrapSheet* FindRevealedTrap(const ShowRewardData& reward) {
    const bool isCard =
        reward.rewardType == ShowRewardType::Card || reward.rewardType == ShowRewardType::CardChip;
    return isCard ? DataManager::Instance().GetData<TrapSheet>(reward.rdKey) : nullptr;
}

/// The grade of a card or a piece of equipment; -1 for anything else.
int RevealedGrade(const ShowRewardData& reward) {
    if (const TrapSheet* trap = FindRevealedTrap(reward)) return trap->cardQuality;
    int row = 0, grade = -1;
    // Fills in both the row and the grade; only the grade is wanted here.
    if (reward.rewardType == ShowRewardType::Equipment)
        CalcUtility::ConvertRewardKeyToEquipmentInfo(reward.rdKey, row, grade);
    return grade;
}

// The weight is a sort key for the result grid. A type without a row gets 0, and if several rows
// match, the last one counts.
int GridWeightOf(const ShowRewardData& reward) {
    int weight = 0;
    for (const auto& row : DataManager::Instance().GetRowDataList<TabulonGenerated::RewardNodeDesc>()) {
        if (static_cast<ShowRewardType>(row.rewardType) == reward.rewardType) weight = row.weight;
    }
    return weight;
}

/// How much of it the player has. Empty, after an error in the log, when it can't pay for a chest.
std::optional<int> FindHeldForChest(const ShowRewardData& cost) {
    const PlayerData& player = PlayerData::Instance();
    if (cost.rewardType == ShowRewardType::Gem) return player.GetGemCount();
    if (cost.rewardType == ShowRewardType::EquipmentChestJYB)
        return player.data.shopData.equipmentChestTicket;
    const bool isKey = cost.rewardType == ShowRewardType::ChestKey;
    if (isKey && cost.rdKey >= 51 && cost.rdKey <= 53)
        return player.GetChestKeyCount(DataManager::Instance().GetChestKeyTypeById(cost.rdKey));
    LogError(isKey ? "Key Error" : "Type Error");
    return std::nullopt;
}

void PlayRevealSound(int sound) {
    SoundManager::Instance().PlayUISound(sound);
}

/// What the window shows as soon as it has loaded.
struct UnseenChest final : Singleton<UnseenChest> {
    ChestReveal reveal;
};

/// Returns the opener that shows the chest. Two fingers may open two before the window has loaded; then it
/// shows what came out of both.
PageOpenedCallback Showing(ChestReveal reveal) {
    ChestReveal& unseen = UnseenChest::Instance().reveal;
    const PageBean* const page = UIManager::Instance().GetPageBean(UIName::EquipmentChestOpenPanel);
    // While the window loads, the second reveal is added to the first: two chests with one reward
    // each, counted once each, become two rewards and a count of 2. The skin and the offer stay
    // those of the first.
    if (page && page->isLoading) {
        std::ranges::move(reveal.rewards, std::back_inserter(unseen.rewards));
        unseen.chestOpenNum += reveal.chestOpenNum;
        unseen.fromShopEquipOpen |= reveal.fromShopEquipOpen;
    } else {
        unseen = std::move(reveal);
    }
    // The reveal is fetched from the holder when the window is there, not captured now, so rewards
    // merged in meanwhile are included. The exchange leaves the holder empty.
    return [](Object& opened) {
        opened.Get<EquipmentChestOpenPanel>().ResetChest(std::exchange(UnseenChest::Instance().reveal, {}));
    };
}

}  // namespace

// ---- Opening and closing

void EquipmentChestOpenPanel::Open(ChestReveal reveal) {
    // The rewards are granted already, so whoever waits for the end goes on without a damaged page.
    if (reveal.closeCallBack && !HasTemplate(NameOf(UIName::EquipmentChestOpenPanel)))
        return reveal.closeCallBack();
    GUIManager::Instance().ShowUI(UIName::EquipmentChestOpenPanel, Showing(std::move(reveal)));
}

void EquipmentChestOpenPanel::Open(std::vector<ShowRewardData> rewards, std::string chestSkinName) {
    Open({.rewards = std::move(rewards), .chestSkinName = std::move(chestSkinName)});
}

void EquipmentChestOpenPanel::OpenUncounted(ChestReveal reveal) {
    UIManager::Instance().OpenPage(UIName::EquipmentChestOpenPanel, Showing(std::move(reveal)));
}

void EquipmentChestOpenPanel::OnCreate() {
    BaseWindow::OnCreate();
    openChestBtn->onClick.Listen(*this, &EquipmentChestOpenPanel::OpenChest);
    btn_skipOpenChestProgress->onClick.Listen(*this, &EquipmentChestOpenPanel::SkipBtnClick);
    openMoreBtn->onClick.Listen(*this, &EquipmentChestOpenPanel::OnOpenMoreClick);
    node_skeletonGraphic->onEvent.Listen(*this, &EquipmentChestOpenPanel::OnChestEvent);
}

void EquipmentChestOpenPanel::ShowExample(std::string_view which) {
    // A count of 0 keeps the example from adding to the chest achievement, which OnShow reports.
    ChestReveal example{
        .chestSkinName = "Grandchest", .chestOpenNum = 0, .fromShopEquipOpen = which == "equipment"};
    example.openMore = {[this, which = std::string(which)] {
                            ShowExample(which);
                            OnShow();
                        },
                        ShowRewardData{ShowRewardType::Gem, 0, 1400}, 10};
    for (int i = 0; i < 10; ++i) {
        // The keys step through four leading digits: 47001, 37003, 27005, 17007, then 47009 again,
        // so the example mixes different items.
        const ShowRewardData item{ShowRewardType::Equipment, 17001 + 2 * i + (3 - i % 4) * 10000, 1};
        const ShowRewardData card{i % 2 ? ShowRewardType::CardChip : ShowRewardType::Card, 5009 + i,
                                  1 + i % 3};
        example.rewards.push_back(example.fromShopEquipOpen ? item : card);
    }
    if (!example.fromShopEquipOpen) example.rewards.back() = {ShowRewardType::Gold, -1, 900};
    ResetChest(std::move(example));
}

// Prepares the data only; OnShow starts the presentation. Empty rewards are removed here because
// the number of rewards later decides whether there is a skip button, a grid and an end.
void EquipmentChestOpenPanel::ResetChest(ChestReveal reveal) {
    chest = std::move(reveal);
    chest.rewards = SumForDisplay(chest.rewards);
    std::erase_if(chest.rewards,
                  [](const ShowRewardData& reward) { return reward.rewardType == ShowRewardType::None; });
    CloseTickCallBack = chest.closeCallBack ? CallBack<>(chest.closeCallBack) : CallBack<>();
    Tools::SetChestSkin(chest.chestSkinName, *node_skeletonGraphic);
    // Takes the skin that the first puppet now wears, so the chest above the grid matches the one
    // that was opened.
    Tools::SetChestSkin(node_skeletonGraphic->Skin(), *resultChest);
    if (chest.openMore) MatchSprite(*chest.openMore);
}

void EquipmentChestOpenPanel::OnShow() {
    // The window can be opened again from its own button, so a routine of the previous chest may
    // still be running.
    step.Stop();
    curRewardProgress = 0;
    clickOpen = rewardShowOver = false;
    HidePrize();
    node_chest->SetActive(true);
    node_result->SetActive(false);
    openMoreBtn->GetObject().SetActive(false);
    btn_skipOpenChestProgress->GetObject().SetActive(chest.rewards.size() > 1);
    txt_click_tip->SetTerm("Common_ClickToOpen");
    PlayRevealSound(SoundDefine::Equipment_OnceOpenChest);
    node_skeletonGraphic->Play("create", PlayMode::Once, [this] { OpenNext(true); });
    AchievementSystem::ReportCount(AchievementSystem::Counter::chestOpen, chest.chestOpenNum);
}

void EquipmentChestOpenPanel::Hide() {
    BaseWindow::Hide();
    GameManager::Instance().MatchGuide();
}

// ---- The same chest again

void EquipmentChestOpenPanel::MatchSprite(const OpenMoreOffer& offer) {
    const Object& face = openMoreBtn->GetObject().GetChild("face");
    const bool hasPrice = offer.costData && !offer.isAD;
    face.GetChild("content/icon").SetActive(offer.isAD);
    face.GetChild("price").SetActive(hasPrice);
    face.Get<RectTransform>("content").SetAnchoredPosition({0.0f, hasPrice ? 36.0f : 0.0f});
    const bool isForGems = hasPrice && offer.costData->rewardType == ShowRewardType::Gem;
    openMoreBtn->GetObject().Get<Irrevocable>().SetEnabled(isForGems || offer.isAD);
    face.Get<Text>("content/label")
        .SetText(isForGems ? Languages::Translate("Common_OpenMore") + "X" + std::to_string(offer.openNum)
                           : Languages::Translate("Common_Open"));
    openMoreBtn->LookDisabled(false);
    if (!hasPrice) return;
    const ShowRewardData cost = *offer.costData;
    const std::optional<int> held = FindHeldForChest(cost);
    // The offer passed in is the one inside chest, so this destroys it and nothing may use it
    // afterwards. ShowEnd then keeps the button hidden.
    if (!held) return chest.openMore.reset();
    // This changes the look of the button. OnOpenMoreClick doesn't compare the price again, so the
    // offer's own function has to refuse a player who can't pay.
    openMoreBtn->LookDisabled(*held < cost.rdValue);
    face.Get<Image>("price/icon").SetSprite(GetRewardPicture(cost).sprite);
    face.Get<Text>("price/amount")
        .SetText(Tools::GetShowColor(*held, cost.rdValue, std::to_string(*held)) + " / " +
                 std::to_string(cost.rdValue));
}

/// Pays for the next chest. An ad may take a while to answer, and a second tap must not buy twice meanwhile.
void EquipmentChestOpenPanel::OnOpenMoreClick() {
    if (!chest.openMore || !openMoreBtn->IsActive() || Time().realNow < openMoreAgainAt) return;
    // After a tap at 10.0 seconds, further taps are ignored until 10.6. Real time is used, so a
    // changed game speed doesn't alter the pause.
    openMoreAgainAt = Time().realNow + 0.6;
    // Calls a copy, because opening the window again replaces the original.
    if (const std::function<void()> openMore = chest.openMore->openMoreBtnClicked) openMore();
}

// ---- One at a time

void EquipmentChestOpenPanel::OpenChest() {
    if (clickOpen) OpenNext(false);
}

// Decides what a tap leads to. With one reward, the tap after it closes the window. With ten, the
// tap after the tenth brings up the grid, and the next one closes the window once the grid is
// complete. Without rewards the window closes as soon as the chest has appeared.
void EquipmentChestOpenPanel::OpenNext(bool isFirst) {
    clickOpen = false;
    const bool isAnyLeft = curRewardProgress < chest.rewards.size();
    if (rewardShowOver || (!isAnyLeft && chest.rewards.size() <= 1)) return Hide();
    if (!isAnyLeft) return SkipBtnClick();
    HidePrize();
    // Grade 3 is left out here; for a special reward, Present plays this same sound when its
    // flight ends.
    if (!isFirst && RevealedGrade(chest.rewards[curRewardProgress]) != PurpleGrade)
        PlayRevealSound(SoundDefine::Equipment_OpenChestAndPurpleBurst);
    node_skeletonGraphic->Play("first", PlayMode::Once);
    node_skeletonGraphic->Queue("await2");
}

void EquipmentChestOpenPanel::OnChestEvent(std::string_view event) {
    // After a skip the progress equals the number of rewards, so a "fire" that still arrives from
    // the animation neither presents anything nor reads past the end.
    if (event != "fire" || curRewardProgress >= chest.rewards.size()) return;
    openChestParticles->Play();
    step = Present(chest.rewards[curRewardProgress]);
}

// A purple card or chip is special from any chest, but purple equipment only from the equipment
// chest.
bool EquipmentChestOpenPanel::IsSpecial(const ShowRewardData& reward) const {
    return RevealedGrade(reward) == PurpleGrade && (chest.fromShopEquipOpen || FindRevealedTrap(reward));
}

// The reward is taken by value, because the routine runs over many frames and chest.rewards may be
// replaced or sorted meanwhile.
Routine EquipmentChestOpenPanel::Present(ShowRewardData reward) {
    const bool isSpecial = IsSpecial(reward), isChip = reward.rewardType == ShowRewardType::CardChip;
    if (isSpecial) {
        PlayRevealSound(SoundDefine::Equipment_PurpleAppear);
        node_flyCard->SetActive(true);
        // Not awaited, so the beam's delay runs alongside the flight.
        PlayAppear();
        // With the default values the card flies and turns for 0.5 + 0.6 = 1.1 seconds.
        for (float seconds = 0.0f; seconds < purpleFlySeconds + purpleRotateDuration;
             seconds += Time().realDelta) {
            TurnFlyingCard(seconds);
            co_await NextFrame();
        }
        HidePrize();
    }
    PlayRevealSound(isSpecial ? SoundDefine::Equipment_OpenChestAndPurpleBurst
                              : SoundDefine::Equipment_NormalAppear);
    // A chip is first shown as the whole card with the same key and count, and changes into the
    // chip after the pause below.
    ShowPrize(isChip ? ShowRewardData(ShowRewardType::Card, reward.rdKey, reward.rdValue) : reward);
    (isSpecial ? p_PurpleAppear : p_NormalAppear)->Play();
    // With the default delay an ordinary reward holds for 0.5 seconds and a special chip for 1.0.
    // A special whole card doesn't wait, as its flight has already taken time.
    if (!isSpecial || isChip) co_await RealSeconds(perOpenDelayTime * (isSpecial ? 2.0f : 1.0f));
    if (isChip) {
        cardChangeParticle->Play();
        ShowPrize(reward);
    }
    clickOpen = true;
    txt_click_tip->SetTerm("Common_TouchContinue");
    // Counted only now, so that until this point the progress still points at the reward being
    // shown.
    if (++curRewardProgress == chest.rewards.size()) ShowEnd();
}

/// The card rises face down and turns about its upright axis.
void EquipmentChestOpenPanel::TurnFlyingCard(float seconds) {
    constexpr float radiansPerSecond = 1000.0f * std::numbers::pi_v<float> / 180.0f;
    // The rise is over after purpleFlySeconds but the turning goes on, so the curve is also asked
    // for values beyond 1, up to about 2.2 with the defaults.
    const float share = purpleCardMoveCurve.At(seconds / purpleFlySeconds);
    Object& card = node_flyCard->Child(0);
    card.SetLocalPosition({0.0f, share * purpleFlyY});
    // The turn is imitated by narrowing the card. At 0.09 seconds it has turned 90 degrees and has
    // no width; at 0.18 seconds the cosine is -1, and the absolute value keeps the card from being
    // mirrored.
    card.SetLocalScale({share * std::abs(std::cos(seconds * radiansPerSecond)), share});
}

Routine EquipmentChestOpenPanel::PlayAppear() {
    co_await RealSeconds(delayPurpleAppear);
    // A skip during the delay hides the flying card, and then the beam must stay off too.
    beam->SetActive(node_flyCard->IsActiveSelf());
}

void EquipmentChestOpenPanel::ShowPrize(const ShowRewardData& reward) {
    // A chip gets no trap here, so it is drawn as an ordinary reward with an icon and a name.
    const TrapSheet* card = reward.rewardType == ShowRewardType::Card ? FindRevealedTrap(reward) : nullptr;
    node_reward->SetActive(true);
    // Rewards with a grade below 1 use the rays of grade 1.
    rays->SetSprite(
        PathDefine::GetGradePicture("rays", std::max(1, GetRewardPicture(reward, GetObject().name).grade)));
    prizeCard->GetObject().SetActive(card);
    prize->SetActive(!card);
    if (card) {
        prizeCard->SetTrap(*card, card->cardQuality);
        prizeCard->SetShowState(TrapCell::ShowState::RewardCard);
        prizeCard->SetRewardCount("x" + std::to_string(reward.rdValue));
        prizeCard->ShowName();
    } else {
        rewardNodeFly->AddDisplayItem(std::vector{reward});
        prizeName->SetText(GetRewardName(reward));
    }
}

void EquipmentChestOpenPanel::HidePrize() {
    for (const Ref<Object>& node : {node_reward, node_flyCard, beam})
        node->SetActive(false);
}

// Reached after the last single reward and again when the grid opens. The offer may be absent,
// either from the start or because MatchSprite dropped it.
void EquipmentChestOpenPanel::ShowEnd() {
    txt_click_tip->SetTerm("Common_TouchClose");
    openMoreBtn->GetObject().SetActive(chest.openMore.has_value());
    GuardNewcomer(openMoreBtn->GetObject());  // who taps through the cards doesn't mean to pay
}

// ---- All of them

void EquipmentChestOpenPanel::SkipBtnClick() {
    // Taps are blocked until the grid is complete. Moving the progress to the end also silences a
    // late "fire" event.
    clickOpen = false;
    curRewardProgress = chest.rewards.size();
    step.Stop();
    step = ShowResult();
}

Routine EquipmentChestOpenPanel::ShowResult() {
    HidePrize();
    node_chest->SetActive(false);
    btn_skipOpenChestProgress->GetObject().SetActive(false);
    node_result->SetActive(true);
    ShowEnd();
    // Must come before the items are added, because the loop below pairs reward i with cell i.
    SortRewards();
    // The cells pop up at the same pace as the loop below, which plays the sound and scrolls for
    // each one.
    node_result_content->popSeconds = showResultDelayTime;
    node_result_content->AddDisplayItem(chest.rewards);
    const auto& grid = node_result_content->GetObject().Get<GridLayout>();
    // The shelf grows with the grid up to 900: a grid of 500 gives 524, while one of 1000 is cut
    // to 900 and has to scroll.
    resultShelf->SetHeight(std::min(grid.PreferredLength(1).value_or(0.0f) + 24.0f, 900.0f));
    auto& list = *resultShelf->GetObject().FindInChildren<ScrollView>();
    list.SetNormalizedPosition({0.0f, 1.0f});
    for (std::size_t i = 0; i < chest.rewards.size(); ++i) {
        PlayRevealSound(SoundDefine::Equipment_ShowResult);
        RewardShowItem& cell = node_result_content->CellAt(i);
        if (chest.fromShopEquipOpen && IsSpecial(chest.rewards[i])) cell.ShowLight(PurpleGrade);
        co_await RealSeconds(showResultDelayTime);
        list.ScrollTo(*cell.GetObject().Rect());
    }
    // From here the next tap closes the window, since OpenNext tests rewardShowOver first.
    clickOpen = rewardShowOver = true;
}

void EquipmentChestOpenPanel::SortRewards() {
    // Equipment is sorted by falling grade: grade 3 gives -3 and comes before grade 2 with -2.
    // Other chests sort by rising grid weight, then by falling amount, so within one weight 900
    // comes before 20. Equal rewards keep their order.
    std::ranges::stable_sort(chest.rewards, {}, [this](const ShowRewardData& reward) {
        if (chest.fromShopEquipOpen) return std::pair(-RevealedGrade(reward), 0);
        return std::pair(GridWeightOf(reward), -reward.rdValue);
    });
}
