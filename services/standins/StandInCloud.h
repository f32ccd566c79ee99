#pragma once

#include "services/platform/Cloud.h"

/// Knows a single account, which belongs to this device.
class StandInIdentity final : public Identity {
public:
    void Start(std::function<void(bool)> answer) override { answer(true); }
    std::optional<CloudUser> FindKeptUser() const override;
    void SignIn(const std::string& idToken, std::function<void(std::optional<CloudUser>)> answer) override;
    void SignOut() override;
};

/// Keeps that account's document in the file cloud.json beside the save.
class StandInDocuments final : public DocumentStore {
public:
    void Read(const std::string& path, std::function<void(DocumentAnswer)> answer) override;
    void Merge(const std::string& path, const UserInfo& record, std::function<void(bool)> answer) override;
    void Update(const std::string& path, std::string_view field, const std::string& value,
                std::function<void(bool)> answer) override;
};
