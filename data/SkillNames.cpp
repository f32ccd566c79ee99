#include "data/SkillNames.h"

std::string_view SkillNameOf(SkillType skill) {
    constexpr std::string_view ByHero[][4] = {
        {"FrozenBomb", "DelayedBomb", "Plunder", "DecoyBomb"},
        {"Portal", "Compound", "Shield", "Creator"},
        {"BeastTrap", "ArrowBomb", "EagleEye", "ArrowRain"},
        {"OverLoad", "Repair", "StandardProcess", "CircleLightning"},
        {"MagicMedicine", "CurseBaby", "HarvestOfSoul", "DeadlySickle"},
        {"AutoFort", "Chaos", "FindSmallEnemy", "Abduct"},
        {"IntelligenceHamster", "BleedWheel", "HamsterMultiThreading", "HamsterBombard"},
        {"ChristmasSong", "IceFog", "ChristmasGift", "ChristmasSleigh"},
    };
    const int place = static_cast<int>(skill) - static_cast<int>(SkillType::FrozenBomb);
    return place >= 0 && place / 20 < 8 && place % 20 < 4 ? ByHero[place / 20][place % 20] : "";
}
