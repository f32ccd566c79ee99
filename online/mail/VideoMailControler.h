#pragma once

#include "engine/scene/Object.h"

/// While the menu is open, offers the rows of `MailSheet` as mails: gems for an ad, one at a time, each row
/// once a day.
class VideoMailControler final : public Component {
public:
    void OnCreate() override;
    void OnFrame() override;

private:
    void MatchVideoMail();
    static void MatchTime();

    bool hasVideoMail = false;  // at the last look
    float timer = 0.0f;
};
