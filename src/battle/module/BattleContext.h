#pragma once

#include <array>
#include <concepts>
#include <memory>
#include <new>
#include <optional>
#include <utility>

#include "battle/formulas/BattleFormula.h"
#include "battle/maths/Vector3.h"
#include "battle/memory/Pooled.h"
#include "battle/units/records/SimulatorLogger.h"

namespace GameLogic {

/// The constants that all ships of a battle share. The driver sets them before it makes the first ship.
struct ShipConstants {
    float DurableParameter = 0;    ///< hit points of one ship for each point of Durable
    float DamageResultToBT_1 = 0;  ///< share of a hit that a shield takes
    float DamageResultToBT_2 = 0;
    float LBDamageResultToBT_1 = 0;  ///< the same for a hit at its low bound
    float LBDamageResultToBT_2 = 0;
};

/// A position and Euler angles.
using Placement = std::array<BattleField::Utility::Vector3, 2>;

/// What the objects of one battle share, so that battles on other threads share nothing with it: the memory, the
/// switches and the few values that are nobody's own. A module has one context for all its battles; every pooled object
/// reaches it through Context().
///
/// It lasts until the module and the last object that it made are gone, so a late handle is always safe to drop.
class BattleContext {
public:
    static Handle<BattleContext> Create();
    BattleContext(const BattleContext&) = delete;
    BattleContext& operator=(const BattleContext&) = delete;

    /// A new object in the battle's memory; see Pooled.
    template <std::derived_from<Pooled> T, class... Args>
    Handle<T> Make(Args&&... args) {
        static_assert(alignof(T) <= BattleMemory::Alignment);
        Birth birth(*this, sizeof(T), switches.*T::PoolSwitch);
        Handle<T> object(new (birth.block) T(std::forward<Args>(args)...));
        birth.Finish(*object);
        return object;
    }
    MemorySource Memory() { return MemorySource(&_memory); }
    /// How many of the objects that it made have not ended yet.
    int LiveObjects() const { return _liveObjects; }

    /// Copies the switches of the process and forgets what the last battle left in the values below, but for the ship
    /// constants. The module's Init calls it.
    void BeginBattle();

    BattleSwitches switches;
    ShipConstants shipConstants;
    SimulatorLogger attack;     ///< how the last hit went
    FormulaHooks formulaHooks;  ///< they raise those flags; tools may switch the trace on
    int onFireAmount = 0;       ///< projectile views in flight; the views count, the simulation never reads it
    /// Where the last ship arrived. The orders of a stage's script carry it along.
    std::optional<Placement> lastArrival;

    void Retain() { ++_useCount; }
    void Release() {
        if (--_useCount == 0) delete this;
    }

private:
    friend class Pooled;

    /// The block of an object under construction. It goes back if the constructor throws.
    struct Birth {
        Birth(BattleContext& context, std::size_t size, bool isPooled);
        Birth(const Birth&) = delete;
        ~Birth();
        void Finish(Pooled& object);

        BattleContext& context;
        std::uint32_t pooledSize;
        void* block;
    };

    BattleContext();
    ~BattleContext() = default;
    void Free(void* block, std::uint32_t pooledSize) noexcept;

    BattleMemory _memory;
    int _useCount = 0;
    int _liveObjects = 0;
};

}  // namespace GameLogic
