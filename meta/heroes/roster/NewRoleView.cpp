#include "meta/heroes/roster/NewRoleView.h"

#include <utility>

#include "core/Tools.h"
#include "core/state/GameManager.h"
#include "data/tables/HeroSheets.h"
#include "engine/base/Singleton.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "meta/heroes/roster/Heroes.h"
#include "services/store/IAPManager.h"
#include "ui/pages/GUIManager.h"

namespace {

/// Whom the page presents as soon as it has loaded.
struct UnseenHeroes final : Singleton<UnseenHeroes> {
    std::vector<RoleType> heroes;
};

/// A hero who was paid for appears once he is on disk.
Task<> OpenWhenSafe() {
    co_await Until([] { return !IAPManager::Instance().IsDelivering(); });
    NewRoleView::PresentWon();
}

}  // namespace

void NewRoleView::Present(RoleType hero) {
    UnseenHeroes::Instance().heroes.push_back(hero);
    if (!GameManager::Instance().IsInLevel()) static_cast<void>(OpenWhenSafe());
}

void NewRoleView::PresentWon(const CallBack<>& next) {
    if (UnseenHeroes::Instance().heroes.empty()) return next();
    GUIManager::Instance().ShowUI<NewRoleView>([next](NewRoleView& page) { page.CloseTickCallBack += next; });
}

void NewRoleView::OnCreate() {
    BaseWindow::OnCreate();
    btn_great->onClick.Listen(*this, &NewRoleView::OnGreatClick);
}

void NewRoleView::OnShow() {
    for (const RoleType hero : std::exchange(UnseenHeroes::Instance().heroes, {}))
        SetRole(hero);
}

void NewRoleView::SetRole(RoleType role) {
    waiting.push_back(role);
    if (waiting.size() == 1) ShowFirst();
}

void NewRoleView::ShowFirst() {
    const GameRole& row = Heroes::RowOf(waiting.front());
    Tools::UpdateRoleSpine(row.id, *roleSpine);
    txt_role_name->SetText(Tools::GetLanguageText(row, "name"));
    txt_role_lv->SetText(Tools::FormatLevel(1));

    constexpr float FallSeconds = 0.25f, FallHeight = 500.0f;
    curtain->color.a = 0.6f;
    FadeTo(*curtain, 0.0f, 0.3f).Delay(FallSeconds).InRealTime();
    Object& figure = roleSpine->GetObject();
    KillTweensOf(figure);
    figure.SetLocalPosition({0.0f, FallHeight});
    MoveLocalTo(figure, {}, FallSeconds).Ease(Easing::InQuad).InRealTime().OnDone([this] {
        roleSpine->Play("win", PlayMode::Once);
        roleSpine->Queue("await");
        confetti->Play();
    });
}

void NewRoleView::OnGreatClick() {
    if (waiting.size() <= 1) return Hide();
    waiting.erase(waiting.begin());
    ShowFirst();
}

void NewRoleView::OnClose() {
    waiting.clear();
    BaseWindow::OnClose();
}
