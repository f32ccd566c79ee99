#pragma once

#include <functional>
#include <list>

#include "engine/base/Registration.h"
#include "engine/time/Tasks.h"

/// Work of a panel that isn't finished yet. Hiding the panel ends its routines; showing it starts them again.
class UnfinishedWork final : public Component {
public:
    /// Starts work, and replaces earlier work of the same `kind`.
    void Begin(const void* kind, std::function<Routine()> begin);

    void OnEnable() override;

private:
    struct Job {
        const void* kind;
        std::function<Routine()> begin;
        Routine work = {};
        Routine watch = {};
    };
    Routine Watch(Job& job);

    std::list<Job> jobs;

    FIELDS(UnfinishedWork);
};
REGISTER_COMPONENT(UnfinishedWork);

/// Runs a routine of a panel, now or when the panel is next shown. If the panel is hidden before the routine
/// has ended, it runs again at the next showing, so it must keep in fields how far it has come. Calling this
/// again starts anew.
///     RunUntilDone<&ShopView::BuildCards>(*this);
template <auto Work, class Panel>
void RunUntilDone(Panel& panel) {
    static char kind;
    Object& object = panel.GetObject();
    UnfinishedWork* list = object.Find<UnfinishedWork>();
    (list ? *list : object.Add<UnfinishedWork>()).Begin(&kind, [&panel] { return (panel.*Work)(); });
}
