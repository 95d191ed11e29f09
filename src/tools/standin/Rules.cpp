#include "tools/standin/Rules.h"

#include "protocol/codec/Codec.h"

namespace Standin {

const Rules& Rules::All() {
    static const Rules all = [] {
        Rules rules;
        AddSessionRules(rules);
        AddChatRules(rules);
        AddBoardRules(rules);
        AddMailRules(rules);
        AddProfileRules(rules);
        AddPlayerQueryRules(rules);
        AddItemRules(rules);
        AddMarketRules(rules);
        AddShipRules(rules);
        AddJobRules(rules);
        AddAllianceRules(rules);
        AddAllianceMemberRules(rules);
        AddAllianceHelpRules(rules);
        AddAllianceGiftRules(rules);
        AddTutorialRules(rules);
        AddStoreRules(rules);
        AddDailyRewardRules(rules);
        AddQuestRules(rules);
        AddActivityRules(rules);
        AddStageRules(rules);
        AddDebugRules(rules);
        AddCityRules(rules);
        AddResearchRules(rules);
        AddCaptainRules(rules);
        AddPartRules(rules);
        AddGateRules(rules);
        AddPowerTowerRules(rules);
        AddKingdomRules(rules);
        AddBuffRules(rules);
        AddMarchRules(rules);
        AddRallyRules(rules);
        AddReinforcementRules(rules);
        AddAlertRules(rules);
        AddWeaponRules(rules);
        AddAllianceBuildingRules(rules);
        AddWonderRules(rules);
        AddDonationRules(rules);
        AddWorksBureauRules(rules);  // after all that add to the attributes, which it reads
        return rules;
    }();
    return all;
}

void Rules::CopyInto(Protocol::Object& empty, const Protocol::Object& original) {
    Protocol::Merge(empty, Protocol::Encode(original));
}

}  // namespace Standin
