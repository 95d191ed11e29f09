/*
 * Draws the player's side of a battle: the target's name and icon, the counts of troops and
 * participants, and the countdown. The name, icon and countdown are skipped where the layout lacks
 * them.
 */
#include "world/screens/rallies/SelfForceInfoItem.h"

#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Alliance.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/text/UITextHandler.h"
#include "world/screens/rallies/AttackOrDefenceTargetIcon.h"
#include "world/screens/rallies/TroopCountdownSlider.h"

ENGINE_COMPONENT(SelfForceInfoItem);

void SelfForceInfoItem::Draw(const RallyItemInfo& rally) {
    HOTFIX(Draw, rally);
    if (TargetName) TargetName->SetStringKey(rally.GetSelfTargetName());
    TroopCount->SetText(rally.GetArmyCountWithMaxCount());
    ParticipantCount->SetText(rally.GetPlayerCountAndMaxCount());
    if (CountdownSlider) {
        // A defence has no gathering time to show, so its slider is hidden and never started here;
        // otherwise it runs on the rally's own times.
        if (BattleSide == GuildBattleMode::Defense)
            CountdownSlider->SetActive(false);
        else
            CountdownSlider->SetData(*rally.RallyInfo);
    }
    if (TargeIcon && TargeIcon->GetObject().IsActive() && rally.RallyInfo->ourside)
        TargeIcon->SetTarget(*rally.RallyInfo->ourside);
}
