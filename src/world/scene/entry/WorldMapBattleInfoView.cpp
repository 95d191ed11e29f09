#include "world/scene/entry/WorldMapBattleInfoView.h"

#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(WorldMapBattleInfoView);

void WorldMapBattleInfoView::UpdateValue(std::int64_t attacker, std::int64_t defender) {
    HOTFIX(UpdateValue, attacker, defender);
    const std::int64_t total = attacker + defender;
    NowValue.Raise(total == 0 ? 0 : float(double(defender) / double(total)));
    AttackerValue.Raise(Written(attacker));
    DefenderValue.Raise(Written(defender));
}

std::string WorldMapBattleInfoView::Written(std::int64_t value) const {
    HOTFIX(Written, value);
    return TextFormatType == TextFormat::Comma ? ORVUtility::ConvertIntToStringWithCommas(value)
                                               : ORVUtility::ConvertToKmb(value);
}
