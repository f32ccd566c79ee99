#pragma once

class Object;
struct PushItem;

/// A page that has opened by itself is told what it was pushed with.
void PreparePushedPage(Object& page, const PushItem& item);
