#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <utility>

#include "protocol/codec/Object.h"

namespace Standin {

/// What the state file holds of one owner.
struct KeptState {
    std::map<const Protocol::RecordSchema*, std::shared_ptr<Protocol::Object>> records;
    std::map<std::string, std::int64_t, std::less<>> numbers;
};

/// Records and numbers that outlast the server: a player's, or those of something that players share.
class Keeper {
public:
    explicit Keeper(KeptState kept = {}) : _kept(std::move(kept)) {}

    /// The one record of this type, empty at first. A family usually keeps its state in the answer to its load request.
    template <class T>
    T& Kept() {
        std::shared_ptr<Protocol::Object>& record = _kept.records[&T::Schema];
        if (!record) record = std::make_shared<T>();
        return static_cast<T&>(*record);
    }
    /// A copy takes the place of the record of this type.
    template <class T>
    void Keep(const T& record) {
        _kept.records[&T::Schema] = std::make_shared<T>(record);
    }
    /// For what no record has a place for; 0 at first.
    std::int64_t& Number(std::string_view name) {
        const auto found = _kept.numbers.find(name);
        return found != _kept.numbers.end() ? found->second : _kept.numbers[std::string(name)];
    }
    /// Of a schedule, a part or whatever needs one: from 1 up, never the same twice.
    std::int32_t NewId() { return std::int32_t(++Number("last id")); }

    const KeptState& State() const { return _kept; }

private:
    KeptState _kept;
};

}  // namespace Standin
