#pragma once

#include <string>
#include <vector>

#include "data/GameTypes.h"
#include "engine/base/Ref.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/puppet/Puppet.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/Widget.h"
#include "ui/pages/BaseWindow.h"

/// Presents heroes who have just joined the player, one after the other.
class NewRoleView final : public BaseWindow {
public:
    /// Opens the page, or presents the hero after those whom it presents already. None is lost while it
    /// loads. Who was won in a battle waits for `PresentWon`.
    static void Present(RoleType hero);
    /// Presents who is still waiting, and then calls `next`; at once when nobody is.
    static void PresentWon(const CallBack<>& next = {});

    void OnCreate() override;
    void OnShow() override;
    void OnClose() override;
    void ShowExample(std::string_view) override { SetRole(RoleType::BombHamster); }

private:
    void SetRole(RoleType role);
    void ShowFirst();
    void OnGreatClick();

    std::vector<RoleType> waiting;  // the first of them is shown
    Ref<Puppet> roleSpine;
    Ref<Text> txt_role_name, txt_role_lv;
    Ref<ParticleSystem> confetti;
    Ref<Button> btn_great;
    Ref<Widget> curtain;  // a curtain of light

    FIELDS(NewRoleView, curtain, roleSpine, txt_role_name, txt_role_lv, confetti, btn_great);
};
REGISTER_COMPONENT(NewRoleView);
