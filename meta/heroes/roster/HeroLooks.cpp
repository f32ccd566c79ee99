#include "meta/heroes/roster/HeroLooks.h"

#include <algorithm>

#include "core/Tools.h"
#include "core/sound/SoundDefine.h"
#include "core/sound/SoundManager.h"
#include "data/I2KeysDefine.h"
#include "data/save/PlayerData.h"
#include "data/tables/HeroSheets.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/NeededRow.h"
#include "engine/base/Numbers.h"
#include "engine/scene/Object.h"
#include "engine/system/Languages.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Shape.h"
#include "engine/ui/Text.h"
#include "meta/heroes/roster/Heroes.h"
#include "meta/shop/newcomer/NewbiePacks.h"
#include "services/store/PurchaseRoad.h"
#include "ui/guide/GuideView.h"
#include "ui/motion/Flourish.h"
#include "ui/pages/GUIManager.h"

namespace {
/// The colours behind a skill's picture, by the column `uibgtex`: that of the slot itself, blue, green,
/// purple.
constexpr Color SkillGrounds[] = {
    {1.0f, 1.0f, 1.0f, 0.0f}, {0.74f, 0.85f, 0.96f}, {0.76f, 0.89f, 0.68f}, {0.86f, 0.77f, 0.95f}};
}  // namespace

std::string HeroLooks::GoldAgainst(int price) {
    const PlayerData& player = PlayerData::Instance();
    const std::string gold = Tools::FormatNum(player.data.gold);
    return (player.CampareGold(price) ? gold : "<color=red>" + gold + "</color>") + "/" +
           Tools::FormatNum(price);
}

std::string HeroLooks::GetLockDesc(RoleType hero) {
    const GameRole& row = Heroes::RowOf(hero);
    const PlayerData& player = PlayerData::Instance();
    const int cost = Truncate(row.roleCost);
    const auto price = [cost](bool isAffordable) {
        return (isAffordable ? "" : "<color=red>") + std::to_string(cost);
    };
    switch (Heroes::LockOf(hero)) {
        case RoleLockType::Default:
            break;
        case RoleLockType::PayMent:
            if (const auto pack = NewbiePacks::FindPackWith(hero); pack && NewbiePacks::IsBought(*pack))
                return Languages::Translate("Common_Claim");
            return PurchaseRoad::PriceText(row.paymentID);
        case RoleLockType::Level: {
            const auto& level = NeededRow<Levels>(cost);
            return Languages::Translate("Common_Pass") + std::to_string(level.Chapter - 100) + "-" +
                   std::to_string(level.num);
        }
        case RoleLockType::SpecialOffer:
            return Languages::Translate("Common_RolePackGain");
        case RoleLockType::Gold:
            return price(player.CampareGold(cost));
        case RoleLockType::Gem:
            return price(player.CampareGem(cost));
        case RoleLockType::BattlePass:
            return Languages::Translate("Common_BattlePassUnlock");
        case RoleLockType::NoWay:
            return Languages::Translate("Common_NoWay");
    }
    return {};
}

std::string HeroLooks::OpensAtText(SkillType skill) {
    TextParameters needed;
    needed["VALUE"] = std::to_string(NeededRow<GameRoleSkills>(static_cast<int>(skill)).SkillUnlockLevel);
    return Languages::Translate("Hero_SkillOpensAt", needed);
}

void HeroLooks::ShowTerms(Object& line, RoleType hero) {
    const PlayerData& player = PlayerData::Instance();
    const bool isOwned = player.IsUnlockRole(hero);
    const RoleLockType lock = Heroes::LockOf(hero);
    line.GetChild("icon").SetActive(!isOwned && (lock == RoleLockType::Gold || lock == RoleLockType::Gem));
    line.Get<Image>("icon").SetSprite(lock == RoleLockType::Gold ? "interface/icons/coin"
                                                                 : "interface/icons/gem");
    line.Get<Text>("label").SetText(isOwned ? Tools::FormatLevel(player.GetRoleLv(hero)) : GetLockDesc(hero));
}

void HeroLooks::ShowBuyButton(Button& button, RoleType hero) {
    ShowTerms(button.GetObject().GetChild("face/content"), hero);
    const PlayerData& player = PlayerData::Instance();
    const int cost = Truncate(Heroes::RowOf(hero).roleCost);
    const RoleLockType lock = Heroes::LockOf(hero);
    button.LookDisabled((lock == RoleLockType::Gold && !player.CampareGold(cost)) ||
                        (lock == RoleLockType::Gem && !player.CampareGem(cost)));
}

void HeroLooks::ShowSkill(Object& slot, RoleType hero, SkillType skill) {
    const PlayerData& player = PlayerData::Instance();
    const bool isUnlocked = player.IsUnlockSkill(hero, skill);
    const auto& row = NeededRow<GameRoleSkills>(static_cast<int>(skill));
    slot.Get<Shape>("ground").color = SkillGrounds[std::clamp(row.uibgtex, 0, 3)];
    Image& icon = slot.Get<Image>("skillIcon");
    const Sprite* const before = icon.sprite;
    icon.SetSprite("icons/skill/" + row.path);
    const bool isJustLearnt = isUnlocked && icon.sprite == before && slot.GetChild("lock").IsActive();
    if (isJustLearnt) Vanish(slot.GetChild("lock"), {3.0f, 3.0f}, 0.3f);
    icon.color.a = isUnlocked ? 1.0f : 0.35f;
    slot.GetChild("lock").SetActive(!isUnlocked);
    slot.GetChild("lv").SetActive(isUnlocked);
    slot.Get<Text>("lv/label").SetText(Tools::FormatLevel(player.GetRoleSkillLv(hero, skill)));
}

void HeroLooks::TellTooLittleGold(int price, std::vector<UIName> pagesToClose) {
    GUIManager& pages = GUIManager::Instance();
    pages.ShowAcquisitionRoutePopup(AcquisitionType::Gold, price - PlayerData::Instance().GetGoldCount(),
                                    std::move(pagesToClose));
    SoundManager::Instance().PlayUISound(SoundDefine::ui_click);
    pages.ShowTipViewByI2(I2KeysDefine::TIPS_NOTENOUGHGOLD);
}

void HeroLooks::EndLesson() {
    GuideView* const guide = GUIManager::Instance().FindUI<GuideView>();
    if (!guide) return;
    guide->DoGuideAllOver();
    GUIManager::Instance().CloseUI(UIName::GuideView);
}
