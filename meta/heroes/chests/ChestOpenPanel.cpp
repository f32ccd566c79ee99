/*
 * Grants chest rewards at once and then plays them back one by one. AddReward changes the save and
 * notes what was held before, and the show works from these notes. OpenNext plays the chest, whose
 * "fire" event starts Present for the current entry; Present then moves curRDIndex on and lets the
 * next tap in. After the last entry a tap starts ShowResult, and one more tap leaves. canOpen
 * tells whether a tap may advance the show, and showOver whether the current reward is finished.
 */
#include "meta/heroes/chests/ChestOpenPanel.h"

#include <algorithm>
#include <cmath>
#include <string>
#include <utility>

#include "core/Tools.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "data/I2KeysDefine.h"
#include "data/PathDefine.h"
#include "data/rewards/Deal.h"
#include "data/rewards/ShowRewardType.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/TrapSheets.h"
#include "engine/system/Languages.h"
#include "engine/time/Tween.h"
#include "meta/heroes/cards/CardGrowth.h"
#include "meta/heroes/cards/NewTrapView.h"
#include "online/ranking/RankingSystem.h"
#include "services/analytics/DTLogEvent.h"
#include "ui/motion/Flourish.h"
#include "ui/pages/GUIManager.h"
#include "ui/rewards/RewardPicture.h"

namespace {

/// Grants the reward and returns how much the player had before.
std::int64_t GrantFromChest(const ShowRewardData& reward) {
    PlayerData& player = PlayerData::Instance();
    const auto source = DTLogEvent::gold_get_source::chestOpen;  // all kinds of rewards use this name
    std::int64_t before = 0;
    if (reward.rewardType == ShowRewardType::Card) {
        const TrapType trap = DataManager::Instance().GetTrapTypeById(reward.rdKey);
        // Here and in the other branches the amount is read before the grant, because the show
        // counts up from it.
        before = player.GetCardCount(trap);
        player.AddTrapCard(trap, reward.rdValue, source, false);
    } else if (reward.rewardType == ShowRewardType::Gem) {
        before = player.GetGemCount();
        player.AddGemCount(reward.rdValue, source);
    } else if (reward.rewardType == ShowRewardType::TalentSP) {
        before = player.data.talent;
        player.AddTalentSpCount(reward.rdValue, source);
    } else if (reward.rewardType == ShowRewardType::ChallengeCoin) {
        before = player.data.challengeCoin;
        player.AddChallengeCoin(reward.rdValue, source);
    } else {
        // Whatever isn't handled above is paid out as gold, and AddReward relies on this for keys
        // that it doesn't know.
        before = player.GetGoldCount();
        player.AddGoldCount(reward.rdValue, source);
    }
    return before;
}

}  // namespace

// ---- Opening and closing

void ChestOpenPanel::OnCreate() {
    BaseWindow::OnCreate();
    btn_Open->onClick.Listen(*this, &ChestOpenPanel::OnTap);
    chest->onEvent.Listen(*this, [this](std::string_view event) {
        // The index check ignores a "fire" that comes while there are no rewards or after the last
        // one.
        if (event == "fire" && curRDIndex < entries.size()) Present(entries[curRDIndex]);
    });
}

void ChestOpenPanel::CloneChestSpine(std::string_view skin) {
    Tools::SetChestSkin(skin, *chest);
}

void ChestOpenPanel::AddReward(int key, int amount) {
    Entry entry;
    entry.card = DataManager::Instance().GetData<TrapSheet>(key);
    // A key with a trap row becomes cards. Of the rest, 1, 4 and 11 are used as the reward type as
    // they are, and any other key, say 7, becomes type 0.
    const bool isKind = key == 1 || key == 4 || key == 11;
    entry.reward = entry.card ? ShowRewardData(ShowRewardType::Card, key, amount)
                              : ShowRewardData(static_cast<ShowRewardType>(isKind ? key : 0), 0, amount);
    // Ownership and the first power reading have to come before Settle. After the grant the trap
    // would count as owned, and the power would already include the gain.
    entry.isNew = entry.card && !PlayerData::Instance().HasTrap(DataManager::Instance().GetTrapTypeById(key));
    entry.powerFrom = RankingSystem::CombatPower();
    Settle({.mark = [&entry] { entry.heldBefore = GrantFromChest(entry.reward); }});
    entry.powerTo = RankingSystem::CombatPower();
    // The entry is stored last because push_back copies it, and heldBefore is written through a
    // reference to the local one.
    entries.push_back(entry);
}

void ChestOpenPanel::ShowExample(std::string_view which) {
    CloneChestSpine("Goldenchest");
    if (which != "rewards") return;
    AddReward(0, 480);
    AddReward(5001, 24);
    AddReward(5018, 3);
    ReadyChestAnimation();
}

void ChestOpenPanel::OnShow() {
    chest->GetObject().SetActive(true);
    txt_tips->SetTerm(entries.empty() ? "Common_TouchClose" : "Common_ClickToOpen");
    if (canOpen) chest->Play("await1");
}

void ChestOpenPanel::ReadyChestAnimation() {
    // Taps can't advance anything while the chest appears. The first reward is opened by the end
    // of the animation and not by a tap.
    canOpen = false;
    chest->GetObject().SetActive(true);
    chest->Play("create", PlayMode::Once, [this] { OpenNext(); });
}

void ChestOpenPanel::OnClose() {
    BaseWindow::OnClose();
    entries.clear();
    // Puts the state back for the next use, so that it starts with the first reward and with the
    // chest at its lower place.
    curRDIndex = 0;
    canOpen = showOver = true;
    HideReward();
    node_result->SetActive(false);
    chest->GetObject().Rect()->SetAnchoredPosition({0.0f, chestOpenAnchor});
    GameManager::Instance().MatchGuide();
}

void ChestOpenPanel::OnTap() {
    // While a reward is being shown, a tap speeds it up. At a ratio of 2.5 the flight of 0.35
    // seconds takes 0.14.
    if (!showOver) chest->timeScale = quickRatio;
    if (!canOpen) return;
    // The index runs one past the size. With 3 entries, 0 to 2 are rewards, 3 brings the list of
    // results, and 4 leaves.
    if (entries.empty() || curRDIndex > entries.size()) return Leave();
    // Cleared before the next step starts, so that a second tap can't start it twice. Present and
    // ShowResult allow taps again when they end.
    canOpen = false;
    if (curRDIndex < entries.size()) return OpenNext();
    ShowResult();
}

void ChestOpenPanel::Leave() {
    SoundManager::Instance().PlayUISound(SoundDefine::ui_click);
    Hide();
}

// ---- One at a time. The chest's speed is that of all of it.

void ChestOpenPanel::OpenNext() {
    showOver = false;
    HideReward();
    SoundManager::Instance().PlaySound(SoundDefine::ui_chest_get);
    // This needs an entry at curRDIndex, since the unsigned subtraction would wrap round
    // otherwise. At the first of 3 entries it gives 3 - 0 - 1 = 2.
    const std::size_t left = entries.size() - curRDIndex - 1;
    txt_count->SetText(std::to_string(left));
    countTag->SetActive(left > 0);
    Bump(*countTag, 1.4f, 0.3f);
    chest->timeScale = 1.0f;
    chest->Play(curRDIndex == 0 ? "first" : "second", PlayMode::Once,
                [this] { chestLight->SetActive(true); });
    chest->Queue("await2");
}

// The entry is taken by value because a coroutine runs on after the call returns, and a reference
// into the vector wouldn't survive a change to the vector in the meantime.
Routine ChestOpenPanel::Present(Entry entry) {
    constexpr float flightSeconds = 0.35f, stepSeconds = 0.04f;
    const int grade = entry.card ? entry.card->cardQuality : 0;
    const RewardPicture picture = GetRewardPicture(entry.reward);
    flyCard->SetSprite(PathDefine::GetGradePicture("frame", picture.grade));
    flyPicture->SetSprite(picture.sprite);
    flyCard->GetObject().SetActive(true);
    if (grade >= 2) lightning->Play();
    // The chest's speed is read again in each frame, so a tap halfway shortens the rest of the
    // flight.
    for (float share = 0.0f; share < 1.0f; share += Time().realDelta * chest->timeScale / flightSeconds) {
        TurnFlyingCard(share);
        co_await NextFrame();
    }
    ShowReward(entry);
    const int amount = entry.reward.rdValue, steps = std::clamp(amount, 1, 10);
    for (int step = 1; step <= steps; ++step) {
        co_await RealSeconds(stepSeconds / chest->timeScale);
        // The count rises in at most 10 steps. For 24 cards each step adds 24 / 10 = 2, so it
        // shows 2, 4 and so on up to 18 above the old amount, and the last step jumps to the full
        // 24 to make up for the integer division.
        ShowTotal(entry, entry.heldBefore + (step == steps ? amount : amount / steps * step));
        Bump(txt_total->GetObject(), 1.25f, 0.15f);
    }
    txt_tips->SetTerm(I2KeysDefine::TIPS_CLICK_CONTINUE);
    chest->timeScale = 1.0f;
    showOver = canOpen = true;
    // Moves on only at the end, because until then the index stands for the reward on show.
    ++curRDIndex;
}

void ChestOpenPanel::TurnFlyingCard(float share) {
    const float eased = EasedShare(Easing::OutQuad, share), size = Lerp(0.2f, 1.0f, eased);
    flyCard->GetRect().SetAnchoredPosition({0.0f, Lerp(flyStartY, flyDestY, eased)});
    // The cosine goes from 1 through 0 to -1 and only its size is used, so the card narrows to
    // nothing at half the flight and widens again, like half a turn. Its height just grows.
    flyCard->GetObject().SetLocalScale({size * std::abs(std::cos(share * Pi)), size});
}

void ChestOpenPanel::ShowReward(const Entry& entry) {
    flyCard->GetObject().SetActive(false);
    node_item->SetActive(true);
    rewardCard->GetObject().SetActive(entry.card != nullptr);
    rewardItem->GetObject().SetActive(!entry.card);
    goldLight->SetActive(entry.card && entry.card->cardQuality == 3);
    txt_name->SetText(GetRewardName(entry.reward) + " x" + std::to_string(entry.reward.rdValue));
    if (entry.card) {
        rewardCard->SetTrap(*entry.card, entry.card->cardQuality);
        rewardCard->SetShowState(TrapCell::ShowState::OnlyTrap);
        rewardCard->ShowName();
        rewardCard->ShowNew(entry.isNew);
        // In the earlier windows the names of the grades begin one higher.
        txt_total->SetText(Languages::Translate(TrapCell::GradeTerm(entry.card->cardQuality + 1)));
        RankingSystem::ShowFightValueTips(entry.powerFrom, entry.powerTo);
    } else {
        rewardItem->AddDisplayItem(std::vector{entry.reward});
    }
    // Begins with the old amount, from which Present counts up.
    ShowTotal(entry, entry.heldBefore);
    if (entry.isNew)
        GUIManager::Instance().ShowUI<NewTrapView>(
            [card = entry.card](NewTrapView& page) { page.Init(*card); });
}

void ChestOpenPanel::ShowTotal(const Entry& entry, std::int64_t total) {
    if (entry.card) return rewardCard->SetProgress(Saturate32(total), CardGrowth::WholePile);
    txt_total->SetText(std::to_string(total));
}

void ChestOpenPanel::HideReward() {
    for (Object* node : {chestLight.Get(), countTag.Get(), node_item.Get(), &flyCard->GetObject()})
        node->SetActive(false);
}

// ---- All of them

Routine ChestOpenPanel::ShowResult() {
    constexpr float riseSeconds = 0.3f;
    SoundManager::Instance().PlaySound(SoundDefine::ui_chest_get);
    HideReward();
    resultList->ResetNode();
    node_result->SetActive(true);
    MoveAnchoredTo(*chest->GetObject().Rect(), {0.0f, chestResultAnchor}, riseSeconds).InRealTime();
    co_await RealSeconds(riseSeconds);
    for (std::size_t index = 0; index < entries.size(); ++index) {
        const Entry& entry = entries[index];
        if (RewardShowItem* cell = resultList->AddDisplayItem(entry.reward, entry.card ? "x" : "+"))
            cell->GetObject().GetChild("newMark").SetActive(entry.isNew);
        co_await RealSeconds(0.1f);
    }
    SetCanOpen();
    // Takes the index past the size, which OnTap reads as the sign to leave.
    ++curRDIndex;
}
