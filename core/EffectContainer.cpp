#include "core/EffectContainer.h"

#include <algorithm>

#include "engine/assets/Assets.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"

const std::string& EffectItem::GetObject(int index) const {
    static const std::string none;
    if (allObjects.empty()) return none;
    if (index >= 0 && index < static_cast<int>(allObjects.size()))
        return allObjects[static_cast<std::size_t>(index)];
    LogError("下标异常,检查音效Item个数,已返回默认");
    return allObjects.front();
}

EffectContainer EffectContainer::Read(const std::string& address) {
    EffectContainer container;
    try {
        container.effects = FromJson<std::vector<EffectItem>>(LoadText(address));
    } catch (const std::exception& problem) {
        LogError(address + ": " + problem.what());
    }
    return container;
}

const EffectItem* EffectContainer::GetItem(std::string_view name) const {
    const auto found = std::find_if(effects.rbegin(), effects.rend(),
                                    [name](const EffectItem& item) { return item.uniqueName == name; });
    if (found != effects.rend()) return &*found;
    LogError("未找到对应特效 " + std::string(name));
    return nullptr;
}
