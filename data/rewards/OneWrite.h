#pragma once

/// While one lives the save is not written; the last to go writes what the deals meanwhile have settled. For
/// what is counted beside a deal and must not be parted from it by a kill: the advert that paid for it, the
/// opening of its chest's window. Never kept across a frame.
///     const OneWrite withItsCount;
///     if (const Receipt receipt = ClaimChest()) EquipmentChestOpenPanel::Open(receipt.rewards, skin);
class OneWrite {
public:
    OneWrite();
    ~OneWrite();
    OneWrite(const OneWrite&) = delete;
    OneWrite& operator=(const OneWrite&) = delete;

    static bool IsOpen();
    /// For `Settle`: there is something to write.
    void Owe(bool hasCloudCopy) const;
};
