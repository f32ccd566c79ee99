#include "services/standins/DesktopDevice.h"

#include <SDL.h>

#include <memory>

#include "engine/system/Window.h"

std::string DesktopDevice::Name() const {
    return SDL_GetPlatform();
}

std::string DesktopDevice::Region() const {
    const std::unique_ptr<SDL_Locale, void (*)(void*)> locales(SDL_GetPreferredLocales(), SDL_free);
    return locales && locales->language && locales->country ? locales->country : "US";
}

bool DesktopDevice::OpenLink(const std::string& address) {
    return Window::OpenLink(address);
}
