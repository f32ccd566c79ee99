#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/CallBack.h"
#include "engine/base/Singleton.h"

/// What the number on a badge says.
enum class RedDotType {
    Normal,         // there is no number
    RedDotNodeNum,  // the sum of the numbers below it
    RedDotDataNum,  // what the node's `count` returns
};

/// A node in the tree of badges. `logicHander` looks at the game's state and sets `redDotActive`.
struct RedDotTreeNode {
    std::string node;
    std::string parentNode;  // empty when there is none
    std::function<void(RedDotTreeNode&)> logicHander;
    RedDotType redDotType = RedDotType::Normal;
    std::function<int()> count;  // for RedDotDataNum; without it, the number is 1

    bool redDotActive = false;
    int redDotCount = 0;
    CallBack<RedDotType, bool, int> OnRedDotActiveChange;  // called after every refresh
};

/// Makes the usual node: a badge without a number, which shows while `isShown` returns true.
RedDotTreeNode BadgeWhen(std::string key, std::string parent, std::function<bool()> isShown);

/// Decides which buttons and entries have a badge. When something changes on which a badge depends, refresh
/// the badge's key.
class RedDotSystem final : public Singleton<RedDotSystem> {
public:
    using ChangeCallBack = CallBack<RedDotType, bool, int>;

    /// Adds nodes to the tree. When a key is there already, the first node stays.
    void InitlizateRedDotTree(std::vector<RedDotTreeNode> nodes);
    /// Refreshes the node, then each of its ancestors once.
    void UpdateRedDotState(std::string_view key);
    /// Refreshes the node and all nodes below it, the deepest first.
    void UpdateParentToChildNode(std::string_view key);
    /// Refreshes the whole tree, as when a day has begun.
    void UpdateAll();
    /// Refreshes the nodes below this one, and returns the sum of the active ones' numbers.
    int GetChildNodeRedDotCount(std::string_view key);
    void RegisterRedDotChangeEvent(std::string_view key, const ChangeCallBack& callBack);
    void UnRegisterRedDotChangeEvent(std::string_view key, const ChangeCallBack& callBack);
    const RedDotTreeNode* FindNode(std::string_view key) const;

private:
    RedDotTreeNode* Find(std::string_view key);
    /// Returns null when the key isn't in the tree. If it isn't in RedDotDefine.h either, that is an error in
    /// the log.
    RedDotTreeNode* FindChecked(std::string_view key);
    std::vector<RedDotTreeNode*> ChildrenOf(std::string_view key) const;
    void Refresh(RedDotTreeNode& node);

    std::vector<std::unique_ptr<RedDotTreeNode>> nodes;  // in the order of registration
};
