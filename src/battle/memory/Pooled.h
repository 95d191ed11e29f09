#pragma once

#include <concepts>
#include <cstdint>
#include <type_traits>
#include <typeinfo>

#include "battle/Forward.h"
#include "battle/memory/BattleMemory.h"
#include "core/memory/Counted.h"

namespace GameLogic {

/// Holds a pooled object: as long as a handle names it, it is neither ended nor used again. Whoever keeps a unit, an
/// info or a setting beyond the current call keeps a handle: `_target = Handle<ITargetableUnit>(target);`.
template <class T>
using Handle = Utility::MemoryManagement::Counted<T>;

/// The switches of the process as they stood when a battle began.
struct BattleSwitches {
    bool LOG_BATTLE = false;
    bool LOG_MOVEMENT = true;
    bool NO_DAMAGE_FLAG = false;
    bool SHIP_CAN_ATTACK = true;
    bool USE_SERVER_UNIT_POOL = true;
    bool USE_CLIENT_UNIT_POOL = true;
    bool USE_INFO_POOL = true;
    bool USE_SETTING_POOL = true;
    bool USE_POOL = true;
};

/// Base of everything that comes and goes in a battle: units, infos, settings, effects, events, minds.
///
///     class Mine : public Pooled {
///     public:
///         explicit Mine(int damage) : damage(damage) {}
///         int damage;
///         Handle<BaseUnit> layer;              // let go of by itself
///         BattleList<int> victims{Memory()};   // in the battle's memory, not on the heap
///     };
///     Handle<Mine> mine = Context().Make<Mine>(50);
///
/// Only the memory is used again. Each object is constructed when it is made and destructed with its last handle, so
/// it knows nothing of earlier battles and needs no code that resets it. Counting takes no lock: an object belongs to
/// the thread that steps its battle.
///
/// An object that was not made by a context, such as a local in a test, has none, and handles do not end it.
class Pooled {
public:
    /// The switch that sends objects of a class to the heap instead, for memory checkers. Classes name their own.
    static constexpr bool BattleSwitches::*PoolSwitch = &BattleSwitches::USE_POOL;

    Pooled(const Pooled&) = delete;
    Pooled& operator=(const Pooled&) = delete;

    int UseCount() const { return _useCount; }
    void Retain() { ++_useCount; }
    void Release() {
        if (--_useCount == 0) OnRelease();
    }

    /// Both are ready for the initialisers of members.
    BattleContext& Context() const { return *_context; }
    MemorySource Memory() const;

protected:
    Pooled();
    virtual ~Pooled() = default;

private:
    friend class BattleContext;

    void OnRelease() noexcept;

    BattleContext* _context;
    int _useCount = 1;
    std::uint32_t _pooledSize = 0;  ///< 0 on the heap
};

/// The object as a T, or null. For a final T, as all infos and settings of a step are, it costs one comparison.
template <class T, class Base>
T* As(Base* object) {
    if constexpr (std::is_final_v<T> && requires { static_cast<T*>(object); })
        return object && typeid(*object) == typeid(T) ? static_cast<T*>(object) : nullptr;
    else
        return dynamic_cast<T*>(object);
}
template <class T, class Base>
Handle<T> As(const Handle<Base>& object) {
    return Handle<T>(As<T>(object.Get()));
}

}  // namespace GameLogic
