#pragma once

#include <optional>
#include <string_view>

#include "data/rewards/ShowRewardData.h"
#include "data/rewards/ShowRewardType.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "meta/heroes/chests/EquipmentChestOpenPanel.h"
#include "ui/pages/BaseWindow.h"

/// What the shop's two great chests share: a button for one draw and one for ten, each of which asks for
/// keys while there are enough, and else for gems.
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
        ShowRewardData Due() const {
            return IsInKeys() ? keys : ShowRewardData(ShowRewardType::Gem, -1, gems);
        }
    };

    virtual Price PriceOf(int num) const = 0;
    /// False, and the player knows why, when nothing may be drawn now.
    virtual bool MayDraw() const { return true; }
    /// None when it was refused.
    virtual std::optional<ChestReveal> Buy(int num, bool withKeys) = 0;
    virtual void UpdateOpenChestCount() = 0;
    static void ShowCount(Text& label, std::string_view term, int count);

private:
    void UpdateUI();
    void ShowPrice(Button& button, int num);
    /// At the price that the button shows: it never takes gems in the place of keys that are gone.
    void OnOpenClick(int num, bool withKeys);

    Ref<Button> onceBtn, tenTimesBtn;

    FIELDS(ChestSection, onceBtn, tenTimesBtn);
};
