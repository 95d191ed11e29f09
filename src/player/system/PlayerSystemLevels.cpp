// The player's level and his VIP level, and the windows that tell of a new one.

#include "app/CommonNames.h"
#include "core/types/ToInteger.h"
#include "engine/script/Hotfix.h"
#include "player/system/PlayerSystemParts.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/Session.h"
#include "tables/growth/PlayerLevelSettings.h"
#include "tutorial/NewbieManager.h"
#include "ui/windows/UIManager.h"

using TableManager::PlayerLevelSettings;
using TableManager::VIPDataSettings;

namespace {

// The values match the Type column of the VIP table's rows. ModifyVipAttr passes over a row of
// another type without effect.
enum class VipPrivilege {
    FreeSpeedUp = 2,
    Ability = 3,
    AutoGuildGift = 5,
    AdventureSupply = 6,
    StageLimit = 7,
    AliensHit = 8,
};
// Second key of the VIP table, beside the level. Value1 of the row found there is the experience
// that leads to that level.
constexpr int VipExpGroup = 10001;

/// `needOf` tells the experience that leads to a level from the one below, or nothing when the table lacks it.
PlayerSystem::Progress Climb(int level, std::int64_t exp, int topLevel, std::optional<int> (*needOf)(int level)) {
    int need = 0;
    // Experience equal to the need is enough to climb. With needs of 100 for level 4 and 200 for
    // level 5, level 3 with 250 becomes level 4 with 150 of 200. A missing row ends the climb
    // early.
    for (; level < topLevel; ++level) {
        const std::optional<int> next = needOf(level + 1);
        if (next) need = *next;
        if (!next || exp < need) return {level, exp, need};
        exp -= need;
    }
    // Also reached at once when the level starts at the top or above it. Leftover experience is
    // dropped.
    return {topLevel};
}

bool IsTutorialInTheWay() {
    const NewbieManager* const tutorial = NewbieManager::Instance();
    // Without a tutorial manager the answer is yes, so a due window stays due instead of being
    // lost.
    return !tutorial || tutorial->HoldsWindowsBack();
}

}  // namespace

PlayerSystem::Progress PlayerSystem::CalculateExp(int addExp) const {
    HOTFIX(CalculateExp, addExp);
    return CalculateCaptainExp(_level.Value(), _exp.Value(), addExp);
}

PlayerSystem::Progress PlayerSystem::CalculateCaptainExp(int curLevel, int exp, int addExp) {
    HOTFIX_STATIC(PlayerSystem, CalculateCaptainExp, curLevel, exp, addExp);
    // Widened before the addition, so that two large ints cannot overflow. The row count serves as
    // the top level, which relies on levels numbered from 1 without gaps.
    return Climb(curLevel, std::int64_t(exp) + addExp, PlayerLevelSettings::GetInstance().Count(), [](int level) {
        const auto* const row = PlayerLevelSettings::Get(level);
        return row ? std::optional(row->Exp) : std::nullopt;
    });
}

PlayerSystem::Progress PlayerSystem::CalculateVIPExp(int addExp) const {
    HOTFIX(CalculateVIPExp, addExp);
    return CalculateVIPExp(_vip.Value(), _vipExp.Value(), addExp);
}

PlayerSystem::Progress PlayerSystem::CalculateVIPExp(int curLevel, int exp, int addExp) {
    HOTFIX_STATIC(PlayerSystem, CalculateVIPExp, curLevel, exp, addExp);
    return Climb(curLevel, std::int64_t(exp) + addExp, VIPDataSettings::MaxLevel(), [](int level) {
        const auto* const row = VIPDataSettings::Get(level, VipExpGroup);
        return row ? std::optional(row->Value1) : std::nullopt;
    });
}

int PlayerSystem::GetExpBonus(int exp) const {
    HOTFIX(GetExpBonus, exp);
    // The bonus is a fraction on top of 1, and the result is cut, not rounded: 10 with a bonus of
    // 0.25 gives 12.
    return Core::Truncate(float(exp) * (GetAttributeValue(AttributeType::PlayerExpBonus) + 1));
}

// The player's level.

void PlayerSystem::RequestLevelUpRewardInfo() {
    HOTFIX(RequestLevelUpRewardInfo);
    Load<Wire::MSG_CL2GS_LEVEL_UP_REWARD_INFO_REQUEST>();
}

void PlayerSystem::OnLevelUpRewardInfo(const Wire::MSG_GS2CL_LEVEL_UP_REWARD_INFO_RESPONSE& response) {
    HOTFIX(OnLevelUpRewardInfo, response);
    if (response.nResult == EErrorCode::eEC_Success) {
        if (response.nlevel.Specified()) _rewardInfoLevel = std::max(response.nlevel.Value(), 1);
        // Only marks the window as due; CheckShowLevelUp queues it. Shown up to 3 and now at 5,
        // the player has one waiting.
        _showLevelUp = _rewardInfoLevel < _level.Value();
    }
    // Finished after a refusal too, or this step would stay pending.
    _asyncState.FinishState(AsyncState::LevelUpReward);
}

void PlayerSystem::RequestLevelUpRewardInfoReceive() {
    HOTFIX(RequestLevelUpRewardInfoReceive);
    Ask<Wire::MSG_CL2GS_LEVEL_UP_REWARD_RECEIVE_REQUEST>();
    // Set without waiting for the answer, so CheckShowLevelUp no longer queues a window for this
    // level.
    _rewardInfoLevel = _level.Value();
}

void PlayerSystem::OnLevelChanged() {
    HOTFIX(OnLevelChanged);
    _showLevelUp = true;
    if (EnableShowLevel) CheckShowLevelUp();
}

bool PlayerSystem::CheckShowLevelUp() {
    HOTFIX(CheckShowLevelUp);
    // Leaves the flags as they are, so a later call can still show the window.
    if (IsTutorialInTheWay() || !_showLevelUp) return false;
    // EnableShowLevel works once: whoever wants the next level shown immediately must set it
    // again.
    EnableShowLevel = _showLevelUp = false;
    if (_rewardInfoLevel >= _level.Value()) return false;
    UIManager::Instance()->ShowSeqence(UIName::PlayerLevelUpUI, Engine::MakeData(_level.Value()));
    // Several levels gained at once share one window: from 5 to 8, only 8 is shown.
    _rewardInfoLevel = _level.Value();
    return true;
}

// VIP.

/// All but the abilities are set either way, so what the next level lacks stays as it was.
void PlayerSystem::ModifyVipAttr(bool isAdd, int vip) {
    // Abilities add up while the other privileges are overwritten. On a change of level, remove
    // the old one first and then add the new one; the other way round, the old level's values
    // would remain.
    HOTFIX(ModifyVipAttr, isAdd, vip);
    const auto* const privileges = VIPDataSettings::GetLevelDic(vip);
    if (!privileges) return;
    for (const auto& [group, row] : *privileges) {
        const int value = row->Value1;
        switch (VipPrivilege(row->Type)) {
            case VipPrivilege::Ability:
                // 0 stands for no ability. Removal must use the same level and value index as the
                // addition to cancel it.
                if (value != 0) isAdd ? AddAbility(value, 0) : RemoveAbility(value, 0);
                break;
            case VipPrivilege::FreeSpeedUp:
                _freeSpeepUpTime.SetValue(value);
                break;
            case VipPrivilege::AutoGuildGift:
                _autoGuildGift.SetValue(value == 1);
                break;
            case VipPrivilege::AdventureSupply:
                _maxAdventureSupplyTime.SetValue(value);
                break;
            case VipPrivilege::StageLimit:
                _stageLimitBonus.SetValue(value);
                break;
            case VipPrivilege::AliensHit:
                _maxAliensHit.SetValue(value);
                break;
        }
    }
}

void PlayerSystem::RequestVipDailyBonus() {
    HOTFIX(RequestVipDailyBonus);
    Load<Wire::MSG_CL2GS_VIP_LOAD_REQUEST>();
}

void PlayerSystem::OnVipLoad(const Wire::MSG_GS2CL_VIP_LOAD_RESPONSE& response) {
    HOTFIX(OnVipLoad, response);
    if (response.nResult == EErrorCode::eEC_Success) OnShowDailyBonus(response);
    // As with the level reward, a failed answer also completes the step.
    _asyncState.FinishState(AsyncState::VipLogin);
}

void PlayerSystem::OnShowDailyBonus(const Wire::MSG_GS2CL_VIP_LOAD_RESPONSE& response) {
    HOTFIX(OnShowDailyBonus, response);
    _vipContinuousDays.SetValue(response.loginForConsecutiveDays);
    if (!response.isGainedExp) return;
    _isGainVipExp = true;
    _gainVipExp = response.gainExp;
    // Only ever raises the flag, since OnVipChanged may have set it already and its window may
    // still be waiting.
    if (response.isLevelUp) _isVipLevelUp = true;
}

void PlayerSystem::OnVipChanged() {
    HOTFIX(OnVipChanged);
    // From 3 to 4 counts as a new level; from 0 to 4 or from 4 to 3 does not.
    if (_vip.LastValue() == 0 || _vip.Value() <= _vip.LastValue()) return;  // each connection begins at 0
    _isVipLevelUp = true;
    CheckShowVip();
}

void PlayerSystem::OnVipExpChanged() {
    HOTFIX(OnVipExpChanged);
    // The answer comes back through OnVipLoad, which notes points gained for CheckShowVip.
    if (IsReady()) RequestVipDailyBonus();  // the initialisation asks by itself
}

bool PlayerSystem::CheckShowVip() {
    HOTFIX(CheckShowVip);
    // Either reason is enough, and both share one window. If the tutorial holds it back, the flags
    // survive for the next call.
    if (IsTutorialInTheWay() || (!_isGainVipExp && !_isVipLevelUp)) return false;
    const VipDailyBonusInfo info{.gainPoint = _gainVipExp,
                                 .level = _vip.Value(),
                                 .isLevelUp = _isVipLevelUp,
                                 .loginCombo = _vipContinuousDays.Value()};
    UIManager::Instance()->ShowSeqence(UIName::VipDailyBonusUI, Engine::MakeData(info));
    _isGainVipExp = _isVipLevelUp = false;
    return true;
}
