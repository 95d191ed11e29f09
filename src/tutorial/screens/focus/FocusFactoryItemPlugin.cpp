/*
 * Scrolls the factory's part list to one part, trying in each frame until it works. SetPartId has
 * to come before Execute, as it stores the id that MoveToItem gets.
 */
#include "tutorial/screens/focus/FocusFactoryItemPlugin.h"

#include "core/types/Format.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "ships/screens/parts/PartListView.h"
#include "tutorial/screens/focus/FocusScrolling.h"

ENGINE_COMPONENT(FocusFactoryItemPlugin);

PartListView* FocusFactoryItemPlugin::List() {
    HOTFIX(List);
    if (!_partListView) _partListView = GetObject().GetInParents<PartListView>(Engine::Inactive::Include);
    return _partListView;
}

void FocusFactoryItemPlugin::SetPartId(int partId) {
    HOTFIX(SetPartId, partId);
    _partId = partId;
    // The name holds the list's nowType at this moment and does not follow later changes. Outside
    // a list only the id is stored.
    if (const PartListView* const list = List()) SetPluginName(Core::Format("{0}_Part_{1:00}", list->nowType, partId));
}

Engine::Routine FocusFactoryItemPlugin::Execute(const TableManager::PerformSetting& setting) {
    HOTFIX_ROUTINE(Execute, setting);
    Engine::Routine scrolling = ScrollToTarget(pluginName(), [this] { return List() && List()->MoveToItem(_partId); });
    co_await std::move(scrolling);
}
