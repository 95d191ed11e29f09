/*
 * Builds the events that tell the rest of the client about the stages. Each Initialize turns one
 * kind of server answer into an event, and starts from Alloc, which sets the type and blanks all
 * other fields. Listeners tell the events apart by their type.
 */
#include "battle/stage/BattleSceneEvent.h"

#include "protocol/messages/Battles.h"

// Resets every field, so an event does not depend on the state in which Allocate hands it over. A
// field added to the class has to be reset here as well.
BattleSceneEvent::Made BattleSceneEvent::Alloc(BattleEventType type) {
    Made event = Allocate();
    event->battleEventType = type;
    event->TacticsPoint = event->Stars = event->BattleResult = event->CaptainExp = 0;
    event->UserArmy = nullptr;
    event->StageInfo = nullptr;
    event->BattleResultInfo = nullptr;
    event->SpawnUnitCount.clear();
    event->Rewards.clear();
    event->Captains.clear();
    return event;
}

BattleSceneEvent::Made BattleSceneEvent::Initialize(const Wire::MSG_GS2CL_STAGE_PREPARE_RESPONSE& response) {
    Made event = Alloc(BattleEventType::OnStageTeamResponse);
    event->UserArmy = response.army;
    event->SpawnUnitCount = response.fleetCount;
    event->TacticsPoint = response.tacticsPoint;
    return event;
}

BattleSceneEvent::Made BattleSceneEvent::Initialize(const Wire::MSG_GS2CL_STAGE_FINISH_RESPONSE& response) {
    Made event = Alloc(BattleEventType::OnStageFinishResponse);
    // Wraps the goods of the one battle in a list, so that listeners read them in the same form as
    // those of a sweep.
    event->Rewards.emplace_back(std::make_shared<Wire::StageReward>())->reward = response.reward;
    event->BattleResult = response.nBattleResult;
    event->BattleResultInfo = response.battleresult;
    event->StageInfo = response.stageInfo;
    event->Stars = response.stars;
    event->Captains = response.captain;
    event->CaptainExp = response.captainExp;
    return event;
}

BattleSceneEvent::Made BattleSceneEvent::Initialize(const Wire::MSG_GS2CL_STAGE_WIPE_OUT_RESPONSE& response) {
    Made event = Alloc(BattleEventType::OnSweepResponse);
    event->Rewards = response.stageReward;
    return event;
}
