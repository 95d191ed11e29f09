#pragma once

#include "app/subsystems/NetworkSubsystemBase.h"
#include "core/state/FiniteState.h"
#include "events/properties/SubscribableField.h"
#include "protocol/messages/Forward.h"
#include "research/LevelLedger.h"

namespace TableManager {
class TalentConditionSetting;
class TalentLevelSetting;
}  // namespace TableManager

/// The player's talents and the points that he has left for them, as the server tells both. A talent at level 0 is
/// unlocked and gives nothing yet.
class TalentSystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::TalentSystem;

    TalentSystem();

    int TalentPoint() const { return _talentPoint.Value(); }
    /// The id of the level reached, by talent.
    const Core::OrderedMap<int, int>& GetAllTalent() const { return _talents.Levels(); }
    const std::vector<int>& UnlockList() const { return _talents.Unlocks(); }
    /// Null before the first level.
    const TableManager::TalentLevelSetting* GetNowTalentLevel(int talentID) const;
    /// Null at the highest level.
    const TableManager::TalentLevelSetting* GetNextTalentLevel(int talentID) const;
    /// 0 before the first level.
    int ReachedLevel(int talentID) const;
    /// There is nothing left to spend points on.
    bool IsAllLearnt() const;
    /// Its first level unlocks something.
    bool IsWeapon(int talentID) const;
    /// Whether the player has the talent that is required there, at that level.
    bool IsMet(const TableManager::TalentConditionSetting& condition) const;
    /// Whether the player has the talents that it requires.
    bool IsTalentUnlock(int talentID) const;
    /// That of the player's level, whatever his talents are.
    int TalentPower();

    /// Of any level ahead.
    void RequestLevelUpTalent(int talentLevelID);

protected:
    bool DoInitProcess() override;
    void OnAttached() override;
    void OnDetached() override;
    void OnConnected() override;
    void OnReceiveMessage(NetSystem::Message& message) override;

private:
    NESTED_NAMED_ENUM(InitState, Wait = 0, Request = 1, Ready = 2);

    void OnInfo(const Wire::MSG_GS2CL_TALENT_INFO_RESPONSE& response);
    void OnInfoNotify(const Wire::MSG_GS2CL_TALENT_INFO_NOTIFY& notify);
    void OnLevelUp(const Wire::MSG_GS2CL_TALENT_LEVEL_UP_RESPONSE& response);
    void AddTalent(int talentLevelID);
    void ResetTalent();

    LevelLedger _talents;
    Utility::FiniteState<InitState> _initState{InitState::Wait};
    CommonUtility::EventSystem::SubscribableField<int> _talentPoint;
};
