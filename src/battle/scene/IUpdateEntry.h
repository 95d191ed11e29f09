#pragma once

#include <cstdint>

#include "engine/object/Callback.h"

namespace BattleField {

/// Steps what follows the time of a battle, which runs at the battle's speed and stands still while it is paused.
class IUpdateEntry {
public:
    /// Takes the seconds of the battle that have passed; 0 during a pause.
    using UpdateFunc = Engine::Callback<void(float step)>;

    /// Answers the id for RemoveUpdateFunc.
    virtual std::uint64_t AddUpdateFunc(UpdateFunc update) = 0;
    virtual void RemoveUpdateFunc(std::uint64_t id) = 0;

protected:
    ~IUpdateEntry() = default;
};

}  // namespace BattleField
