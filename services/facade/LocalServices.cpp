/*
 * Stands in for a platform's services on a device that has none, and answers every request itself.
 * A rewarded ad is answered after a second of real time; the other requests are answered before
 * the call returns. Payment and product lookup both follow SellsForPlayMoney, so they agree on
 * whether anything can be bought. Callers reach the class only through the pointer that
 * MakePlatformServices returns.
 */
#include <random>

#include "core/delog.h"
#include "engine/system/Window.h"
#include "engine/time/Tasks.h"
#include "services/facade/PlatformServices.h"

namespace {

#ifdef NDEBUG
constexpr bool SellsForPlayMoney = false;
#else
constexpr bool SellsForPlayMoney = true;
#endif

// Visits the value of an event parameter. A bool matches its own overload exactly, so true becomes
// "true" and not "1"; integers and doubles fall to the template.
struct ValueText {
    std::string operator()(const std::string& text) const { return text; }
    std::string operator()(bool flag) const { return flag ? "true" : "false"; }
    std::string operator()(auto number) const { return std::to_string(number); }
};

// `answer` is taken by value so that the coroutine owns it: the caller has returned long before
// the second is over.
Task<> AnswerAfterASecond(std::function<void(bool, std::string)> answer) {
    co_await RealSeconds(1.0f);
    answer(true, {});
}

/// For devices without a store, ads or accounts: an ad is a second of patience, the store of a developer's
/// build takes play money, and a player's build says that nothing is for sale.
class LocalServices final : public PlatformServices {
public:
    void SendEvent(std::string_view name, const std::vector<DICLogEvent>& parameters) override {
        std::string line = "打点信息：" + std::string(name);
        for (const DICLogEvent& parameter : parameters)
            line += " " + parameter.logKey + "=" + std::visit(ValueText{}, parameter.logValue);
        delog::Log(line);
    }

    void ShowRewardedAd(std::string_view, std::function<void(bool, std::string)> answer) override {
        // The result is dropped because nobody waits for the task; the answer comes through the
        // callback alone.
        static_cast<void>(AnswerAfterASecond(std::move(answer)));
    }
    void ShowInterstitialAd(std::function<void(bool, std::string)> answer) override {
        answer(false, "no interstitial ads here");
    }

    void Pay(std::string_view, std::function<void(bool)> answer) override { answer(SellsForPlayMoney); }
    // In a debug build every id is a product with the same title and price, even one that no store
    // lists. Otherwise there is no product, just as Pay then answers false.
    std::optional<PriceData> FindProduct(std::string_view productId) override {
        if (!SellsForPlayMoney) return std::nullopt;
        return PriceData{std::string(productId), "Play money", "$ 0.00"};
    }

    // Each call makes a new id and none is kept here, so a caller that needs a lasting id has to
    // store the first one.
    void RequestOpenId(std::function<void(std::string)> answer) override {
        std::random_device device;  // the game's own chance may be seeded, and two players would be one
        answer("local-" + std::to_string(device()) + "-" + std::to_string(device()));
    }
    // A default ConnectGoogleData has the state -1, so this answers that the sign-in has failed.
    void SignIn(std::function<void(ConnectGoogleData)> answer) override { answer({}); }
    // Empty text means that the cloud holds no save, and WriteCloud answers false to match.
    void ReadCloud(std::function<void(std::string)> answer) override { answer({}); }
    void WriteCloud(std::string, std::function<void(bool)> answer) override { answer(false); }

    void SetShareLink(std::string_view) override {}
    void Open(Page) override {}
    bool OpenLink(const std::string& address) override { return Window::OpenLink(address); }
};

}  // namespace

std::unique_ptr<PlatformServices> MakePlatformServices() {
    return std::make_unique<LocalServices>();
}
