#include "ui/pages/BaseWindow.h"

#include <utility>

#include "ui/pages/NodePath.h"
#include "ui/pages/Uncovered.h"

void BaseWindow::OnCreate() {
    NodePath::LinkNode(*this);
}

void BaseWindow::OnClose() {
    CloseCallback();
    std::exchange(CloseTickCallBack, {})();
}

void BaseWindow::Hide() {
    OnClose();
    GetObject().SetActive(false);
    UncoverPages(*this);
}
