#include "ui/pages/UnfinishedWork.h"

#include <algorithm>

void UnfinishedWork::Begin(const void* kind, std::function<Routine()> begin) {
    auto job = std::ranges::find(jobs, kind, &Job::kind);
    if (job == jobs.end()) job = jobs.insert(job, {kind, {}});
    job->watch.Stop();
    job->work.Stop();
    job->begin = std::move(begin);
    if (IsActive()) job->watch = Watch(*job);
}

void UnfinishedWork::OnEnable() {
    for (Job& job : jobs) {
        if (job.begin && !job.watch.IsRunning()) job.watch = Watch(job);
    }
}

/// Runs the work. Hiding the panel ends this routine together with the work, so the last line is reached only
/// when the work was finished.
Routine UnfinishedWork::Watch(Job& job) {
    job.work = job.begin();
    while (job.work.IsRunning())
        co_await EndOfFrame();
    job.begin = nullptr;
}
