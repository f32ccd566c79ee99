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
/// `Button` a tap explains the reward. It can be filled before it has ever been visible; each filling removes
/// all marks.
class RewardShowItem final : public BaseWindow {
public:
    /// Shows a reward on a progress bar, with its whole count: "20000".
    void Init(const ShowRewardData& reward);
    /// Shows a reward on a panel, with `format` before a shortened count: "x10.0k".
    void Show(const ShowRewardData& reward, std::string_view format, bool hideText);
    /// Shows only the picture of this type, without a count.
    void ShowKind(ShowRewardType type);
    void ShowChest(std::string_view skin, int grade);
    const ShowRewardData& Reward() const { return rewardData; }

    void SetState(ShowRewardItemState state);
    /// Shows the glow of a reward that can be claimed now.
    void SetCurClaimState() { reward_glow->SetActive(true); }
    void ShowNew(bool isNew) { badge->SetActive(isNew); }
    /// Shows the reward's name below it; used for heroes.
    void ShowName();
    /// Shows the sparks that rare things have.
    void ShowLight(int grade);

    void Explain();
    /// Whether a tap on a chest opens the window of its contents instead of the explanation.
    bool opensChests = false;

    void OnCreate() override;

private:
    void ShowPicture(const RewardPicture& picture);
    /// Returns false when the reward has no puppet.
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
