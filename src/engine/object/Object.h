#pragma once

#include <cstdint>

#include "engine/object/Tracked.h"

namespace Engine {

/// A scene object or a component: anything that the engine destroys.
class Object : public Tracked {
public:
    using Id = std::uint64_t;

    /// Never reused in this process; objects made later have higher ids.
    Id GetId() const { return _id; }

    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    /// Ends the object at the end of the frame; until then it works and references to it stay full.
    void Destroy();
    /// Ends it at once: OnDisabled, then OnDestroyed, then references read as empty. The memory stays until the frame
    /// is over, so a callback under way may return into it.
    virtual void DestroyNow() = 0;
    /// Whether one of the two was called.
    bool IsEnding() const { return _ending; }

protected:
    Object();

    bool _ending = false;

private:
    const Id _id;
};

}  // namespace Engine
