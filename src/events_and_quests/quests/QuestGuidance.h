#pragma once

#include <optional>

#include "events_and_quests/OutsideQuestInfo.h"

namespace Subsystems {
class ISystemManager;
}

/// Finds the quest that the main screen recommends, and takes the player to where a quest is done.
class QuestGuidance {
public:
    QuestGuidance() = delete;

    /// The tutorial's comes before the government's. Afterwards usedSystem is the process-wide manager again.
    static std::optional<OutsideQuestInfo> GetOutSideQuest();

    /// By the quest's first condition; most kinds lead nowhere.
    static void Guidance(int questID);
    static void GuidToBuilding(int buildingID);
    static void GuidToTech(int techId);
    /// Nothing happens without a shipyard.
    static void GuidToShipProduce(int shipId);
    static void GuidToPVE(int stageId);

    /// The process-wide manager unless another was set.
    static const Subsystems::ISystemManager* usedSystem();
    static void SetUsedSystem(const Subsystems::ISystemManager* manager) { _inputManager = manager; }

private:
    static inline const Subsystems::ISystemManager* _inputManager = nullptr;
};
