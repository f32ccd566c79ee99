#pragma once

#include "engine/scene/Object.h"

/// Offers gems for watching an ad, while the menu is open. Each row of `MailSheet` becomes a mail once a day,
/// one at a time.
class VideoMailControler final : public Component {
public:
    void OnCreate() override;
    void OnFrame() override;

private:
    void MatchVideoMail();
    static void MatchTime();

    bool hasVideoMail = false;  // as of the last check
    float timer = 0.0f;
};
