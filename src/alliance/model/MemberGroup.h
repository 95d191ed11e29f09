#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "core/types/OrderedMap.h"
#include "protocol/messages/Forward.h"

/// The players who want to join.
class MemberGroup {
public:
    using Applicant = std::shared_ptr<Wire::VerifyPlayerData>;

    /// One who is there already stays as he is.
    void Add(Applicant applicant);
    void Remove(std::uint64_t playerId);
    void Clear();
    std::vector<Applicant> GetList() const;
    int Count() const { return int(_applicationList.size()); }

private:
    Core::OrderedMap<std::uint64_t, Applicant> _applicationList;
};
