#include "battle/modes/dungeon/BuffLook.h"

#include <algorithm>

#include "data/PathDefine.h"
#include "engine/scene/Object.h"
#include "engine/ui/Image.h"

namespace {

constexpr int OrdinaryBuckets = 4;

}  // namespace

void BuffLook::Show(Object& node, std::string_view frame, int grade, const std::string& path) {
    node.Get<Image>().SetSprite(PathDefine::GetGradePicture(frame, grade));
    node.Get<Image>("Icon").SetSprite("icons/buff/" + path);
}

int BuffLook::GradeOf(int bucket) {
    return std::min(bucket, OrdinaryBuckets);
}

std::string BuffLook::SignOf(int bucket) {
    return bucket < OrdinaryBuckets ? "interface/icons/luck_" + std::to_string(bucket + 1)
                                    : "interface/icons/charm_" + std::to_string(bucket - OrdinaryBuckets + 1);
}
