/*
 * Offers a method without parameters for each building state, so that each can be triggered on its
 * own, and leads them all to one optional target.
 */
#pragma once

#include "base/scene/buildings/BuildingState.h"
#include "engine/template/Field.h"

class BuildingStateController;

/// Shows a building's model in each of its states.
class BuildingTest : public Engine::Component {
public:
    void SetToBuilding();
    void SetToLevelUp();
    void SetToIdle();
    void SetToPreview();
    void SetToDestroy();
    void SetToUpgrading();

    void OnStart() override;

private:
    void Set(BuildingState state);

    // May stay unset, so each use has to test it first.
    Engine::Field<BuildingStateController> target{this, "target", Engine::Unset::StaysEmpty};
};
