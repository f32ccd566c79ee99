#include "menu/handbook/HandBookEntries.h"

#include "core/Tools.h"
#include "data/PathDefine.h"
#include "data/tables/UnitSheets.h"
#include "engine/puppet/Puppet.h"

namespace {

std::string SkinOfTier(int tier) {
    return "lv" + std::to_string(tier + 1);
}

}  // namespace

void HandBookEntries::ShowUnit(const UnitSheet& row, Puppet& figure) {
    figure.SetFigure(PathDefine::GetUnitSpinePath(row.id));
    figure.SetSkin(row.spineSkin);
    figure.Play("await");
}

void HandBookEntries::ShowTrap(const TrapSheet& row, Puppet& figure, int grade) {
    Tools::UpdateTrapSpine(row, figure);
    int tier = grade;
    while (tier > 0 && !figure.HasSkin(SkinOfTier(tier)) && !figure.HasSkin(SkinOfTier(tier) + "_1"))
        --tier;
    Tools::SetTrapSkin(row, figure, tier);
}

std::vector<std::string> HandBookEntries::LooksOf(const Puppet& figure) {
    constexpr int tiers = 5;
    std::vector<std::string> looks;
    for (int tier = 0; tier < tiers; ++tier) {
        for (const char* layer : {"", "_1", "_2"}) {
            if (figure.HasSkin(SkinOfTier(tier) + layer)) looks.push_back(SkinOfTier(tier) + layer);
        }
    }
    return looks;
}
