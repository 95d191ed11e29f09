/*
 * Enters a hook in the runtime's PluginManager under its present name and takes it out again.
 */
#include "tutorial/hooks/NewbieBehaviour.h"

#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "tutorial/hooks/PluginManager.h"

ENGINE_COMPONENT(NewbieBehaviour);

void NewbieBehaviour::SetPluginName(const std::string& name) {
    HOTFIX(SetPluginName, name);
    // Has to come before the new name is set, since the manager looks the entry up by the hook's
    // current name.
    Unregister();
    _pluginName = name;
    Register();
}

void NewbieBehaviour::Register() {
    HOTFIX(Register);
    GetRuntime().Service<Utility::Newbie::PluginManager>().Register(*this);
}

void NewbieBehaviour::Unregister() {
    HOTFIX(Unregister);
    GetRuntime().Service<Utility::Newbie::PluginManager>().Unregister(*this);
}
