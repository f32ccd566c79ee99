#pragma once

#include <string_view>

#include "engine/base/CallBack.h"
#include "engine/base/Registration.h"
#include "ui/pages/UIWindowType.h"

/// Base of all pages, and of panels and list items whose nodes are to be found by name: each reference in
/// FIELDS is filled with the node of the same name. When the node has another name, or there are several, the
/// template says which:
///     <ConfirmView txt_info="panel/question"/>
/// InitProperty is called once. Then, each time the page is opened, these follow: the opener's callback,
/// OnShow, and OnClose.
class BaseWindow : public Component {
public:
    /// Called whenever the page is opened, after the opener's callback.
    virtual void OnShow() {}
    /// Calls the listeners of the close. When you override it, call this one.
    virtual void OnClose();
    /// Called once, after the page was loaded.
    virtual void InitProperty() {}
    /// Closes the page: calls OnClose, and switches the page off until it is opened again.
    virtual void Hide();
    /// Fills the page with an example, for a script's `open NAME [WHICH]`. Only pages that their opener fills
    /// override it.
    virtual void ShowExample(std::string_view /*which*/) {}
    /// Finds the nodes. When you override it, call this one first.
    void OnCreate() override;

    /// Called at every close.
    CallBack<> CloseCallback;
    /// Called at the next close only.
    CallBack<> CloseTickCallBack;
};
