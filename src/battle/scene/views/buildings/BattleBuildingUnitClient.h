#pragma once

#include "battle/scene/views/buildings/BuildingUnitClient.h"
#include "battle/scene/views/units/FirePoints.h"
#include "battle/scene/views/units/IFirePoint.h"

class FaceTargetAPI;

/// The view of a tower that shoots. Its gun follows the one at whom the tower aims.
class BattleBuildingUnitClient : public BuildingUnitClient, public IFirePoint {
public:
    BattleBuildingUnitClient() : BattleBuildingUnitClient(Traits()) {}

    void OnUnitCreate() override;
    void OnUpdate(float dt) override;
    /// The slots of the model whose names contain "attack" by turns, or the object itself.
    Engine::Transform* GetNextFireTransform(const Engine::Vector3& target) override;

protected:
    explicit BattleBuildingUnitClient(Traits traits) : BuildingUnitClient(std::move(traits)) {}

private:
    void GenerateFirePoint();
    /// Null when the tower aims at nobody who is seen.
    BaseVisibleUnit* Target() const;

    FirePoints _firePoint;
    Engine::Ref<FaceTargetAPI> _faceTarget;
};
