#pragma once

#include <string>
#include <string_view>
#include <vector>

/// An effect and the templates that show it.
struct EffectItem {
    std::string des;  // what it is for
    std::string uniqueName;
    std::vector<std::string> allObjects;  // addresses

    /// The first one for an index outside of the list.
    const std::string& GetObject(int index) const;
};
template <class Visitor>
void Describe(Visitor& visitor, EffectItem& item) {
    visitor("des", item.des);
    visitor("uniqueName", item.uniqueName);
    visitor("allObjects", item.allObjects);
}

/// The effect table: a JSON list of `EffectItem`. Of two with the same name the later one counts.
class EffectContainer {
public:
    static EffectContainer Read(const std::string& address);

    /// None, after an error in the log, when there is no such effect.
    const EffectItem* GetItem(std::string_view name) const;

    std::vector<EffectItem> effects;
};
