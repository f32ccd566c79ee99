#include "meta/heroes/talents/TalentView.h"

#include <algorithm>
#include <string>
#include <utility>

#include "core/EventCenter.h"
#include "core/Tools.h"
#include "core/sound/SoundDefine.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "data/I2KeysDefine.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "engine/system/Languages.h"
#include "engine/time/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "services/store/IAPLogDataMgr.h"
#include "ui/UIEvent.h"
#include "ui/badges/RedDotDataMgr.h"
#include "ui/common/TurnedPrice.h"
#include "ui/motion/Flourish.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Rows.h"
#include "ui/widgets/ProgressBar.h"

namespace {
constexpr float ShelfHeight = 270.0f;
constexpr float GateRoom = 64.0f;            // between the open shelves and the locked ones
constexpr float ResetBesideLearn = -260.0f;  // from the panel's middle

std::string TalentLevelText(const TalentTree::Row& talent) {
    return std::to_string(TalentTree::LevelOf(talent)) + "/" + std::to_string(TalentTree::CapOf(talent));
}

bool IsTalentAtCap(const TalentTree::Row& talent) {
    return TalentTree::LevelOf(talent) >= TalentTree::CapOf(talent);
}

void ShowTalentIcon(Object& item, const TalentTree::Row& talent) {
    const bool isOpen = TalentTree::IsOpen(talent);
    item.Get<Image>("Bg").SetSprite(IsTalentAtCap(talent) ? "interface/kit/talent_max"
                                    : isOpen              ? "interface/kit/talent_on"
                                                          : "interface/kit/talent_off");
    Image& icon = item.Get<Image>("Icon");
    icon.SetSprite("icons/talent/" + talent.path);
    icon.gray = isOpen ? 0.0f : 1.0f;
}

void ShowTalentPrice(Button& button, std::string_view icon, const std::string& amount, bool canPay = true) {
    Object& price = *button.GetObject().FindBelow("price");
    price.Get<Image>("icon").SetSprite(icon);
    price.Get<Text>("amount").SetText(amount);
    button.LookDisabled(!canPay);
}

void ShowGemPrice(Button& button, int gems) {
    const bool canPay = PlayerData::Instance().CampareGem(gems);
    ShowTalentPrice(button, "interface/icons/gem", (canPay ? "" : "<color=red>") + std::to_string(gems),
                    canPay);
}

void ShowResetPrice(Button& button, bool isForAd) {
    ShowGemPrice(button, TalentTree::ResetPrice());
    Object& price = *button.GetObject().FindBelow("price");
    auto& icon = price.Get<Image>("icon");
    icon.color.a = isForAd ? 0.0f : 1.0f;
    price.GetChild("icon/adMark").SetActive(isForAd);
    if (!isForAd) return icon.GetRect().SetWidth(icon.GetRect().Height());
    button.LookDisabled(false);
    price.Get<Text>("amount").SetText(Languages::Translate("Talent_Free"));
}

void TellTooFewGems(int price) {
    GUIManager::Instance().ShowAcquisitionRoutePopup(AcquisitionType::Gem,
                                                     price - PlayerData::Instance().GetGemCount());
    GUIManager::Instance().ShowTipViewByI2(I2KeysDefine::TIPS_NOGEM);
}

}  // namespace

void TalentView::OnCreate() {
    BaseWindow::OnCreate();
    lines = TalentTree::Lines();
    list->content->SetHeight(ShelfHeight * static_cast<float>(lines.size()) + GateRoom);
    StudyBtn->onClick.Listen(*this, &TalentView::OnStudyBtnClick);
    resetBtn->onClick.Listen(*this, [this] {
        GUIManager::Instance().ShowConfirmView(Languages::Translate("Confirm_ResetTalent"),
                                               [page = Ref(this)] {
                                                   if (page) page->ConfirmReset();
                                               });
    });
    EventCenter::AddListener(UIEvent::GEM_CHANGE, this, &TalentView::ShowDesc);
    Languages::OnChange().Listen(*this, &TalentView::ShowDesc);
}

void TalentView::OnShow() {
    selectTalent ? InitList() : SelectInHighestLine();
    DTLogEvent::Logad_in_view(DTLogEvent::RewardADScene::talent);
}

void TalentView::InitList() {
    FillRows(*shelves, lines, [this](Object& shelf, const TalentTree::Line& line, int index) {
        const bool isLocked = PlayerData::Instance().data.talentCost < line.threshold;
        shelf.Rect()->SetAnchoredPosition(
            {0.0f, ShelfHeight * static_cast<float>(index) + (isLocked ? GateRoom : 0.0f)});
        FillRows(shelf.GetChild("items"), line.talents,
                 [this](Object& item, const TalentTree::Row* talent) { InitItem(item, *talent); });
    });
    ShowGate();
    ShowDesc();
}

void TalentView::InitItem(Object& item, const TalentTree::Row& talent) {
    ShowTalentIcon(item, talent);
    item.Get<Text>("Num/label").SetText(TalentLevelText(talent));
    if (&talent == selectTalent) selectedItem = &item;
    item.GetChild("Select").SetActive(&talent == selectTalent);
    item.GetChild("badge").SetActive(TalentTree::IsOpen(talent) &&
                                     !RedDotDataMgr::GetTalentRedDotDataById(talent.id).isRead);
    item.Get<Button>().onClick.ListenAnew(*this, [this, &talent] {
        if (&talent != selectTalent) SoundManager::Instance().PlayUISound(SoundDefine::ui_click);
        Select(&talent);
    });
}

/// Shows the bar below the first locked shelf. It darkens all shelves above it.
void TalentView::ShowGate() {
    const int learnt = PlayerData::Instance().data.talentCost;
    const auto locked = std::ranges::upper_bound(lines, learnt, {}, &TalentTree::Line::threshold);
    gate->SetActive(locked != lines.end());
    if (locked == lines.end()) return;
    const auto shelf = static_cast<std::size_t>(locked - lines.begin());
    if (const auto before = std::exchange(shownGate, shelf); before != shelf) {
        const Vec2 place{0.0f, ShelfHeight * static_cast<float>(shelf) + GateRoom / 2.0f};
        KillTweensOf(*gate);
        Tween slide = MoveAnchoredTo(*gate->Rect(), place, 0.5f).Ease(Easing::InOutQuad).InRealTime();
        if (!before) slide.Complete();
        if (before && *before < shelf) DropOff(gate->GetChild("ProgressNumBg/lock"));
    }
    gateBar->SetValue(static_cast<float>(learnt) / static_cast<float>(locked->threshold));
    progressNum->SetText(std::to_string(learnt) + "/" + std::to_string(locked->threshold));
}

void TalentView::ShowDesc() {
    if (!selectTalent) return;
    const auto& save = PlayerData::Instance().data;
    ShowTalentIcon(*bottomItem, *selectTalent);
    talentName->SetText(Tools::GetLanguageText(*selectTalent, "name"));
    talentDesc->SetText(TalentTree::MatchDesc(*selectTalent));
    ShowProgress(levelBar->GetObject(), TalentTree::LevelOf(*selectTalent), TalentTree::CapOf(*selectTalent));
    SpBg->Get<Text>("amount").SetText(save.talent);
    const bool isOpen = TalentTree::IsOpen(*selectTalent);
    StudyBtn->GetObject().SetActive(isOpen);
    RectTransform& reset = *resetBtn->GetObject().Rect();
    reset.SetAnchoredPosition({isOpen ? ResetBesideLearn : 0.0f, reset.AnchoredPosition().y});
    save.talent > 0 ? ShowTalentPrice(*StudyBtn, "treasure/reward/talent", "1")
                    : ShowGemPrice(*StudyBtn, TalentTree::StudyPrice());
    ShowResetPrice(*resetBtn, save.talentFree);
}

void TalentView::Select(const TalentTree::Row* talent) {
    selectTalent = talent;
    if (TalentTree::IsOpen(*talent)) RedDotDataMgr::GetTalentRedDotDataById(talent->id).isRead = true;
    InitList();
}

void TalentView::SelectInHighestLine() {
    const TalentTree::Row* chosen = lines.back().talents.front();
    for (const TalentTree::Line& line : lines) {
        if (!line.talents.empty() && TalentTree::IsOpen(*line.talents.front()))
            chosen = line.talents[line.talents.size() == 3 ? 1 : 0];
    }
    Select(chosen);
    ScrollToSelected(0.0f);
}

void TalentView::SelectNextUnfinished() {
    for (const TalentTree::Row& talent : DataManager::Instance().GetRowDataList<TalentTree::Row>()) {
        if (talent.id <= selectTalent->id || IsTalentAtCap(talent)) continue;
        // It doesn't lead further than one talent beyond the last one that was ever learnt.
        const int index = DataManager::Instance().GetTypeByID<TalentTree::Row>(talent.id);
        if (index > std::ssize(PlayerData::Instance().data.talentStudy)) return;
        Select(&talent);
        return ScrollToSelected(0.5f);
    }
}

void TalentView::ScrollToSelected(float seconds) {
    const auto line = std::ranges::find(lines, selectTalent->unlock, &TalentTree::Line::threshold);
    const float below = ShelfHeight * static_cast<float>(line - lines.begin() - 1);
    const float target = Clamp01(below / std::max(list->content->Height() - list->View().Height(), 1.0f));
    KillTweensOf(list->GetObject());
    list->Stop();
    Tween glide = ValueTo<float>(list.Get(), list->NormalizedPosition().y, target, seconds,
                                 [this](float place) {
                                     list->SetNormalizedPosition({0.0f, place});
                                 })
                      .Ease(Easing::OutCubic)
                      .InRealTime();
    if (seconds <= 0.0f) glide.Complete();
}

void TalentView::FlyIntoSelected(bool isPoint) {
    Object& flyer = fruit->GetObject();
    KillTweensOf(flyer);
    fruit->SetSprite(isPoint ? "treasure/reward/talent" : "interface/icons/gem");
    flyer.SetActive(true);
    flyer.SetPosition((isPoint ? *SpBg : StudyBtn->GetObject()).Rect()->WorldCenter());
    MoveTo(flyer, selectedItem->Rect()->WorldCenter(), 0.25f)
        .Ease(Easing::InQuad)
        .InRealTime()
        .OnDone([&flyer, item = selectedItem] {
            flyer.SetActive(false);
            Bump(*item, 1.3f, 0.35f);
        });
}

void TalentView::OnStudyBtnClick() {
    if (IsTalentAtCap(*selectTalent)) {
        SoundManager::Instance().PlayUISound(SoundDefine::ui_click);
        return GUIManager::Instance().ShowTipViewByI2("Game_LevelMax");
    }
    const int price = TalentTree::StudyPrice();
    if (PlayerData::Instance().data.talent > 0) return Study();
    if (!PlayerData::Instance().CampareGem(price)) return TellTooFewGems(price);
    TurnedPrice::Confirm(ConfirmModel::Gem, price, [page = Ref(this)] {
        if (page) page->Study();
    });
}

void TalentView::Study() {
    const bool hasPoint = PlayerData::Instance().data.talent > 0;
    if (!TalentTree::Learn(*selectTalent)) return;
    InitList();
    FlyIntoSelected(hasPoint);
    if (IsTalentAtCap(*selectTalent)) SelectNextUnfinished();
    GUIManager::Instance().ShowTipViewByI2("Tips_StudytSuccess");
    SoundManager::Instance().PlaySound(SoundDefine::ui_talent_up);
    GameManager::Instance().MatchGuide();
}

void TalentView::ConfirmReset() {
    const auto& save = PlayerData::Instance().data;
    if (save.talentCost < 1) return GUIManager::Instance().ShowTipViewByI2("Tips_NoTalentReset");
    if (!save.talentFree) return DoReset();
    SocialManager::Instance().RewardAdCheckTicket(
        [page = Ref(this)](bool isWatched) {
            if (!isWatched || !page || !PlayerData::Instance().data.talentFree) return;
            page->DoReset();
            IAPLogDataMgr::Accout_CloseLevel_LogEvent("BP_RewardShow", "TalentReset");
        },
        DTLogEvent::RewardADScene::talent.name, {},
        "TalentReset_" + IAPLogDataMgr::GetAccount_Level_CloseLevel());
}

void TalentView::DoReset() {
    if (!TalentTree::Reset()) return TellTooFewGems(TalentTree::ResetPrice());
    SelectInHighestLine();
    GUIManager::Instance().ShowTipViewByI2("Tips_ResetSuccess");
    SoundManager::Instance().PlaySound(SoundDefine::ui_talent_reset);
}
