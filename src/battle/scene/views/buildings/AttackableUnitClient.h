#pragma once

#include "battle/scene/views/buildings/BattleBuildingUnitClient.h"

class PlayCutsceneEvent;

/// The view of a tower that shoots and cannot be shot at, so it has no bar. It is out of sight during close-ups.
class AttackableUnitClient : public BattleBuildingUnitClient {
public:
    AttackableUnitClient() : BattleBuildingUnitClient({.barSize = 0}) {}

    void OnUnitCreate() override;
    void RecycleSceneObject(int interval, float dt) override;

private:
    void OnRecvPlayCutscene(const PlayCutsceneEvent& e);

    int _preLayer = 0;
};
