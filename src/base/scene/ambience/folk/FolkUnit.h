#pragma once

#include "engine/maths/Vector.h"
#include "engine/object/Tracked.h"

namespace Engine {
class SceneObject;
class Transform;
}  // namespace Engine
class FolkAgent;
class WindingNode;

namespace Folk {

struct FolkConfig;
class FolkNodeMap;

enum class eFolkState { Move = 0, Effect = 1 };

/// One walker: it lifts off, travels to any node of the map, lands, works there for a while and goes on to the next.
/// While the map has no node it waits out of sight.
class FolkUnit {
public:
    /// Both must outlive it, and the configuration must have a template.
    FolkUnit(const FolkNodeMap& info, const FolkConfig& config, Engine::SceneObject& parent);

    /// In which of the manager's frames it decides.
    int SliceId() const { return 0; }
    const FolkNodeMap& Info() const { return _info; }
    /// Null once that is destroyed.
    Engine::SceneObject* GetObject() const;

    void MoveTo(Engine::Vector3 position);
    /// Decides on target, speed, height and heading.
    void Update();
    void OnPhysicsStep(float deltaTime);
    /// Destroys its object.
    void Dispose();

private:
    void ChooseTarget();
    void Arrive();

    const FolkNodeMap& _info;
    const FolkConfig& _config;
    float _spawnDelay;
    float _speed = 0;
    float _height = 0;
    Engine::Vector3 _position;     ///< on the ground
    Engine::Vector3 _facingAngle;  ///< a direction, shorter than 1 in a turn
    Engine::Ref<Engine::Transform> _trans;
    Engine::Ref<FolkAgent> _agent;
    Engine::Ref<WindingNode> _targetNode;
    eFolkState _folkState = eFolkState::Move;
    float _stateTime = 0;  ///< left of the work
};

}  // namespace Folk
