#pragma once

#include "app/subsystems/NetworkSubsystemBase.h"

/// How far the player is in the chapters of the tutorial.
struct NewbieQuestGroup {
    int CurrentChapterId = 0;  ///< 0 when all are done
    bool IsChapterComplete = false;
};

/// The player's progress in the tutorial. The class that loads it from the server is still to come.
class NewbieSystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::NewbieSystem;

    const NewbieQuestGroup& NewbieQuests() const { return _newbieQuests; }
    /// The flags have arrived from the server.
    bool HasNewbieFlags() const { return _hasNewbieFlags; }
    /// Sets a flag on the server.
    virtual void RequestFinishNewbie(int id) = 0;

protected:
    NewbieSystem() : NetworkSubsystemBase(SystemId) {}

    NewbieQuestGroup _newbieQuests;
    bool _hasNewbieFlags = false;
};
