#include "data/rewards/OneWrite.h"

#include <utility>

#include "data/save/Network.h"
#include "data/save/PlayerData.h"

namespace {

int openWrites = 0;
bool isWriteOwed = false;
bool isCloudCopyOwed = false;

}  // namespace

OneWrite::OneWrite() {
    ++openWrites;
}

OneWrite::~OneWrite() {
    if (--openWrites > 0) return;
    if (std::exchange(isWriteOwed, false)) PlayerData::Instance().SaveNow();
    if (std::exchange(isCloudCopyOwed, false)) static_cast<void>(Network::Save());
}

bool OneWrite::IsOpen() {
    return openWrites > 0;
}

void OneWrite::Owe(bool hasCloudCopy) const {
    isWriteOwed = true;
    isCloudCopyOwed |= hasCloudCopy;
}
