#pragma once

class BaseWindow;

/// A page or tab that shows amounts which a page above it, or a new day, can change.
class Uncovered {
public:
    virtual ~Uncovered() = default;
    /// Called when a page above has closed, or a day has begun. Shows amounts, prices and arrows anew and
    /// does no more: the reports, sounds, lessons and offers of `OnShow` don't come twice, and the chosen tab
    /// and the place in a list stay.
    virtual void OnUncovered() = 0;
};

/// Tells the open pages that `closed` covers them no more. Does nothing when `closed` is only a part of a
/// page.
void UncoverPages(BaseWindow& closed);
/// Lets all open pages show their amounts anew, as when a day has begun.
void ShowPagesAnew();
