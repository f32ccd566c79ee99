#pragma once

#include <map>

#include "ui/pages/PageBean.h"
#include "ui/pages/UIWindowType.h"

/// The pages of the running scene, and the canvas with its layers on which they lie. Gone with the scene; the
/// next access makes the new scene's. Features open pages through `GUIManager`.
class UIManager final : public Component {
public:
    static UIManager& Instance();
    static bool IsLaunch();
    /// The page that the element is, or is a part of.
    static Object* FindPageAround(Object& element);

    /// The first registration of a key counts.
    void RegistPage(PageKey key, OpenPageCallback load);
    const PageBean* GetPageBean(const PageKey& key) const;
    bool IsLoad(const PageKey& key) const;
    bool IsOpen(const PageKey& key) const;
    /// None while it isn't loaded.
    Object* GetPage(const PageKey& key) const;

    /// Loads the page when needed and brings it to the front of its layer. A request for a page that is
    /// loading already is dropped, callback included; of an open and a close during one load the last wins.
    void OpenPage(PageKey key, PageOpenedCallback callback = {});
    void ClosePage(const PageKey& key, bool destroy = false);

    /// The object below which the pages of that layer lie.
    Object& GetTargetWindowRoot(UIWindowType layer);
    /// Over the whole layer, unscaled.
    static void NormalizeUI(Object& page);

private:
    PageBean* Find(const PageKey& key);
    Task<> Load(PageKey key, PageOpenedCallback callback);
    static void Show(PageBean& page, const PageOpenedCallback& callback);

    std::map<PageKey, PageBean> pages;
};
