#pragma once

#include <string>

#include "engine/object/Tracked.h"

namespace Engine {
class SceneObject;
class Transform;
}  // namespace Engine

/// A model that a thing on the world map shows, borrowed from the loader. Give it back before the thing serves another
/// tile.
class TileModel {
public:
    /// Puts the template at this path, which must be loaded, onto the place. It stays while it is shown again, and
    /// another one takes its turn. False when there is no such template, and then no model either.
    bool Show(const std::string& path, Engine::Transform& place);
    void Clear();

    /// Null without a model.
    Engine::SceneObject* Object() const { return _object; }
    /// Empty without a model.
    const std::string& Path() const { return _path; }

private:
    std::string _path;
    Engine::Ref<Engine::SceneObject> _object;
};
