#include "ui/pages/BaseWindow.h"

#include <utility>

#include "engine/scene/Guarded.h"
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
    CallGuarded(*this, [this] { OnClose(); });
    GetObject().SetActive(false);
    UncoverPages(*this);
}
