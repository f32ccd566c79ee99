#include "online/profile/ProfileLooks.h"

#include <charconv>

#include "core/EventCenter.h"
#include "core/Tools.h"
#include "data/save/PlayerData.h"
#include "data/tables/HeroSheets.h"
#include "data/tables/NeededRow.h"
#include "data/tables/ProfileSheets.h"
#include "ui/UIEvent.h"
#include "ui/badges/RedDotSystem.h"

namespace {

using ProfileLooks::Kind;

std::vector<int>& UnseenLooks(Kind kind) {
    PlayerProfile& profile = PlayerData::Instance().GetProfile();
    return kind == Kind::Avatar ? profile.redDotAvatar : profile.redDotFrame;
}

/// Replaces the row number in "Win the [1002]" by the hero's name. Empty when no hero has that row.
std::string WithHeroName(std::string text) {
    const std::size_t open = text.find('['), close = text.rfind(']');
    if (open == text.npos || close == text.npos || close < open) return "";
    int id = 0;
    std::from_chars(&text[open + 1], &text[close], id);
    const auto* hero = DataManager::Instance().GetData<GameRole>(id);
    return hero ? text.replace(open, close - open + 1, Tools::GetLanguageText(*hero, "name")) : "";
}

}  // namespace

std::vector<int> ProfileLooks::InOrder(Kind kind) {
    const DataManager& tables = DataManager::Instance();
    std::vector<int> ids;
    if (kind == Kind::Avatar) {
        for (const HeadIcon& row : tables.GetRowDataList<HeadIcon>())
            ids.push_back(row.id);
    } else {
        for (const HeadFrame& row : tables.GetRowDataList<HeadFrame>())
            ids.push_back(row.id);
        std::ranges::stable_sort(ids, {}, [](int id) { return NeededRow<HeadFrame>(id).sort; });
    }
    std::ranges::stable_partition(ids, [kind](int id) { return IsOwned(kind, id); });
    return ids;
}

bool ProfileLooks::IsOwned(Kind kind, int id) {
    const PlayerData& player = PlayerData::Instance();
    return kind == Kind::Avatar ? player.HasAvatar(id) : player.HasAvatarFrame(id);
}

int ProfileLooks::InUse(Kind kind) {
    const PlayerProfile& profile = PlayerData::Instance().GetProfile();
    return kind == Kind::Avatar ? profile.avatarId : profile.avatarFrameId;
}

bool ProfileLooks::IsNew(Kind kind, int id) {
    return std::ranges::count(UnseenLooks(kind), id) > 0;
}

std::string ProfileLooks::UnlockText(Kind kind, int id) {
    if (kind == Kind::Frame) return Tools::GetLanguageText(NeededRow<HeadFrame>(id), "unlock");
    return WithHeroName(Tools::GetLanguageText(NeededRow<HeadIcon>(id), "unlock"));
}

void ProfileLooks::MarkSeen(Kind kind, int id) {
    if (std::erase(UnseenLooks(kind), id) == 0) return;
    RedDotSystem::Instance().UpdateRedDotState(kind == Kind::Avatar ? "Menu_ProfileAvatar"
                                                                    : "Menu_ProfileFrame");
    PlayerData::Instance().Save();
}

void ProfileLooks::Use(Kind kind, int id) {
    PlayerData& player = PlayerData::Instance();
    kind == Kind::Avatar ? player.ChangeAvatar(id) : player.ChangeAvatarFrame(id);
    player.Save();
    EventCenter::Broadcast(UIEvent::PROFILE_CHANGE);
}

ProfileLooks::ProcessBarStruct ProfileLooks::GetProcessData(int) {
    return {};
}
