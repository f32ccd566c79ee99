#include "services/account/CloudCopy.h"

#include "data/save/PlayerData.h"
#include "engine/system/Preferences.h"
#include "services/account/CloudAccount.h"
#include "services/facade/SDKManager.h"

namespace {

constexpr auto ReplacedKey = "PLAYER_DATA_REPLACED";
constexpr auto IsOursKey = "CLOUD_COPY_IS_OURS";

void WriteCopy(const std::function<void(bool)>& done) {
    CloudAccount::Instance().setUserData(PlayerData::Instance().ToText(), [done](bool isWritten) {
        if (isWritten) Preferences::SetInt(IsOursKey, 1);
        done(isWritten);
    });
}

}  // namespace

void CloudCopy::Read(std::function<void(std::optional<std::string>)> answer) {
    SDKManager::Instance().isLogin([answer](bool isSignedIn) {
        if (!isSignedIn) return answer(std::nullopt);
        CloudAccount::Instance().getUserData(answer);
    });
}

void CloudCopy::Upload(std::function<void(bool)> done) {
    SDKManager::Instance().isLogin([done](bool isSignedIn) {
        if (!isSignedIn) return done(false);
        WriteCopy(done);
    });
}

void CloudCopy::UploadIfOurs() {
    if (CloudAccount::Instance().currentUser && Preferences::Has(IsOursKey)) return WriteCopy([](bool) {});
    Read([](const std::optional<std::string>& copy) {
        if (copy && copy->empty()) WriteCopy([](bool) {});
    });
}

bool CloudCopy::Adopt(const std::string& copy) {
    PlayerData& player = PlayerData::Instance();
    std::string replaced = player.ToText();
    if (!player.Adopt(copy)) return false;
    Preferences::SetText(ReplacedKey, std::move(replaced));
    Preferences::SetInt(IsOursKey, 1);
    player.SaveNow();
    return true;
}

void CloudCopy::ForgetReplaced() {
    Preferences::Remove(ReplacedKey);
}

void CloudCopy::Distrust() {
    Preferences::Remove(IsOursKey);
}
