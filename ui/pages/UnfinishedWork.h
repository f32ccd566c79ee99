#pragma once

#include <functional>
#include <list>

#include "engine/base/Registration.h"
#include "engine/time/Tasks.h"

/// The routines that a panel still owes: hiding it ends them, showing it begins them again.
class UnfinishedWork final : public Component {
public:
    /// In the place of earlier work of the same `kind`.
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
};
template <class Visitor>
void Describe(Visitor&, UnfinishedWork&) {}
REGISTER_COMPONENT(UnfinishedWork);

/// Runs a routine of a panel now, or when the panel is next shown, and again at every showing until it has
/// once come to its end. So it keeps in fields how far it has come. Asking again begins it anew.
///     RunUntilDone<&ShopView::BuildCards>(*this);
template <auto Work, class Panel>
void RunUntilDone(Panel& panel) {
    static char kind;
    Object& object = panel.GetObject();
    UnfinishedWork* list = object.Find<UnfinishedWork>();
    (list ? *list : object.Add<UnfinishedWork>()).Begin(&kind, [&panel] { return (panel.*Work)(); });
}
