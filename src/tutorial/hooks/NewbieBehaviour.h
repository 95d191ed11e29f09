#pragma once

#include "engine/object/Component.h"
#include "engine/template/Field.h"
#include "tutorial/hooks/IPlugin.h"

/// A hook of the tutorial that is registered under its name while it is enabled.
class NewbieBehaviour : public Engine::Component, public Utility::Newbie::IPlugin {
public:
    bool IsRunnable() const override { return IsActiveAndEnabled(); }
    const std::string& pluginName() const override { return _pluginName.Get(); }
    Engine::Transform& transform() const override { return GetTransform(); }

    /// For hooks that are named after their data. It registers also while it is disabled.
    void SetPluginName(const std::string& name);
    void Register();
    void Unregister();

    void OnEnabled() override { Register(); }
    void OnDisabled() override { Unregister(); }
    void OnDestroyed() override { Unregister(); }

private:
    Engine::Field<std::string> _pluginName{this, "_pluginName"};
};
