#pragma once

#include <cstdint>
#include <map>
#include <memory>

#include "app/subsystems/NetworkSubsystemBase.h"
#include "core/state/FiniteState.h"
#include "net/queries/RequestWaitingObjectList.h"
#include "world/weapons/WarWeaponClientInfo.h"
#include "world/weapons/WeaponEffectAtTile.h"
#include "world/weapons/WeaponResistanceClientInfo.h"

class PmCmdEvent;
class TalentLevelUpResponse;

/// The player's war weapons, his resistance to those of others, and the effects on the few objects that he last asked
/// about. The weapons are loaded with each connection and whenever a talent may have unlocked or locked one.
class WorldWeaponSystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::WorldWeaponSystem;

    using EffectRequest = Utility::MemoryManagement::Counted<RequestWaitingObject<WeaponEffectAtTile>>;

    WorldWeaponSystem();

    /// All weapons count as unlocked.
    bool IsDebugMode() const { return _isDebugMode; }
    const WeaponResistanceClientInfo& ResistanceInfo() const { return _resistanceInfo; }
    /// Null for one that neither the table nor the server knows.
    std::shared_ptr<WarWeaponClientInfo> GetWeaponInfo(int weaponId) const;
    /// Those on the player's capital; null unless they were asked for.
    std::shared_ptr<WeaponEffectAtTile> EffectListSelf() const;

    void RequestLoadWarWeapon();
    /// Nothing is checked here.
    void RequestUseWarWeapon(int weaponId, int x, int y);
    /// Two zeros ask about the player's capital.
    EffectRequest RequestSpecifiedTileWeaponEffects(int kingdomId, std::uint64_t areaObjectId);

protected:
    bool DoInitProcess() override;
    void OnAttached() override;
    void OnDetached() override;
    void OnConnected() override;
    void OnReceiveMessage(NetSystem::Message& message) override;

private:
    enum class InitState { ReqResistanceInfo = 0, ReqEffectInfo = 1 };
    static constexpr int MaxCachedEffectLists = 10;

    void InitWeaponInfo();
    void AddWeapon(WarWeaponClientInfo weapon);
    void RequestOwnEffectsOnce();
    auto& EffectListsOf(std::uint64_t areaObjectId) { return areaObjectId == 0 ? _ownEffectList : _effectInfoList; }

    void OnReceiveLoadWeapons(const Wire::MSG_GS2CL_WEAPON_LOAD_WEAPONS_RESPONSE& response);
    void OnReceiveUseWeapon(const Wire::MSG_GS2CL_WEAPON_USE_WEAPON_RESPONSE& response);
    void OnReceiveUpdatePersonalInfoNotify(const Wire::MSG_GS2CL_WEAPON_UPDATE_PERSONAL_INFO_NOTIFY& notify);
    void OnReceiveQueryWeaponEffects(const Wire::MSG_GS2CL_WEAPON_QUERY_WAEPON_EFFECTS_RESPONSE& response);
    void OnReceiveWeaponEffectChangeNotify(const Wire::MSG_GS2CL_WAEPON_EFFECT_CHANGE_NOTIFY& notify);
    void OnTalentReset();
    void OnTalentInfoChange(const TalentLevelUpResponse& event);
    void OnCapitalCreatedEvent();
    void HandlePmCmdResponse(const PmCmdEvent& event);

    WeaponResistanceClientInfo _resistanceInfo;
    std::map<int, std::shared_ptr<WarWeaponClientInfo>> _idToWeaponDic;  ///< none is ever removed
    RequestWaitingObjectList<std::uint64_t, WeaponEffectAtTile, Wire::MSG_GS2CL_WEAPON_QUERY_WAEPON_EFFECTS_RESPONSE>
        _effectInfoList{MaxCachedEffectLists}, _ownEffectList{1};
    bool _initialized = false;  ///< the table was gone through on this connection
    bool _isDebugMode = false;
    Utility::FiniteState<InitState> _state{InitState::ReqEffectInfo};
    bool _requestMineWeaponEffectReady = false;  ///< they were asked for
};
