#include "engine/ui/Widget.h"

#include <algorithm>

Paint Widget::OwnPaint(const Paint& around) const {
    Paint paint = around;
    paint.color = around.color * color;
    paint.gray = std::max(around.gray, gray);
    paint.flash = std::max(around.flash, flash);
    return paint;
}
