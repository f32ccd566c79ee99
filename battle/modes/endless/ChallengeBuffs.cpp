#include "battle/modes/endless/ChallengeBuffs.h"

#include <algorithm>

#include "battle/modes/endless/ChallengeRun.h"
#include "core/Tools.h"
#include "data/formulas/ModeBuff.h"
#include "data/formulas/RandomUtility.h"
#include "data/tables/ChallengeSheets.h"
#include "data/tables/DataManager.h"
#include "engine/base/Numbers.h"
#include "meta/events/achievements/AchievementSystem.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"

bool ChallengeBuffs::MatchLevel() {
    if (expProgress < expMax) return false;
    expProgress -= expMax;
    expMax += static_cast<float>(RoundHalfEven(static_cast<float>(challengeLevel) * 4.8f + 3.5f));
    ++challengeLevel;
    return true;
}

float ChallengeBuffs::ExpShare() const {
    return std::min(expProgress / expMax, 1.0f);
}

void ChallengeBuffs::Draw() {
    constexpr std::size_t Offered = 3;
    const auto weightOf = [this](const ChallengeBuff& row) {
        return std::ranges::count(getBuffs, &row) > 0 ? 0 : row.weight;
    };
    refreshCount = 1;
    getBuffs.clear();
    while (getBuffs.size() < Offered) {
        const ChallengeBuff* buff =
            RandomUtility::ByWeight(DataManager::Instance().GetRowDataList<ChallengeBuff>(), weightOf);
        if (!buff) break;
        getBuffs.push_back(buff);
    }
    if (getBuffs.empty()) picks = challengeLevel - 1;  // without an offer nothing is owed
}

bool ChallengeBuffs::Redraw() {
    if (refreshCount < 1 || !IsOwed()) return false;
    Draw();
    refreshCount = 0;
    SocialManager::Instance().LogEvent("Challenge_Buff", "Refresh");
    return true;
}

void ChallengeBuffs::Pick(std::size_t index) {
    if (!IsOwed() || index >= getBuffs.size()) return;
    const ChallengeBuff& buff = *getBuffs[index];
    ++picks;
    AddBuff(buff);
    if (IsOwed()) Draw();

    DTLogEvent::Logendless_challenge_ing(DTLogEvent::endless_challenge_ing::buff_Select,
                                         {std::to_string(buff.id)});
    ChallengeRun::Report("VD_BUFFID" + std::to_string(buff.id) + "__times");
    AchievementSystem::InnerFightActionLogicStruct action;
    action.innerFightActionType = AchievementSystem::InnerFightActionType::challengeBuffSelect;
    action.buffId = buff.id;
    AchievementSystem::CheckAchievements(LogicType::innerFightAction, action);
}

void ChallengeBuffs::AddBuff(const ChallengeBuff& buff) {
    ModeBuff::AddBuff(buff);
    for (EffectBuff& effect : effectBuffs) {
        if (effect.first->func != buff.func) continue;
        effect.value += buff.arg1;
        effect.quality = std::max(effect.quality, buff.quality);
        return;
    }
    effectBuffs.push_back({&buff, buff.arg1, buff.quality});
}

std::string ChallengeBuffs::MatchDesc(const ChallengeBuff& buff, float value) {
    enum DescType { Percent = 1, Number = 2 };
    constexpr std::string_view Blank = "[arg1]";
    std::string text = Tools::GetLanguageText(buff, "desc");
    const std::size_t place = text.find(Blank);
    if (place == std::string::npos || (buff.descType != Percent && buff.descType != Number)) return text;
    const float percent = static_cast<float>(RoundHalfEven(value * 10000.0f)) / 100.0f;
    return text.replace(place, Blank.size(),
                        buff.descType == Percent ? NumberText(percent) + "%" : NumberText(value));
}
