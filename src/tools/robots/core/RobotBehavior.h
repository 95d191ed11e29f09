#pragma once

#include <string>
#include <vector>

#include "core/memory/RefCountedObject.h"
#include "engine/object/Tracked.h"
#include "tools/robots/core/RobotBaseComponent.h"
#include "tools/robots/core/RobotTasks.h"

class RobotSettings;
struct RobotModuleConfig;

namespace Subsystems {
class ISystemManager;
}

/// Plays one client turn by turn. In a turn the entries that all robots share are offered in the order of the moment,
/// until a module finds something to do. Then the robot waits as long as that module asked for, otherwise a second.
class RobotTurns : public IUpdateInterface {
public:
    /// Decides which modules take part.
    Engine::Ref<const RobotSettings> settings;
    /// What the robot did last, or "None".
    std::string nowState;

    /// In place of the wait that runs.
    void Wait(float time);

protected:
    ~RobotTurns() = default;

    /// Begins anew with this client, or with none.
    void Relocate(Subsystems::ISystemManager* manager);
    /// Counts the time, and takes a turn if the wait is over.
    void Play(float dt);
    RobotModuleConfig& FillContext() const;

    Subsystems::ISystemManager* _manager = nullptr;
    float _passedTime = 0;  ///< since it last acted
    bool _canDoNext = false;

private:
    Engine::Routine Waiting(float time);

    RobotTask _waiting;
};

/// The player of a robot that is logged in.
class RobotBehavior final : public Utility::MemoryManagement::RefCountedObject<RobotBehavior>, public RobotTurns {
public:
    /// Lines that the robots use up one after another.
    struct Sequence {
        std::vector<std::string> lines;
        std::size_t index = 0;
    };
    static Sequence& s_cachedChatSequence();
    static Sequence& s_cachedNameSequence();
    // Empty once they are used up.
    static std::string GetNextChat();
    static std::string GetNextName();

    /// Makes the list of entries anew.
    static void BehaviorInit();
    /// Once in every frame.
    static void ShaffleBehavior();

    static Utility::MemoryManagement::Counted<RobotBehavior> Allocate(Subsystems::ISystemManager& manager,
                                                                      std::string account);

    /// Starts to play, with an attempt to rename the player.
    void InitBehavior();
    void StartAI();
    /// After it the next turn needs StartAI and a Wait.
    void StopAI();
    void TryReName();

    std::string Account() const override { return _account; }
    void OnUpdate(float dt) override { Play(dt); }

protected:
    void OnRelease() override;

private:
    std::string _account;
};

/// Plays any client by itself, such as the game's own, whenever that is connected and ready.
class RobotSinglePlayer final : public Utility::MemoryManagement::RefCountedObject<RobotSinglePlayer>,
                                public RobotTurns {
public:
    /// It plays as long as it is held, which the manager must outlast.
    static Utility::MemoryManagement::Counted<RobotSinglePlayer> Allocate(Subsystems::ISystemManager& manager,
                                                                          const RobotSettings& settings);

    void OnUpdate(float dt) override;

protected:
    void OnRelease() override;
};
