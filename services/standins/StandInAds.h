#pragma once

#include <set>

#include "services/platform/AdNetwork.h"

/// Shows a short page as an ad, which can be watched or closed early. Every unit has an ad ready at once.
class StandInAds final : public AdNetwork {
public:
    void Start(const std::string& key, std::function<void()> started,
               std::function<void(const AdEvent&)> newListener) override;
    void Load(AdKind kind, const std::string& unit) override;
    bool IsReady(AdKind, const std::string& unit) const override { return ready.contains(unit); }
    void Show(AdKind kind, const std::string& unit) override;

private:
    std::function<void(const AdEvent&)> listener;
    std::set<std::string> ready;
};
