#include "battle/scene/camera/BattleCameraModule.h"

#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/BattleSceneEvents.h"

ENGINE_COMPONENT(BattleField::BattleCameraModule);

namespace BattleField {

void BattleCameraModule::OnStart() {
    HOTFIX(OnStart);
    RegisterListener(&BattleCameraModule::OnRecvCutsceneInterfaceEvent);
}

void BattleCameraModule::OnRecvCutsceneInterfaceEvent(const CutscenePlayerEvent& playerEvent) {
    HOTFIX(OnRecvCutsceneInterfaceEvent, playerEvent);
    _cutscenePlayer = playerEvent.CutscenePlayer;
}

void BattleCameraModule::SavePlayCutsceneData(const CutsceneBattleData& cutsceneData) {
    HOTFIX(SavePlayCutsceneData, cutsceneData);
    SendEvent(CutsceneInvokeEvent::Allocate(cutsceneData.PassiveTargetID));
    _cutsceneData = cutsceneData;
}

void BattleCameraModule::RemoveCutscene() {
    HOTFIX(RemoveCutscene);
    _cutsceneData.reset();
}

}  // namespace BattleField
