#pragma once

#include <string_view>

#include "core/CallBack.h"
#include "engine/base/Registration.h"
#include "ui/pages/UIWindowType.h"

/// Base of all pages, and of panels and list items that want their nodes bound: each reference in a page's
/// FIELDS is filled from the node of the same name. A node of another name, or one of several, is named in
/// the template:
///     <ConfirmView txt_info="panel/question"/>
/// Life: InitProperty once → (the opener's callback → OnShow → OnClose) again and again.
class BaseWindow : public Component {
public:
    /// Whenever the page is opened, after the callback of whoever opened it.
    virtual void OnShow() {}
    /// Tells those who wait for the close. Whoever overrides it calls it.
    virtual void OnClose();
    /// Once, after loading.
    virtual void InitProperty() {}
    /// Closes itself: OnClose, then it sleeps until it is opened again.
    virtual void Hide();
    /// Fills the page as an opener would, for a script's `open NAME [WHICH]`. Only pages that need an
    /// opener's content override it.
    virtual void ShowExample(std::string_view /*which*/) {}
    /// Binds the nodes. Whoever overrides it calls it first.
    void OnCreate() override;

    /// Told at every close.
    CallBack<> CloseCallback;
    /// Told at the next close only.
    CallBack<> CloseTickCallBack;
};
