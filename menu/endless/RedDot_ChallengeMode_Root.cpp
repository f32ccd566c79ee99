#include "menu/endless/RedDot_ChallengeMode_Root.h"

#include "core/Tools.h"
#include "data/save/PlayerData.h"
#include "ui/badges/RedDotDataMgr.h"
#include "ui/badges/RedDotSystem.h"

namespace {

constexpr const char* ChallengeBadge = "Menu_ChallengeMode_Root";

void MenuChallengeModeHandle(RedDotTreeNode& node) {
    node.redDotActive = Tools::IsUnlockFunction(Feature::EndlessChallenge) &&
                        !PlayerData::Instance().IsReadFunc(Feature::EndlessChallenge);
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
    if (!Tools::IsUnlockFunction(Feature::EndlessChallenge)) return;
    PlayerData::Instance().AddReadFunc(Feature::EndlessChallenge);
    RedDotSystem::Instance().UpdateRedDotState(ChallengeBadge);
}
