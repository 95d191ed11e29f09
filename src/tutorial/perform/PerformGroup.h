#pragma once

#include <memory>
#include <vector>

#include "tutorial/perform/PerformBase.h"

namespace TableManager {
enum class ePerformType : int;
}

namespace Utility::Newbie {

/// Steps that play together: first all initialise, then all execute, each to its end and in their order.
class PerformGroup {
public:
    /// Stands for a neighbour that is not there.
    static const PerformGroup& None();

    int Count() const { return int(_list.size()); }
    PerformBase& operator[](int index) const { return *_list.at(std::size_t(index)); }
    void Add(std::unique_ptr<PerformBase> step) { _list.push_back(std::move(step)); }
    bool HasPerformType(TableManager::ePerformType type) const;

    // A step whose type the neighbour has as well is neither initialised nor released.
    Engine::Routine Initialize(const PerformGroup& prevGroup);
    Engine::Routine Execute();
    Engine::Routine Release(const PerformGroup& nextGroup);

private:
    std::vector<std::unique_ptr<PerformBase>> _list;
};

struct PerformFactory {
    /// A row of an unknown type becomes a step that only tells of it.
    static std::unique_ptr<PerformBase> Create(const TableManager::PerformSetting& setting);
};

struct PerformFilter {
    /// In the order in which they play. A step that takes the screen stands alone; the others in between form a group.
    static std::vector<std::shared_ptr<PerformGroup>> GetListGroup(int performId);
    static bool NeedBreakPoint(TableManager::ePerformType performType, const PerformGroup& group);
};

}  // namespace Utility::Newbie
