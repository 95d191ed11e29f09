/*
 * Carries a player's order over the event bus; the longer Allocate packs loose arguments into a
 * UserInputData and passes it to the Allocate declared through EVENT_FIELDS.
 */
#pragma once

#include "battle/UserInputData.h"
#include "engine/maths/Vector.h"
#include "events/bus/DeclareEvent.h"

/// The controls of the battle tell the battle scene what the player wants.
class UserInputEvent : public CommonUtility::EventSystem::EventBase<UserInputEvent> {
public:
    EVENT_FIELDS(Allocate, UserInputEvent, (GameLogic::UserInputData)InputData)

    static CommonUtility::EventSystem::Counted<UserInputEvent> Allocate(
        GameLogic::UserInputType inputType, int index, GameLogic::IUnit* target, const Engine::Vector3& point,
        std::function<void(GameLogic::IUnit*)> onSuccess) {
        // The point is copied by coordinate because the simulation has its own vector type.
        return Allocate(
            GameLogic::UserInputData{inputType, index, {point.x, point.y, point.z}, target, std::move(onSuccess)});
    }
};
