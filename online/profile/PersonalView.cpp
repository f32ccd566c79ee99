#include "online/profile/PersonalView.h"

#include "core/Tools.h"
#include "data/I2KeysDefine.h"
#include "data/formulas/CalcUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/NeededRow.h"
#include "data/tables/ProfileSheets.h"
#include "ui/badges/RedDotDataMgr.h"
#include "ui/badges/RedDotSystem.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Rows.h"

void PersonalView::OnCreate() {
    BaseWindow::OnCreate();
    closeBtn->onClick.Listen(*this, &PersonalView::Hide);
    nameChangeBtn->onClick.Listen(*this, &PersonalView::NameChangeBtnClick);
    useBtn->onClick.Listen(*this, &PersonalView::UseBtnClick);
    avatarBtn->onChange.Listen(*this, &PersonalView::OnLeafChange, Model::Avatar);
    avatarFrameBtn->onChange.Listen(*this, &PersonalView::OnLeafChange, Model::AvatarFrame);
    infoBtn->onChange.Listen(*this, &PersonalView::OnLeafChange, Model::Info);
    nameChangePopup->CloseCallback += [this] {
        ShowNameAndLevel();
        ShowAccount();  // a name change may have cost gems
    };
}

void PersonalView::OnShow() {
    nameChangePopup->GetObject().SetActive(false);
    ShowNameAndLevel();
    SetMode(currentMode);
}

void PersonalView::ShowNameAndLevel() {
    const PlayerDataStruct& data = PlayerData::Instance().data;
    const std::int64_t needed = CalcUtility::GetLevelTotalExp(data.level);
    txt_playerName->SetText(data.playerName);
    levelText->SetText(Tools::FormatLevel(data.level));
    expText->SetText(std::to_string(data.exp) + "/" + std::to_string(needed));
    expBar->SetValue(data.exp < needed ? static_cast<float>(data.exp) / static_cast<float>(needed) : 1.0f);
}

void PersonalView::OnLeafChange(Model model, bool isOn) {
    if (isOn) SetMode(model);
}

void PersonalView::SetMode(Model model) {
    currentMode = model;
    const PlayerProfile& profile = PlayerData::Instance().GetProfile();
    playerHeadItem->SetPlayerHead(profile.avatarId, profile.avatarFrameId);
    info->SetActive(model == Model::Info);
    picker->SetActive(model != Model::Info);
    if (model == Model::Info) return ShowAccount();
    selectedId = ProfileLooks::InUse(KindShown());
    ShowPicker();
}

void PersonalView::ShowAccount() {
    const PlayerDataStruct& data = PlayerData::Instance().data;
    const auto bonus = [](int percent) { return "+" + std::to_string(percent) + "%"; };
    const std::pair<const char*, std::string> facts[] = {
        {"goldBonus/Num", bonus(data.goldBonus)},
        {"qualityBonus/Num", bonus(data.qualityBonus)},
        {"quantityBonus/Num", bonus(data.quantityBonus)},
        {"gold/Num", std::to_string(data.gold)},
        {"gem/Num", std::to_string(data.gem)},
        {"talent/Num", std::to_string(std::int64_t{data.talent} + data.talentCost)},
    };
    for (const auto& [path, text] : facts)
        info->Get<Text>(path).SetText(text);
}

void PersonalView::NameChangeBtnClick() {
    RedDotDataMgr::redDot_Data().isReadNameChange = true;
    PlayerData::Instance().Save();
    RedDotSystem::Instance().UpdateRedDotState("Menu_ProfileNameChange");
    nameChangePopup->Show();
}

// ---- Avatars and frames

ProfileLooks::Kind PersonalView::KindShown() const {
    return currentMode == Model::Avatar ? ProfileLooks::Kind::Avatar : ProfileLooks::Kind::Frame;
}

/// Shows the tapped avatar or frame on the player's head at once, whether it is owned or not.
void PersonalView::OnSelectItem(int id) {
    selectedId = id;
    ProfileLooks::MarkSeen(KindShown(), id);
    currentMode == Model::Avatar ? playerHeadItem->SetPlayerAvatar(id, false)
                                 : playerHeadItem->SetPlayerAvatarFrame(id, false);
    ShowPicker();
}

void PersonalView::ShowPicker() {
    FillRows(*items, ProfileLooks::InOrder(KindShown()),
             [this](Object& item, int id) { ShowItem(item, id); });
    ShowSelection();
}

void PersonalView::ShowItem(Object& item, int id) {
    const bool isAvatar = currentMode == Model::Avatar;
    item.GetChild("avatarImage").SetActive(isAvatar);
    item.GetChild("frameImage").SetActive(!isAvatar);
    isAvatar ? item.Get<PlayerHeadItem>("avatarImage").SetPlayerAvatar(id, true)
             : item.Get<PlayerHeadItem>("frameImage").SetPlayerAvatarFrame(id, true);
    item.GetChild("lock").SetActive(!ProfileLooks::IsOwned(KindShown(), id));
    item.GetChild("mark").SetActive(id == ProfileLooks::InUse(KindShown()));
    item.GetChild("selectFrame").SetActive(id == selectedId);
    item.GetChild("RedDot").SetActive(ProfileLooks::IsNew(KindShown(), id));
    item.Get<Button>().onClick.ListenAnew(*this, [this, id] { OnSelectItem(id); });
}

/// Shows the button that uses the selected item when it is owned, and otherwise how to get it.
void PersonalView::ShowSelection() {
    const bool isOwned = ProfileLooks::IsOwned(KindShown(), selectedId);
    useBtn->GetObject().SetActive(isOwned);
    const bool isInUse = selectedId == ProfileLooks::InUse(KindShown());
    useTxt->SetTerm(isInUse ? I2KeysDefine::COMMON_INUSE : "Profile_Use");
    useBtn->LookDisabled(isInUse);
    profileTxtTips->SetText(isOwned ? "" : ProfileLooks::UnlockText(KindShown(), selectedId));

    const bool hasBar =
        !isOwned && currentMode == Model::AvatarFrame && NeededRow<HeadFrame>(selectedId).showProgressBar > 0;
    profileProcessBar->GetObject().SetActive(hasBar);
    if (!hasBar) return;
    const ProfileLooks::ProcessBarStruct way = ProfileLooks::GetProcessData(selectedId);
    profileProcessBar->SetValue(way.Percent());
    profileProcessText->SetText(std::to_string(way.current) + "/" + std::to_string(way.destnaition));
}

void PersonalView::UseBtnClick() {
    GUIManager& gui = GUIManager::Instance();
    if (!ProfileLooks::IsOwned(KindShown(), selectedId))
        return gui.ShowTipViewByI2(I2KeysDefine::TIPS_LOCKED);
    if (selectedId == ProfileLooks::InUse(KindShown()))
        return gui.ShowTipViewByI2(I2KeysDefine::COMMON_INUSE);
    ProfileLooks::Use(KindShown(), selectedId);
    ShowPicker();
}
