#pragma once

#include <memory>

#include "engine/view/RayHit.h"
#include "events/bus/DeclareEvent.h"

namespace GameLogic {
class IVisibleUnit;
}
namespace ProtocolDefine {
struct Army;
}
struct StageFleetSave;

/// The star rewards of the chapters were loaded.
EVENT(OnChapterRewardUpdated);

/// The player chose the fleet for the stage, or the choice was loaded.
EVENT(OnStageFleetChanged, (std::shared_ptr<StageFleetSave>)fleetSave);

/// A tap in the aerial view, where the fleet is set up; without a unit when it hit none.
EVENT_MADE_BY(Alloc, OnAerialViewUnitClicked, (Engine::Ref<GameLogic::IVisibleUnit>)ClickedUnit);

/// The server refused the stage because it has not been scouted.
EVENT(OnBattlePrepareErrorEvent);

/// The battle begins with this army of the player.
EVENT_MADE_BY(Create, OnStageBattleStart, (std::shared_ptr<const ProtocolDefine::Army>)army);

/// A touch on the battlefield hit something, inside or outside the regions where ships may be placed.
EVENT_MADE_BY(Alloc, OnStageBattleClicked, (Engine::RayHit)hit, (bool)isInRegion);

/// The player has no fleet left to send.
EVENT(OnLastFleetSent);

/// A unit on the battlefield was tapped.
EVENT_MADE_BY(Alloc, OnStageBattleUnitClicked, (Engine::Ref<GameLogic::IVisibleUnit>)ClickedUnit);

/// The battle is decided.
EVENT_MADE_BY(AllocateSelf, OnStageBattleEnd);

/// The scene leaves the battle for the result.
EVENT(OnBattleEndEvent);

/// The server did not accept the result of the stage.
EVENT(OnBattleResponseErrorEvent);

/// The result of the battle is on the screen, won or lost.
EVENT(OnShowVictoryEvent);
