#pragma once

#include <array>

#include "battle/maths/Vector3.h"
#include "battle/memory/Pooled.h"

namespace GameLogic {

/// Up to twelve places around a target, 30 degrees apart, so that its attackers do not all steer for one spot. An
/// attacker keeps its place until it is released, wherever it moves.
class AttackerSpreadSystem {
public:
    explicit AttackerSpreadSystem(MemorySource memory = {}) : _refPositionMappingData(memory) {}

    /// Lays the places out and forgets all attackers. Those of a building lie on the water around it.
    void Init(ITargetableUnit& target);

    /// The attacker's place. It takes a free one that lies on its side, between the two and within its range; without
    /// one it is sent to the target itself.
    Vector3 Position(const IAttackableUnit& attacker);
    void Release(const IAttackableUnit& attacker);
    /// Whether it has a place and is near it. The reach is a squared distance; the attacker may be null.
    bool IsCloseEnough(const IAttackableUnit* attacker, float reachDistance) const;

    /// Gives an attacker without a place the one in its range that is nearest to the offset, free or not.
    bool GetPointNoEmpty(const IAttackableUnit& attacker, const Vector3& offsetVector, Vector3& returnValue);
    /// The squared distance of the target along the water.
    float Distance(const Vector3& position) const;

    /// A point of the ring of radius 2: 0 lies on +x, 3 on -z.
    static Vector3 GetNextPoint(int index);
    static Vector3 RotateAround(float distance, float angle);

private:
    static constexpr int RingPoints = 12;

    struct TargetablePositionData {
        Vector3 referencePosition;  ///< from the target
        int angleID = 0;
        float PositionLength = 0;  ///< the distance that it counts as
        int attachedUnits = 0;

        float PositionLengthSqr() const { return PositionLength * PositionLength; }
        float DistanceSqr(const Vector3& position) const;
    };
    struct Holder {
        int attackerIndex;
        int place;
    };

    void AddPlace(int angleID, const Vector3& offset, float length);
    void AddPlaceAroundBuilding(int angleID);
    const Holder* FindHolder(const IAttackableUnit& attacker) const;
    Vector3 Attach(const IAttackableUnit& attacker, int place);
    Vector3 WorldPoint(int place) const;

    const IUnit* targetUnit = nullptr;
    std::array<TargetablePositionData, RingPoints> _refPositions;
    int _refPositionCount = 0;
    BattleList<Holder> _refPositionMappingData;
};

}  // namespace GameLogic
