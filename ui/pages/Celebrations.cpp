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
    const auto isShown = [&pages](UIName name) {
        const PageBean* page = pages.GetPageBean(name);
        return page && (page->IsOpen() || page->isLoading);
    };
    return std::ranges::any_of(Celebrations, isShown) ||
           (GameManager::Instance().isGuide && isShown(UIName::GuideView));
}
