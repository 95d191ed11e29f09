/*
 * Answers the loss of an army with a banner: the camp that lost picks one of two texts, then the
 * animator is triggered. Cinematics disable that animator when they start and enable it again when
 * they end.
 */
#include "battle/scene/overlays/BattleAlertMessageScript.h"

#include "engine/motion/Animator.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/BattleSceneEvents.h"

ENGINE_COMPONENT(BattleAlertMessageScript);

void BattleAlertMessageScript::OnStart() {
    HOTFIX(OnStart);
    RegisterListener(&BattleAlertMessageScript::OnArmyDestroy);
    RegisterListener<BattleField::CinematicsPlayEvent>([this] { messageFrame->SetEnabled(false); });
    RegisterListener<BattleField::CinematicsEndEvent>([this] { messageFrame->SetEnabled(true); });
}

void BattleAlertMessageScript::OnArmyDestroy(const ArmyDestroyEvent& event) {
    HOTFIX(OnArmyDestroy, event);
    static const Engine::NameId Trigger = "Trigger";
    const bool isDefender = event.Camp == GameLogic::CampType::Defender;
    // Both are set each time, so the text of an earlier banner cannot remain beside the new one.
    attackText->SetActive(isDefender);
    defanceText->SetActive(!isDefender);
    messageFrame->SetTrigger(Trigger);
}
