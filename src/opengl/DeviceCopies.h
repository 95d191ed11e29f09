#pragma once

#include <optional>
#include <unordered_map>

#include "engine/render/Revision.h"

namespace Engine {

/// What a device keeps for each texture or mesh, for as long as that lives.
template <class Copy>
class DeviceCopies {
public:
    struct Found {
        Copy& copy;
        bool isStale;  ///< new, or the original has changed since it was last found
    };

    Found Find(const Revision& original) {
        Entry& entry = _entries[original.Identity().get()];
        if (!entry.revision) entry.original = original.Identity();
        const bool isStale = entry.revision != original.Number();
        entry.revision = original.Number();
        return {entry.copy, isStale};
    }

    void DropOrphans() {
        std::erase_if(_entries, [](const auto& entry) { return entry.second.original.expired(); });
    }

    std::size_t Size() const { return _entries.size(); }

private:
    struct Entry {
        Copy copy;
        std::weak_ptr<const void> original;  ///< also keeps the key's address from being used again
        std::optional<std::uint64_t> revision;
    };

    std::unordered_map<const void*, Entry> _entries;
};

}  // namespace Engine
