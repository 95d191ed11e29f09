/*
 * Looks up the action class registered under actionName and lets a fresh instance of it change the
 * scene object.
 */
#include "resources/templates/PostAction.h"

#include <map>

namespace {

template <class Action>
std::unique_ptr<PostAction> Make() {
    return std::make_unique<Action>();
}

const std::map<std::string, std::unique_ptr<PostAction> (*)(), std::less<>> ActionDirectory{
    {"Rename", &Make<RenameAction>}};

}  // namespace

void PostAction::DoPostAction(Engine::SceneObject& target) const {
    if (invokeAction) {
        invokeAction(target);
        return;
    }
    const auto make = ActionDirectory.find(actionName.Get());
    if (make == ActionDirectory.end()) return;
    const auto action = make->second();
    // The made action gets both texts because RenameAction reads its own value, not the one of
    // this object.
    action->actionName = actionName.Get();
    action->value = value.Get();
    action->DoPostAction(target);
}
