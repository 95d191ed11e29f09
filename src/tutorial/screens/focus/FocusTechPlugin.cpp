/*
 * Scrolls the tech tree to one research, trying in each frame until it works. SetTechId has to
 * come before Execute, as it stores the id to scroll to.
 */
#include "tutorial/screens/focus/FocusTechPlugin.h"

#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "research/screens/tech/TechTreeUI.h"
#include "tutorial/screens/focus/FocusScrolling.h"

ENGINE_COMPONENT(FocusTechPlugin);

void FocusTechPlugin::SetTechId(int techId) {
    HOTFIX(SetTechId, techId);
    _techId = techId;
    // The number is not padded: 7 gives Tech_7.
    SetPluginName("Tech_" + std::to_string(techId));
}

bool FocusTechPlugin::ScrollToTech() {
    HOTFIX(ScrollToTech);
    // Searches again on each try until a tree is found, then keeps it.
    if (!_techTreeUI) _techTreeUI = GetObject().GetInParents<TechTreeUI>(Engine::Inactive::Include);
    return _techTreeUI && _techTreeUI->ScrollTo(_techId);
}

Engine::Routine FocusTechPlugin::Execute(const TableManager::PerformSetting& setting) {
    HOTFIX_ROUTINE(Execute, setting);
    Engine::Routine scrolling = ScrollToTarget(pluginName(), [this] { return ScrollToTech(); });
    co_await std::move(scrolling);
}
