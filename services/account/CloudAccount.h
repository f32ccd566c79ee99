#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/base/Singleton.h"
#include "services/platform/Cloud.h"

/// The user who is signed in to the cloud, and that user's document. Every function answers exactly once.
class CloudAccount final : public Singleton<CloudAccount> {
public:
    using Done = std::function<void(bool)>;

    /// Finds out whether the cloud can be used here, and who is still signed in.
    void Start();
    /// Signs in and creates the user's document. When that fails, the first upload creates it.
    void googleAuthWithIdToken(Done authState, const std::string& idToken);
    void signOut();

    /// Answers with the save: an empty text when there is none, nullopt when the cloud could not be asked.
    void getUserData(std::function<void(std::optional<std::string>)> answer);
    void setUserData(const std::string& data, Done done);
    void setUserOpenId(const std::string& openId);

    std::optional<CloudUser> currentUser;

private:
    void init();
    /// Fills the document with the user's data; does nothing when it already holds a save.
    void setUserInfo(Done done);
    void Read(std::function<void(DocumentAnswer)> answer);
    void UpdateField(std::string_view field, const std::string& value, Done done);
    std::string DocumentPath() const;

    bool isAvailable = false;
    bool hasDocument = false;  // as far as this run of the game knows
};
