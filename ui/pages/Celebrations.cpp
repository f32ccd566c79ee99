#include "ui/pages/Celebrations.h"

#include <algorithm>
#include <array>

#include "core/state/GameManager.h"
#include "ui/pages/UIManager.h"

namespace {

constexpr auto Celebrations = std::to_array(
    {UIName::ChestOpenPanel, UIName::EquipmentChestOpenPanel, UIName::GameOverView, UIName::CMGameOver,
     UIName::CardUpGradeResultPanel, UIName::CompoundSucceed, UIName::EquipShowRewardPopup,
     UIName::PurchaseResultPopup, UIName::NewTrapView, UIName::NewRoleView, UIName::LevelUpView,
     UIName::UnlockPopup, UIName::FunctionUnlockPopup, UIName::LoadingView});

}  // namespace

bool IsCelebrating() {
    if (!UIManager::IsLaunch()) return false;
    const UIManager& pages = UIManager::Instance();
    return std::ranges::any_of(Celebrations, [&pages](UIName name) { return pages.IsComing(name); }) ||
           (GameManager::Instance().isGuide && pages.IsComing(UIName::GuideView));
}
