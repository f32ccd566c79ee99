/*
 * Draws the grade tab and carries out its step. `UpdateGUI` stores the trap that the other methods
 * work on, then redraws the two cards, the four trait groups and the price. A tap pays at once
 * through `CardGrowth::TakeStep`, so the player data is already new while the tab still shows the
 * old state. `ShowUpgradeVFX` plays particles over that old picture, waits, calls `UpdateGUI` and
 * animates the new one. Tweens on the left card and the locks can still be running at a redraw, so
 * the drawing code kills them first.
 */
#include "meta/heroes/cards/CardUpgrade_GradePart.h"

#include <algorithm>
#include <array>
#include <string>

#include "core/Tools.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "data/PathDefine.h"
#include "data/formulas/CalcUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/TrapSheets.h"
#include "engine/system/Languages.h"
#include "engine/time/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/PointerEvents.h"
#include "meta/heroes/cards/CardGrowth.h"
#include "ui/cards/TrapCell.h"
#include "ui/motion/Flourish.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/NodePath.h"
#include "ui/pages/Rows.h"

void CardUpgrade_GradePart::OnCreate() {
    BaseWindow::OnCreate();
    btn_gradeup->onClick.Listen(*this, &CardUpgrade_GradePart::OnGradeUpBtnClick);
    OnAnyPress().Listen(*this, [this](Object*) { ccDescPopup->GetObject().SetActive(false); });
}

void CardUpgrade_GradePart::UpdateGUI(TrapType shown) {
    NodePath::LinkNode(*this);
    trap = shown;
    const bool isOwned = PlayerData::Instance().HasTrap(trap);
    ccDescPopup->GetObject().SetActive(false);
    node_maxgrade_tips->SetActive(isOwned && !CardGrowth::HasStepLeft(trap));
    node_lock_info->SetText(isOwned ? "" : CardGrowth::UnlockText(trap));
    UpdateGradeUpPreview();
    FillRows(*node_cc, std::array{1, 2, 3, 4},
             [this](Object& group, int gradeId) { UpdateCCGroup(group, gradeId); });
    UpdateConsume();
}

void CardUpgrade_GradePart::UpdateGradeUpPreview() {
    const PlayerData& player = PlayerData::Instance();
    const bool hasStep = CardGrowth::HasStepLeft(trap), isLayer = player.IsCardMaxGrade(trap);
    const int grade = player.GetCardQuality(trap), layer = player.GetCardLayer(trap);
    // The slide from `ShowUpgradeVFX` may still be running and would overwrite the position set
    // below.
    KillTweensOf(cardItemA->GetObject());
    const Vec2 right = cardItemB->GetObject().Rect()->AnchoredPosition();
    // The left card mirrors the right one, which serves as the fixed reference: with the right
    // card at x = 200, the left one goes to -200. With no step left it stands alone at 0.
    cardItemA->GetObject().Rect()->SetAnchoredPosition({hasStep ? -right.x : 0.0f, right.y});
    cardItemA->ShowInGradeUpMode(trap, grade, layer);
    cardItemB->GetObject().SetActive(hasStep);
    node_preview_bonus->SetActive(hasStep);
    if (!hasStep) return;
    // Below the top grade the step raises the grade and passes -1 as the layer, so grade 2
    // previews grade 3. At the top grade the grade stays and the layer goes up by one.
    const int nextGrade = isLayer ? grade : grade + 1, nextLayer = isLayer ? layer + 1 : -1;
    const int cap = player.GetCardMaxLv(trap);
    cardItemB->ShowInGradeUpMode(trap, nextGrade, nextLayer);
    // The bonus is the difference between the two level caps: a cap of 30 that becomes 40 shows
    // +10.
    txt_grade_bonus->SetText(Languages::Format(
        "MAX<br>{0} <color=green>+{1}",
        {Tools::FormatLevel(cap), std::to_string(PlayerData::GetCardMaxLv(nextGrade, nextLayer) - cap)}));
}

void CardUpgrade_GradePart::UpdateCCGroup(Object& group, int gradeId) {
    // A card of grade 2 has groups 1 and 2 open and groups 3 and 4 locked. Locked groups use
    // picture 0, hide their grade name and show their traits grey and faded.
    const bool isLock = PlayerData::Instance().GetCardQuality(trap) < gradeId;
    const int look = isLock ? 0 : gradeId;
    group.Get<Image>("img_grade").SetSprite(PathDefine::GetGradePicture("tag", look));
    Object& lock = group.GetChild("img_grade/img_lock");
    // `PlayLockVFX` leaves the lock swinging without end. The swing must be killed before the
    // rotation is reset, or the lock would go on moving or stay tilted.
    KillTweensOf(lock);
    lock.SetLocalRotation(0.0f);
    lock.SetActive(isLock);
    group.Get<Text>("img_grade/txt_grade_name")
        .SetText(isLock ? "" : Languages::Translate(TrapCell::GradeTerm(gradeId)));
    FillRows(group.GetChild("traits"), DataManager::Instance().GetTrapTierSheet(trap, gradeId),
             [&](Object& node, const TrapCharacter* row) {
                 node.Get<Image>("frame").SetSprite(PathDefine::GetGradePicture("cell", look));
                 Image& icon = node.Get<Image>("frame/img_icon");
                 icon.SetSprite("icons/trait/" + row->path);
                 icon.gray = isLock ? 1.0f : 0.0f;
                 icon.color.a = isLock ? 0.6f : 1.0f;
                 node.Get<Text>("txt_name").SetText(Tools::GetLanguageText(*row, "characterName"));
                 // The rows are filled again at each redraw, so the click must be bound to the new
                 // trait in place of the old one. The row pointer is kept until a later click, so
                 // the table row has to outlive this call.
                 node.Get<Button>().onClick.ListenAnew(
                     *this, [this, row, cell = node.Rect()] { ccDescPopup->ShowTrapCharacter(*cell, *row); });
             });
}

void CardUpgrade_GradePart::UpdateConsume() {
    const PlayerData& player = PlayerData::Instance();
    node_bottom->SetActive(player.HasTrap(trap) && CardGrowth::HasStepLeft(trap));
    const int held = player.GetCardCount(trap), price = CalcUtility::GetCardUpGradeConsume(trap);
    txt_consume->GetObject().Parent()->SetActive(price > 0);
    txt_consume->SetText(Tools::GetShowColor(held, price, std::to_string(held)) + "/" +
                         std::to_string(price));
    // A shortage changes the button's look, and a tap on it is still answered with a tip in
    // `OnGradeUpBtnClick`.
    btn_gradeup->LookDisabled(held < price);
    txt_step->SetTerm(player.IsCardMaxGrade(trap) ? "Card_AddLayer" : "Card_RaiseGrade");
}

void CardUpgrade_GradePart::OnGradeUpBtnClick() {
    if (!CardGrowth::HasStepLeft(trap)) return;
    const PlayerData& player = PlayerData::Instance();
    // Read before the step is taken: a step that reaches the top grade would afterwards look like
    // a layer step, and the newly opened group would miss its effects.
    const bool isLayer = player.IsCardMaxGrade(trap);
    if (!CardGrowth::TakeStep(trap)) return GUIManager::Instance().ShowTipViewByI2("Tips_ShortGradeUp");
    SoundManager::Instance().PlaySound(CardGrowth::StepSound);
    UpdateConsume();
    // A quick second step ends the wait of the first, so two runs don't redraw and move the same
    // card.
    stepEffect.Stop();
    stepEffect = ShowUpgradeVFX(isLayer);
    GameManager::Instance().MatchGuide();
}

// ---- The step's effect: the cards show the old state until it is over.

Routine CardUpgrade_GradePart::ShowUpgradeVFX(bool isLayer) {
    PlayAllParticle(isLayer);
    Flash(cardItemB->GetObject());
    co_await RealSeconds(upGradeVFXDuration);
    // The redraw comes before the animations below, because it kills the left card's tweens and
    // puts the card at the resting place that is read next.
    UpdateGUI(trap);
    RectTransform& card = *cardItemA->GetObject().Rect();
    const Vec2 place = card.AnchoredPosition();
    vfx_card_fire->GetObject().SetPosition(card.GetObject().Position());
    vfx_card_fire->Play();
    // The left card, now in its new state, starts from the right card's place and slides home in
    // 0.2 s, as if the preview had become the current card.
    card.SetAnchoredPosition(cardItemB->GetObject().Rect()->AnchoredPosition());
    MoveAnchoredTo(card, place, 0.2f).InRealTime();
    Bump(cardItemB->GetObject(), 0.0f, 0.4f);
    if (!isLayer) {
        Object& opened = GroupOfGrade(PlayerData::Instance().GetCardQuality(trap));
        DropOff(opened.GetChild("img_grade/img_lock"));
        Bump(opened, 1.1f, 0.3f);
    }
    PlayLockVFX();
}

void CardUpgrade_GradePart::PlayAllParticle(bool isLayer) {
    paidChips->target = &cardItemA->GetObject();
    paidChips->Play();
    vfx_preview->Play();
    if (isLayer) return;
    // The player data already holds the new grade, so this is the group that the step has just
    // opened, although it is still drawn as locked.
    Object& opened = GroupOfGrade(PlayerData::Instance().GetCardQuality(trap));
    vfx_cc->GetObject().SetPosition(opened.Position());
    vfx_cc->Play();
    vfx_down_line->target = &opened.GetChild("img_grade");
    if (!PlayerData::Instance().IsCardMaxGrade(trap)) vfx_down_line->Play();
}

/// Lets the next lock rattle when there are enough copies to open it, too.
void CardUpgrade_GradePart::PlayLockVFX() {
    const PlayerData& player = PlayerData::Instance();
    // At the top grade there is no next lock. Without this exit, `GroupOfGrade` would clamp grade
    // 5 to the fourth group and shake a lock that is already open.
    if (player.IsCardMaxGrade(trap) ||
        !player.CampareCardCount(trap, CalcUtility::GetCardUpGradeConsume(trap)))
        return;
    Object& lock = GroupOfGrade(player.GetCardQuality(trap) + 1).GetChild("img_grade/img_lock");
    lock.SetLocalRotation(-14.0f);
    RotateTo(lock, 14.0f, 0.15f).Loops(-1, true).InRealTime();
    lock.Get<ParticleSystem>("vfx_lock").Play();
}

Object& CardUpgrade_GradePart::GroupOfGrade(int grade) const {
    // Grades count from 1 and children from 0, so grade 3 is child 2. Values outside 1 to 4 fall
    // to the nearest end: grade 0 gives child 0. The rows must have been filled by `UpdateGUI`
    // before.
    return node_cc->Child(static_cast<std::size_t>(std::clamp(grade, 1, 4) - 1));
}
