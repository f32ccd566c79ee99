// How pages show chests, traps and heroes.

#include "core/Tools.h"
#include "data/tables/DataManager.h"
#include "data/tables/HeroSheets.h"
#include "data/tables/ShopSheets.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Log.h"
#include "engine/puppet/Puppet.h"
#include "ui/pages/GUIManager.h"

void Tools::UpdateChestSpine(const ShopSheet& row, Puppet& figure) {
    const std::string skin = row.itemPath.empty() ? "Woodenchest" : row.itemPath;
    if (figure.Figure() == "Chest" && figure.Skin() == skin) return;
    SetChestSkin(skin, figure);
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
    SetTrapSkinEnsure(row, figure);
}

void Tools::SetTrapSkin(const TrapSheet& row, Puppet& figure, int tier) {
    const bool isSecondSpin = tier == 2 && DataManager::Instance().GetTrapTypeBySheet(row) == TrapType::Spin;
    const std::string skin = "lv" + std::to_string(tier + 1);
    const bool isSet = (isSecondSpin && figure.SetSkin(skin + "_2")) || figure.SetSkin(skin) ||
                       figure.SetSkin(skin + "_1") || figure.SetSkin(skin + "_1_1");
    if (!isSet) LogError("[" + row.trapName_en + "] has no skin " + skin);
    SetTrapSkinEnsure(row, figure);
}

void Tools::SetTrapSkinEnsure(const TrapSheet& row, Puppet& figure) {
    const bool isBarricade = DataManager::Instance().GetTrapTypeBySheet(row) == TrapType::Barricade;
    const PuppetClip* idle = figure.FindClip(isBarricade ? "100" : "await");
    if (!idle) LogError("[" + row.trapName_en + "] has no idle animation");
    if (figure.Clip() != idle) figure.Play(idle);
}

void Tools::UpdateRoleSpine(int roleRow, Puppet& figure) {
    const GameRole* role = DataManager::Instance().GetData<GameRole>(roleRow);
    const bool isLoaded = role && figure.SetFigure(role->path);
    figure.GetObject().SetActive(isLoaded);
    if (!isLoaded) {
        LogWarning("spine 文件路径错误");
        return GUIManager::Instance().ShowTipView("role asset load failed");
    }
    figure.SetSkin("100");
    figure.Play("await");
}

void Tools::SetChestSkin(std::string_view skin, Puppet& figure) {
    figure.SetFigure("Chest");
    if (figure.SetSkin(skin)) return;
    LogError("not find spine skin " + std::string(skin));
    figure.SetSkin("Goldenchest");
}
