#include "tutorial/screens/focus/FocusTechPlugin.h"

#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "research/screens/tech/TechTreeUI.h"

ENGINE_COMPONENT(FocusTechPlugin);

void FocusTechPlugin::SetTechId(int techId) {
    HOTFIX(SetTechId, techId);
    _techId = techId;
    SetPluginName("Tech_" + std::to_string(techId));
}

Engine::Routine FocusTechPlugin::Execute(const TableManager::PerformSetting& setting) {
    HOTFIX_ROUTINE(Execute, setting);
    if (auto* const tree = GetObject().GetInParents<TechTreeUI>(Engine::Inactive::Include)) tree->ScrollTo(_techId);
    co_await Engine::NextFrame();
}
