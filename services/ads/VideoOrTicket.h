#pragma once

#include <string>

#include "engine/base/EnumNames.h"
#include "engine/base/Registration.h"
#include "engine/ui/Text.h"

/// `type1` shows a label only beside the ticket, `type2` also beside the film.
enum class VideoOrTicketType { type1, type2 };
ENUM_NAMES(VideoOrTicketType, type1, type2);

/// The look of a button that shows an ad: it shows a film, or the ticket that will be spent instead.
class VideoOrTicket final : public Component {
public:
    void RefreshStatus();
    /// Sets the text that `type2` shows beside the film from the next refresh on.
    void SetNoAdTicketText(std::string_view term);

    void OnCreate() override;
    void OnEnable() override { RefreshStatus(); }

private:
    void ShowNoTicketText(Text& label) const;

    Ref<Object> video;
    Ref<Object> ticket;
    Ref<Text> num1;
    Ref<Text> num2;
    VideoOrTicketType type = VideoOrTicketType::type1;
    bool isUseStaticLocalizeStr = false;
    std::string LocalizeStr;
    std::string noAdTicketTextCache;

    FIELDS(VideoOrTicket, video, ticket, num1, num2, type, isUseStaticLocalizeStr, LocalizeStr);
};
REGISTER_COMPONENT(VideoOrTicket);
