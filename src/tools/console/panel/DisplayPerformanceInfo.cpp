/*
 * Replaces the device facts below the frame time with a count taken from ShiAIManager whenever
 * Print makes the text anew.
 */
#include "tools/console/panel/DisplayPerformanceInfo.h"

#include "battle/views/display/ShiAIManager.h"
#include "core/types/Format.h"
#include "engine/loop/Runtime.h"
#include "engine/object/ComponentClass.h"
#include "engine/ui/Text.h"

ENGINE_COMPONENT(DisplayPerformanceInfo);

std::map<const Engine::Component*, DisplayPerformanceInfo::GetObjectCount>&
DisplayPerformanceInfo::_getOverDrawEffectDelegates() {
    // The type is local to this function, so other code reaches the map by this function and not
    // by asking for the service.
    struct Counters {
        std::map<const Engine::Component*, GetObjectCount> functions;
    };
    return Engine::Service<Counters>().functions;
}

void DisplayPerformanceInfo::AppendExtendString(std::string& text) const {
    text += Core::Format("\nUpdateAICount : {0}", AISystem::ShiAIManager::Instance().CurrentUpdateCount());
}
