#include "meta/heroes/cards/CardUpgrade_GradePart.h"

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
#include "meta/heroes/cards/CardGrowth.h"
#include "ui/cards/TrapCell.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/NodePath.h"
#include "ui/pages/Rows.h"

void CardUpgrade_GradePart::OnCreate() {
    BaseWindow::OnCreate();
    btn_gradeup->onClick.Listen(*this, &CardUpgrade_GradePart::OnGradeUpBtnClick);
    GetObject().Get<Button>().onClick.Listen(*this, [this] { ccDescPopup->GetObject().SetActive(false); });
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
    const Vec2 right = cardItemB->GetObject().Rect()->AnchoredPosition();
    cardItemA->GetObject().Rect()->SetAnchoredPosition({hasStep ? -right.x : 0.0f, right.y});
    cardItemA->ShowInGradeUpMode(trap, grade, layer);
    cardItemB->GetObject().SetActive(hasStep);
    node_preview_bonus->SetActive(hasStep);
    if (!hasStep) return;
    const int nextGrade = isLayer ? grade : grade + 1, nextLayer = isLayer ? layer + 1 : -1;
    const int cap = player.GetCardMaxLv(trap);
    cardItemB->ShowInGradeUpMode(trap, nextGrade, nextLayer);
    txt_grade_bonus->SetText(Languages::Format(
        "MAX<br> Lv{0} <color=green>+{1}",
        {std::to_string(cap), std::to_string(PlayerData::GetCardMaxLv(nextGrade, nextLayer) - cap)}));
}

void CardUpgrade_GradePart::UpdateCCGroup(Object& group, int gradeId) {
    const bool isLock = PlayerData::Instance().GetCardQuality(trap) < gradeId;
    const int look = isLock ? 0 : gradeId;
    group.Get<Image>("img_grade").SetSprite(PathDefine::GetGradePicture("tag", look));
    group.GetChild("img_grade/img_lock").SetActive(isLock);
    group.Get<Text>("img_grade/txt_grade_name")
        .SetText(isLock ? "" : Languages::Translate(TrapCell::GradeTerm(gradeId)));
    FillRows(group.GetChild("traits"), DataManager::Instance().GetTrapTierSheet(trap, gradeId),
             [&](Object& node, const TrapCharacter* row) {
                 node.Get<Image>("frame").SetSprite(PathDefine::GetGradePicture("cell", look));
                 Image& icon = node.Get<Image>("frame/img_icon");
                 icon.SetSprite("icons/trait/" + row->path);
                 icon.color = {1.0f, 1.0f, 1.0f, isLock ? 0.45f : 1.0f};
                 node.Get<Text>("txt_name").SetText(Tools::GetLanguageText(*row, "characterName"));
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
    txt_step->SetTerm(player.IsCardMaxGrade(trap) ? "Card_AddLayer" : "Card_RaiseGrade");
}

void CardUpgrade_GradePart::OnGradeUpBtnClick() {
    if (!CardGrowth::HasStepLeft(trap)) return;
    const PlayerData& player = PlayerData::Instance();
    const bool isLayer = player.IsCardMaxGrade(trap);
    if (!CardGrowth::TakeStep(trap)) return GUIManager::Instance().ShowTipViewByI2("Tips_ShortGradeUp");
    constexpr int stepSound = 33;
    SoundManager::Instance().PlaySound(stepSound);
    UpdateGUI(trap);
    ShowUpgradeVFX(cardItemA->GetObject());
    if (!isLayer)
        ShowUpgradeVFX(
            node_cc->Child(static_cast<std::size_t>(std::clamp(player.GetCardQuality(trap), 1, 4) - 1)));
    GameManager::Instance().MatchGuide();
}

void CardUpgrade_GradePart::ShowUpgradeVFX(Object& gained) {
    gained.SetLocalScale({1.25f, 1.25f});
    ScaleTo(gained, 1.0f, upGradeVFXDuration).Ease(Easing::OutBounce).InRealTime();
}
