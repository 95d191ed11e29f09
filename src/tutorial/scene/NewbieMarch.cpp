#include "tutorial/scene/NewbieMarch.h"

#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "world/WorldSceneUtility.h"
#include "world/marches/MarchEvents.h"

ENGINE_COMPONENT(NewbieMarch);

Engine::Routine NewbieMarch::Execute(const TableManager::PerformSetting& setting) {
    HOTFIX_ROUTINE(Execute, setting);
    constexpr int MostSecondsLate = 5;
    const WorldMapPosition from = WorldSceneUtility::Vector3ToWorldMapIndex(_from->Position());
    const WorldMapPosition to = WorldSceneUtility::Vector3ToWorldMapIndex(_to->Position());
    _hasReached = false;
    const auto march = std::make_shared<March>(0, from.x, from.y, to.x, to.y, _duration, _relation);
    march->OnMarchEnd = {this, &NewbieMarch::OnMarchEnd};
    CommonUtility::EventSystem::EventSystem::Instance().SendEvent(MarchAddEvent::Allocate(march));
    // No map may show it.
    while (!_hasReached && march->RemindTime() > -MostSecondsLate) co_await Engine::NextFrame();
}

void NewbieMarch::OnMarchEnd() {
    HOTFIX(OnMarchEnd);
    _hasReached = true;
}
