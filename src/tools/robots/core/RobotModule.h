#pragma once

#include <cstddef>
#include <cstdint>
#include <stdexcept>
#include <string>

#include "app/subsystems/SystemManagerExtension.h"
#include "core/memory/RefCountedObject.h"

class RobotSettings;

namespace TableManager {
class ParameterSettingRemap;
}

/// Throws std::runtime_error when the robot has no such subsystem.
template <class System>
System& SubsystemOf(const Subsystems::ISystemManager& robot) {
    if (auto* const system = Subsystems::SystemManagerExtension::GetSubsystem<System>(&robot)) return *system;
    throw std::runtime_error("The robot has no " + Core::EnumText(System::SystemId));
}

/// What a module gets for one attempt, and what it answers.
struct RobotModuleConfig {
    Subsystems::ISystemManager* manager = nullptr;  ///< of the robot that acts
    const RobotSettings* setting = nullptr;
    float needWaitTime = 0;  ///< seconds until the robot's next turn
    std::string moduleName;  ///< the robot's state until then
    float passedTime = 0;    ///< seconds since the robot last acted
    const TableManager::ParameterSettingRemap* pSetting = nullptr;

    /// All but the constants.
    void Clear() { *this = {.pSetting = pSetting}; }
};

/// One kind of thing that robots do.
class IRobotModule {
public:
    virtual std::string ModuleName() const = 0;
    /// Its usual pause, in seconds.
    virtual float WaitTime() const = 0;
    /// Does at most one thing for the robot; false when there was nothing to do.
    virtual bool InitModule(RobotModuleConfig& c) = 0;

protected:
    ~IRobotModule() = default;
};

/// What all modules do around their own work, and their way to the robot's subsystems.
class RobotModuleBase : public IRobotModule {
public:
    std::string ModuleName() const final { return _moduleName; }
    float WaitTime() const final { return _waitTime; }
    bool InitModule(RobotModuleConfig& c) final;

    /// From 0 to below `count`, which is positive. All robots draw from one generator, which the clock has seeded.
    static std::size_t Random(std::size_t count);
    template <class List>
    static const auto& PickFrom(const List& list) {
        return list[Random(std::size(list))];
    }

    // For the steps that modules share.
    template <class System>
    System* Find() const {
        return Subsystems::SystemManagerExtension::GetSubsystem<System>(_manager);
    }
    template <class System>
    System& Get() const {
        return SubsystemOf<System>(*_manager);
    }
    /// Of the game master: "pm addship 201 100".
    void Command(const std::string& line) const;
    /// True when the robot has the gold. Otherwise it asks the game master for ten times as much, for a later turn.
    bool AffordOrAskGold(std::int64_t price) const;

protected:
    RobotModuleBase(std::string moduleName, float waitTime) : _moduleName(std::move(moduleName)), _waitTime(waitTime) {}
    ~RobotModuleBase() = default;

    virtual bool Act(const RobotModuleConfig& config) = 0;
    /// Names what was done, and answers true.
    bool Did(std::string action) {
        _moduleName = std::move(action);
        return true;
    }

    Subsystems::ISystemManager* _manager = nullptr;
    std::string _moduleName;

private:
    const float _waitTime;
};

/// The base of module T. An object is taken from its pool for one attempt and goes back with its holder, however the
/// attempt ends. All robots share the pool, and nothing is reset: timers and names carry over to the next attempt.
template <class T>
class RobotModule : public RobotModuleBase, public Utility::MemoryManagement::RefCountedObject<T> {
public:
    using Utility::MemoryManagement::RefCountedObject<T>::Allocate;

protected:
    using RobotModuleBase::RobotModuleBase;
};

/// Opens each time the attempts of all robots together have brought so many seconds.
class RobotGate {
public:
    bool Pass(float passedTime, float seconds) {
        _timer += passedTime;
        if (_timer < seconds) return false;
        _timer = 0;
        return true;
    }
    void Set(float timer) { _timer = timer; }

private:
    float _timer = 0;
};
