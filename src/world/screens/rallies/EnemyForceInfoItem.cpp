/*
 * Fills in the enemy side of a battle: name, number of participants, countdown and icon.
 */
#include "world/screens/rallies/EnemyForceInfoItem.h"

#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Alliance.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/text/UITextHandler.h"
#include "world/screens/rallies/AttackOrDefenceTargetIcon.h"
#include "world/screens/rallies/TroopCountdownSlider.h"

ENGINE_COMPONENT(EnemyForceInfoItem);

void EnemyForceInfoItem::Draw(const RallyItemInfo& rally) {
    HOTFIX(Draw, rally);
    if (TargetName) TargetName->SetStringKey(rally.GetEnemyTargetName());
    ParticipantCount->SetText(rally.GetEnemyCount());
    if (CountdownSlider) {
        // The enemy is on the march only in the two defence modes. In other modes the slider is
        // hidden and gets no data.
        const bool isComing =
            rally.BattleMode == BattleMode::RallyDefense || rally.BattleMode == BattleMode::SingleDefens;
        CountdownSlider->GetObject().SetActive(isComing);
        if (isComing) CountdownSlider->SetData(*rally.RallyInfo);
    }
    // Without an enemy side in the record the icon keeps its last picture.
    if (TargetIcon && rally.RallyInfo->enemyside) TargetIcon->SetTarget(*rally.RallyInfo->enemyside);
}
