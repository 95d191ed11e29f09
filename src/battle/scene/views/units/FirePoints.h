#pragma once

#include <vector>

#include "engine/object/Transform.h"

/// The places from which a view's shots leave by turns.
class FirePoints {
public:
    void Add(Engine::Transform& point) { _points.emplace_back(point); }
    void Clear();
    bool IsEmpty() const { return _points.empty(); }
    Engine::Transform* First() const { return _points.empty() ? nullptr : _points.front().Get(); }

    /// The one after the last, so the first shot leaves from the second point. Null when there is none.
    Engine::Transform* Next();

private:
    std::vector<Engine::Ref<Engine::Transform>> _points;
    std::size_t _fireIndex = 0;
};
