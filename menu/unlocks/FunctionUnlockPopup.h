#pragma once

#include <vector>

#include "data/tables/Feature.h"
#include "engine/ui/Text.h"
#include "menu/unlocks/UnlockStage.h"

/// Presents new features one by one, beginning with the last. Each flies to its button in the home window.
class FunctionUnlockPopup final : public BaseWindow {
public:
    void PushFuncList(const std::vector<Feature>& features) {
        funcList.insert(funcList.end(), features.begin(), features.end());
    }

    void OnCreate() override;
    void OnShow() override { GoNext(); }
    void ShowExample(std::string_view) override { PushFuncList({Feature::GoldDungeon}); }

private:
    void GoNext();
    void OnViewClick();

    std::vector<Feature> funcList;
    Feature funcId = Feature::None;  // the feature that is shown

    Ref<UnlockStage> BGImage;
    Ref<Text> fucName;

    FIELDS(FunctionUnlockPopup, BGImage, fucName, funcId);
};
REGISTER_COMPONENT(FunctionUnlockPopup);
