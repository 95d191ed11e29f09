#pragma once

#include <vector>

#include "engine/maths/Vector.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class BattleSceneEntry;

/// Keeps the player's fleets and the next enemy in the middle of the view once he has sent the last, until he or
/// somebody else moves the camera.
class FleetFollower : public BaseComponent {
public:
    void OnEnabled() override;
    void OnFrame() override;

private:
    /// Nothing once the player has no ship afloat.
    std::vector<Engine::Vector3> FindFight() const;

    Engine::Field<BattleSceneEntry> _battle{this, "_battle"};
    Engine::Field<Engine::Transform> _rig{this, "_rig"};  ///< what carries the camera
    bool _isFollowing = false;
};
