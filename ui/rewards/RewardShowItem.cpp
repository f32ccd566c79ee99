#include "ui/rewards/RewardShowItem.h"

#include <algorithm>

#include "data/PathDefine.h"
#include "data/tables/DataManager.h"
#include "data/tables/ShopSheets.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Log.h"
#include "engine/ui/Button.h"
#include "meta/heroes/chests/ChestOpenPopup.h"
#include "ui/common/AboveTopCanvasManager.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/NodePath.h"
#include "ui/rewards/RewardPicture.h"

namespace {

bool IsAmong(ShowRewardType type, std::initializer_list<ShowRewardType> types) {
    return std::ranges::find(types, type) != types.end();
}

std::string CountText(const ShowRewardData& reward, std::string_view format) {
    constexpr int longest = 10000;  // larger ones are cut to "10.0k"
    if (!reward.IsCounted()) return {};
    const bool isShort = reward.rdValue > longest || reward.rewardType == ShowRewardType::EquipmentBluePrint;
    return std::string(format) +
           (isShort ? Tools::FormatNum(reward.rdValue) : std::to_string(reward.rdValue));
}

const TrapSheet* FindTrapOf(const ShowRewardData& reward) {
    if (!IsAmong(reward.rewardType,
                 {ShowRewardType::Card, ShowRewardType::CardChip, ShowRewardType::RandomCard}))
        return nullptr;
    return DataManager::Instance().GetData<TrapSheet>(reward.rdKey);
}

}  // namespace

void RewardShowItem::OnCreate() {
    BaseWindow::OnCreate();
    if (Button* button = GetObject().Find<Button>()) button->onClick.Listen(*this, &RewardShowItem::OnTap);
}

// ---- Looks

void RewardShowItem::Init(const ShowRewardData& reward) {
    Show(reward, "x", reward.rewardType == ShowRewardType::Chest);
    if (IsAmong(reward.rewardType,
                {ShowRewardType::Gold, ShowRewardType::Gem, ShowRewardType::Power, ShowRewardType::TalentSP,
                 ShowRewardType::Card, ShowRewardType::ChestKey}))
        amount->SetText(reward.rdValue);
}

void RewardShowItem::Show(const ShowRewardData& reward, std::string_view format, bool hideText) {
    rewardData = SumForDisplay({reward}).front();
    const RewardPicture picture = GetRewardPicture(rewardData, PageName());
    ShowPicture(picture);
    if (!hideText) amount->SetText(CountText(rewardData, format));
    if (picture.isStandIn || !ShowFigure(picture.grade)) return;
    icon->GetObject().SetActive(false);
    figure->GetObject().SetActive(true);
}

void RewardShowItem::ShowKind(ShowRewardType type) {
    rewardData = {type, -1, 0};
    const RewardPicture picture = GetKindPicture(type);
    if (picture.isStandIn)
        LogError("Type Error: " + std::to_string(static_cast<int>(type)) + " in " + PageName());
    ShowPicture(picture);
}

void RewardShowItem::ShowChest(std::string_view skin, int grade) {
    rewardData = {ShowRewardType::Chest, -1, 0};
    ShowPicture({GetKindPicture(ShowRewardType::Chest).sprite, grade});
    icon->GetObject().SetActive(false);
    figure->GetObject().SetActive(true);
    Tools::SetChestSkin(skin, *figure);
    Tools::SetChestState(ShowRewardItemState::None, *figure);
}

void RewardShowItem::ShowPicture(const RewardPicture& picture) {
    NodePath::LinkNode(*this);
    Tools::HideAllChildren(GetObject());
    GetObject().Get<Image>().SetSprite(PathDefine::GetGradePicture("cell", picture.grade));
    icon->SetSprite(picture.sprite);
    if (!icon->sprite) icon->SetSprite(GetKindPicture(ShowRewardType::None).sprite);
    icon->GetObject().SetActive(true);
    if (!picture.sign.empty()) sign->SetSprite(picture.sign);
    sign->GetObject().SetActive(!picture.sign.empty());
    amount->SetText("");
    amount->GetObject().SetActive(true);
    figure->color = {};
}

bool RewardShowItem::ShowFigure(int grade) {
    if (const TrapSheet* trap = FindTrapOf(rewardData)) {
        Tools::UpdateTrapSpine(*trap, *figure);
        Tools::SetTrapSkin(*trap, *figure, grade);
        ShowLight(grade);
    } else if (rewardData.rewardType == ShowRewardType::Chest) {
        Tools::UpdateChestSpine(*DataManager::Instance().GetData<ShopSheet>(rewardData.rdKey), *figure);
        if (!figure->IsPlaying("await_pass")) Tools::SetChestState(ShowRewardItemState::None, *figure);
    } else if (rewardData.rewardType == ShowRewardType::Role) {
        Tools::UpdateRoleSpine(rewardData.rdKey, *figure);
    } else {
        return false;
    }
    return true;
}

void RewardShowItem::ShowName() {
    caption->SetText(GetRewardName(rewardData));
    caption->GetObject().SetActive(true);
}

void RewardShowItem::ShowLight(int grade) {
    constexpr Color purple{0.85f, 0.66f, 1.0f}, yellow{1.0f, 0.87f, 0.35f};
    light->startColor = {grade > 3 ? yellow : purple, Color{}};
    light->GetObject().SetActive(grade >= 3);
}

void RewardShowItem::SetState(ShowRewardItemState state) {
    NodePath::LinkNode(*this);
    const bool isHero = rewardData.rewardType == ShowRewardType::Role,
               isDone = state == ShowRewardItemState::Done;
    if (rewardData.rewardType == ShowRewardType::Chest) Tools::SetChestState(state, *figure);
    if (isHero) figure->color = isDone ? Color{0.5f, 0.5f, 0.5f} : Color{};
    if (state == ShowRewardItemState::Lock) img_lock->SetActive(true);
    if (!isDone) return;
    veil->SetActive(true);
    mask_reward->GetObject().SetActive(!isHero);
    light->GetObject().SetActive(false);
}

std::string RewardShowItem::PageName() const {
    const Object* page = &GetObject();
    for (const Object* above = page; above; above = above->Parent()) {
        if (above->Find<BaseWindow>()) page = above;
    }
    return page->name;
}

// ---- Taps

void RewardShowItem::OnTap() {
    const bool isChest = opensChests && rewardData.rewardType == ShowRewardType::Chest;
    const ShopSheet* chest = isChest ? DataManager::Instance().GetData<ShopSheet>(rewardData.rdKey) : nullptr;
    if (!chest) return Explain();
    GUIManager::Instance().ShowUI<ChestOpenPopup>(
        [chest, skin = figure->Skin()](ChestOpenPopup& page) { page.SetInfo(*chest, skin, false, false); });
}

void RewardShowItem::Explain() {
    if (rewardData.rewardType == ShowRewardType::None) return;
    std::string title, text;
    DataManager::Instance().GetRewardNodeTitleAndDesc(rewardData.rewardType, title, text);
    if (const TrapSheet* trap = FindTrapOf(rewardData))
        text = Tools::GetLanguageText(*trap, "trapDescription");
    AboveTopCanvasManager::Instance().ShowClickHideAndDesc(*GetObject().Rect(), GetRewardName(rewardData),
                                                           text);
}
