/*
 * Announces a march between two map positions through the event system, then waits frame by frame
 * until the march reports its end or the time limit has passed.
 */
#include "tutorial/scene/NewbieMarch.h"

#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "world/WorldSceneUtility.h"
#include "world/marches/MarchEvents.h"

ENGINE_COMPONENT(NewbieMarch);

Engine::Routine NewbieMarch::Execute(const TableManager::PerformSetting& setting) {
    HOTFIX_ROUTINE(Execute, setting);
    // Added to the duration: a march of 10 seconds is waited for no longer than about 15.
    constexpr double MostSecondsLate = 5;
    const WorldMapPosition from = WorldSceneUtility::Vector3ToWorldMapIndex(_from->Position());
    const WorldMapPosition to = WorldSceneUtility::Vector3ToWorldMapIndex(_to->Position());
    // Reset before the event goes out, since a flag left over from an earlier run would end the
    // wait at once.
    _hasReached = false;
    const auto march = std::make_shared<March>(0, from.x, from.y, to.x, to.y, _duration, _relation);
    march->OnMarchEnd = {this, &NewbieMarch::OnMarchEnd};
    CommonUtility::EventSystem::EventSystem::Instance().SendEvent(MarchAddEvent::Allocate(march));
    // No map may show it.
    const double latest = GetRuntime().Time().now + _duration + MostSecondsLate;
    while (!_hasReached && GetRuntime().Time().now < latest) co_await Engine::NextFrame();
}

void NewbieMarch::OnMarchEnd() {
    HOTFIX(OnMarchEnd);
    _hasReached = true;
}
