#include "services/ads/VideoOrTicket.h"

#include "core/EventCenter.h"
#include "data/save/PlayerData.h"
#include "engine/base/Log.h"
#include "engine/system/Languages.h"
#include "ui/UIEvent.h"

namespace {

/// The film is square, a ticket is wide enough for its numbers.
void FitIcon(const Object& mark, const Text* numbers) {
    constexpr float TicketEdges = 34.0f;
    RectTransform* const icon = mark.Parent() ? mark.Parent()->Rect() : nullptr;
    if (icon) icon->SetWidth(numbers ? numbers->PreferredSize().x + TicketEdges : icon->Height());
}

}  // namespace

void VideoOrTicket::OnCreate() {
    EventCenter::AddListener(UIEvent::VideoTicketConsume, this, &VideoOrTicket::RefreshStatus);
    Languages::OnChange().Listen(*this, [this] {
        if (GetObject().IsActive()) RefreshStatus();
    });
}

void VideoOrTicket::SetNoAdTicketText(std::string_view term) {
    noAdTicketTextCache = Languages::Translate(term);
}

void VideoOrTicket::RefreshStatus() {
    const int tickets = PlayerData::Instance().data.videoTicketCount;
    const bool hasWords = type == VideoOrTicketType::type2;
    video->SetActive(tickets <= 0);
    ticket->SetActive(tickets > 0);
    if (num1) num1->GetObject().SetActive(!hasWords && tickets > 0);
    if (num2) num2->GetObject().SetActive(hasWords);
    const Ref<Text> label = hasWords ? num2 : num1;
    if (label && tickets > 0) {
        label->SetText("1/" + std::to_string(tickets));
    } else if (label && hasWords) {
        ShowNoTicketText(*label);
    }
    FitIcon(GetObject(), tickets > 0 ? label.Get() : nullptr);
}

void VideoOrTicket::ShowNoTicketText(Text& label) const {
    if (isUseStaticLocalizeStr) return label.SetText(Languages::Translate(LocalizeStr));
    if (noAdTicketTextCache.empty()) return LogError("Not SetNoAdTicketText");
    label.SetText(noAdTicketTextCache);
}
