/*
 * Turns a click on the dot into an event that carries the unit's position with the turned camera
 * offset already added, and plays the dot's animation on request.
 */
#include "battle/scene/overlays/BigMapUnit.h"

#include "battle/scene/BattleMapOffsets.h"
#include "battle/units/base/BaseUnit.h"
#include "engine/motion/Animation.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/BattleSceneEvents.h"

ENGINE_COMPONENT(BigMapUnit);

void BigMapUnit::OnClick() {
    HOTFIX(OnClick);
    SendEvent(MapUnitClickEvent::Allocate(RealPosition() + BattleMapOffsets::Turned(BattleMapOffsets::SCameraOffset)));
}

void BigMapUnit::PlayBeDestroy() {
    HOTFIX(PlayBeDestroy);
    if (auto* const animation = Get<Engine::Animation>()) animation->Play();
}
