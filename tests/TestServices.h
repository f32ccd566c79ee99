#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "services/platform/Platform.h"

/// Replaces the platform until the test ends, and behaves as the test says. Without instructions an ad is
/// loaded after two frames and watched within a second, the store accepts every payment at once, and the
/// player signs in.
class TestServices {
public:
    struct Ads final : AdNetwork {
        void Start(const std::string&, std::function<void()> started,
                   std::function<void(const AdEvent&)> newListener) override;
        void Load(AdKind kind, const std::string& unit) override;
        bool IsReady(AdKind, const std::string& unit) const override { return ready.contains(unit); }
        void Show(AdKind kind, const std::string& unit) override;
        void Tell(AdEvent::Step step, const std::string& unit = {}, double ecpm = 1.0,
                  AdKind kind = AdKind::Rewarded);

        bool isSilent = false;
        bool throws = false;  // instead of showing one
        std::set<std::string> ready;
        std::vector<std::string> loads, shown;
        std::function<void(const AdEvent&)> listener;
    };
    struct Till final : Store {
        void Start(const std::vector<std::string>& productIds, StoreListener& newListener) override;
        void Buy(const std::string& productId, int orderNumber) override;
        void Confirm(const StoreReceipt& receipt) override;

        bool isSilent = false;  // takes the money, but only reports it at the next start
        bool refuses = false;
        int lastOrder = 0;
        int charged = 0;
        std::vector<StoreReceipt> unconfirmed;
        StoreListener* listener = nullptr;
    };
    struct Plugin final : Bridge {
        void CallStatic(std::string_view method, const std::string& argument) override;

        bool isSilent = false;
        std::string binding = R"({"state":1,"googleId":"bound"})";
        std::vector<std::string> calls;  // "method:argument"
    };
    struct Cloud final : Identity, DocumentStore {
        void Start(std::function<void(bool)> answer) override { answer(true); }
        std::optional<CloudUser> FindKeptUser() const override { return user; }
        void SignIn(const std::string&, std::function<void(std::optional<CloudUser>)> answer) override;
        void SignOut() override { user.reset(); }
        void Read(const std::string&, std::function<void(DocumentAnswer)> answer) override;
        void Merge(const std::string&, const UserInfo& record, std::function<void(bool)> answer) override;
        void Update(const std::string&, std::string_view field, const std::string& value,
                    std::function<void(bool)> answer) override;

        bool isSilent = false;
        bool canBeRead = true;
        std::optional<CloudUser> user;
        std::optional<UserInfo> document;
    };
    struct Events final : EventSinks {
        bool IsListening() const override { return true; }
        void Track(Sink sink, std::string_view event, const EventParameters& parameters) override;
        void Set(Sink, std::string_view, const EventParameters&) override {}
        void AskDeviceId(Sink, std::function<void(std::string)>) override {}
        /// Gives the texts that were sent with the simple event of that name.
        std::vector<std::string> Texts(const std::string& event) const;

        bool throws = false;
        using Heard = std::map<std::string, std::vector<std::map<std::string, std::string>>>;
        Heard named;    // received by the cloud's analytics
        Heard product;  // received by the product analytics
        std::vector<std::string> milestones;
    };
    struct Phone final : Device {
        std::string Name() const override { return "phone"; }
        std::string Region() const override { return "US"; }
        bool IsReachable() const override { return isOnline; }
        bool OpenLink(const std::string& address) override { return (opened = address), true; }

        bool isOnline = true;
        std::string opened;
    };

    TestServices() { Start(); }
    /// Must be called again after the game was restarted.
    void Start();

    Ads ads;
    Till store;
    Plugin plugin;
    Cloud cloud;
    Events events;
    Phone phone;
};
