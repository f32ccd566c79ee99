#include "ui/common/TurnedPrice.h"

#include <algorithm>
#include <cstdint>
#include <memory>
#include <utility>
#include <vector>

#include "engine/scene/Object.h"
#include "engine/system/Languages.h"
#include "engine/time/FrameTime.h"
#include "engine/ui/Button.h"
#include "engine/ui/Newcomers.h"
#include "engine/ui/RectTransform.h"
#include "ui/common/ConfirmView.h"
#include "ui/pages/GUIManager.h"

namespace {

constexpr double RememberedSeconds = 30.0;  // a great chest takes its time between two taps on "Open"

/// The latest click at its place. The next one there may meet another button: "Buy" instead of "Claim".
struct Click {
    Ref<Object> around;  // what the buttons at this place belong to
    Rect box;            // of the button
    double seconds;      // real time
    std::int64_t frame;
    bool hasTurned;  // the click before it at this place took neither gems nor a ticket
    bool isDear = false;

    bool IsAt(const Object& button) const {
        return around && around.Get() == button.Parent() && button.Rect()->ContainsWorld(box.Center());
    }
};

std::vector<Click>& Clicks() {
    static std::vector<Click> clicks;
    return clicks;
}

void Ask(const Rect& button, ConfirmModel price, int cost, std::function<void()> pay,
         std::function<void()> refuse) {
    const char* question = price == ConfirmModel::Gem ? "Confirm_PayGems" : "Confirm_UseTicket";
    const auto isAgreed = std::make_shared<bool>(false);
    GUIManager::Instance().ShowUI<ConfirmView>([=](ConfirmView& page) {
        const auto agree = [=] {
            *isAgreed = true;
            pay();
        };
        page.Show(Languages::Translate(question), agree, price, cost);
        page.CloseTickCallBack += [=] {
            if (!*isAgreed && refuse) refuse();
        };
        GuardNewcomer(page.GetObject());  // the hand may still be tapping
        page.KeepYesFrom(button);
    });
}

}  // namespace

void TurnedPrice::NoteClick(const Button& button) {
    const Object& face = button.GetObject();
    if (!face.Rect() || !face.Parent() || face.FindInParents<ConfirmView>()) return;  // a yes needs no other
    const double now = Time().realNow;
    bool hasTurned = false;
    std::erase_if(Clicks(), [&](const Click& click) {
        if (!click.around || now > click.seconds + RememberedSeconds) return true;
        if (!click.IsAt(face)) return false;
        hasTurned = !click.isDear;
        return true;
    });
    Clicks().push_back({face.Parent(), face.Rect()->WorldBox(), now, Time().frame, hasTurned});
}

void TurnedPrice::Confirm(ConfirmModel price, int cost, std::function<void()> pay,
                          std::function<void()> refuse) {
    const bool isClicked = !Clicks().empty() && Clicks().back().frame == Time().frame;
    if (!isClicked) return pay();
    Click& click = Clicks().back();
    if (!click.hasTurned) {
        click.isDear = true;
        return pay();
    }
    const auto payFromNowOn = [around = click.around, box = click.box, pay = std::move(pay)] {
        for (Click& known : Clicks()) {
            if (known.around == around && known.box == box) known.isDear = true;
        }
        pay();
    };
    Ask(click.box, price, cost, payFromNowOn, std::move(refuse));
}
