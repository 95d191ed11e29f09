/*
 * Keeps the player's war weapons, his resistance and the lists of effects in step with the server.
 * On a new connection DoInitProcess first fills in the weapons of the table and asks for the
 * player's own state; the answer moves _state on, and the next step asks for the effects on his
 * capital. Later answers, notices and talent events change the same objects or ask for them again,
 * and listeners then learn of it through events without data, so they read the new state from
 * here.
 */
#include "world/weapons/WorldWeaponSystem.h"

#include "app/CommonNames.h"
#include "app/commands/PmCmdEvent.h"
#include "app/subsystems/SubsystemClasses.h"
#include "core/log/Debug.h"
#include "core/text/ParseInteger.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/WarWeaponEvents.h"
#include "net/messages/Message.h"
#include "player/system/PlayerSystem.h"
#include "player/system/PlayerSystemEvents.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/MessageIds.h"
#include "protocol/messages/WorldMap.h"
#include "research/talents/TalentEvents.h"
#include "tables/base/TechLevelSettings.h"
#include "tables/growth/TalentSettings.h"
#include "tables/world/WeaponSettings.h"
#include "ui/hints/HintManager.h"
#include "world/weapons/WeaponEvents.h"

REGISTER_SUBSYSTEM(WorldWeaponSystem);

namespace {

/// The type of the rows of the table Unlock that stand for a war weapon.
constexpr int WeaponUnlockType = 34;

/// How the log calls a message that must not come without a body; null for others.
const char* NameInLog(EMsgType type) {
    // The logged names of the first two say WAR_WEAPON where the enumerators say WEAPON, which
    // matters when searching a log.
    switch (type) {
        case EMsgType::MSG_GS2CL_WEAPON_LOAD_WEAPONS_RESPONSE:
            return "MSG_GS2CL_WEAPON_LOAD_WAR_WEAPONS_RESPONSE";
        case EMsgType::MSG_GS2CL_WEAPON_USE_WEAPON_RESPONSE:
            return "MSG_GS2CL_WEAPON_USE_WAR_WEAPON_RESPONSE";
        case EMsgType::MSG_GS2CL_WEAPON_UPDATE_PERSONAL_INFO_NOTIFY:
            return "MSG_GS2CL_WEAPON_UPDATE_PERSONAL_INFO_NOTIFY";
        case EMsgType::MSG_GS2CL_WEAPON_QUERY_WAEPON_EFFECTS_RESPONSE:
            return "MSG_GS2CL_WEAPON_QUERY_WAEPON_EFFECTS_RESPONSE";
        default:
            return nullptr;
    }
}

}  // namespace

WorldWeaponSystem::WorldWeaponSystem() : NetworkSubsystemBase(SystemId) {
    // WarWeaponClientInfo::Unlocked reads the talents, and RequestOwnEffectsOnce reads the player.
    for (const SubsystemType type :
         {SubsystemType::TalentSystem, SubsystemType::TechSystem, SubsystemType::PlayerSystem})
        AddDependencySubsystemId(type);
}

void WorldWeaponSystem::OnAttached() {
    HOTFIX(OnAttached);
    Handle(&WorldWeaponSystem::OnReceiveLoadWeapons);
    Handle(&WorldWeaponSystem::OnReceiveUseWeapon);
    Handle(&WorldWeaponSystem::OnReceiveUpdatePersonalInfoNotify);
    Handle(&WorldWeaponSystem::OnReceiveQueryWeaponEffects);
    Handle(&WorldWeaponSystem::OnReceiveWeaponEffectChangeNotify);

    EventSystem& bus = usedEventSystem();
    // The event is named here because OnTalentReset has no parameter that would tell its type; the
    // same holds for PlayerCapitalCreatedEvent below.
    bus.RegisterListenerWithObject<TalentInfoNotify>(&WorldWeaponSystem::OnTalentReset, this);
    bus.RegisterListenerWithObject(&WorldWeaponSystem::OnTalentInfoChange, this);
    bus.RegisterListenerWithObject(&WorldWeaponSystem::HandlePmCmdResponse, this);
    bus.RegisterListenerWithObject<PlayerCapitalCreatedEvent>(&WorldWeaponSystem::OnCapitalCreatedEvent, this);
}

void WorldWeaponSystem::OnDetached() {
    HOTFIX(OnDetached);
    // The listeners were registered with this object, so none may stay behind on the bus when it
    // goes.
    usedEventSystem().UnregisterAll(this);
}

void WorldWeaponSystem::OnConnected() {
    HOTFIX(OnConnected);
    // The weapons themselves stay, so pointers handed out earlier remain in use; the next load
    // brings them up to date.
    _initialized = _requestMineWeaponEffectReady = false;
    _state.Transit(InitState::ReqResistanceInfo);
}

bool WorldWeaponSystem::DoInitProcess() {
    HOTFIX(DoInitProcess);
    // The exchange lets the table be gone through once per connection, before the load whose
    // answer looks for these weapons.
    if (!std::exchange(_initialized, true)) InitWeaponInfo();
    const InitState state = _state.Tick();
    // A request goes out only on entering a state, so waiting for the answer does not repeat it.
    if (!_state.Entering()) return false;
    state == InitState::ReqResistanceInfo ? RequestLoadWarWeapon() : RequestOwnEffectsOnce();
    // True comes only once ReqEffectInfo is entered, which on a new connection needs the answer to
    // the load.
    return state == InitState::ReqEffectInfo;
}

void WorldWeaponSystem::OnReceiveMessage(NetSystem::Message& message) {
    HOTFIX(OnReceiveMessage, message);
    // A listed message without a body ends here and reaches no handler; an unlisted one is routed
    // even so.
    if (const char* const name = message.Data ? nullptr : NameInLog(EMsgType(message.MessageId)))
        return Debug::LogErrorFormat("respond is null, {0}", name);
    RouteMessage(message);
}

void WorldWeaponSystem::InitWeaponInfo() {
    HOTFIX(InitWeaponInfo);
    // Weapons already known are skipped, since adding them again would replace their objects and
    // lose their cool-downs.
    for (const TableManager::WarWeaponSetting& row : TableManager::WarWeaponSettings::GetAll())
        if (!GetWeaponInfo(row.WarWeaponID)) AddWeapon(WarWeaponClientInfo(row));
}

void WorldWeaponSystem::AddWeapon(WarWeaponClientInfo weapon) {
    HOTFIX(AddWeapon, weapon);
    // The manager is set before the copy is stored, so that Unlocked asks the systems of this
    // owner and not the process-wide ones.
    weapon.manager = UsedSystem();
    _idToWeaponDic[weapon.Id] = std::make_shared<WarWeaponClientInfo>(weapon);
}

std::shared_ptr<WarWeaponClientInfo> WorldWeaponSystem::GetWeaponInfo(int weaponId) const {
    HOTFIX(GetWeaponInfo, weaponId);
    // A lookup with [] would leave a null entry for an unknown id, and the loops that reset all
    // weapons would then follow it.
    const auto found = _idToWeaponDic.find(weaponId);
    return found == _idToWeaponDic.end() ? nullptr : found->second;
}

std::shared_ptr<WeaponEffectAtTile> WorldWeaponSystem::EffectListSelf() const {
    HOTFIX(EffectListSelf);
    return _ownEffectList.Get(0);
}

void WorldWeaponSystem::RequestLoadWarWeapon() {
    HOTFIX(RequestLoadWarWeapon);
    Load<Wire::MSG_CL2GS_WEAPON_LOAD_WEAPONS_REQUEST>();
}

void WorldWeaponSystem::RequestUseWarWeapon(int weaponId, int x, int y) {
    HOTFIX(RequestUseWarWeapon, weaponId, x, y);
    // Nothing changes locally yet; the cool-down begins when OnReceiveUseWeapon gets the new time.
    const auto request = std::make_shared<Wire::MSG_CL2GS_WEAPON_USE_WEAPON_REQUEST>();
    request->weaponCategory = EWeaponCategory::eWarWeapon;
    request->weaponId = weaponId;
    request->positionX = x;
    request->positionY = y;
    SendAndShowLoadingMask(request);
}

WorldWeaponSystem::EffectRequest WorldWeaponSystem::RequestSpecifiedTileWeaponEffects(int kingdomId,
                                                                                      std::uint64_t areaObjectId) {
    HOTFIX(RequestSpecifiedTileWeaponEffects, kingdomId, areaObjectId);
    const auto request = std::make_shared<Wire::MSG_CL2GS_WEAPON_QUERY_WAEPON_EFFECTS_REQUEST>();
    request->kingdomId = kingdomId;
    request->areaObjectId = areaObjectId;
    if (areaObjectId == 0)
        Load(request);  // his own
    else
        Inquire(request);
    // OnReceiveQueryWeaponEffects picks the list by the same id, so the answer fills the entry
    // added here. The capital has a list of its own, so queries about other objects cannot push it
    // out.
    return EffectListsOf(areaObjectId).Add(areaObjectId);
}

void WorldWeaponSystem::RequestOwnEffectsOnce() {
    HOTFIX(RequestOwnEffectsOnce);
    const auto* const player = GetOtherSystem<PlayerSystem>();
    // Returning without setting the flag leaves the request open, so OnCapitalCreatedEvent can
    // make it later.
    if (_requestMineWeaponEffectReady || !player || !player->IsReady() || player->PlayerPosition().Value().k == 0)
        return;
    RequestSpecifiedTileWeaponEffects(0, 0);
    _requestMineWeaponEffectReady = true;
}

void WorldWeaponSystem::OnReceiveLoadWeapons(const Wire::MSG_GS2CL_WEAPON_LOAD_WEAPONS_RESPONSE& response) {
    HOTFIX(OnReceiveLoadWeapons, response);
    // This comes before the check of the result, so a failed load does not hold up the
    // initialisation.
    _state.Transit(InitState::ReqEffectInfo);
    if (response.nResult != EErrorCode::eEC_Success) return;

    _isDebugMode = response.debugMode;
    // Update skips absent fields, so without the reset an old value would outlast an answer that
    // leaves it out.
    _resistanceInfo.Reset();
    if (response.resistanceInfo) _resistanceInfo.Update(*response.resistanceInfo);
    // A weapon missing from the list has no cool-down. One that still had 40 seconds would
    // otherwise keep them after the server had cleared it.
    for (const auto& [id, weapon] : _idToWeaponDic) weapon->ResetTime();
    for (const auto& info : response.warWeaponList) {
        // A known weapon is changed in place, so that those who hold its pointer see the change.
        if (const auto weapon = GetWeaponInfo(info->weaponId))
            weapon->Update(*info);
        else
            AddWeapon(WarWeaponClientInfo(*info));
    }
    // Both events wait until all is stored, because listeners may read the weapons and the
    // resistance at once.
    usedEventSystem().SendEvent(WeaponResistanceChangedEvent::Allocate());
    usedEventSystem().SendEvent(WarWeaponInfoChangedEvent::Allocate());
}

void WorldWeaponSystem::OnReceiveUseWeapon(const Wire::MSG_GS2CL_WEAPON_USE_WEAPON_RESPONSE& response) {
    HOTFIX(OnReceiveUseWeapon, response);
    if (response.nResult != EErrorCode::eEC_Success) {
        Debug::LogError("use war weapon failed !!!");
        // Other failures reach only the log; in either case the cool-down stays as it was.
        if (response.nResult == EErrorCode::eEC_Weapon_TargetIsImmutable)
            HintManager::PushHintMessage("{UI_WarWeapon_08}");
        return;
    }
    const auto weapon = GetWeaponInfo(response.weaponId);
    if (!weapon) return Debug::LogError("should not happen here !!!!");
    weapon->UpdateTime(response.nextAvailableTimeOffset);
    usedEventSystem().SendEvent(WarWeaponInfoChangedEvent::Allocate());
}

void WorldWeaponSystem::OnReceiveUpdatePersonalInfoNotify(
    const Wire::MSG_GS2CL_WEAPON_UPDATE_PERSONAL_INFO_NOTIFY& notify) {
    HOTFIX(OnReceiveUpdatePersonalInfoNotify, notify);
    // There is no reset here, unlike after a load: a notice may carry a part, and the rest stays
    // valid.
    if (notify.resistanceInfo) _resistanceInfo.Update(*notify.resistanceInfo);
    usedEventSystem().SendEvent(WeaponResistanceChangedEvent::Allocate());
}

void WorldWeaponSystem::OnReceiveQueryWeaponEffects(
    const Wire::MSG_GS2CL_WEAPON_QUERY_WAEPON_EFFECTS_RESPONSE& response) {
    HOTFIX(OnReceiveQueryWeaponEffects, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    EffectListsOf(response.areaObjectId).Update(response.areaObjectId, response);
    // Only the capital's list is announced; for other objects the caller has the EffectRequest.
    if (response.areaObjectId == 0) usedEventSystem().SendEvent(SelfWeaponEffectChangedEvent::Allocate());
}

void WorldWeaponSystem::OnReceiveWeaponEffectChangeNotify(const Wire::MSG_GS2CL_WAEPON_EFFECT_CHANGE_NOTIFY& notify) {
    HOTFIX(OnReceiveWeaponEffectChangeNotify, notify);
    // The notice serves only as a signal. The whole list is asked for again, even if
    // RequestOwnEffectsOnce has already run.
    RequestSpecifiedTileWeaponEffects(0, 0);
}

void WorldWeaponSystem::OnTalentReset() {
    HOTFIX(OnTalentReset);
    // A reset may lock weapons and names none of them, so all are loaded again.
    RequestLoadWarWeapon();
}

void WorldWeaponSystem::OnTalentInfoChange(const TalentLevelUpResponse& event) {
    HOTFIX(OnTalentInfoChange, event);
    const auto* const level = TableManager::TalentLevelSettings::Get(event.TalentLevelId);
    const auto* const unlock = level ? level->UnlockSetting() : nullptr;
    // Most talents have nothing to do with weapons; a level without a row or without an unlock is
    // passed over as well.
    if (unlock && unlock->Type == WeaponUnlockType) RequestLoadWarWeapon();
}

void WorldWeaponSystem::OnCapitalCreatedEvent() {
    HOTFIX(OnCapitalCreatedEvent);
    RequestOwnEffectsOnce();
}

void WorldWeaponSystem::HandlePmCmdResponse(const PmCmdEvent& event) {
    HOTFIX(HandlePmCmdResponse, event);
    if (event.param.size() != 2) return;
    const std::string &command = event.param[0], &argument = event.param[1];
    // No event is sent here, as the answer to the load sends it and also brings the debug mode.
    if (command == "weapondebug") return RequestLoadWarWeapon();
    if (command == "clearweaponcd") {
        const auto id = Core::ParseInteger<int>(argument);
        const auto weapon = id ? GetWeaponInfo(*id) : nullptr;
        // An argument that is no number, or the id of an unknown weapon, ends without an event.
        // For "clearweaponcd" with "7", weapon 7 is reset here and nothing is sent to the server.
        if (!weapon) return;
        weapon->ResetTime();
    } else if (command == "clearallweaponcd" && argument == "ok") {
        for (const auto& [id, weapon] : _idToWeaponDic) weapon->ResetTime();
    } else {
        return;
    }
    usedEventSystem().SendEvent(WarWeaponInfoChangedEvent::Allocate());
}
