#pragma once

#include <memory>
#include <string>

#include "engine/template/Template.h"
#include "resources/loading/ObjectFieldSaveAsString.h"

/// One kind of mover. The worker reads the numbers, so they must not change while there are movers of the kind.
struct WindingBugSetting : Engine::Record {
    using WindingTemplate = Utility::TemplateObjectField;

    Engine::Field<std::string> name{this, "name"};
    /// Under which the loader pools its objects.
    Engine::Field<WindingTemplate> templatePath{this, "templatePath"};
    /// Is handed to the loader for that path. Without it, somebody else must have preloaded the path.
    Engine::Field<std::shared_ptr<Engine::Template>> template_{this, "template"};
    Engine::Field<bool> lockOnNode{this, "lockOnNode"};  ///< has no effect
    /// At each node the components of the mover's object hear "OnReachNode".
    Engine::Field<bool> hasReachedEvent{this, "hasReachedEvent"};
    Engine::Field<float> minSpeed{this, "minSpeed", 2};
    Engine::Field<float> maxSpeed{this, "maxSpeed", 5};
    Engine::Field<float> accelerate{this, "accelerate", 0.3f};    ///< per second, both ways
    Engine::Field<float> rotateForce{this, "rotateForce", 0.1f};  ///< the part of a turn that is done in one step
    Engine::Field<float> brakeRange{this, "brakeRange", 1};       ///< from the next node
    /// So far beside its leg, a mover steers straight back to it.
    Engine::Field<float> dragRange{this, "dragRange", 20};
    Engine::Field<float> raiseSpeed{this, "raiseSpeed", 1};  ///< has no effect
    Engine::Field<float> touchRange{this, "touchRange", 1};  ///< so close, a node is reached
};
