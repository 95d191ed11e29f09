/*
 * Plays the gate dot's animation when an ArmyDestroyEvent arrives.
 */
#include "battle/scene/overlays/MiniMapGate.h"

#include "battle/units/base/BaseUnit.h"
#include "engine/motion/Animation.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/BattleSceneEvents.h"

ENGINE_COMPONENT(MiniMapGate);

void MiniMapGate::OnStart() {
    HOTFIX(OnStart);
    RegisterListener<ArmyDestroyEvent>(&MiniMapGate::HightLightDot);
}

void MiniMapGate::HightLightDot() {
    HOTFIX(HightLightDot);
    // An event that comes while the dot is inactive or disabled is dropped, not played later.
    if (IsActiveAndEnabled()) anmation->Play();
}
