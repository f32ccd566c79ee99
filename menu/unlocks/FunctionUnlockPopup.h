#pragma once

#include <vector>

#include "engine/ui/Text.h"
#include "menu/unlocks/UnlockStage.h"

/// Presents new features one by one, beginning with the last. Each flies to its button in the home window.
class FunctionUnlockPopup final : public BaseWindow {
public:
    void PushFuncList(const std::vector<int>& ids) {
        funcList.insert(funcList.end(), ids.begin(), ids.end());
    }

    void OnCreate() override;
    void OnShow() override { GoNext(); }
    void ShowExample(std::string_view) override { PushFuncList({216}); }

private:
    void GoNext();
    void OnViewClick();

    std::vector<int> funcList;
    int funcId = 0;  // the feature that is shown

    Ref<UnlockStage> BGImage;
    Ref<Text> fucName;

    FIELDS(FunctionUnlockPopup, BGImage, fucName, funcId);
};
REGISTER_COMPONENT(FunctionUnlockPopup);
