/*
 * Passes a click on as an OnNewbieStageSpawn. The pointer event is copied into shared ownership,
 * so the new event does not depend on the caller's reference.
 */
#include "battle/scene/stage/StageSpawnPlugin.h"

#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/TutorialEvents.h"

ENGINE_COMPONENT(StageSpawnPlugin);

void StageSpawnPlugin::OnPointerClick(Engine::PointerEvent& event) {
    HOTFIX(OnPointerClick, event);
    CommonUtility::EventSystem::EventSystem::Instance().SendEvent(
        OnNewbieStageSpawn::Alloc(std::make_shared<const Engine::PointerEvent>(event)));
}
