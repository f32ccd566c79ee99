#pragma once

#include <functional>
#include <optional>
#include <string>

#include "core/Singleton.h"
#include "services/platform/Cloud.h"

/// The signed-in user of the cloud, and that user's document. Every question is answered once.
class CloudAccount final : public Singleton<CloudAccount> {
public:
    using Done = std::function<void(bool)>;

    /// Looks whether the cloud can be used here, and who is still signed in.
    void Start();
    /// Signs in and sets the document up; a set-up that fails is made good by the first upload.
    void googleAuthWithIdToken(Done authState, const std::string& idToken);
    void signOut();

    /// The save: empty when there really is none, nothing when the cloud could not be asked.
    void getUserData(std::function<void(std::optional<std::string>)> answer);
    void setUserData(const std::string& data, Done done);
    void setUserOpenId(const std::string& openId);

    std::optional<CloudUser> currentUser;

private:
    void init();
    /// Leaves a document that holds a save alone.
    void setUserInfo(Done done);
    void Read(std::function<void(DocumentAnswer)> answer);
    void UpdateField(std::string_view field, const std::string& value, Done done);
    std::string DocumentPath() const;

    bool isAvailable = false;
    bool hasDocument = false;  // as far as this run has seen
};
