// Chests, traps and heroes as pages show them.

#include "core/Tools.h"
#include "data/tables/DataManager.h"
#include "data/tables/HeroSheets.h"
#include "data/tables/ShopSheets.h"
#include "data/tables/TrapSheets.h"
#include "engine/puppet/Puppet.h"

void Tools::UpdateChestSpine(const ShopSheet& row, Puppet& figure) {
    const std::string skin = row.itemPath.empty() ? "Woodenchest" : row.itemPath;
    if (figure.Figure() == "Chest" && figure.Skin() == skin) return;
    figure.SetFigure("Chest");
    figure.SetSkin(skin);
    figure.Play("await_pass");
}

void Tools::SetChestState(ShowRewardItemState state, Puppet& figure) {
    switch (state) {
        case ShowRewardItemState::None:
        case ShowRewardItemState::Lock:
            return figure.Play("await_pass");
        case ShowRewardItemState::Done:
            return figure.Play("await5");
        case ShowRewardItemState::Claim:
            return figure.Play("await1");
    }
}

void Tools::UpdateTrapSpine(const TrapSheet& row, Puppet& figure) {
    figure.SetFigure(NameOf(DataManager::Instance().GetTrapTypeBySheet(row)));
    figure.Play("await");
}

void Tools::SetTrapSkin(const TrapSheet& row, Puppet& figure, int tier) {
    const bool isSecondSpin = tier == 2 && DataManager::Instance().GetTrapTypeBySheet(row) == TrapType::Spin;
    const std::string skin = "lv" + std::to_string(tier + 1);
    const std::string first = isSecondSpin ? skin + "_2" : skin;
    figure.SetSkin(figure.HasSkin(first) ? first : skin + "_1");
    figure.Play("await");
}

void Tools::UpdateRoleSpine(int roleRow, Puppet& figure) {
    const GameRole* role = DataManager::Instance().GetData<GameRole>(roleRow);
    if (role && figure.SetFigure(role->path)) figure.Play("await");
}
