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
        if (!funcRecordDict.Has(row.id)) funcRecordDict[row.id] = Tools::IsUnlockFunction(row.id);
    }
}

void FunctionUnlock::Reset() {
    funcRecordDict = {};
    unlockCached.clear();
    Initialization();
}

void FunctionUnlock::DetectUnLockPart() {
    constexpr int talents = 204;  // a page of their own announces them
    constexpr int idleRewards = 214;
    Initialization();
    unlockCached.clear();
    for (const Function& row : DataManager::Instance().GetRowDataList<Function>()) {
        if (row.id == talents || funcRecordDict[row.id] || !Tools::IsUnlockFunction(row.id)) continue;
        funcRecordDict[row.id] = true;
        if (row.id == idleRewards) AFKCalcBonus::Launch();
        if (row.tipsUnlock > 0) unlockCached.push_back(row.id);
    }
    if (!DetectNewFunctionUnlock() || !Notices::areShown) return;
    GUIManager::Instance().ShowUI<FunctionUnlockPopup>(
        [found = unlockCached](FunctionUnlockPopup& page) { page.PushFuncList(found); });
}

std::string_view FunctionUnlock::IconOf(int functionId) {
    constexpr std::pair<int, std::string_view> icons[] = {
        {203, "interface/icons/cart"},       {204, "interface/icons/talents"},
        {206, "interface/icons/gift"},       {210, "treasure/reward/daily_score"},
        {211, "treasure/reward/pass_exp"},   {213, "treasure/puppet/piggy_1"},
        {214, "interface/icons/clock"},      {215, "interface/icons/month"},
        {216, "interface/icons/mine"},       {217, "interface/icons/upgrade"},
        {218, "interface/icons/mine"},       {219, "interface/icons/crown"},
        {222, "interface/icons/endless"},    {223, "interface/icons/dice"},
        {224, "treasure/reward/week_score"}, {225, "interface/icons/helmet"}};
    for (const auto& [id, icon] : icons) {
        if (id == functionId) return icon;
    }
    return "interface/icons/world";
}
