#include "core/EventCenter.h"

#include <map>
#include <stdexcept>

namespace {

struct Event {
    const std::type_info* type;
    std::string signature;
    std::shared_ptr<void> listeners;
};

std::map<std::string, Event, std::less<>>& Events() {
    static auto* events = new std::map<std::string, Event, std::less<>>;
    return *events;
}

}  // namespace

std::shared_ptr<void>& EventCenter::ToAdd(std::string_view key, const std::type_info& type,
                                          const std::string& name) {
    const auto [found, isNew] = Events().try_emplace(std::string(key), Event{&type, name, nullptr});
    Event& event = found->second;
    if (*event.type != type) {
        throw std::logic_error("尝试为事件" + std::string(key) +
                               "添加不同类型的委托，当前事件所对应的委托是" + event.signature +
                               "，要添加的委托类型为" + name);
    }
    return event.listeners;
}

void* EventCenter::ToRemove(std::string_view key, const std::type_info& type, const std::string& name) {
    const auto found = Events().find(key);
    if (found == Events().end()) throw std::logic_error("移除监听错误：没有事件码" + std::string(key));
    const Event& event = found->second;
    if (*event.type != type) {
        throw std::logic_error("移除监听错误：尝试为事件" + std::string(key) +
                               "移除不同类型的委托，当前委托类型为" + event.signature +
                               "，要移除的委托类型为" + name);
    }
    return event.listeners.get();
}

std::shared_ptr<void> EventCenter::ToCall(std::string_view key, const std::type_info& type) {
    const auto found = Events().find(key);
    if (found == Events().end()) return nullptr;
    if (*found->second.type != type) {
        throw std::logic_error("广播事件错误：事件" + std::string(key) + "对应委托具有不同的类型");
    }
    return found->second.listeners;
}

void EventCenter::Forget(std::string_view key) {
    Events().erase(Events().find(key));
}
