/*
 * Scrolls the headquarters' list to one captain, trying in each frame until it works. SetCaptainId
 * has to come before Execute, as it sets both the id to scroll to and the plugin's name.
 */
#include "tutorial/screens/focus/FocusCaptainPlugin.h"

#include "captains/screens/headquarters/HeadquarterUI.h"
#include "core/types/Format.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "tutorial/screens/focus/FocusScrolling.h"

ENGINE_COMPONENT(FocusCaptainPlugin);

void FocusCaptainPlugin::SetCaptainId(int captainId) {
    HOTFIX(SetCaptainId, captainId);
    _captainId = captainId;
    // Pads to two digits: 7 gives Captain_07.
    SetPluginName(Core::Format("Captain_{0:00}", captainId));
}

bool FocusCaptainPlugin::ScrollToCaptain() {
    HOTFIX(ScrollToCaptain);
    // Looked up once and kept; while nothing is found, the next try searches again.
    if (!_headquarterUI) _headquarterUI = GetObject().GetInParents<HeadquarterUI>(Engine::Inactive::Include);
    return _headquarterUI && _headquarterUI->ScrollToCaptain(_captainId);
}

Engine::Routine FocusCaptainPlugin::Execute(const TableManager::PerformSetting& setting) {
    HOTFIX_ROUTINE(Execute, setting);
    Engine::Routine scrolling = ScrollToTarget(pluginName(), [this] { return ScrollToCaptain(); });
    co_await std::move(scrolling);
}
