#pragma once

#include <map>

#include "ui/pages/PageBean.h"
#include "ui/pages/UIWindowType.h"

/// The pages of the running scene, and the canvas with the layers on which they lie. It is destroyed with its
/// scene; the next access makes one for the new scene. Features open pages through `GUIManager`.
class UIManager final : public Component {
public:
    static UIManager& Instance();
    static bool IsLaunch();
    /// Returns the page that the element is, or is a part of; null when there is none.
    static Object* FindPageAround(Object& element);

    /// Adds a page. When the key is there already, the first one stays.
    void RegistPage(PageKey key, OpenPageCallback load);
    const PageBean* GetPageBean(const PageKey& key) const;
    bool IsLoad(const PageKey& key) const;
    bool IsOpen(const PageKey& key) const;
    /// Returns whether the page is open or about to open.
    bool IsComing(const PageKey& key) const;
    /// Returns null while the page isn't loaded.
    Object* GetPage(const PageKey& key) const;

    /// Loads the page when needed, and brings it to the front of its layer. If the page is loading already,
    /// the request and its callback are dropped. When a page is opened and closed while it loads, the last
    /// request counts.
    void OpenPage(PageKey key, PageOpenedCallback callback = {});
    void ClosePage(const PageKey& key, bool destroy = false);

    /// Returns the parent of all pages on that layer.
    Object& GetTargetWindowRoot(UIWindowType layer);
    /// Makes the page cover its layer, unscaled.
    static void NormalizeUI(Object& page);

private:
    PageBean* Find(const PageKey& key);
    Task<> Load(PageKey key, PageOpenedCallback callback);
    static void Show(PageBean& page, const PageOpenedCallback& callback);

    std::map<PageKey, PageBean> pages;
};
