/*
 * Fills one row of a sweep from a StageReward. It takes the player's experience out of the rewards
 * to show it as text, and passes the other items to a PVERewardGroup up to the limit.
 */
#include "battle/screens/stages/PVERewardListItem.h"

#include "battle/screens/stages/PVERewardGroup.h"
#include "core/config/ConstantDefine.h"
#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/Records.h"
#include "ui/text/UITextHandler.h"

ENGINE_COMPONENT(PVERewardListItem);

void PVERewardListItem::SetData(const ProtocolDefine::StageReward& stageReward, int count) {
    HOTFIX(SetData, stageReward, count);
    int exp = 0;
    PVERewardGroup::Rewards items;
    for (const auto& item : stageReward.reward) {
        // Experience takes none of the MaxItemCount places: at the default of 5, experience and
        // seven items leave five icons. Without such an entry the text shows 0.
        if (item->id == ConstantDefine::PlayerExpItemId)
            exp = item->amount;
        else if (std::ssize(items) < MaxItemCount)
            items.push_back(item);
    }
    TestText->SetText(std::to_string(count));
    ExpText->SetText(Core::Format("{0:#,0}", exp));
    Items->SetData(items);
}
