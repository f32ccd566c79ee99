#include "ui/pages/StandInPage.h"

#include "engine/draw/Camera.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/UIManager.h"

namespace {

Object& NameStandIn(Object& page, const std::string& name) {
    page.name = name;
    if (Object* label = page.FindBelow("txt_name")) label->Find<Text>()->SetText(name);
    return page;
}

}  // namespace

void StandInPage::OnCreate() {
    BaseWindow::OnCreate();
    btn_close->onClick.Listen(*this, [this] { Hide(); });
}

Task<Ref<Object>> MakeStandInPage(std::string name, Ref<Object> layer) {
    const Ref<Object> page = co_await InstantiateLater("StandInPage", layer);
    if (page) NameStandIn(*page, name);
    co_return page;
}

void BuildStandInScene(Scene& scene, const std::string& name) {
    scene.Create("Main Camera").Add<Camera>();
    GUIManager::Instance().Init();
    Object& bottom = UIManager::Instance().GetTargetWindowRoot(UIWindowType::Bottom);
    NameStandIn(Instantiate("StandInPage", &bottom), name);
}
