#include "ui/pages/Uncovered.h"

#include <vector>

#include "engine/scene/Guarded.h"
#include "ui/pages/BaseWindow.h"
#include "ui/pages/UIManager.h"

namespace {

void ShowAnewAllBut(const Object* closed) {
    std::vector<Ref<BaseWindow>> shown;  // what is shown anew may open and close pages
    const Object& layers = UIManager::Instance().GetObject();
    for (std::size_t layer = 0; layer < layers.ChildCount(); ++layer) {
        for (std::size_t page = 0; page < layers.Child(layer).ChildCount(); ++page) {
            const Object& object = layers.Child(layer).Child(page);
            if (object.IsActive() && &object != closed) shown.emplace_back(object.Find<BaseWindow>());
        }
    }
    // Whoever closes a page goes on afterwards, as with a paid purchase, whatever is wrong with the others.
    for (const Ref<BaseWindow>& window : shown) {
        if (auto* page = dynamic_cast<Uncovered*>(window.Get()))
            CallGuarded(*window, [page] { page->OnUncovered(); });
    }
}

}  // namespace

void UncoverPages(BaseWindow& closed) {
    if (!UIManager::IsLaunch() || UIManager::FindPageAround(closed.GetObject()) != &closed.GetObject())
        return;
    ShowAnewAllBut(&closed.GetObject());
}

void ShowPagesAnew() {
    if (UIManager::IsLaunch()) ShowAnewAllBut(nullptr);
}
