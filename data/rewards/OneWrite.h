#pragma once

/// While an object of this class lives, the save isn't written; the last one to go writes it once. Use it for
/// what is counted beside a deal and must not be separated from it when the game is killed: the advert that
/// paid for it, or the opening of its chest's window. Never keep one across a frame.
///     const OneWrite withItsCount;
///     if (const Receipt receipt = ClaimChest()) EquipmentChestOpenPanel::Open(receipt.rewards, skin);
class OneWrite {
public:
    enum class Disk { Await, DontAwait };

    /// With `DontAwait`, the outermost object's creator sees to it that the disk has it before anybody relies
    /// on it.
    explicit OneWrite(Disk disk = Disk::Await);
    ~OneWrite();
    OneWrite(const OneWrite&) = delete;
    OneWrite& operator=(const OneWrite&) = delete;

    static bool IsOpen();
    /// Asks for the write, on behalf of `Settle`.
    void Owe(bool hasCloudCopy) const;

private:
    Disk disk;
};
