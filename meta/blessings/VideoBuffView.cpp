#include "meta/blessings/VideoBuffView.h"

#include <algorithm>

#include "core/state/GameManager.h"
#include "data/save/PlayerData.h"
#include "data/tables/ModeSheets.h"
#include "engine/base/FieldText.h"
#include "engine/base/Numbers.h"
#include "engine/system/Languages.h"
#include "meta/blessings/Blessings.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "ui/motion/Flourish.h"
#include "ui/pages/GUIManager.h"

namespace {

/// Writes a share in per cent, with one decimal at most.
std::string PerCentText(float share) {
    return FieldText<float>::Write(static_cast<float>(RoundHalfEven(share * 1000.0f)) / 10.0f) + "%";
}

std::string MinutesText(int minutes) {
    return std::to_string(minutes) + Languages::Translate("Common_Minutes");
}

std::string AttackText(int vipLevel) {
    return "+" + PerCentText(Blessings::VipReward(Blessings::TrapAttackKind, vipLevel));
}

std::string HeartsText(int vipLevel) {
    return "+" + FieldText<float>::Write(Blessings::VipReward(Blessings::HeartsKind, vipLevel));
}

void ShowVideos(Slider& bar, Text& label, int count, int needed) {
    count = std::min(count, needed);
    bar.SetValue(needed > 0 ? static_cast<float>(count) / static_cast<float>(needed) : 1.0f);
    label.SetText(std::to_string(count) + "/" + std::to_string(needed));
}

}  // namespace

void VideoBuffView::OnCreate() {
    BaseWindow::OnCreate();
    close->onClick.Listen(*this, [this] { Hide(); });
    vipHelpBtn->onClick.Listen(*this, [this] { vipHelp->SetActive(true); });
    vipHelpClose->onClick.Listen(*this, [this] { vipHelp->SetActive(false); });
    obationBtn->onClick.Listen(*this, [this] {
        Hide();
        GUIManager::Instance().ShowUI(UIName::VideoBuffPackPopup);
    });
    for (int slot = 0; slot < Blessings::Slots; ++slot) {
        Button& watch = list->Child(static_cast<std::size_t>(slot)).Get<Button>("Button");
        watch.onClick.Listen(*this, &VideoBuffView::WatchVideo, slot);
    }
}

void VideoBuffView::OnShow() {
    vipHelp->SetActive(false);
    bottomSpine->SetActive(!PlayerData::Instance().data.isBuyVideoBuffPack);
    DTLogEvent::Logad_in_view(DTLogEvent::RewardADScene::videoBuff);
}

Routine VideoBuffView::KeepFresh() {
    for (;;) {
        Refresh();
        co_await RealSeconds(1.0f);
    }
}

void VideoBuffView::Refresh() {
    GameManager::Instance().MatchVideoBuff();
    for (int slot = 0; slot < Blessings::Slots; ++slot)
        ShowSlot(slot);
    ShowVip();
}

void VideoBuffView::ShowSlot(int slot) {
    const PlayerDataStruct& data = PlayerData::Instance().data;
    const BlessingBuff& row = Blessings::RowOfSlot(slot);
    const bool isActive = Blessings::IsActive(slot);
    Object& entry = list->Child(static_cast<std::size_t>(slot));
    entry.Get<Text>("Value").SetText(PerCentText(row.reward));
    entry.Get<Text>("Time").SetText(MinutesText(row.duration));
    entry.Get<Text>("LevelBg/Level").SetText(data.videoBuffLevels[slot] + 1);
    ShowVideos(entry.Get<Slider>("BarBg"), entry.Get<Text>("BarBg/BarText"), data.videoBuffCount[slot],
               row.conditionQuantity);
    entry.GetChild("Button").SetActive(!isActive);
    entry.GetChild("Light").SetActive(isActive);
    entry.GetChild("BottomBg").SetActive(isActive);
    if (isActive) entry.Get<Text>("BottomBg/Time").SetText(MinutesText(Blessings::MinutesLeft(slot)));
}

void VideoBuffView::ShowVip() {
    int videoCount = 0, videoMax = 0;
    const int level = GameManager::Instance().GetVideoBuffVip(videoCount, videoMax);
    for (const Ref<Text>& text : {vipText, vipHelpVipText})
        text->SetText("VIP" + std::to_string(level));
    for (const Ref<Text>& text : {vipDesc1Text, vipHelpVipDesc1Text})
        text->SetText(AttackText(level));
    for (const Ref<Text>& text : {vipDesc2Text, vipHelpVipDesc2Text})
        text->SetText(HeartsText(level));
    nextAttack->SetText(AttackText(level + 1));
    nextHearts->SetText(HeartsText(level + 1));
    ShowVideos(*vipHelpBar, *vipHelpBarText, videoCount, videoMax);
}

void VideoBuffView::ShowBlessed(int slot) {
    Object& row = list->Child(static_cast<std::size_t>(slot));
    Slider& bar = row.Get<Slider>("BarBg");
    const float before = bar.Value();
    Refresh();
    Flash(row);
    GrowFrom(bar, before < bar.Value() ? before : 0.0f, 0.4f);
}

void VideoBuffView::WatchVideo(int slot) {
    constexpr auto scene = DTLogEvent::RewardADScene::videoBuff;
    const auto onClose = [page = Ref(this), slot, scene](bool isWatched) {
        if (!isWatched) return;
        GameManager::Instance().EnableVideoBuff(slot);
        if (page) page->ShowBlessed(slot);
        DTLogEvent::Logad_in_view(scene);
    };
    SocialManager::Instance().RewardAdCheckTicket(onClose, scene.name, {}, scene.name);
}
