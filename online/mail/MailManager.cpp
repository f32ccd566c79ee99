#include "online/mail/MailManager.h"

void MailManager::Init() {}

void MailManager::LoadData(std::function<void()> done, std::function<void()>) {
    done();
}
