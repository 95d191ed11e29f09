#pragma once

#include <array>
#include <optional>

#include "battle/BattleTypes.h"
#include "core/memory/Counted.h"

namespace GameLogic {

/// A trigger of a stage's script: when this happens to the unit, send that order.
struct EventListenerInfo {
    GameLogic::InvokeEvent InvokeEvent = GameLogic::InvokeEvent::None;
    float InvokeEventValue = 0;  ///< the radius of an approach, or the id of the unit whose kill is awaited
    GameLogic::EventAction EventAction = GameLogic::EventAction::UnitAction;
    int EventTag = 0;  ///< the group that is called, or the skill that is used
};

/// A reaction: when the order of this group comes, do that.
struct EventHandlerInfo {
    GameLogic::UnitAction UnitAction = GameLogic::UnitAction::None;
    int GroupId = 0;
    /// For the update of a ship: its army and its fleet.
    std::array<Utility::MemoryManagement::Counted<Utility::MemoryManagement::IRefCountedObject>, 2> EventContent;
};

/// One line of a unit's script. All three records are values: the stages that battles on several threads share hand
/// out copies.
struct BattleEventInfo {
    std::optional<EventListenerInfo> EventListener;
    std::optional<EventHandlerInfo> EventHandler;
    bool IsRegisted = false;  ///< the unit listens for the handler's orders

    UnitAction GetUnitActionEvent() const { return EventHandler ? EventHandler->UnitAction : UnitAction::None; }
    InvokeEvent GetInvokeEvent() const { return EventListener ? EventListener->InvokeEvent : InvokeEvent::None; }
};
using IBattleEventInfo = BattleEventInfo;

}  // namespace GameLogic
