/*
 * Shows the strength of two sides as a bar and two texts, which run from the former numbers to new
 * ones. The InitView that takes numbers sets the goal and enables the component; OnFrame then
 * passes a blend of old and new to UpdateValue, and disables the component when the time is over.
 * The first numbers skip the run. Names, flags and colours are set by separate calls that leave
 * the numbers alone.
 */
#include "world/scene/entry/WorldMapBattleInfoView.h"

#include "alliance/flags/GuildFlagMixer.h"
#include "core/text/ORVUtility.h"
#include "core/types/ToInteger.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Records.h"
#include "views/players/PlayerPortraitIconUI.h"

ENGINE_COMPONENT(WorldMapBattleInfoView);

void WorldMapBattleInfoView::InitView(const std::string& attackerName, const std::string& defenderName,
                                      const Flag& attackerFlag, const Flag& defenderFlag) {
    HOTFIX(InitView, attackerName, defenderName, attackerFlag, defenderFlag);
    // A flag wins over the portrait: one of the two is shown and the other hidden. Either view may
    // be absent.
    const auto show = [](GuildFlagMixer* cloth, const Flag& flag, PlayerPortraitIconUI* head, const std::string& name) {
        if (cloth && flag) cloth->SetFlagData(flag);
        if (cloth) cloth->GetObject().SetActive(flag != nullptr);
        if (head) head->GetObject().SetActive(!flag);
        if (head && !flag) head->ShowOtherPlayer(name);
    };
    show(AttackerFlag, attackerFlag, AttackerIcon, attackerName);
    show(DefenderFlag, defenderFlag, DefenderIcon, defenderName);
}

void WorldMapBattleInfoView::ColorFor(bool isPlayerDefending) {
    HOTFIX(ColorFor, isPlayerDefending);
    IsPlayerDefending.Raise(isPlayerDefending);
}

void WorldMapBattleInfoView::InitView(std::int64_t attackerTotalFleet, std::int64_t defenderTotalFleet) {
    HOTFIX(InitView, attackerTotalFleet, defenderTotalFleet);
    _newAttackerValue = attackerTotalFleet;
    _newDefenderValue = defenderTotalFleet;
    _timer = 0;
    // Frames are needed only for a run, so the first numbers switch them off and later ones switch
    // them on.
    SetEnabled(_firstValue);
    if (std::exchange(_firstValue, true)) return;
    _lastAttackerValue = attackerTotalFleet;
    _lastDefenderValue = defenderTotalFleet;
    UpdateValue(attackerTotalFleet, defenderTotalFleet);
}

void WorldMapBattleInfoView::OnFrame() {
    HOTFIX(OnFrame);
    if (!_firstValue) return;
    // The last step writes the exact numbers, free of the rounding in the float blend, and makes
    // them the start of the next run.
    if (_timer > float(MAX_BATTLE_TIME)) {
        SetEnabled(false);
        _lastAttackerValue = _newAttackerValue;
        _lastDefenderValue = _newDefenderValue;
        return UpdateValue(_newAttackerValue, _newDefenderValue);
    }
    // At speed 2 a run over 5 takes 2.5 seconds. After one second the timer is at 2 and the part
    // is 0.4, so 1000 on its way to 400 shows as 760.
    _timer += GetRuntime().Time().delta * speed;
    const float part = _timer < float(MAX_BATTLE_TIME) ? _timer / float(MAX_BATTLE_TIME) : 1;
    const auto between = [part](std::int64_t last, std::int64_t next) {
        return Core::Truncate<std::int64_t>(float(last) + float(next - last) * part);
    };
    UpdateValue(between(_lastAttackerValue, _newAttackerValue), between(_lastDefenderValue, _newDefenderValue));
}

void WorldMapBattleInfoView::UpdateValue(std::int64_t attacker, std::int64_t defender) {
    HOTFIX(UpdateValue, attacker, defender);
    const std::int64_t total = attacker + defender;
    // 300 attackers and 100 defenders give 0.25. With nobody left on either side it is 0, which
    // avoids a division by zero.
    NowValue.Raise(total == 0 ? 0 : float(double(defender) / double(total)));
    AttackerValue.Raise(Written(attacker));
    DefenderValue.Raise(Written(defender));
}

void WorldMapBattleInfoView::DoRelease() {
    HOTFIX(DoRelease);
    GetObject().Destroy();
}

std::string WorldMapBattleInfoView::Written(std::int64_t value) const {
    HOTFIX(Written, value);
    return TextFormatType == TextFormat::Comma ? ORVUtility::ConvertIntToStringWithCommas(value)
                                               : ORVUtility::ConvertToKmb(value);
}
