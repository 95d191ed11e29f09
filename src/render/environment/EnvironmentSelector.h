/*
 * Declares a component that publishes the chosen environment as a path that others can subscribe
 * to.
 */
#pragma once

#include <string>

#include "engine/template/Field.h"
#include "events/properties/SubscribableField.h"

namespace Engine {
class Toggle;
}

/// Tells whoever watches which template of an environment was chosen.
class EnvironmentSelector : public Engine::Component {
public:
    // The name replaces {0}: "Sea" gives "Assets/PublicAssets/Prefabs/Environment/Sea.prefab".
    static constexpr const char* EnvironmentFileNameFormat = "Assets/PublicAssets/Prefabs/Environment/{0}.prefab";

    // Static, so watchers need no selector to subscribe.
    static CommonUtility::EventSystem::SubscribableField<std::string>& s_environmentPathName();
    void SetEnvironment(const std::string& environmentName);

    Engine::Field<Engine::Toggle> cachedToggle{this, "cachedToggle", Engine::Unset::StaysEmpty};
};
