#include "menu/unlocks/FunctionUnlock.h"

#include <utility>

#include "core/Tools.h"
#include "data/tables/DataManager.h"
#include "data/tables/GuideSheets.h"
#include "menu/unlocks/FunctionUnlockPopup.h"
#include "meta/events/idle/AFKCalcBonus.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Notices.h"

void FunctionUnlock::Initialization() {
    for (const Function& row : DataManager::Instance().GetRowDataList<Function>()) {
        const auto feature = static_cast<Feature>(row.id);
        if (!funcRecordDict.Has(feature)) funcRecordDict[feature] = Tools::IsUnlockFunction(feature);
    }
}

void FunctionUnlock::Reset() {
    funcRecordDict = {};
    unlockCached.clear();
    Initialization();
}

void FunctionUnlock::DetectUnLockPart() {
    Initialization();
    unlockCached.clear();
    for (const Function& row : DataManager::Instance().GetRowDataList<Function>()) {
        const auto feature = static_cast<Feature>(row.id);
        if (feature == Feature::Talents) continue;  // a page of their own announces them
        if (funcRecordDict[feature] || !Tools::IsUnlockFunction(feature)) continue;
        funcRecordDict[feature] = true;
        if (feature == Feature::IdleRewards) AFKCalcBonus::Launch();
        if (row.tipsUnlock > 0) unlockCached.push_back(feature);
    }
    if (!DetectNewFunctionUnlock() || !Notices::areShown) return;
    GUIManager::Instance().ShowUI<FunctionUnlockPopup>(
        [found = unlockCached](FunctionUnlockPopup& page) { page.PushFuncList(found); });
}

std::string_view FunctionUnlock::IconOf(Feature feature) {
    constexpr std::pair<Feature, std::string_view> icons[] = {
        {Feature::Shop, "interface/icons/cart"},
        {Feature::Talents, "interface/icons/talents"},
        {Feature::FlashSale, "icons/trait/burn"},
        {Feature::DailyMissions, "treasure/reward/daily_score"},
        {Feature::BattlePass, "treasure/reward/pass_exp"},
        {Feature::PiggyBank, "treasure/puppet/piggy_1"},
        {Feature::IdleRewards, "interface/icons/clock"},
        {Feature::SignIn, "interface/icons/month"},
        {Feature::GoldDungeon, "interface/icons/mine"},
        {Feature::GrowthFund, "interface/icons/upgrade"},
        {Feature::CardDungeon, "interface/icons/mine"},
        {Feature::Blessings, "interface/icons/crown"},
        {Feature::EndlessChallenge, "interface/icons/endless"},
        {Feature::Board, "interface/icons/dice"},
        {Feature::SevenDays, "treasure/reward/week_score"},
        {Feature::Equipment, "interface/icons/helmet"}};
    for (const auto& [known, icon] : icons) {
        if (known == feature) return icon;
    }
    return "interface/icons/world";
}
