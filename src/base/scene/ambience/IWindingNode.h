#pragma once

#include <string>

#include "engine/template/Field.h"

/// What a mover does at a node that it has reached.
enum class WindingAction { Idle = 0, Pass = 1 };

/// A point of a path. Whoever implements it is a component.
class IWindingNode {
public:
    using Nodes = Engine::FieldList<IWindingNode>;

    /// Where the path goes on. Routing reorders this very list, so that movers take the ways by turns.
    virtual Nodes& NextNodes() = 0;
    // How long an idle mover waits, in seconds.
    virtual float MinTime() const = 0;
    virtual float MaxTime() const = 0;
    virtual WindingAction Action() const = 0;
    virtual const std::string& name() const = 0;
    /// In the world.
    virtual Engine::Vector3 GetPosition() const = 0;

protected:
    ~IWindingNode() = default;
};
