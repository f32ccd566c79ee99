#include "data/rewards/OneWrite.h"

#include <utility>

#include "data/save/Network.h"
#include "data/save/PlayerData.h"

namespace {

int openWrites = 0;
bool isWriteOwed = false;
bool isCloudCopyOwed = false;

}  // namespace

OneWrite::OneWrite(Disk disk) : disk(disk) {
    ++openWrites;
}

OneWrite::~OneWrite() {
    if (--openWrites > 0) return;
    PlayerData& player = PlayerData::Instance();
    if (std::exchange(isWriteOwed, false)) disk == Disk::Await ? player.SaveNow() : player.Write();
    if (std::exchange(isCloudCopyOwed, false)) static_cast<void>(Network::Save());
}

bool OneWrite::IsOpen() {
    return openWrites > 0;
}

void OneWrite::Owe(bool hasCloudCopy) const {
    isWriteOwed = true;
    isCloudCopyOwed |= hasCloudCopy;
}
