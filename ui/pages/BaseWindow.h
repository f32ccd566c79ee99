#pragma once

#include "core/CallBack.h"
#include "engine/base/Registration.h"
#include "ui/pages/UIWindowType.h"

/// Base of all pages, and of panels and list items that want their nodes bound. The references to nodes that
/// a page's Describe list names are filled from the nodes of the same name:
///     Ref<Text> txt_info;      visitor("txt_info", page.txt_info);      <object
///     name="txt_info"><Text/></object>
/// A node of another name, or one of several, is named in the template:  <ConfirmView
/// txt_info="panel/question"/> Life: InitProperty once → (the opener's callback → OnShow → OnClose) again and
/// again.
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
    /// Binds the nodes. Whoever overrides it calls it first.
    void OnCreate() override;

    /// Told at every close.
    CallBack<> CloseCallback;
    /// Told at the next close only.
    CallBack<> CloseTickCallBack;
};
