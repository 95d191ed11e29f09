#pragma once

#include "tools/robots/core/RobotModule.h"

/// Takes the short cut through those quests of the tutorial that no other module would finish.
class NewbieSpecialModule final : public RobotModule<NewbieSpecialModule> {
public:
    NewbieSpecialModule() : RobotModule("", 1) {}

private:
    bool Act(const RobotModuleConfig& config) override;
};

/// Claims the reward of the quest that the player is shown, or begins its battle; otherwise that of any achievement.
class GetQuestRewardModule final : public RobotModule<GetQuestRewardModule> {
public:
    GetQuestRewardModule() : RobotModule("QuestReward", 1) {}

private:
    bool Act(const RobotModuleConfig& config) override;
    bool HandleOutSideQuest();
    bool HandleGovementQuest();
};

/// Sweeps one of the stages with three stars whose plays are limited and not used up.
class PVESweepModule final : public RobotModule<PVESweepModule> {
public:
    PVESweepModule() : RobotModule("GoPVE", 1) {}

private:
    bool Act(const RobotModuleConfig&) override { return TryPVE(); }
    bool TryPVE();
};

/// Gives the player the next name of the robots' list, or his id once that is used up.
class PlayerChangeNameModule final : public RobotModule<PlayerChangeNameModule> {
public:
    PlayerChangeNameModule() : RobotModule("ChangeName", 2) {}

private:
    bool Act(const RobotModuleConfig& config) override;
};
