#pragma once

#include <cstdint>
#include <memory>

#include "core/types/OrderedMap.h"
#include "engine/maths/Vector.h"

namespace Subsystems {
class SubsystemBase;
}
class March;

/// The marches that are known on the world map. Each change is announced (MarchEvents.h).
class MarchModel {
public:
    using Marches = Core::OrderedMap<std::uint64_t, std::shared_ptr<March>>;

    /// The events go to the owner's bus.
    explicit MarchModel(const Subsystems::SubsystemBase& owner) : _owner(owner) {}

    const Marches& MarchDict() const { return _marches; }
    /// Null when there is none.
    std::shared_ptr<March> TryGetMarch(std::uint64_t id) const;

    /// Adds it, or puts it in the place of the one with its id.
    void UpdateMarch(std::shared_ptr<March> march);
    /// Answers whether there was one.
    bool DeleteMarch(std::uint64_t id);
    /// Deletes those that the batch with this stamp should have brought and has not: their routes cross its area but
    /// not the one before. Each area is given by two opposite corners.
    void CheckMarch(std::int64_t updateTime, Engine::Vector2 newRectPos1, Engine::Vector2 newRectPos2,
                    Engine::Vector2 oldRectPos1, Engine::Vector2 oldRectPos2);
    void ClearAll();

private:
    const Subsystems::SubsystemBase& _owner;
    Marches _marches;
};
