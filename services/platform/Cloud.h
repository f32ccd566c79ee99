#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Describe.h"

struct CloudUser {
    std::string userId;
    std::string displayName;
};

/// Signs users in and out of the cloud.
class Identity {
public:
    virtual ~Identity() = default;

    /// Answers whether this device can use the cloud at all.
    virtual void Start(std::function<void(bool)> answer) = 0;
    /// Gives the user who was still signed in when the game last ended.
    virtual std::optional<CloudUser> FindKeptUser() const = 0;
    virtual void SignIn(const std::string& idToken, std::function<void(std::optional<CloudUser>)> answer) = 0;
    virtual void SignOut() = 0;
};

/// A user's document in the cloud.
struct UserInfo {
    std::optional<std::string> idToken;  // always empty; the stored documents have this field
    std::string userId;
    std::string userName;
    std::optional<std::string> userData;  // the save; empty until the first upload
    std::string openId;

    FIELDS(UserInfo, idToken, userId, userName, userData, openId);
};

struct DocumentAnswer {
    bool isReached = false;
    std::optional<UserInfo> document{};
};

/// Keeps one document for each user; `path` is "collection/id".
class DocumentStore {
public:
    virtual ~DocumentStore() = default;

    virtual void Read(const std::string& path, std::function<void(DocumentAnswer)> answer) = 0;
    /// Writes all fields of the record, and creates the document when there is none.
    virtual void Merge(const std::string& path, const UserInfo& record, std::function<void(bool)> answer) = 0;
    /// Changes one field; fails when there is no document.
    virtual void Update(const std::string& path, std::string_view field, const std::string& value,
                        std::function<void(bool)> answer) = 0;
};
