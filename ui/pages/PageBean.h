#pragma once

#include <functional>
#include <string>
#include <variant>

#include "data/UIName.h"
#include "engine/time/Tasks.h"
#include "ui/pages/BaseWindow.h"

/// The name of a page: one of `UIName`, or a text for the few that aren't there ("TipView").
using PageKey = std::variant<UIName, std::string>;
std::string KeyText(const PageKey& key);

/// Makes a page's object on its layer.
using OpenPageCallback = std::function<Task<Ref<Object>>(PageKey key)>;
/// Called with the page's object each time it is opened, before the page's OnShow.
using PageOpenedCallback = std::function<void(Object& page)>;

/// A page and its state.
struct PageBean {
    PageKey pageType;
    OpenPageCallback openPageCallback;
    Ref<Object> pageGo;  // it also exists while the page is hidden
    Ref<BaseWindow> window;
    bool isLoading = false;
    bool isClose = false;  // it was closed while it was loading

    bool IsOpen() const { return pageGo && pageGo->IsActiveSelf(); }
};
