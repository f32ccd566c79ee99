#include "online/ranking/PlayerHeadItem.h"

#include <utility>

#include "core/delog.h"
#include "data/tables/DataManager.h"
#include "ui/pages/NodePath.h"

namespace {

void ShowIfFound(Image& place, bool isFound, int id, const std::string& failure) {
    if (!isFound) delog::Error(failure + std::to_string(id));
    place.color.a = isFound ? 1.0f : 0.0f;
}

}  // namespace

void PlayerHeadItem::SetPlayerHead(int headId, int newFrameId) {
    NodePath::LinkNode(*this);
    SetAvatar(headId);
    SetFrame(newFrameId);
}

void PlayerHeadItem::SetPlayerAvatar(int id, bool isOnly) {
    NodePath::LinkNode(*this);
    if (isOnly) ShowOnly(*avatar);
    SetAvatar(id);
}

void PlayerHeadItem::SetPlayerAvatarFrame(int id, bool isOnly) {
    NodePath::LinkNode(*this);
    if (isOnly) ShowOnly(*frame);
    SetFrame(id);
}

void PlayerHeadItem::SetAvatar(int id) {
    if (std::exchange(avaterId, id) == id) return;
    ShowIfFound(*avatar, DataManager::Instance().SetHeadIcon(id, *avatar), id, "加载头像失败:");
}

void PlayerHeadItem::SetFrame(int id) {
    if (std::exchange(frameId, id) == id) return;
    ShowIfFound(*frame, DataManager::Instance().SetHeadFrame(id, *frame), id, "加载头像框失败:");
}

void PlayerHeadItem::ShowOnly(const Image& part) {
    for (std::size_t i = 0; i < GetObject().ChildCount(); ++i) {
        Object& child = GetObject().Child(i);
        child.SetActive(&child == &part.GetObject());
    }
}
