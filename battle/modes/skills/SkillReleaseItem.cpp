/*
 * Runs one skill button from cool-down through aiming to the cast. `Show` must come first, as it
 * sets the bar, the row and the clock; each frame then advances the clock and redraws the button.
 * A drag takes the bar's `holder`, lights the map through `SkillAim` and slows the battle, and its
 * end gives all that back before the drop is judged. An accepted drop casts at once or asks for a
 * direction first; charges and cool-down are spent in `CreateSkill`, so a refused or cancelled
 * skill costs nothing.
 */
#include "battle/modes/skills/SkillReleaseItem.h"

#include <algorithm>
#include <string>
#include <utility>

#include "battle/BattleContext.h"
#include "battle/map/controller/CameraMove.h"
#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/map/tiles/TileBase.h"
#include "battle/modes/skills/DirectionSelectPopup.h"
#include "battle/modes/skills/SkillAim.h"
#include "battle/modes/skills/SkillBar.h"
#include "battle/units/skills/BaseBomb.h"
#include "core/EventCenter.h"
#include "core/Tools.h"
#include "core/sound/SoundDefine.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "data/SkillNames.h"
#include "data/formulas/AllAbility.h"
#include "data/formulas/CalcUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/HeroSheets.h"
#include "data/tables/NeededRow.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/system/Languages.h"
#include "engine/time/FrameTime.h"
#include "engine/time/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "meta/events/missions/DailyMissionManager.h"
#include "services/analytics/DTLogEvent.h"
#include "ui/UIEvent.h"
#include "ui/motion/Flourish.h"
#include "ui/pages/GUIManager.h"
#include "ui/widgets/DeveloperKeys.h"

namespace {
constexpr float SKILL_DESC_JUDGE_TIME = 0.8f;
constexpr float LineClearance = 60.0f;  // page units left free at both ends of the thread
constexpr int OrderWithoutTalents = 1;  // the middle button, which is neither cast for free nor bought back
}  // namespace

// A locked skill gets its picture and the needed level, then stops: its clock isn't set and it
// doesn't listen for `SKILL_COOLDOWN`. That is why the frame and pointer handlers check `isLock`
// or something that includes it.
void SkillReleaseItem::Show(SkillBar& owner, const GameRoleSkills& skill) {
    const PlayerData& player = PlayerData::Instance();
    bar = &owner;
    skillSheet = &skill;
    isLock = !player.IsUnlockSkill(player.GetCurRoleType(), Type());
    img_lock->SetActive(isLock);
    TextParameters needed;
    needed["VALUE"] = std::to_string(skill.SkillUnlockLevel);
    txt_tip->SetText(Languages::Translate("Battle_HeroLevel", needed));
    img_icon->SetSprite("icons/skill/" + skill.path);
    img_icon_release->sprite = BaseBomb::PictureOf(Type());
    img_icon->color.a = isLock ? 0.35f : 1.0f;
    if (isLock) return;

    accumulateSkillPower = skill.isAccumulate ? skill.MaxALT : 0;
    accumulateTXT->GetObject().SetActive(skill.isAccumulate != 0);
    accumulateTXT->SetText(accumulateSkillPower);
    goldText->SetText(AllAbility::TalentCostBloodStoneReloadRoleSkill());
    const auto steps = static_cast<float>(player.GetRoleSkillLv(player.GetCurRoleType(), Type()) - 1);
    const auto interval = static_cast<float>(skill.skillReleaseInterval);
    // Each level above the first shortens the wait when the bonus is positive. At level 3, with a
    // multiplier of 1, an interval of 20 and a bonus of 0.05, it is 20 * (1 - 0.05 * 2) = 18
    // seconds.
    cdInterval = AllAbility::SkillCDMultiplier() * interval *
                 (1.0f - NeededRow<SkillBreakthroughSheet>(skill.id).reloadBonus * steps);
    // `ShowState` divides by the interval, and a high level or bonus could bring it to zero or
    // below.
    if (cdInterval <= 0.1f) {
        LogWarning("the cool-down of skill " + skill.path + " comes out wrong; its row's is taken");
        cdInterval = interval;
    }
    FinishCoolDown();
    EventCenter::AddListener(UIEvent::SKILL_COOLDOWN, this, &SkillReleaseItem::FinishCoolDown);
}

SkillType SkillReleaseItem::Type() const {
    return static_cast<SkillType>(skillSheet->id);
}

bool SkillReleaseItem::IsReady() const {
    return !isLock && (accumulateSkillPower > 0 || curCoolDown >= cdInterval);
}

void SkillReleaseItem::OnFrame() {
    if (isLock) return;
    if (IsDeveloperKeyDown(' ')) FinishCoolDown();
    CoolDown(GameManager::Instance().DeltaTime());
    ShowState();
    // Measured in real time, so a slowed battle doesn't delay the note. Showing it resets the
    // timer, so this happens once per press.
    if (pointDownTime && (*pointDownTime += Time().realDelta) >= SKILL_DESC_JUDGE_TIME) ShowDescription(true);
}

// For charging skills a full clock becomes a charge. With `MaxALT` 3 and none left, the first two
// charges restart the clock from zero; the third leaves it full, and it waits there until a cast.
void SkillReleaseItem::CoolDown(float seconds) {
    curCoolDown = std::min(curCoolDown + seconds, cdInterval);
    if (!skillSheet->isAccumulate || curCoolDown < cdInterval || accumulateSkillPower >= skillSheet->MaxALT)
        return;
    accumulateTXT->SetText(++accumulateSkillPower);
    if (accumulateSkillPower < skillSheet->MaxALT) curCoolDown = 0.0f;
}

void SkillReleaseItem::ShowState() {
    const bool isReady = IsReady();
    img_CDProgess->fillAmount = 1.0f - curCoolDown / cdInterval;
    img_icon->gray = isReady ? 0.0f : 1.0f;
    releaseEffect->SetActive(isReady);
    RecoverSkill->SetActive(CanRecover());
    txt_cd->GetObject().SetActive(!isReady);
    // With 3.27 seconds left this rounds to 33 tenths, shown as 3.3s. The text is set only when
    // the tenths change, not every frame.
    const int tenths = RoundHalfEven((cdInterval - curCoolDown) * 10.0f);
    if (std::exchange(shownTenths, tenths) != tenths)
        txt_cd->SetText(std::to_string(tenths / 10) + "." + std::to_string(tenths % 10) + "s");
}

void SkillReleaseItem::ShowDescription(bool isShown) {
    pointDownTime.reset();
    Object& note = bar->GetObject().GetChild("node_skill_desc");
    note.SetActive(isShown);
    if (!isShown) return;
    const RectTransform& button = *GetObject().Rect();
    const Vec2 above{(note.Rect()->Width() - button.Width()) / 2.0f,
                     (note.Rect()->Height() + button.Height()) / 2.0f + 30.0f};
    note.SetLocalPosition(GetObject().LocalPosition() + above);
    note.Get<Text>("Name").SetText(Tools::GetLanguageText(*skillSheet, "skillName"));
    note.Get<Text>("Desc").SetText(CalcUtility::FixRoleSkillDescription(
        PlayerData::Instance().GetCurRoleType(), Type(), Tools::GetLanguageText(*skillSheet, "description")));
}

bool SkillReleaseItem::CanRecover() const {
    const int price = AllAbility::TalentCostBloodStoneReloadRoleSkill();
    // A price below 1 switches buying off, so the skill can't be refilled for nothing.
    return !isLock && !IsReady() && skillSheet->SkillOrder != OrderWithoutTalents && price >= 1 &&
           GameManager::Instance().bloodStone >= price;
}

void SkillReleaseItem::OnPointerDown(const PointerEvent&) {
    if (!isLock && !bar->holder) pointDownTime = 0.0f;
}

void SkillReleaseItem::OnPointerUp(const PointerEvent&) {
    if (!isLock) ShowDescription(false);
}

void SkillReleaseItem::OnClick(const PointerEvent&) {
    if (dragFinger || !CanRecover()) return;
    GameManager::Instance().bloodStone -= AllAbility::TalentCostBloodStoneReloadRoleSkill();
    FinishCoolDown();
}

void SkillReleaseItem::OnBeginDrag(const PointerEvent& event) {
    if (isLock) return;
    ShowDescription(false);
    if (!IsReady() || bar->holder) return;
    bar->holder = this;
    dragFinger = event.pointer;
    aimedTile = nullptr;
    SkillAim::Show(*skillSheet, nullptr);
    SetAiming(true);
    // The tween of an earlier refusal hides the icon when it ends; left running, it could do so in
    // the middle of this drag.
    KillTweensOf(img_icon_release->GetObject());
    img_icon_release->GetObject().SetActive(true);
    OnDrag(event);
}

TileBase* SkillReleaseItem::FindTileUnder(const PointerEvent& event) const {
    // Over the bar there is no target, so dropping the skill back there counts as refused.
    if (bar->GetObject().Rect()->ContainsWorld(event.world)) return nullptr;
    return MapController::Instance().GetField().GetTileOrMovingTile(event.world.x, event.world.y);
}

void SkillReleaseItem::OnDrag(const PointerEvent& event) {
    // An empty `dragFinger` equals no pointer, so a drag that was never accepted stops here too.
    if (dragFinger != event.pointer) return;
    TileBase* const tile = FindTileUnder(event);
    if (tile != aimedTile.Get()) SkillAim::Show(*skillSheet, tile);
    aimedTile = tile;
    Object& icon = img_icon_release->GetObject();
    icon.SetPosition(tile ? tile->GetObject().Position() : event.world);
    const Vec2 way = icon.LocalPosition();
    // For a way of {300, 400} the length is 500: the thread is centred at {150, 200} and 380 wide.
    // Under 120 the width stays at zero instead of turning negative.
    releaseLine->SetLocalPosition(way / 2.0f);
    releaseLine->Rect()->SetWidth(std::max(way.Length() - 2.0f * LineClearance, 0.0f));
    releaseLine->SetLocalRotation(AngleOf(way));
}

void SkillReleaseItem::OnEndDrag(const PointerEvent& event) {
    if (dragFinger != event.pointer) return;
    dragFinger.reset();
    // Must be empty before `Refuse`, because `FlashRed` gives up while the bar has a holder.
    // `Clear` also goes first, or it would wipe the red tile.
    bar->holder = nullptr;
    SetAiming(false);
    SkillAim::Clear();
    TileBase* const tile = FindTileUnder(event);
    if (tile && SkillAim::Accepts(*skillSheet, *tile)) {
        img_icon_release->GetObject().SetActive(false);
        FlyOff(*releaseLine, GetObject().Position(), 0.12f, {0.0f, 1.0f});  // the thread snaps back
        Vanish(img_icon_release->GetObject(), {1.3f, 0.5f}, 0.15f);
        skillSheet->secondaryOperation >= 1 ? AskDirection(*tile) : CreateSkill(*tile, {});
    } else {
        Refuse(tile);
    }
    if (!PlayerData::Instance().data.needRoleGameGuide) GameManager::Instance().MatchGuide();
}

void SkillReleaseItem::OnDisable() {
    // A button switched off in mid-drag must give back the battle's speed and the camera.
    if (dragFinger) SetAiming(false);
}

void SkillReleaseItem::SetAiming(bool isAiming) {
    releaseLine->SetActive(isAiming);
    GameManager::Instance().DownTimeScale(isAiming);
    const MapController* const battle = MapController::FindInstance();
    if (battle && battle->cameraMove) battle->cameraMove->isSkillDragged = isAiming;
}

void SkillReleaseItem::Refuse(TileBase* tile) {
    GUIManager::Instance().ShowTipViewByI2("Tips_SkillRelease_Invalid");
    SoundManager::Instance().PlaySound(SoundDefine::Skill_fail);
    Object& thing = img_icon_release->GetObject();
    MoveLocalTo(thing, {}, 0.2f).Ease(Easing::InQuad).InRealTime().OnDone([&thing] {
        thing.SetActive(false);
    });
    if (tile) FlashRed(tile);
}

Routine SkillReleaseItem::FlashRed(Ref<TileBase> tile) {
    // Red, clear, red, clear, 0.15 seconds apart, so the tile ends without an image. It is tested
    // again after each wait, as it may be gone by then.
    for (int blink = 0; blink < 4; ++blink) {
        if (!tile || bar->holder) co_return;  // the next drag has lit the map anew
        tile->SetSkillImage(blink % 2 == 0 ? SkillImage::InvalidTip : SkillImage::None);
        co_await RealSeconds(0.15f);
    }
}

void SkillReleaseItem::AskDirection(TileBase& tile) {
    CameraMove& camera = *MapController::Instance().cameraMove;
    camera.LookAt(tile.GetObject().Position(), 0.3f);
    // The popup answers later, so it holds references that can be tested: if the button or the
    // tile is gone, the choice casts nothing.
    GUIManager::Instance().ShowUI<DirectionSelectPopup>(
        [button = Ref(this), place = Ref(&tile), &camera](DirectionSelectPopup& page) {
            // Tied to closing rather than to the answer, so the camera also returns after a
            // cancel.
            page.CloseTickCallBack += {&camera, &CameraMove::LookBack};
            if (button) page.ShowThing(BaseBomb::PictureOf(button->Type()));
            page.OnSelected = [button, place](Vec2 direction) {
                if (button && place) button->CreateSkill(*place, direction);
            };
            page.OnCancel = [] { GUIManager::Instance().ShowTipViewByI2("Common_Cancel"); };
        });
}

void SkillReleaseItem::CreateSkill(TileBase& tile, Vec2 direction) {
    // A direction may be chosen after the battle has ended; then nothing is cast, counted or
    // spent.
    if (GameManager::Instance().GameState() == GameStateStruct::Over) return;
    BaseBomb::Cast(Type(), tile, direction, accumulateSkillPower);
    ++BattleContext::Current().analytic.UsageRoleSkillCount;
    DailyMissionManager::ReportProgress(DailyMissionType::UsageRoleSkill, 1);
    // A free cast leaves charges and clock untouched, so the skill stays ready.
    if (skillSheet->SkillOrder != OrderWithoutTalents && bar->talentFree >= 1) {
        --bar->talentFree;
    } else {
        // With two of three charges and the clock at 5 of 20 seconds, both charges go, but the
        // next one still comes in 15. A full clock has to restart, or the skill would be ready
        // again at once.
        if (curCoolDown >= cdInterval) curCoolDown = 0.0f;  // a charge that has begun goes on
        accumulateSkillPower = 0;
        accumulateTXT->SetText(0);
    }
    const PlayerData& player = PlayerData::Instance();
    DTLogEvent::Loglevel_ing(DTLogEvent::level_ing::roleskill,
                             {std::string(SkillNameOf(Type())),
                              std::to_string(player.GetRoleSkillLv(player.GetCurRoleType(), Type()))});
}
