#include "battle/modes/dungeon/BuffLook.h"

#include "data/PathDefine.h"
#include "engine/scene/Object.h"
#include "engine/ui/Image.h"

namespace {

constexpr int HelpfulBuckets = 4;

}  // namespace

void BuffLook::Show(Object& node, const std::string& frame, const std::string& path) {
    node.Get<Image>().SetSprite(frame);
    node.Get<Image>("Icon").SetSprite("icons/buff/" + path);
}

std::string BuffLook::FrameOf(std::string_view kind, int bucket) {
    return bucket < HelpfulBuckets ? PathDefine::GetGradePicture(kind, bucket)
                                   : "interface/kit/" + std::string(kind) + "_bad";
}

std::string BuffLook::SignOf(int bucket) {
    return bucket < HelpfulBuckets ? "interface/icons/luck_" + std::to_string(bucket + 1)
                                   : "interface/icons/storm_" + std::to_string(bucket - HelpfulBuckets + 1);
}
