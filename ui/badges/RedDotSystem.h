#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/CallBack.h"
#include "core/Singleton.h"

/// How a badge gets its flag and its number.
enum class RedDotType {
    Normal,         // the handler decides; no number
    RedDotNodeNum,  // counts the active nodes below
    RedDotDataNum,  // asks the node itself
};

/// A badge of the tree. Its handler looks at the game's state and sets `redDotActive`.
struct RedDotTreeNode {
    std::string node;
    std::string parentNode;  // empty: on top
    std::function<void(RedDotTreeNode&)> logicHander;
    RedDotType redDotType = RedDotType::Normal;
    std::function<int()> count;  // for RedDotDataNum; none counts 1

    bool redDotActive = false;
    int redDotCount = 0;
    CallBack<RedDotType, bool, int> OnRedDotActiveChange;  // after every refresh
};

/// The usual node: a badge without a number, shown when `isShown` says so.
RedDotTreeNode BadgeWhen(std::string key, std::string parent, std::function<bool()> isShown);

/// Decides which buttons and entries carry a badge. After changing what a badge depends on, refresh its key.
class RedDotSystem final : public Singleton<RedDotSystem> {
public:
    using ChangeCallBack = CallBack<RedDotType, bool, int>;

    /// The first node of a key stays.
    void InitlizateRedDotTree(std::vector<RedDotTreeNode> nodes);
    /// Refreshes the node, then each of its ancestors once.
    void UpdateRedDotState(std::string_view key);
    /// Refreshes the node and all below it, the deepest first.
    void UpdateParentToChildNode(std::string_view key);
    /// Refreshes the nodes below, and sums up the numbers of the active ones.
    int GetChildNodeRedDotCount(std::string_view key);
    void RegisterRedDotChangeEvent(std::string_view key, const ChangeCallBack& callBack);
    void UnRegisterRedDotChangeEvent(std::string_view key, const ChangeCallBack& callBack);
    const RedDotTreeNode* FindNode(std::string_view key) const;

private:
    RedDotTreeNode* Find(std::string_view key);
    /// A key that is neither in the tree nor defined is an error.
    RedDotTreeNode* FindChecked(std::string_view key);
    std::vector<RedDotTreeNode*> ChildrenOf(std::string_view key) const;
    void Refresh(RedDotTreeNode& node);

    std::vector<std::unique_ptr<RedDotTreeNode>> nodes;  // in the order of registration
};
