#include "ui/pages/UIManager.h"

#include "core/delog.h"
#include "core/state/GameManager.h"
#include "engine/base/Log.h"
#include "engine/scene/Guarded.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Newcomers.h"
#include "ui/pages/Uncovered.h"

namespace {

constexpr std::string_view RootName = "UIManager";
constexpr int CanvasOrder = 10000;

Ref<UIManager> instance;

Object& MakeRoot() {
    Object* placed = CurrentScene().FindObject(RootName);
    Object& root = placed ? *placed : CurrentScene().Create(std::string(RootName));
    root.SetLayer(ObjectLayer::UI);
    if (!root.Rect()) root.Add<RectTransform>();
    if (!root.Find<Canvas>()) {
        Canvas& canvas = root.Add<Canvas>();
        canvas.sortingLayer = SortingLayer::Above;
        canvas.sortingOrder = CanvasOrder;
    }
    return root;
}

}  // namespace

std::string KeyText(const PageKey& key) {
    const UIName* name = std::get_if<UIName>(&key);
    return name ? std::string(NameOf(*name)) : std::get<std::string>(key);
}

UIManager& UIManager::Instance() {
    if (!instance) instance = &MakeRoot().Add<UIManager>();
    return *instance;
}

bool UIManager::IsLaunch() {
    return static_cast<bool>(instance);
}

// ---- The list of pages

void UIManager::RegistPage(PageKey key, OpenPageCallback load) {
    pages.try_emplace(key, PageBean{key, std::move(load), {}, {}, false, false});
}

PageBean* UIManager::Find(const PageKey& key) {
    const auto found = pages.find(key);
    return found == pages.end() ? nullptr : &found->second;
}
const PageBean* UIManager::GetPageBean(const PageKey& key) const {
    return const_cast<UIManager*>(this)->Find(key);
}

Object* UIManager::GetPage(const PageKey& key) const {
    const PageBean* page = GetPageBean(key);
    return page ? page->pageGo.Get() : nullptr;
}
bool UIManager::IsLoad(const PageKey& key) const {
    return GetPage(key) != nullptr;
}
bool UIManager::IsOpen(const PageKey& key) const {
    const PageBean* page = GetPageBean(key);
    return page && page->IsOpen();
}
bool UIManager::IsComing(const PageKey& key) const {
    const PageBean* page = GetPageBean(key);
    return page && (page->isLoading || page->IsOpen());
}

// ---- Opening and closing

namespace {

/// Returns the callback for a page that opens by itself, which nobody can have meant to touch yet.
PageOpenedCallback Guarding(PageOpenedCallback callback) {
    return [callback = std::move(callback)](Object& page) {
        GuardNewcomer(page);
        if (callback) callback(page);
    };
}

}  // namespace

void UIManager::OpenPage(PageKey key, PageOpenedCallback callback) {
    PageBean* page = Find(key);
    if (!page) return LogError("there is no page " + KeyText(key));
    if (!page->IsOpen() && !AnswerToTouch::IsUnderWay()) callback = Guarding(std::move(callback));
    page->isClose = false;
    if (page->isLoading) return;
    if (page->pageGo) return Show(*page, callback);
    page->isLoading = true;
    (void)Load(std::move(key), std::move(callback));
}

Task<> UIManager::Load(PageKey key, PageOpenedCallback callback) {
    const Ref<UIManager> self = this;
    Ref<Object> made;
    try {
        made = co_await Find(key)->openPageCallback(key);
    } catch (const std::exception& problem) {
        LogError("page " + KeyText(key) + ": " + problem.what());
    }
    if (!self) co_return;  // the scene has changed
    PageBean& page = *Find(key);
    page.isLoading = false;
    if (!made) {
        GameManager::Instance().isGuide = false;  // a lesson would wait for this page for ever
        co_return;
    }
    page.pageGo = made;
    page.window = made->Find<BaseWindow>();
    NormalizeUI(*made);
    made->SetActive(true);
    if (page.window) page.window->InitProperty();
    Show(page, callback);
    if (page.isClose) ClosePage(key, false);  // ends what its opener and OnShow have begun, such as a pause
}

void UIManager::Show(PageBean& page, const PageOpenedCallback& callback) {
    const Ref<Object> object = page.pageGo;
    const Ref<BaseWindow> window = page.window;
    object->SetActive(true);
    object->SetAsLastSibling();
    if (callback) CallGuarded("the opener of " + object->name, [&] { callback(*object); });
    if (window) CallGuarded(*window, [&] { window->OnShow(); });
}

void UIManager::ClosePage(const PageKey& key, bool destroy) {
    PageBean* page = Find(key);
    if (!page) return;
    page->isClose = true;
    if (!page->pageGo || (!destroy && !page->IsOpen())) return;
    delog::ColorLog(LogColor::SeaBlue, "UIManager page " + KeyText(key) + ": OnClose");
    const Ref<Object> object = page->pageGo;
    if (page->window) CallGuarded(*page->window, [page] { page->window->OnClose(); });
    if (!object) return;
    object->SetActive(false);
    if (page->window) UncoverPages(*page->window);
    if (destroy && object) object->DestroyNow();
}

// ---- Layers

Object& UIManager::GetTargetWindowRoot(UIWindowType layer) {
    const int number = static_cast<int>(layer);
    const std::string name = std::to_string(number);
    Object& root = GetObject();
    int place = 0;
    for (std::size_t i = 0; i < root.ChildCount(); ++i) {
        if (root.Child(i).name == name) return root.Child(i);
        if (std::stoi(root.Child(i).name) < number) ++place;
    }
    Object& made = root.AddChild(name);
    made.SetLayer(root.Layer());
    made.Add<RectTransform>().Fill();
    made.SetSiblingIndex(place);
    return made;
}

Object* UIManager::FindPageAround(Object& element) {
    for (Object* page = &element; page->Parent(); page = page->Parent()) {
        if (instance && page->Parent()->Parent() == &instance->GetObject()) return page;
    }
    return nullptr;
}

void UIManager::NormalizeUI(Object& page) {
    page.SetLocalScale({1.0f, 1.0f});
    if (page.Rect()) page.Rect()->Fill();
}
