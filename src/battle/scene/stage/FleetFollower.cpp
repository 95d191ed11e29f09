/*
 * Moves the camera rig so that the player's side and the nearest enemy stay in view. Following
 * starts with OnLastFleetSent and ends with a camera focus event, the end of the battle or a
 * camera gesture by the player. In each frame FindFight gathers the places that matter,
 * NearestView finds a camera position for them, and the rig goes part of the way there.
 */
#include "battle/scene/stage/FleetFollower.h"

#include <algorithm>
#include <cmath>

#include "battle/scene/entry/BattleSceneEntry.h"
#include "battle/units/base/UnitRoles.h"
#include "engine/input/Fingers.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Cameras.h"
#include "engine/view/NearestView.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "events/catalogue/StageEvents.h"

ENGINE_COMPONENT(FleetFollower);

using Engine::Vector3;

namespace {

/// A drag over the sea, or a pinch.
bool IsPlayerMovingCamera() {
    const auto& fingers = Engine::Service<Engine::Fingers>();
    const auto isDrag = [&](const Engine::FingerPtr& finger) {
        return !finger->StartedOverInterface() && Length(finger->MovementSinceStart()) > fingers.tapDistance;
    };
    // A second finger counts at once, even if it rests on the interface or has not moved.
    return fingers.All().size() > 1 || std::ranges::any_of(fingers.All(), isDrag);
}

}  // namespace

void FleetFollower::OnEnabled() {
    HOTFIX(OnEnabled);
    RegisterListener<OnLastFleetSent>([this] { _isFollowing = true; });
    RegisterListener<CameraFocusEvent>([this] { _isFollowing = false; });
}

void FleetFollower::OnFrame() {
    HOTFIX(OnFrame);
    constexpr float Nearest = 16, Lag = 1.2f;  // seconds
    // Once this turns false it stays so until the next OnLastFleetSent; lifting the finger does
    // not resume the following.
    _isFollowing = _isFollowing && _battle->IsBattling() && !IsPlayerMovingCamera();
    const Engine::Camera* const camera = Engine::Service<Engine::Cameras>().Main();
    if (!_isFollowing || !camera) return;
    const std::vector<Vector3> fight = FindFight();
    if (fight.empty()) return;
    const Engine::Transform& eye = camera->GetTransform();
    const float side = 0.225f * camera->Aspect();
    const Engine::ViewMargins middle{.left = side, .right = side, .up = 0.2f, .down = 0.12f};
    const Vector3 way = NearestView(fight, eye.Rotation(), middle, Nearest) - eye.Position();
    // The share depends on the time passed, not on the number of frames: 0.12 seconds cover about
    // 9.5 percent of the way, in one frame or in two.
    _rig->SetPosition(_rig->Position() + way * (1 - std::exp(-GetRuntime().Time().delta / Lag)));
}

std::vector<Vector3> FleetFollower::FindFight() const {
    HOTFIX(FindFight);
    std::vector<Vector3> own, enemies;
    Vector3 middle;
    BattleSceneEntry::Units units;
    _battle->GetAllUnits(units);
    for (const auto& unit : units) {
        const GameLogic::ITargetableUnit* const target = unit->AsTarget();
        if (!target || unit->IsDead() || !target->IsSeen()) continue;
        // The camp alone decides, so other players' attackers count as own too.
        const bool isOwn = unit->UnitInfo()->CampType == GameLogic::CampType::Attacker;
        (isOwn ? own : enemies).emplace_back(unit->unitPosition());
        if (isOwn) middle += own.back();
    }
    // Returning here also keeps the division below from a count of zero. An empty result leaves
    // the camera where it is.
    if (own.empty() || enemies.empty()) return own;
    middle = middle / float(own.size());
    // Only one enemy is added, so distant ones do not widen the view. With own units at 0 and 10
    // on a line, the middle is 5, and of enemies at 12 and 30 the one at 12 is taken.
    own.push_back(*std::ranges::min_element(enemies, {}, [&](const Vector3& place) { return Length(place - middle); }));
    return own;
}
