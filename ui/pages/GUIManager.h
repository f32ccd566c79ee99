#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "core/Singleton.h"
#include "ui/common/ConfirmModel.h"
#include "ui/pages/PageBean.h"

class TipView;

/// The one door to all pages:
///     GUIManager::Instance().ShowUI(UIName::ShopView);
///     GUIManager::Instance().ShowTipViewByI2("Tips_NoGem");
class GUIManager final : public Singleton<GUIManager> {
public:
    GUIManager();
    ~GUIManager() override;

    /// Once in every scene, before its first page.
    void Init();

    void ShowUI(UIName name, PageOpenedCallback callback = {});
    /// The page that has the name of its class:
    ///     ShowUI<PersonalView>([](PersonalView& page) { … });
    template <class Page, std::invocable<Page&> Call>
    void ShowUI(Call call) {
        ShowUI<Page>(NameOfPage(typeid(Page)), std::move(call));
    }
    /// Where the two names differ.
    template <class Page, std::invocable<Page&> Call>
    void ShowUI(UIName name, Call call) {
        ShowUI(name, [call](Object& object) {
            if (Page* page = object.Find<Page>()) call(*page);
        });
    }
    void CloseUI(UIName name);
    /// None while it isn't loaded; a hidden page is.
    Object* GetUI(UIName name) const;

    template <class Page>
    Page* FindUI() const {
        const Object* page = GetUI(NameOfPage(typeid(Page)));
        return page ? page->Find<Page>() : nullptr;
    }

    /// A line that fades within a second.
    void ShowTipView(std::string_view message);
    /// The same for a term of the languages.
    void ShowTipViewByI2(std::string_view term);
    /// The one that shows the latest line; none while the scene's first tip is loading.
    TipView* FindLatestTip() const;
    /// At which chapter and level a feature opens.
    void ShowTipByFunctionNeed(int functionId);
    void ShowConfirmView(std::string_view text, std::function<void()> onConfirm,
                         ConfirmModel mode = ConfirmModel::None, int cost = 0);
    void ShowDynamicInfoPopup(std::string_view title, std::string_view info);
    /// `acquisitionType`: 0 gold, 1 gems, 2 cards, 3 blueprints; `value`: how much is missing.
    void ShowAcquisitionRoutePopup(int acquisitionType, int value, std::vector<UIName> closeUINames = {});

    /// One after the other: the next opens when the one before closes.
    void AddShowQueueUI(UIName name, PageOpenedCallback callback = {});

private:
    static UIName NameOfPage(const std::type_info& type);
    void ShowOn(TipView& tip, std::string_view message);

    struct QueuedPage {
        UIName name;
        PageOpenedCallback callback;
    };
    void ShowNextInQueue();

    std::vector<Ref<TipView>> tipUIs;  // as many as were ever seen at once
    Ref<TipView> latestTip;
    std::vector<QueuedPage> queue;
    bool isShowQueue = false;
};
