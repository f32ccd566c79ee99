#pragma once

#include <utility>
#include <vector>

/// A list for the length of one call. It passes its memory on to the next one, so that a steady frame
/// allocates nothing. Calls may nest. Only for the game's own thread.
template <class T>
class WorkList : public std::vector<T> {
public:
    WorkList() {
        if (Spare().empty()) return;
        this->swap(Spare().back());
        Spare().pop_back();
    }
    ~WorkList() {
        this->clear();
        Spare().push_back(std::move(static_cast<std::vector<T>&>(*this)));
    }
    WorkList(const WorkList&) = delete;
    WorkList& operator=(const WorkList&) = delete;

private:
    static std::vector<std::vector<T>>& Spare() {
        static auto* spare = new std::vector<std::vector<T>>;  // never destroyed: objects may outlive main
        return *spare;
    }
};
