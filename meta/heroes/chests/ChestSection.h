#pragma once

#include <optional>
#include <string_view>

#include "data/rewards/ShowRewardData.h"
#include "data/rewards/ShowRewardType.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "meta/heroes/chests/EquipmentChestOpenPanel.h"
#include "ui/pages/BaseWindow.h"

/// The common part of the shop's two great chests: a button for one draw and a button for ten. Both ask for
/// keys while the player has enough of them, and otherwise for gems.
class ChestSection : public BaseWindow {
public:
    Button* TenOpenBtn() const { return tenTimesBtn.Get(); }

    void OnCreate() override;
    void OnEnable() override { UpdateUI(); }

protected:
    struct Price {
        ShowRewardData keys;
        int keysHeld = 0;
        int gems = 0;

        bool IsInKeys() const { return keysHeld >= keys.rdValue; }
        bool IsAffordable() const;
        ShowRewardData Due() const {
            return IsInKeys() ? keys : ShowRewardData(ShowRewardType::Gem, -1, gems);
        }
    };

    virtual Price PriceOf(int num) const = 0;
    /// Returns false when nothing may be drawn now, and then tells the player why.
    virtual bool MayDraw() const { return true; }
    /// Pays and draws; returns nothing when the purchase was refused.
    virtual std::optional<ChestReveal> Buy(int num, bool withKeys) = 0;
    virtual void UpdateOpenChestCount() = 0;
    static void ShowCount(Text& label, std::string_view term, int count);

private:
    void UpdateUI();
    void ShowPrice(Button& button, int num);
    /// Buys at the price that the button shows. It never takes gems instead of keys that are gone.
    void OnOpenClick(int num, bool withKeys);
    void Open(int num);

    Ref<Button> onceBtn, tenTimesBtn;

    FIELDS(ChestSection, onceBtn, tenTimesBtn);
};
