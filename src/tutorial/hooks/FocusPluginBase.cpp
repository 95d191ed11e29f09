/*
 * Supplies the default action of a target that is pointed at, a routine that ends at once.
 */
#include "tutorial/hooks/FocusPluginBase.h"

#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(FocusPluginBase);

Engine::Routine FocusPluginBase::Execute(const TableManager::PerformSetting& setting) {
    HOTFIX_ROUTINE(Execute, setting);
    co_return;
}
