#pragma once

#include <memory>
#include <vector>

#include "engine/maths/Vector.h"

class StorageItemBind;
class TraceEmission;
namespace Engine {
class Transform;
}

/// Lets an icon fly for each of the rewards. Those that land may bring up the player's new level.
void FlyRewards(TraceEmission& emission, Engine::Transform& from, const Engine::Vector3& to,
                const std::vector<std::shared_ptr<StorageItemBind>>& rewards);

/// Shows the player's new level if it has waited for the rewards.
void ShowWaitingLevelUp();
