#include "meta/heroes/roster/NewRoleView.h"

#include "core/Tools.h"
#include "data/tables/HeroSheets.h"
#include "engine/puppet/Puppet.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "meta/heroes/roster/Heroes.h"

void NewRoleView::OnCreate() {
    BaseWindow::OnCreate();
    btn_great->onClick.Listen(*this, &NewRoleView::OnGreatClick);
}

void NewRoleView::SetRole(RoleType role) {
    waiting.push_back(role);
    ShowFirst();
}

void NewRoleView::ShowFirst() {
    const GameRole& row = Heroes::RowOf(waiting.front());
    Tools::UpdateRoleSpine(row.id, *roleSpine);
    txt_role_name->SetText(Tools::GetLanguageText(row, "name"));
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
