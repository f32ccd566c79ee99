/*
 * Turns one ability of a trap's card into a line with name, value and icon. UpdateInfo asks the
 * shorter GetAbilityCharArray, which picks the current and the next level; the longer one fetches
 * a fixed text or the two values, and Compare writes the values out.
 */
#include "ui/cards/CardUpGradeAbilityPage.h"

#include <algorithm>
#include <cmath>

#include "core/Tools.h"
#include "data/formulas/CalcUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/CardSheets.h"
#include "data/tables/DataManager.h"
#include "engine/base/Numbers.h"
#include "ui/pages/NodePath.h"

namespace {

/// Returns the number with one decimal: "12.5". It must not be negative.
std::string WithOneDecimal(float value) {
    // Rounds once, to whole tenths, so that a carry reaches the part before the point: 1.96
    // becomes 20 and then "2.0".
    const long long tenths = std::llround(value * 10.0f);
    return std::to_string(tenths / 10) + "." + std::to_string(std::abs(tenths % 10));
}

}  // namespace

void CardUpGradeAbilityPage::UpdateInfo(const AbilityItem& item, TrapType trapType) {
    NodePath::LinkNode(*this);
    const int id = 4001 + item.abilityId;
    const AbilityIcon* row = DataManager::Instance().GetData<AbilityIcon>(id);
    txt_ab_name->SetText(row ? Tools::GetLanguageText(*row, "name") : "");
    txt_ab_value->SetText(GetAbilityCharArray(item, trapType).text);
    if (const Sprite* picture = FindSprite("icons/ability/" + std::to_string(id))) img_icon->sprite = picture;
}

AbilityText CardUpGradeAbilityPage::GetAbilityCharArray(const AbilityItem& item, TrapType trapType) {
    const PlayerData& player = PlayerData::Instance();
    // A level below 1 counts as 1. At the highest level both levels are the same, so Compare finds
    // no difference and adds no green part.
    const int level = std::max(player.GetTrapLv(trapType), 1);
    return GetAbilityCharArray(item, trapType, level, player.IsCardMaxLv(trapType) ? level : level + 1);
}

AbilityText CardUpGradeAbilityPage::GetAbilityCharArray(const AbilityItem& item, TrapType trapType, int curLv,
                                                        int nextLv) {
    std::string fixed = CalcUtility::GetAbilityFixedCharArray(trapType, item.abilityId);
    if (!fixed.empty()) return {std::move(fixed)};
    const float cur = CalcUtility::GetAbilityValue(trapType, item.abilityId, curLv);
    return Compare(item, cur,
                   item.isUp ? CalcUtility::GetAbilityValue(trapType, item.abilityId, nextLv) : 0.0f);
}

AbilityText CardUpGradeAbilityPage::Compare(const AbilityItem& item, float cur, float next) {
    const bool isWhole = item.abilityId == 10 || item.abilityId == 11;  // these two are prices
    AbilityText shown;
    if (cur > 0.0f) shown.text = isWhole ? std::to_string(RoundHalfEven(cur)) : WithOneDecimal(cur);
    // Decimals are compared as they will be read: 12.51 and 12.54 both show "12.5", so no gain is
    // announced.
    shown.isShowUpper = item.isUp && (isWhole ? cur != next : WithOneDecimal(cur) != WithOneDecimal(next));
    if (!shown.isShowUpper) return shown;
    const float diff = next != 0.0f ? next - cur : 0.0f;
    shown.text += diff > 0.0f ? " <color=green>+" : " <color=green>";
    if (isWhole) {
        shown.text += std::to_string(RoundHalfEven(diff));
    } else {
        // The sign is written apart because WithOneDecimal takes no negative number. From 12.54 to
        // 12.56 the text goes from 12.5 to 12.6, so the gain shows as at least 0.1 and not as 0.0.
        shown.text += (diff > 0.0f ? "" : "-") + WithOneDecimal(std::max(std::abs(diff), 0.1f));
    }
    return shown;
}
