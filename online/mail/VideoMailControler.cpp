#include "online/mail/VideoMailControler.h"

#include <algorithm>

#include "core/Tools.h"
#include "data/tables/DataManager.h"
#include "data/tables/EventSheets.h"
#include "engine/time/FrameTime.h"
#include "online/mail/MailManager.h"
#include "ui/badges/RedDotSystem.h"

namespace {

float SecondsOfThisRun() {
    return static_cast<float>(Time().realNow);
}

MailConfig VideoMailOf(const MailSheet& row) {
    MailConfig mail;
    mail.id = std::to_string(Tools::GetTimestamp());
    mail.isVideo = true;
    mail.items = {{ShowRewardType::Gem, -1, row.gem}};
    mail.day = row.duration;
    mail.titles = {row.desc_en, row.desc, row.desc_ja};
    mail.messages.resize(mail.titles.size());
    return mail;
}

}  // namespace

void VideoMailControler::OnCreate() {
    float& videoTime = MailManager::Instance().data.videoTime;
    if (SecondsOfThisRun() < videoTime) videoTime = 0.0f;  // it was stored by an earlier run of the game
}

void VideoMailControler::OnFrame() {
    constexpr float timeMax = 1.0f;
    timer += Time().delta;
    if (timer <= timeMax) return;
    timer -= timeMax;
    MatchVideoMail();
    if (!hasVideoMail) MatchTime();
}

/// Notices when the offered video mail is claimed or has expired: then the wait for the next one begins.
void VideoMailControler::MatchVideoMail() {
    MailManager& box = MailManager::Instance();
    box.MatchMailDataTime();
    RedDotSystem::Instance().UpdateRedDotState("Menu_MailButton");  // a mail may have expired during a battle
    const bool isOffered = std::ranges::any_of(
        box.data.mailDatas, [](const MailConfig& mail) { return mail.isVideo && !mail.isReceived; });
    if (!std::exchange(hasVideoMail, isOffered) || isOffered) return;
    box.data.videoTime = SecondsOfThisRun();
    box.Save();
}

void VideoMailControler::MatchTime() {
    MailManager& box = MailManager::Instance();
    const auto& rows = DataManager::Instance().GetRowDataList<MailSheet>();
    const auto next = static_cast<std::size_t>(box.data.videoCount);
    if (next >= rows.size()) return;
    if ((SecondsOfThisRun() - box.data.videoTime) / 60.0f < static_cast<float>(rows[next].startTime)) return;
    box.data.videoTime = SecondsOfThisRun();
    box.SendMail(VideoMailOf(rows[next]));
    ++box.data.videoCount;
    box.Save();
}
