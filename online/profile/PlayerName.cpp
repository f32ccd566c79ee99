#include "online/profile/PlayerName.h"

#include <algorithm>

#include "core/EventCenter.h"
#include "data/rewards/Deal.h"
#include "data/save/PlayerData.h"
#include "engine/draw/TextMarkup.h"
#include "online/ranking/RankingSystem.h"
#include "ui/UIEvent.h"

namespace {

std::u32string CharactersOf(std::string_view text) {
    std::u32string characters;
    while (!text.empty()) {
        const FirstCharacter first = ReadCharacter(text);
        characters += first.character;
        text.remove_prefix(first.bytes);
    }
    return characters;
}

bool IsWhiteSpace(char32_t character) {
    constexpr std::u32string_view Others = U"\x85\xA0\u1680\u2028\u2029\u202F\u205F\u3000";
    return character <= U' ' || (character >= U'\u2000' && character <= U'\u200A') ||
           Others.find(character) != Others.npos;
}

}  // namespace

int PlayerName::LengthOf(std::string_view name) {
    int units = 0;
    for (const char32_t character : CharactersOf(name))
        units += character > 0xFFFF ? 2 : 1;
    return units;
}

bool PlayerName::VerifyFormat(std::string_view name) {
    return !name.empty() && LengthOf(name) <= Longest &&
           std::ranges::none_of(CharactersOf(name), IsWhiteSpace);
}

PlayerName::Outcome PlayerName::Change(const std::string& name) {
    PlayerData& player = PlayerData::Instance();
    const bool isFree = !player.data.firstNameChange;
    if (!isFree && !player.CampareGem(consumeGem)) return Outcome::NoGem;
    if (!VerifyFormat(name)) return Outcome::InvalidName;
    Settle(
        {.charge =
             [&] { return isFree || player.CostGem(consumeGem, DTLogEvent::gem_spend_source::changeName); },
         .mark =
             [&] {
                 player.data.firstNameChange = true;
                 player.data.playerName = name;
                 player.data.rankingData.PushPlayerNameSucceed = false;
             }});
    (void)RankingSystem::PushUpdateUserName();
    EventCenter::Broadcast(UIEvent::PROFILE_CHANGE);
    return Outcome::Changed;
}
