#include "menu/ways/AcquisitionRoutePopup.h"

void AcquisitionRoutePopup::SetType(AcquisitionType, int) {}
