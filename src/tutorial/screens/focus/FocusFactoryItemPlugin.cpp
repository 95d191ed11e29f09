#include "tutorial/screens/focus/FocusFactoryItemPlugin.h"

#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "ships/screens/parts/PartListView.h"

ENGINE_COMPONENT(FocusFactoryItemPlugin);

void FocusFactoryItemPlugin::SetPartId(int partId) {
    HOTFIX(SetPartId, partId);
    _partId = partId;
    SetPluginName(Core::Format("{0}_Part_{1:00}", List().nowType, partId));
}

Engine::Routine FocusFactoryItemPlugin::Execute(const TableManager::PerformSetting& setting) {
    HOTFIX_ROUTINE(Execute, setting);
    List().MoveToItem(_partId);
    co_await Engine::NextFrame();
}

PartListView& FocusFactoryItemPlugin::List() const {
    return *GetObject().GetInParents<PartListView>(Engine::Inactive::Include);
}
