#include "ui/common/AboveTopCanvasManager.h"

#include "engine/scene/Template.h"

AboveTopCanvasMono& AboveTopCanvasManager::Instance() {
    static Ref<AboveTopCanvasMono> canvas;
    if (!canvas) canvas = InstantiateAs<AboveTopCanvasMono>("AboveTopCanvas");
    return *canvas;
}
