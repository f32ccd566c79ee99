#pragma once

#include <string_view>

#include "core/Tools.h"
#include "data/rewards/ShowRewardData.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/puppet/Puppet.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

struct RewardPicture;

/// The one way to show a reward: the widget `RewardCell`, its frame in the colour of the grade. With a
/// `Button` it explains itself. It may be filled before it was ever seen; each filling takes away all marks.
class RewardShowItem final : public BaseWindow {
public:
    /// On a track of steps: currencies read in full, "20000".
    void Init(const ShowRewardData& reward);
    /// On a panel: `format` stands before the count, "x10.0k".
    void Show(const ShowRewardData& reward, std::string_view format, bool hideText);
    /// That there is something of this type.
    void ShowKind(ShowRewardType type);
    void ShowChest(std::string_view skin, int grade);
    const ShowRewardData& Reward() const { return rewardData; }

    void SetState(ShowRewardItemState state);
    /// The glow of what can be claimed now.
    void SetCurClaimState() { reward_glow->SetActive(true); }
    void ShowNew(bool isNew) { badge->SetActive(isNew); }
    /// Below a hero.
    void ShowName();
    /// The sparks of rare things.
    void ShowLight(int grade);

    void Explain();
    /// A tap on a chest opens the window of its contents instead of the explanation.
    bool opensChests = false;

    void OnCreate() override;

private:
    void ShowPicture(const RewardPicture& picture);
    /// False for what has no figure.
    bool ShowFigure(int grade);
    void OnTap();
    std::string PageName() const;

    ShowRewardData rewardData{ShowRewardType::None, 0, 0};

    Ref<Image> icon;
    Ref<Puppet> figure;
    Ref<Image> sign;
    Ref<Text> amount;
    Ref<Text> caption;
    Ref<ParticleSystem> light;
    Ref<Object> reward_glow;
    Ref<Object> veil;
    Ref<Image> mask_reward;
    Ref<Object> img_lock;
    Ref<Object> badge;

    FIELDS(RewardShowItem, icon, figure, sign, amount, caption, light, reward_glow, veil, mask_reward,
           img_lock, badge);
};
REGISTER_COMPONENT(RewardShowItem);
