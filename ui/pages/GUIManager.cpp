#include "ui/pages/GUIManager.h"

#include <algorithm>

#include "core/EventCenter.h"
#include "data/tables/DataManager.h"
#include "data/tables/GuideSheets.h"
#include "data/tables/LevelSheets.h"
#include "engine/base/Log.h"
#include "engine/scene/Template.h"
#include "engine/system/Languages.h"
#include "menu/ways/AcquisitionRoutePopup.h"
#include "ui/UIEvent.h"
#include "ui/common/ConfirmView.h"
#include "ui/common/DynamicInfoPopup.h"
#include "ui/common/TipView.h"
#include "ui/pages/PageTable.h"
#include "ui/pages/UIManager.h"

namespace {

const PageKey TipKey = "TipView";

/// Returns a page's address. The handbook has two page names that differ only in a capital letter, which
/// would be the same file on some disks.
std::string AddressOf(const PageKey& key) {
    const bool isHandbook = key == PageKey(UIName::HandBookView) || key == PageKey(UIName::HandbookView);
    return isHandbook ? "HandBookViewMono" : KeyText(key);
}

OpenPageCallback LoaderFor(UIWindowType layer) {
    return [layer](PageKey key) -> Task<Ref<Object>> {
        Object& root = UIManager::Instance().GetTargetWindowRoot(layer);
        // It covers the change of a scene, which must not show a single empty picture.
        if (key == PageKey(UIName::LoadingView)) co_return &Instantiate(AddressOf(key), &root);
        co_return co_await InstantiateLater(AddressOf(key), &root);
    };
}

/// Shows a line that came while the scene's first tip was loading with another one.
Routine ShowAfterLoading(const UIManager& pages, std::string message) {
    co_await Until([&pages] { return !pages.GetPageBean(TipKey)->isLoading; });
    GUIManager::Instance().ShowTipView(message);
}

}  // namespace

// Written here, so that files that only use the singleton need not compile the members' types.
GUIManager::GUIManager() = default;
GUIManager::~GUIManager() = default;

void GUIManager::Init() {
    tipUIs.clear();
    queue.clear();
    isShowQueue = false;
    UIManager& registry = UIManager::Instance();
    for (const PageRow& row : PageTable)
        registry.RegistPage(row.name, LoaderFor(row.layer));
    registry.RegistPage(TipKey, LoaderFor(UIWindowType::Top3));
}

void GUIManager::ShowUI(UIName name, PageOpenedCallback callback) {
    UIManager::Instance().OpenPage(name, std::move(callback));
    if (name == UIName::EquipmentChestOpenPanel) EventCenter::Broadcast(UIEvent::NoobSevenDays_OpenChest);
}
void GUIManager::CloseUI(UIName name) {
    UIManager::Instance().ClosePage(name);
}
Object* GUIManager::GetUI(UIName name) const {
    return UIManager::Instance().GetPage(name);
}

UIName GUIManager::NameOfPage(const std::type_info& type) {
    const std::optional<UIName> name = FindEnum<UIName>(TypeName(type));
    if (!name) LogError("no page has the name of the class " + TypeName(type));
    return name.value_or(UIName::None);
}

// ---- Tips

void GUIManager::ShowTipView(std::string_view message) {
    // Who taps again and again sees it begin anew, not the screen fill.
    if (latestTip && latestTip->DoesShow(message)) return latestTip->Show(message);
    std::erase_if(tipUIs, [](const Ref<TipView>& tip) { return !tip; });
    const auto idle =
        std::find_if(tipUIs.begin(), tipUIs.end(), [](const auto& tip) { return tip->IsIdle(); });
    if (idle != tipUIs.end()) return ShowOn(**idle, message);
    if (!tipUIs.empty()) {
        Object& first = tipUIs.front()->GetObject();
        tipUIs.emplace_back(first.Clone(first.Parent()).Find<TipView>());
        return ShowOn(*tipUIs.back(), message);
    }
    UIManager& pages = UIManager::Instance();
    if (const PageBean* page = pages.GetPageBean(TipKey); page && page->isLoading)
        return void(ShowAfterLoading(pages, std::string(message)));
    pages.OpenPage(TipKey, [this, text = std::string(message)](Object& page) {
        auto* tip = page.Find<TipView>();
        if (!tip) return;
        tipUIs.emplace_back(tip);
        ShowOn(*tip, text);
    });
}

void GUIManager::ShowOn(TipView& tip, std::string_view message) {
    tip.GetObject().SetAsLastSibling();
    tip.Show(message);
    for (const Ref<TipView>& other : tipUIs) {
        if (other.Get() != &tip && !other->IsIdle()) other->MakeRoomFor(tip);
    }
    latestTip = &tip;
}

TipView* GUIManager::FindLatestTip() const {
    return latestTip.Get();
}

void GUIManager::ShowTipViewByI2(std::string_view term) {
    ShowTipView(Languages::Translate(term));
}

void GUIManager::ShowTipByFunctionNeed(Feature feature) {
    const DataManager& tables = DataManager::Instance();
    const Function* row = tables.GetData<Function>(static_cast<int>(feature));
    const Levels* level = row ? tables.GetData<Levels>(row->need) : nullptr;
    const Chapter* chapter = level ? tables.GetData<Chapter>(level->Chapter) : nullptr;
    if (!chapter) return LogError("feature " + std::string(NameOf(feature)) + " opens with no level");
    TextParameters numbers;
    numbers["[chapter]"] = std::to_string(chapter->num);
    numbers["[level]"] = std::to_string(level->num);
    ShowTipView(Languages::Translate("Common_UnlockBychapter_level", numbers));
}

// ---- Common pages

void GUIManager::ShowConfirmView(std::string_view text, std::function<void()> onConfirm, ConfirmModel mode,
                                 int cost) {
    ShowUI<ConfirmView>(
        [=, text = std::string(text)](ConfirmView& page) { page.Show(text, onConfirm, mode, cost); });
}

void GUIManager::ShowDynamicInfoPopup(std::string_view title, std::string_view info) {
    ShowUI<DynamicInfoPopup>([title = std::string(title), info = std::string(info)](DynamicInfoPopup& page) {
        page.SetTitleAndInfo(title, info);
    });
}

void GUIManager::ShowAcquisitionRoutePopup(AcquisitionType type, int value,
                                           std::vector<UIName> closeUINames) {
    ShowUI(UIName::AcquisitionRoutePopup, [=, this](Object& page) {
        for (const UIName name : closeUINames)
            CloseUI(name);
        if (auto* popup = page.Find<AcquisitionRoutePopup>()) popup->SetType(type, value);
    });
}

// ---- Pages in a queue

void GUIManager::AddShowQueueUI(UIName name, PageOpenedCallback callback) {
    queue.push_back({name, std::move(callback)});
    if (!isShowQueue) ShowNextInQueue();
}

void GUIManager::ShowNextInQueue() {
    isShowQueue = !queue.empty();
    if (!isShowQueue) return;
    const QueuedPage next = std::move(queue.front());
    queue.erase(queue.begin());
    ShowUI(next.name, [this, next](Object& page) {
        if (next.callback) next.callback(page);
        if (auto* window = page.Find<BaseWindow>()) {
            window->CloseCallback = CallBack<>(this, &GUIManager::ShowNextInQueue);
        }
    });
}
