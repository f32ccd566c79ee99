#include "ui/guide/GuideTargetCell.h"

void GuideTargetCell::Place(const Rect& target, bool isFramed) {
    GetObject().SetLocalPosition(target.Center());
    corners->SetActive(isFramed);
}
