#include "meta/events/stars/RedDot_MenuChapterStar_Root.h"

#include "ui/badges/RedDotDataMgr.h"
#include "ui/badges/RedDotSystem.h"

void RedDot_MenuChapterStar_Root::Init() {
    RedDotTreeNode chest;
    chest.node = "ChapterStar_Root";
    chest.logicHander = [](RedDotTreeNode& node) {
        node.redDotActive = !RedDotDataMgr::ChapterStar_Root_isRead;
    };
    RedDotSystem::Instance().InitlizateRedDotTree({chest});
}

void RedDot_MenuChapterStar_Root::SetChapterStarRedDotIsRead(bool isRead) {
    RedDotDataMgr::ChapterStar_Root_isRead = isRead;
    RedDotSystem::Instance().UpdateRedDotState("ChapterStar_Root");
}
