#include "services/standins/StandInCloud.h"

#include <fstream>

#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/system/Preferences.h"
#include "services/platform/Platform.h"

namespace {

constexpr auto SignedInKey = "STAND_IN_SIGNED_IN";

std::filesystem::path CloudFile() {
    return Platform::folder / "cloud.json";
}

DocumentAnswer ReadCloudFile() {
    if (Platform::folder.empty()) return {};
    try {
        if (!std::filesystem::exists(CloudFile())) return {true};
        std::ifstream file(CloudFile());
        return {true, FromJson<UserInfo>(std::string(std::istreambuf_iterator<char>(file), {}))};
    } catch (const std::exception&) {
        LogError("cloud.json can't be read");  // without the reason, which would quote the save
        return {};
    }
}

/// Writes the whole file or leaves the old one.
bool WriteCloudFile(const UserInfo& document) {
    if (Platform::folder.empty()) return false;
    const std::filesystem::path draft = CloudFile() += ".new";
    std::ofstream file(draft);
    file << ToJsonText(document);
    file.close();
    std::error_code problem;
    if (file) std::filesystem::rename(draft, CloudFile(), problem);
    return file && !problem;
}

}  // namespace

std::optional<CloudUser> StandInIdentity::FindKeptUser() const {
    if (!Preferences::Has(SignedInKey)) return std::nullopt;
    return CloudUser{"local", "Local account"};
}

void StandInIdentity::SignIn(const std::string&, std::function<void(std::optional<CloudUser>)> answer) {
    Preferences::SetInt(SignedInKey, 1);
    answer(FindKeptUser());
}

void StandInIdentity::SignOut() {
    Preferences::Remove(SignedInKey);
}

void StandInDocuments::Read(const std::string&, std::function<void(DocumentAnswer)> answer) {
    answer(ReadCloudFile());
}

void StandInDocuments::Merge(const std::string&, const UserInfo& record, std::function<void(bool)> answer) {
    answer(WriteCloudFile(record));
}

void StandInDocuments::Update(const std::string&, std::string_view field, const std::string& value,
                              std::function<void(bool)> answer) {
    std::optional<UserInfo> document = ReadCloudFile().document;
    if (document) ReadJson(Json{{std::string(field), value}}, *document);
    answer(document && WriteCloudFile(*document));
}
