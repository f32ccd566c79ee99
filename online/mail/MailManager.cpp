#include "online/mail/MailManager.h"

void MailManager::Init() {}

void MailManager::LoadData(std::function<void()> done, std::function<void()>) {
    done();
}

bool MailManager::HasRemoteMails() const {
    return false;
}

MailManager::Redemption MailManager::CheckCDKEY(const std::string&) {
    return Redemption::NoSuchCode;
}

bool MailManager::SendMail(const MailConfig&) {
    return false;
}

void MailManager::Save() {}
