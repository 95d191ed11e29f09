/*
 * Turns the name of an environment into the path of its template and publishes it through one
 * value that all selectors share.
 */
#include "render/environment/EnvironmentSelector.h"

#include "core/types/Format.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(EnvironmentSelector);

CommonUtility::EventSystem::SubscribableField<std::string>& EnvironmentSelector::s_environmentPathName() {
    struct Chosen {
        CommonUtility::EventSystem::SubscribableField<std::string> path;
    };
    // The local struct gives this value a type of its own to be looked up by.
    return Engine::Service<Chosen>().path;
}

void EnvironmentSelector::SetEnvironment(const std::string& environmentName) {
    HOTFIX(SetEnvironment, environmentName);
    s_environmentPathName().SetValue(Core::Format(EnvironmentFileNameFormat, environmentName));
}
