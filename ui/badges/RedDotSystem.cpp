#include "ui/badges/RedDotSystem.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Recycled.h"
#include "ui/badges/RedDotDefine.h"

void RedDotSystem::InitlizateRedDotTree(std::vector<RedDotTreeNode> added) {
    for (RedDotTreeNode& node : added) {
        if (!Find(node.node)) nodes.push_back(std::make_unique<RedDotTreeNode>(std::move(node)));
    }
}

const RedDotTreeNode* RedDotSystem::FindNode(std::string_view key) const {
    for (const auto& node : nodes) {
        if (node->node == key) return node.get();
    }
    return nullptr;
}

RedDotTreeNode* RedDotSystem::Find(std::string_view key) {
    return const_cast<RedDotTreeNode*>(FindNode(key));
}

std::vector<RedDotTreeNode*> RedDotSystem::ChildrenOf(std::string_view key) const {
    std::vector<RedDotTreeNode*> children;
    for (const auto& node : nodes) {
        if (node->parentNode == key) children.push_back(node.get());
    }
    return children;
}

void RedDotSystem::Refresh(RedDotTreeNode& node) {
    if (node.redDotType == RedDotType::RedDotNodeNum) {
        node.redDotCount = GetChildNodeRedDotCount(node.node);
        node.redDotActive = node.redDotCount > 0;
    } else {
        node.redDotCount = node.count ? node.count() : 1;
    }
    try {
        if (node.logicHander) node.logicHander(node);
    } catch (const std::exception& problem) {
        LogError("红点刷新异常:" + node.node + " " + problem.what());
    }
    if (node.redDotType == RedDotType::RedDotDataNum) node.redDotActive = node.redDotCount > 0;
    node.OnRedDotActiveChange(node.redDotType, node.redDotActive, node.redDotCount);
}

void RedDotSystem::UpdateRedDotState(std::string_view key) {
    for (RedDotTreeNode* node = FindChecked(key); node; node = Find(node->parentNode))
        Refresh(*node);
}

void RedDotSystem::UpdateParentToChildNode(std::string_view key) {
    constexpr std::size_t mostLevels = 12;
    RedDotTreeNode* top = FindChecked(key);
    if (!top) return;
    RecycledVector<RecycledVector<RedDotTreeNode*>> levels = {{top}};
    while (!levels.back().empty() && levels.size() < mostLevels) {
        RecycledVector<RedDotTreeNode*> next;
        for (const auto& node : nodes) {
            if (std::ranges::count(levels.back(), node->parentNode, &RedDotTreeNode::node) > 0)
                next.push_back(node.get());
        }
        levels.push_back(std::move(next));
    }
    for (; !levels.empty(); levels.pop_back()) {
        for (RedDotTreeNode* node : levels.back())
            Refresh(*node);
    }
}

void RedDotSystem::UpdateAll() {
    for (const auto& node : nodes) {
        if (!Find(node->parentNode)) UpdateParentToChildNode(node->node);
    }
}

int RedDotSystem::GetChildNodeRedDotCount(std::string_view key) {
    int count = 0;
    for (RedDotTreeNode* child : ChildrenOf(key)) {
        Refresh(*child);
        if (!child->redDotActive) continue;
        count += child->redDotCount;
        if (child->redDotType != RedDotType::RedDotDataNum) count += GetChildNodeRedDotCount(child->node);
    }
    return count;
}

void RedDotSystem::RegisterRedDotChangeEvent(std::string_view key, const ChangeCallBack& callBack) {
    if (RedDotTreeNode* node = FindChecked(key)) node->OnRedDotActiveChange += callBack;
}

void RedDotSystem::UnRegisterRedDotChangeEvent(std::string_view key, const ChangeCallBack& callBack) {
    if (RedDotTreeNode* node = Find(key)) node->OnRedDotActiveChange -= callBack;
}

RedDotTreeNode* RedDotSystem::FindChecked(std::string_view key) {
    RedDotTreeNode* node = Find(key);
    if (!node && !key.empty() && std::ranges::count(RedDotDefine::Keys, key) == 0)
        LogError("key:" + std::string(key) + " not exits,plase check key define is error!");
    return node;
}

RedDotTreeNode BadgeWhen(std::string key, std::string parent, std::function<bool()> isShown) {
    RedDotTreeNode badge;
    badge.node = std::move(key);
    badge.parentNode = std::move(parent);
    badge.logicHander = [isShown = std::move(isShown)](RedDotTreeNode& node) {
        node.redDotActive = isShown();
    };
    return badge;
}
