#include "ui/widgets/ProgressBar.h"

#include <algorithm>

#include "engine/scene/Object.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"

void ShowProgress(Object& bar, int now, int target) {
    bar.Get<Slider>().SetValue(static_cast<float>(now) / static_cast<float>(std::max(target, 1)));
    bar.Get<Image>("way/fill")
        .SetSprite(now >= target ? "interface/kit/bar_fill_gold" : "interface/kit/bar_fill");
    bar.Get<Text>("label").SetText(std::to_string(now) + "/" + std::to_string(target));
}
