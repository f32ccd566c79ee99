#include "menu/endless/RedDot_ChallengeMode_Root.h"

#include "core/Tools.h"
#include "data/save/PlayerData.h"
#include "ui/badges/RedDotDataMgr.h"
#include "ui/badges/RedDotSystem.h"

namespace {

constexpr const char* ChallengeBadge = "Menu_ChallengeMode_Root";

void MenuChallengeModeHandle(RedDotTreeNode& node) {
    constexpr int Id = RedDot_ChallengeMode_Root::FunctionId;
    node.redDotActive = Tools::IsUnlockFunction(Id) && !PlayerData::Instance().IsReadFunc(Id);
    RedDotDataMgr::Menu_ChallengeMode_isRead = !node.redDotActive;
}

}  // namespace

void RedDot_ChallengeMode_Root::Init() {
    RedDotTreeNode entry;
    entry.node = ChallengeBadge;
    entry.logicHander = &MenuChallengeModeHandle;
    RedDotSystem::Instance().InitlizateRedDotTree({entry});
    RedDotSystem::Instance().UpdateRedDotState(ChallengeBadge);
}

void RedDot_ChallengeMode_Root::MarkSeen() {
    if (!Tools::IsUnlockFunction(FunctionId)) return;
    PlayerData::Instance().AddReadFunc(FunctionId);
    RedDotSystem::Instance().UpdateRedDotState(ChallengeBadge);
}
