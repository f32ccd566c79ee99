#include "services/account/CloudAccount.h"

#include "engine/system/Preferences.h"
#include "services/platform/AnswerOnce.h"
#include "services/platform/Params.h"
#include "services/platform/Platform.h"

void CloudAccount::Start() {
    Platform::Instance().identity->Start([](bool canBeUsed) {
        if (!canBeUsed) return LogWarning("this device can't use the cloud");
        if (!Instance().isAvailable) Instance().init();
    });
}

void CloudAccount::init() {
    const Platform& platform = Platform::Instance();
    isAvailable = true;
    platform.sinks->Set(Sink::CrashReports, "start", {{"uncaughtExceptionsAreFatal", true}});
    currentUser = platform.identity->FindKeptUser();
    if (currentUser) platform.sinks->Set(Sink::CloudAnalytics, "userId", {{"id", currentUser->userId}});
    platform.sinks->Set(Sink::PushMessages, "start", {});
}

void CloudAccount::googleAuthWithIdToken(Done authState, const std::string& idToken) {
    if (!isAvailable) return authState(false);
    const auto signedIn = [authState](std::optional<CloudUser> user) {
        if (!user || user->userId.empty()) {
            LogWarning("the cloud refused the sign-in");
            return authState(false);
        }
        Preferences::SetText(Params::key_user_id, user->userId);
        Instance().currentUser = std::move(user);
        Instance().hasDocument = false;
        Instance().setUserInfo([authState](bool) { authState(true); });
    };
    Platform::Instance().identity->SignIn(
        idToken, AnswerOnce<std::optional<CloudUser>>(signedIn, Patience::WithAService));
}

void CloudAccount::signOut() {
    currentUser.reset();
    Platform::Instance().identity->SignOut();
}

void CloudAccount::setUserInfo(Done done) {
    Read([done](const DocumentAnswer& found) {
        const CloudAccount& account = Instance();
        if (!found.isReached) return done(false);
        UserInfo record = found.document.value_or(UserInfo{});
        if (!record.userData.value_or("").empty()) return done(true);
        record.userId = account.currentUser->userId;
        record.userName = account.currentUser->displayName;
        record.openId = Preferences::GetText(Params::playerPrefs_open_id);
        const auto written = [done](bool isWritten) {
            if (!isWritten) LogWarning("set user info fault");
            Instance().hasDocument = isWritten;
            done(isWritten);
        };
        Platform::Instance().documents->Merge(account.DocumentPath(), record,
                                              AnswerOnce<bool>(written, Patience::WithAService));
    });
}

void CloudAccount::getUserData(std::function<void(std::optional<std::string>)> answer) {
    Read([answer](const DocumentAnswer& found) {
        if (!found.isReached) return answer(std::nullopt);
        answer(found.document ? found.document->userData.value_or("") : "");
    });
}

void CloudAccount::setUserData(const std::string& data, Done done) {
    if (hasDocument) return UpdateField("userData", data, std::move(done));
    setUserInfo([data, done](bool isThere) {
        if (!isThere) return done(false);
        Instance().UpdateField("userData", data, done);
    });
}

void CloudAccount::setUserOpenId(const std::string& openId) {
    UpdateField("openId", openId, [](bool) {});
}

/// When the user has signed out before the answer comes, it counts as no answer.
void CloudAccount::Read(std::function<void(DocumentAnswer)> answer) {
    if (!currentUser) return answer({});
    const auto heard = [answer, path = DocumentPath()](const DocumentAnswer& found) {
        CloudAccount& account = Instance();
        if (!account.currentUser || account.DocumentPath() != path) return answer({});
        if (found.isReached) account.hasDocument = found.document.has_value();
        answer(found);
    };
    Platform::Instance().documents->Read(DocumentPath(),
                                         AnswerOnce<DocumentAnswer>(heard, Patience::WithAService));
}

void CloudAccount::UpdateField(std::string_view field, const std::string& value, Done done) {
    if (!currentUser) return done(false);
    const auto heard = [done](bool isWritten) {
        if (!isWritten) LogWarning("set user data fault");
        Instance().hasDocument = isWritten;
        done(isWritten);
    };
    Platform::Instance().documents->Update(DocumentPath(), field, value,
                                           AnswerOnce<bool>(heard, Patience::WithAService));
}

std::string CloudAccount::DocumentPath() const {
    return std::string(Params::store_collection_userInfo) + "/" + currentUser->userId;
}
