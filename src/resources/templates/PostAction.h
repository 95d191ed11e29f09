#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/template/Field.h"

/// Something that is done to a template after its export, chosen by name.
class PostAction : public Engine::Data, public Engine::FieldOwner {
public:
    Engine::Field<std::string> actionName{this, "actionName"};
    Engine::Field<std::string> value{this, "value"};
    std::function<void(Engine::SceneObject&)> invokeAction;  ///< goes before the name

    /// An unknown name does nothing.
    virtual void DoPostAction(Engine::SceneObject& target) const;
};

/// "Rename": the value is the new name.
class RenameAction final : public PostAction {
public:
    void DoPostAction(Engine::SceneObject& target) const override { target.SetName(value); }
};
