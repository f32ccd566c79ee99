/*
 * Registers the calendar's badge, lit on a new day or as long as the feature hasn't been read.
 */
#include "meta/events/signin/RedDot_MenuSignIn_Root.h"

#include "data/save/PlayerData.h"
#include "meta/events/signin/SignInCalendar.h"
#include "ui/badges/RedDotSystem.h"

void RedDot_MenuSignIn_Root::Init() {
    RedDotSystem::Instance().InitlizateRedDotTree({BadgeWhen("Menu_SignIn_Root", "", [] {
        return SignInCalendar::IsNewDay() || !PlayerData::Instance().IsReadFunc(Feature::SignIn);
    })});
}
