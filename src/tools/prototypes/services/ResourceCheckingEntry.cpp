#include "tools/prototypes/services/ResourceCheckingEntry.h"

#include "core/log/Debug.h"
#include "engine/object/ComponentClass.h"
#include "engine/template/Operations.h"
#include "events/bus/EventSystem.h"

ENGINE_COMPONENT(ResourceCheckingEntry);
ENGINE_OPERATION(ResourceCheckingEntry, ScanEventSystemNullListeners);

using CommonUtility::Debug;

void ResourceCheckingEntry::ScanEventSystemNullListeners() {
    _invalidList.clear();
    CommonUtility::EventSystem::EventSystem::Instance().DumpInvalidListener(_invalidList);
    Debug::Log(Core::Format("Scaning Null Event Listeners: {0}", int(_invalidList.size())));
    for (const auto& listener : _invalidList)
        Debug::LogWarningFormat("Invalid Listener of Null Object: {0}", listener->CacheName());
}
