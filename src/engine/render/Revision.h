#pragma once

#include <cstdint>
#include <memory>

namespace Engine {

/// Tells a graphics device whether its copy of a texture or mesh is still good. The device copies when it first draws
/// the thing, and after that only when the revision has moved on.
class Revision {
public:
    Revision() = default;
    /// A copied thing is another thing; one that is assigned to has changed.
    Revision(const Revision&) {}
    Revision& operator=(const Revision&) {
        Advance();
        return *this;
    }

    /// Call it after each change. Costs nothing until the next drawing.
    void Advance() { ++_number; }
    std::uint64_t Number() const { return _number; }

    /// Stands for the thing and ends with it, so that a device knows when to drop its copy.
    const std::shared_ptr<const void>& Identity() const {
        if (!_identity) _identity = std::make_shared<char>();
        return _identity;
    }

private:
    std::uint64_t _number = 0;
    mutable std::shared_ptr<const void> _identity;
};

}  // namespace Engine
