/*
 * Runs the ring that gives a dungeon run its buffs. `InitData` prepares the roulette and lays out
 * the cells, a tap starts `Spin`, and both the end of the spin and the skip button lead to
 * `OnRingOver`, which shows `roulette.selectBuffs`. From there a watched ad starts the cycle
 * again, or the confirm button hands the buffs to the battle and loads its scene. The mode comes
 * from `GameManager`, so it must be set before the page is shown.
 */
#include "menu/dungeons/DungeonRingPopup.h"

#include <algorithm>
#include <utility>

#include "battle/modes/dungeon/BuffLook.h"
#include "battle/modes/dungeon/GoldMode.h"
#include "core/Tools.h"
#include "core/boot/GameLoader.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "data/I2KeysDefine.h"
#include "data/formulas/Globality.h"
#include "data/tables/ModeSheets.h"
#include "engine/system/Languages.h"
#include "engine/time/Tween.h"
#include "engine/ui/Newcomers.h"
#include "meta/events/achievements/AchievementSystem.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "ui/common/LoadingView.h"
#include "ui/motion/Flourish.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Rows.h"
#include "ui/widgets/DeveloperKeys.h"

namespace {

/// The place of a cell. Cells are counted clockwise from the upper left corner.
Vec2 PlaceOnRing(int cell) {
    constexpr float size = 145.0f;
    constexpr int Side = BuffRoulette::Cells / 4;
    // Places the cell on the top side first, then turns it by a quarter for each full side before
    // it. With a `Side` of 4, cell 0 lies at (-290, 290). Cell 5 starts as (-145, 290) and turns
    // once to (290, 145), on the right side. `Cells` has to be a multiple of 4, or the sides don't
    // close.
    const Vec2 onTop = Vec2{static_cast<float>(cell % Side) - 0.5f * Side, 0.5f * Side} * size;
    return Rotated(onTop, -90.0f * static_cast<float>(cell / Side));
}

}  // namespace

void DungeonRingPopup::OnCreate() {
    BaseWindow::OnCreate();
    button->onClick.Listen(*this, &DungeonRingPopup::OnRingClick);
    skipButton->onClick.Listen(*this, &DungeonRingPopup::OnSkipClick);
    againButton->onClick.Listen(*this, &DungeonRingPopup::OnAgainClick);
    confirmButton->onClick.Listen(*this, &DungeonRingPopup::OnConfirmClick);
}

void DungeonRingPopup::ShowExample(std::string_view which) {
    GameManager& game = GameManager::Instance();
    // `InitData` reads the mode from the game's state, so the example has to set it there first.
    game.gameMode = which == "card" ? GameMode::Card : GameMode::Gold;
    game.mission = 1;
    InitData();
}

void DungeonRingPopup::OnShow() {
    DTLogEvent::Logad_in_view(DTLogEvent::RewardADScene::challengeRing);
    // Refilled only here. `Reroll` goes through `InitData` instead, which leaves the count alone.
    againTimes = Globality::goldModeAgainMax;
    // The figure is chosen before `InitData` starts its waiting animation.
    mascot->SetFigure(GameManager::Instance().gameMode == GameMode::Card ? "Thief" : "GoldInsect");
    InitData();
    SoundManager::Instance().PlayBGM(SoundDefine::modeBuff_ring_bgm);
}

void DungeonRingPopup::OnFrame() {
    const int testDraws = IsDeveloperKeyDown('e') + 10 * IsDeveloperKeyDown('r');
    // Each draw replaces the one before, so only the last result stays. Pressing both keys makes 1
    // + 10 = 11 draws.
    for (int draw = 0; draw < testDraws; ++draw)
        roulette.selectBuffs = BuffRoulette::DrawBuffs(GameManager::Instance().gameMode);
}

// Puts the page back to its state before a spin, both on first showing and for each reroll. The
// result is hidden and the start button returns.
void DungeonRingPopup::InitData() {
    roulette.InitData(GameManager::Instance().gameMode);
    title->SetTerm("Dungeon_Ring");
    mascot->Play("await");
    bg->SetActive(true);
    resultPopup->SetActive(false);
    button->GetObject().SetActive(true);
    skipButton->GetObject().SetActive(false);
    ShowRows(*selectItems, 0);
    // The index gives the cell its place, and the bucket gives it its frame and sign.
    FillRows(*items, roulette.buckets, [](Object& cell, int bucket, int index) {
        cell.SetLocalPosition(PlaceOnRing(index));
        cell.Get<Image>().SetSprite(BuffLook::FrameOf("cell", bucket));
        cell.Get<Image>("Icon").SetSprite(BuffLook::SignOf(bucket));
    });
}

// ---- It spins

void DungeonRingPopup::OnRingClick() {
    // The start button gives way to the skip button, so a second tap can't begin another spin over
    // the first.
    button->GetObject().SetActive(false);
    skipButton->GetObject().SetActive(true);
    mascot->Play("run");
    soundIndex = SoundManager::Instance().PlayUISound(SoundDefine::modeBuff_ring_sound1);
    // The routine is kept in a field so that `OnSkipClick` can stop it.
    spin = Spin();
}

Routine DungeonRingPopup::Spin() {
    using Move = BuffRoulette::Move;
    // Drawn once before the loop, since the markers would otherwise be missing until the first
    // move.
    ShowMarkers();
    while (!roulette.IsOver()) {
        co_await NextFrame();
        // Uses real time, so a changed game speed doesn't alter the spin. Frames in which nothing
        // moves are passed over.
        const Move move = roulette.Run(Time().realDelta);
        if (move == Move::None) continue;
        ShowMarkers();
        // Reached on every slow move, which does no harm: after the first call there is no sound
        // index left to stop. From then on the single ticks are heard alone.
        if (roulette.IsSlow()) StopSpinSound();
        if (move != Move::Fast) SoundManager::Instance().PlayUISound(SoundDefine::modeBuff_ring_sound2);
        if (move != Move::Stop) continue;
        Object& cell = items->Child(static_cast<std::size_t>(roulette.LastStop()));
        Bump(cell, 1.3f, 0.3f);
        Flash(cell);
    }
    // Leaves the last stop visible for a second before the result covers it.
    co_await RealSeconds(1.0f);
    OnRingOver();
}

void DungeonRingPopup::ShowMarkers() {
    FillRows(*selectItems, roulette.nowPos,
             [](Object& marker, int cell) { marker.SetLocalPosition(PlaceOnRing(cell)); });
}

void DungeonRingPopup::StopSpinSound() {
    // The index is swapped for -1 as it is used, so one sound is stopped at most once.
    if (soundIndex >= 0)
        SoundManager::Instance().StopUISound(std::exchange(soundIndex, -1),
                                             SoundDefine::modeBuff_ring_sound1);
}

void DungeonRingPopup::OnSkipClick() {
    // The routine is stopped first. Otherwise it would run on and call `OnRingOver` a second time.
    spin.Stop();
    StopSpinSound();
    OnRingOver();
}

// ---- The result

void DungeonRingPopup::OnRingOver() {
    constexpr float PopSeconds = 0.3f;
    title->SetTerm("Dungeon_YourBoosts");
    mascot->Play("await");
    Hop(mascot->GetObject(), 70.0f);
    bg->SetActive(false);
    resultPopup->SetActive(true);
    GuardNewcomer(againButton->GetObject());
    confirmNums->SetText(Languages::Translate("Common_Times") + std::to_string(againTimes));
    FillRows(*resultList, roulette.selectBuffs, [](Object& card, const ModeBuffSheet* buff, int index) {
        const int bucket = BuffRoulette::BucketOf(*buff);
        BuffLook::Show(card, BuffLook::FrameOf("pick", bucket), buff->path);
        card.Get<Image>("Corner").SetSprite(BuffLook::SignOf(bucket));
        card.Get<Text>("Desc").SetText(Tools::GetLanguageText(*buff, "desc"));
        // After a quick reroll a card may still be growing from the last result. The old tween is
        // removed so that it can't work against the new one.
        KillTweensOf(card);
        card.SetLocalScale({});
        // The cards grow from nothing one after another, starting at 0, 0.3 and 0.6 seconds for
        // three buffs.
        ScaleTo(card, 1.0f, PopSeconds)
            .Ease(Easing::OutBack)
            .Delay(PopSeconds * static_cast<float>(index))
            .InRealTime();
    });
    if (GameManager::Instance().gameMode == GameMode::Gold) ReportAchievements();
}

void DungeonRingPopup::ReportAchievements() const {
    constexpr int OrdinaryLuck = 4210, SpecialLuck = 4211;
    for (const int id : {OrdinaryLuck, SpecialLuck}) {
        const auto count = std::ranges::count_if(roulette.selectBuffs, [id](const ModeBuffSheet* buff) {
            // Type 0 counts towards the first achievement and every other type towards the second.
            // Buffs of types 0, 0 and 2 report 2 for 4210 and 1 for 4211.
            return (buff->type == 0) == (id == OrdinaryLuck);
        });
        AchievementSystem::ReportReached(id, static_cast<float>(count));
    }
}

void DungeonRingPopup::OnAgainClick() {
    if (againTimes < 1) return GUIManager::Instance().ShowTipViewByI2(I2KeysDefine::NO_RESIDUE);
    // The ad ends later, when the page may no longer exist, so the callback tests its reference
    // before using it.
    SocialManager::Instance().RewardAdCheckTicket(
        [page = Ref(this)](bool isWatched) {
            if (isWatched && page) page->Reroll();
        },
        DTLogEvent::RewardADScene::challengeRing.name);
}

void DungeonRingPopup::Reroll() {
    // Checked again after the ad, because the player may have confirmed, or a new spin may have
    // begun, in the meantime. A reroll is used up only past this point.
    if (againTimes < 1 || isLeaving || !resultPopup->IsActive()) return;
    --againTimes;
    InitData();
    // Starts the new spin at once, without waiting for a tap on the ring.
    OnRingClick();
    Dungeon(GameManager::Instance().gameMode).Report("buffroll_times");
    Dungeon(GameMode::Gold).Report("buffroll_times");  // this one counts the rerolls in both dungeons
    SocialManager::Instance().LogEvent_DIC("extra_mode_buffreroll", {{"time", ""}});
    DTLogEvent::Logad_in_view(DTLogEvent::RewardADScene::challengeRing);
}

void DungeonRingPopup::OnConfirmClick() {
    // Only the first tap gets through, so the buffs aren't added twice. The same flag turns away a
    // reroll whose ad ends late.
    if (std::exchange(isLeaving, true)) return;
    // The buffs are handed over before the scene change begins, while this page still holds them.
    GoldMode::AddModeBuff(roulette.selectBuffs);
    LoadingView::LeadTo(SceneName::GameScene);
}
