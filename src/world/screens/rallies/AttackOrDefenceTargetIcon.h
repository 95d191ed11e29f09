#pragma once

#include "engine/object/Component.h"
#include "engine/template/Field.h"
#include "protocol/messages/Forward.h"

class PlayerPortraitIconUI;

/// The picture of one side of a battle: a player, a building or a resource field.
class AttackOrDefenceTargetIcon : public Engine::Component {
public:
    void SetTarget(const Wire::RallyObjectInfo& side);

private:
    Engine::Field<PlayerPortraitIconUI> PlayerPortraitIcon{this, "PlayerPortraitIcon", Engine::Unset::StaysEmpty};
};
