#pragma once

#include <functional>
#include <string>
#include <variant>

#include "engine/time/Tasks.h"
#include "ui/pages/BaseWindow.h"
#include "ui/pages/UIName.h"

/// What names a page: one of `UIName`, or a text for the few others ("TipView").
using PageKey = std::variant<UIName, std::string>;
std::string KeyText(const PageKey& key);

/// Makes a page's object, already on its layer.
using OpenPageCallback = std::function<Task<Ref<Object>>(PageKey key)>;
/// Told with the page's object each time it is opened, before the page's OnShow.
using PageOpenedCallback = std::function<void(Object& page)>;

/// What the registry knows of a page.
struct PageBean {
    PageKey pageType;
    OpenPageCallback openPageCallback;
    Ref<Object> pageGo;  // stays while the page is hidden
    Ref<BaseWindow> window;
    bool isLoading = false;
    bool isClose = false;  // asked to close while it was loading

    bool IsOpen() const { return pageGo && pageGo->IsActiveSelf(); }
};
