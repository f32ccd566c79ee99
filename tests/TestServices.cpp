#include "tests/TestServices.h"

#include "engine/time/Tasks.h"
#include "services/facade/SDKListener.h"
#include "services/facade/SDKManager.h"
#include "services/store/IAPLogDataMgr.h"
#include "services/store/IAPManager.h"

namespace {

template <class Port>
std::shared_ptr<Port> Lent(Port& port) {
    return {std::shared_ptr<void>(), &port};
}

Task<> WatchWithinASecond(TestServices::Ads& ads, AdKind kind, std::string unit) {
    co_await RealSeconds(0.9f);
    ads.Tell(AdEvent::Step::RewardReceived, unit, 1.0, kind);
    ads.Tell(AdEvent::Step::Hidden, unit, 1.0, kind);
}

}  // namespace

void TestServices::Start() {
    Platform& platform = Platform::Instance();
    platform.ads = Lent(ads);
    platform.store = Lent(store);
    platform.bridge = Lent(plugin);
    platform.identity = Lent(cloud);
    platform.documents = Lent(cloud);
    platform.sinks = Lent(events);
    platform.device = Lent(phone);
    SDKManager::Instance().initSDK();
    IAPLogDataMgr::Instance().IAPInit = true;
    IAPManager::Instance().SetGameReady(true);
}

void TestServices::Ads::Start(const std::string&, std::function<void()> started,
                              std::function<void(const AdEvent&)> newListener) {
    listener = std::move(newListener);
    ready.clear();
    started();
}

void TestServices::Ads::Load(AdKind kind, const std::string& unit) {
    loads.push_back(unit);
    if (!isSilent) Tell(AdEvent::Step::Loaded, unit, 1.0, kind);
}

void TestServices::Ads::Show(AdKind kind, const std::string& unit) {
    if (throws) throw std::runtime_error("there are no ads");
    shown.push_back(unit);
    ready.erase(unit);
    if (!isSilent) static_cast<void>(WatchWithinASecond(*this, kind, unit));
}

void TestServices::Ads::Tell(AdEvent::Step step, const std::string& unit, double ecpm, AdKind kind) {
    if (step == AdEvent::Step::Loaded) ready.insert(unit);
    listener({kind, step, {.AdUnitIdentifier = unit, .Revenue = ecpm / 1000.0}});
}

void TestServices::Till::Start(const std::vector<std::string>& productIds, StoreListener& newListener) {
    listener = &newListener;
    std::vector<StoreProduct> products;
    for (const std::string& id : productIds)
        products.push_back({id, id, "", "$0.99", 0.99, "USD"});
    listener->OnInitialized(products);
    for (const StoreReceipt& receipt : std::vector(unconfirmed))
        listener->ProcessPurchase(receipt);
}

void TestServices::Till::Buy(const std::string& productId, int orderNumber) {
    lastOrder = orderNumber;
    if (refuses) return listener->OnPurchaseFailed(orderNumber);
    const StoreReceipt receipt{"order" + std::to_string(++charged), productId, orderNumber, 0.99};
    unconfirmed.push_back(receipt);
    if (!isSilent) listener->ProcessPurchase(receipt);
}

void TestServices::Till::Confirm(const StoreReceipt& receipt) {
    std::erase_if(unconfirmed, [&](const StoreReceipt& kept) { return kept.orderId == receipt.orderId; });
}

void TestServices::Plugin::CallStatic(std::string_view method, const std::string& argument) {
    calls.push_back(std::string(method) + ":" + argument);
    if (isSilent) return;
    if (method == "getOpenId") SDKListener::Receive("SetMessage", argument.empty() ? "device" : binding);
    if (method == "loginWithGoogle") SDKListener::Receive("loginSuccessCallback", "token");
    if (method == "googleLogout") SDKListener::Receive("GoogleLogout", "YES");
    if (method == "GetUserNameWithGoogle") SDKListener::Receive("SetUserNameWithGoogle", "Ada");
}

void TestServices::Cloud::SignIn(const std::string&, std::function<void(std::optional<CloudUser>)> answer) {
    if (!isSilent) answer(user = CloudUser{"ada", "Ada"});
}

void TestServices::Cloud::Read(const std::string&, std::function<void(DocumentAnswer)> answer) {
    if (!isSilent) answer(canBeRead ? DocumentAnswer{true, document} : DocumentAnswer{});
}

void TestServices::Cloud::Merge(const std::string&, const UserInfo& record,
                                std::function<void(bool)> answer) {
    document = record;
    answer(true);
}

void TestServices::Cloud::Update(const std::string&, std::string_view field, const std::string& value,
                                 std::function<void(bool)> answer) {
    if (isSilent) return;
    if (document && field == "userData") document->userData = value;
    if (document && field == "openId") document->openId = value;
    answer(document.has_value());
}

void TestServices::Events::Track(Sink sink, std::string_view event, const EventParameters& parameters) {
    if (throws) throw std::runtime_error("analytics are down");
    if (sink == Sink::Attribution)
        milestones.push_back(std::get<std::vector<EventParameters>>(parameters[0].logValue)[0][0].logKey);
    if (sink != Sink::CloudAnalytics && sink != Sink::ProductAnalytics) return;
    auto& heard = (sink == Sink::CloudAnalytics ? named : product)[std::string(event)].emplace_back();
    for (const DICLogEvent& parameter : parameters)
        heard[parameter.logKey] = parameter.Text();
}

std::vector<std::string> TestServices::Events::Texts(const std::string& event) const {
    std::vector<std::string> texts;
    if (!named.contains(event)) return texts;
    for (const auto& heard : named.at(event))
        texts.push_back(heard.at(event));
    return texts;
}
