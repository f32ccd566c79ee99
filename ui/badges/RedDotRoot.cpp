#include "ui/badges/RedDotRoot.h"

#include <array>

#include "core/EventCenter.h"
#include "core/delog.h"
#include "engine/base/Log.h"
#include "engine/base/Registration.h"
#include "ui/UIEvent.h"
#include "ui/badges/RedDotSystem.h"

namespace {

/// The groups in the order in which they are set up, as later ones may use what earlier ones have found out.
constexpr auto Groups = std::to_array<std::string_view>({
    "RedDot_Store_Root",
    "RedDot_Card_Root",
    "RedDot_Role_Root",
    "RedDot_Talent_Root",
    "RedDot_Game_TrapSelect_Root",
    "RedDot_MenuMissionTask_Root",
    "RedDot_MenuChapterStar_Root",
    "RedDot_MenuDailyMission_Root",
    "RedDot_MenuFlashSale_Root",
    "RedDot_MenuSignIn_Root",
    "RedDot_MenuAFK_Root",
    "RedDot_DungeonMode_Root",
    "RedDot_MenuGrowthFund_Root",
    "RedDot_Menu_Global_Buff_Root",
    "RedDot_ChallengeMode_Root",
    "RedDot_MenuFightRanking_Root",
    "RedDot_MenuMoreButton",
    "RedDot_Menu_Profile",
    "RedDot_Equip_Root",
    "RedDot_NewbieSignIn_Root",
    "RedDot_MenuMonopolyEvnet_Root",
    "RedDot_PeriodicGift_Root",
    "RedDot_MenuNoobSevenDays_Root",
    "RedDot_Achievement_Root",
    "RedDot_MonthlyCard_Root",
});

RedDotGroup* FindOrAddGroup(Object& object, const ComponentType& type) {
    for (const auto& component : object.Components()) {
        if (TypeOf(*component) == &type) return dynamic_cast<RedDotGroup*>(component.get());
    }
    return dynamic_cast<RedDotGroup*>(&type.add(object));
}

}  // namespace

void RedDotRoot::Init() {
    for (const std::string_view name : Groups) {
        const ComponentType* type = FindComponentType(name);
        try {
            if (!type) throw std::runtime_error("there is no such component");
            if (RedDotGroup* group = FindOrAddGroup(GetObject(), *type)) group->Init();
        } catch (const std::exception& problem) {
            LogError("badges of " + std::string(name) + ": " + problem.what());
        }
    }
    if (isListening) return;
    isListening = true;
    EventCenter::AddListener(UIEvent::GOLD_CHANGE, this, &RedDotRoot::UpdateTrapAndRole);
    EventCenter::AddListener(UIEvent::TRAP_CARD_CHANGE, this, &RedDotRoot::UpdateTrapAndRole);
    EventCenter::AddListener(UIEvent::UPDATE_ROLE_REDDOT, this, &RedDotRoot::UpdateTrapAndRole);
    EventCenter::AddListener(UIEvent::GEAR_CHANGE, this, &RedDotRoot::UpdateGearNode);
    EventCenter::AddListener(UIEvent::TALENT_CHANGE, this, &RedDotRoot::UpdateTalent);
    EventCenter::AddListener(UIEvent::GEM_CHANGE, this, &RedDotRoot::UpdateGemNode);
    delog::Log("红点系统初始化完成");
}

void RedDotRoot::UpdateRedDotState(std::string_view key) {
    RedDotSystem::Instance().UpdateRedDotState(key);
}

void RedDotRoot::UpdateTrapAndRole() {
    UpdateRedDotState("Card_Trap_Root");
    UpdateRedDotState("Card_Role_Root");
    RedDotSystem::Instance().UpdateParentToChildNode("Equipment_Upgrade_Root");
}
void RedDotRoot::UpdateGearNode() {
    UpdateRedDotState("Card_Trap_Root");
}
void RedDotRoot::UpdateTalent() {
    UpdateRedDotState("Talent_Root");
}
void RedDotRoot::UpdateGemNode() {
    UpdateRedDotState("AFK_QGet_Gem_Root");
}
