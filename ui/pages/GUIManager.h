#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "data/tables/Feature.h"
#include "engine/base/Singleton.h"
#include "ui/common/ConfirmModel.h"
#include "ui/pages/PageBean.h"

class TipView;

/// What the player is short of. The value is also the place of the row in the sheet `GetWays`.
enum class AcquisitionType { Gold, Gem, Card, Blueprint };

/// Opens and closes all pages:
///     GUIManager::Instance().ShowUI(UIName::ShopView);
///     GUIManager::Instance().ShowTipViewByI2("Tips_NoGem");
class GUIManager final : public Singleton<GUIManager> {
public:
    GUIManager();
    ~GUIManager() override;

    /// Call this once in every scene, before its first page.
    void Init();

    void ShowUI(UIName name, PageOpenedCallback callback = {});
    /// Opens the page that has the name of its class, and fills it:
    ///     ShowUI<PersonalView>([](PersonalView& page) { … });
    template <class Page, std::invocable<Page&> Call>
    void ShowUI(Call call) {
        ShowUI<Page>(NameOfPage(typeid(Page)), std::move(call));
    }
    /// Does the same for a page whose name isn't that of its class.
    template <class Page, std::invocable<Page&> Call>
    void ShowUI(UIName name, Call call) {
        ShowUI(name, [call](Object& object) {
            if (Page* page = object.Find<Page>()) call(*page);
        });
    }
    void CloseUI(UIName name);
    /// Returns null while the page isn't loaded. A hidden page is loaded.
    Object* GetUI(UIName name) const;

    template <class Page>
    Page* FindUI() const {
        const Object* page = GetUI(NameOfPage(typeid(Page)));
        return page ? page->Find<Page>() : nullptr;
    }

    /// Shows a line of text, which fades after a second.
    void ShowTipView(std::string_view message);
    /// Does the same for a term.
    void ShowTipViewByI2(std::string_view term);
    /// Returns the tip with the latest line; null while the scene's first tip is loading.
    TipView* FindLatestTip() const;
    /// Tells the player at which chapter and level a feature opens.
    void ShowTipByFunctionNeed(Feature feature);
    void ShowConfirmView(std::string_view text, std::function<void()> onConfirm,
                         ConfirmModel mode = ConfirmModel::None, int cost = 0);
    void ShowDynamicInfoPopup(std::string_view title, std::string_view info);
    /// Shows ways to get more of something; `value` is how much is missing.
    void ShowAcquisitionRoutePopup(AcquisitionType type, int value, std::vector<UIName> closeUINames = {});

    /// Opens a page after those that were queued before it, when the last of them is closed.
    void AddShowQueueUI(UIName name, PageOpenedCallback callback = {});

private:
    static UIName NameOfPage(const std::type_info& type);
    void ShowOn(TipView& tip, std::string_view message);

    struct QueuedPage {
        UIName name;
        PageOpenedCallback callback;
    };
    void ShowNextInQueue();

    std::vector<Ref<TipView>> tipUIs;  // as many as were ever shown at once
    Ref<TipView> latestTip;
    std::vector<QueuedPage> queue;
    bool isShowQueue = false;
};
