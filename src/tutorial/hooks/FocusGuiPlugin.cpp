/*
 * Lets a lesson use a target only while both its window's root and the target itself are active
 * and enabled.
 */
#include "tutorial/hooks/FocusGuiPlugin.h"

#include "core/log/Debug.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "ui/windows/UIRootHandler.h"

ENGINE_COMPONENT(FocusGuiPlugin);

bool FocusGuiPlugin::IsRunnable() const {
    HOTFIX(IsRunnable);
    // A failed search is not kept, so the next call searches again.
    if (!_root) _root = GetObject().GetInParents<Utility::UI::UIRootHandler>(Engine::Inactive::Include);
    if (_root) return _root->IsActiveAndEnabled() && IsActiveAndEnabled();
    CommonUtility::Debug::LogErrorFormat("{0} not found", pluginName());
    return false;
}
