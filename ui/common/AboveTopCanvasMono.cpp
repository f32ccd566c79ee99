#include "ui/common/AboveTopCanvasMono.h"

void AboveTopCanvasMono::OnCreate() {
    BaseWindow::OnCreate();
    commonDesc->SetActive(false);
    commonDescbtn->onClick.Listen(*this, [this] { commonDesc->SetActive(false); });
    GetObject().MakePersistent();
}

void AboveTopCanvasMono::ShowClickHideAndDesc(RectTransform& callFrom, std::string_view title,
                                              std::string_view content) {
    commonDesc->SetActive(true);
    rewardNodeDesc->ReInitText(callFrom, title, content);
}
