#pragma once

#include "engine/object/Component.h"
#include "engine/template/Field.h"

class PlayerPositionInfo;

/// A fixed number of badges for the positions of the player's alliance, the highest first.
class GuildAuthorityColumn : public Engine::Component {
public:
    void OnEnabled() override;

private:
    Engine::FieldList<PlayerPositionInfo> PositionList{this, "PositionList"};
};
