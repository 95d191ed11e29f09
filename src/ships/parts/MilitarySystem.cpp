/*
 * Keeps the player's parts as the server reports them and sends the requests that craft, improve
 * or convert them. DoInitProcess asks for the list once per connection, and OnLoad fills it and
 * reports the system ready. After that parts change through the server's notices and not through
 * the answers to requests; only read marks are set ahead, and deletion commands act on the list
 * directly. What the ships carry is held by ShipSystem, so a part that is removed here must be
 * taken off there as well. From initialization until disconnecting, the process-wide instance also
 * serves parts to GameLogic::MilitaryParts.
 */
#include "ships/parts/MilitarySystem.h"

#include "account/sdk/AppsFlyerEvent.h"
#include "account/sdk/OrvSdkCross.h"
#include "app/CommonNames.h"
#include "app/commands/PmCmdEvent.h"
#include "app/subsystems/SubsystemClasses.h"
#include "app/subsystems/SucceededOrLog.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "battle/units/records/PartModule.h"
#include "captains/CountUpTo.h"
#include "core/text/ParseInteger.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/ItemEvents.h"
#include "events/catalogue/PartEvents.h"
#include "items/ItemSystem.h"
#include "items/UpgradePartNotify.h"
#include "net/messages/Message.h"
#include "protocol/messages/Battles.h"
#include "ships/ShipSystem.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/ships/PartSettings.h"

using OrvSdk::AppsFlyerEvent;

REGISTER_SUBSYSTEM(MilitarySystem);

namespace {

constexpr int MostParts = 200;
/// Crafting it is a milestone of the attribution.
constexpr int MilestonePart = 40010;

/// What crafting the part or raising its quality takes; null when neither is offered.
const TableManager::ManufactureSetting* NextManufacture(const TableManager::PartBaseSetting& row,
                                                        const PartInfoBind* owned) {
    // A Requirement of 0 means that nothing is offered, for the part itself as for each quality. A
    // part not yet owned takes the recipe of its base row; an owned one of quality 2 takes the
    // recipe stored with quality 3. Legendary is the end.
    if (row.Requirement == 0) return nullptr;
    if (!owned) return TableManager::ManufactureSettings::Get(row.Requirement);
    if (owned->Quality() >= int(ItemQualityLevel::Legendary)) return nullptr;
    const auto* const next = row.PartQualitySetting(owned->Quality() + 1);
    return next && next->Requirement != 0 ? TableManager::ManufactureSettings::Get(next->Requirement) : nullptr;
}

// Handed out as a plain function, so it has to find the system itself through GetSubsystem.
// Without the system or the part the result is empty.
std::optional<GameLogic::MilitaryParts::Part> PartForModules(int uniqueId) {
    const auto* const military = GetSubsystem<MilitarySystem>();
    const auto part = military ? military->GetPart(uniqueId) : nullptr;
    if (!part) return {};
    GameLogic::MilitaryParts::Part found{.Type = int(part->Type)};
    part->GetSettingAbilityData(found.abilityType, found.abilityValue);
    return found;
}

// The caller need not know who carries the part: RemoveEquipedPart leaves a type alone that does
// not use it.
void TakeOffAllShips(MilitarySystem& parts, int id) {
    using enum EShipType;
    for (const EShipType type : {EAircraftCarrier, EBattleShip, EDestroyer, ESubmarine})
        parts.RemoveEquipedPart(type, id);
}

}  // namespace

MilitarySystem::MilitarySystem() : NetworkSubsystemBase(SystemId) {
    AddDependencySubsystemId(SubsystemType::TableSystem);
    AddDependencySubsystemId(SubsystemType::ShipSystem);
    AddDependencySubsystemId(SubsystemType::ItemSystem);
}

void MilitarySystem::OnAttached() {
    HOTFIX(OnAttached);
    usedEventSystem().RegisterListenerWithObject(&MilitarySystem::ReceievePmCmdEvent, this);
    // The event type is named here because the handler takes no parameter from which it could be
    // deduced.
    usedEventSystem().RegisterListenerWithObject<NotifyItemRefresh>(&MilitarySystem::OnRecvItemRefreshEvent, this);
    Handle(&MilitarySystem::OnLoad);
    Handle(&MilitarySystem::OnAddNotify);
    Handle(&MilitarySystem::OnRemoveNotify);
    Handle(&MilitarySystem::OnModifyNotify);
    Handle(&MilitarySystem::OnCraftOrUpgradeResponse<Wire::MSG_GS2CL_PART_CRAFT_PART_RESPONSE>);
    Handle(&MilitarySystem::OnCraftOrUpgradeResponse<Wire::MSG_GS2CL_PART_UPGRADE_PART_RESPONSE>);
    Handle(&MilitarySystem::OnPlainResponse<Wire::MSG_GS2CL_PART_ENHANCE_PART_RESPONSE>);
    Handle(&MilitarySystem::OnPlainResponse<Wire::MSG_GS2CL_PART_COMPOSE_MATERIAL_RESPONSE>);
    Handle(&MilitarySystem::OnPlainResponse<Wire::MSG_GS2CL_PART_DECOMPOSE_MATERIAL_RESPONSE>);
    Handle(&MilitarySystem::OnReadResponse);
    Handle(&MilitarySystem::OnComposePackResponse);
}

void MilitarySystem::OnDetached() {
    HOTFIX(OnDetached);
    usedEventSystem().UnregisterAll(this);
    ServePartModules(false);
}

// Lowering the first flag makes DoInitProcess load the parts afresh for this connection, and
// raising the second discards the craft result worked out from the old ones.
void MilitarySystem::OnConnected() {
    HOTFIX(OnConnected);
    _loadPartInfoDone = false;
    _isNeedRefreshCraftOrUpgradeFlag = true;
}

void MilitarySystem::OnDisconnected(NetSystem::DisconnectReason reason) {
    HOTFIX(OnDisconnected, reason);
    ServePartModules(false);
}

bool MilitarySystem::DoInitProcess() {
    HOTFIX(DoInitProcess);
    // The flag notes that the request has gone out, not that it was answered, so running this
    // again on the same connection neither clears the parts nor asks twice. The old parts go
    // first, lest those of an earlier connection be shown meanwhile.
    if (!_loadPartInfoDone) {
        _parts.clear();
        Load<Wire::MSG_CL2GS_PART_LOAD_PARTS_REQUEST>(false);
        _loadPartInfoDone = true;
        MAX_PART_AMOUNT = MostParts;
    }
    ServePartModules(true);
    return true;
}

void MilitarySystem::ServePartModules(bool isServing) {
    // The service is shared by the whole process, and PartForModules looks the system up globally.
    // An instance under another manager must neither install the function nor, when it is
    // detached, take it away from the one in use.
    if (UsedSystem() != Subsystems::SystemManagerExtension::ProcessWideManager()) return;
    Engine::Service<GameLogic::MilitaryParts>().GetPart = isServing ? &PartForModules : nullptr;
}

void MilitarySystem::OnReceiveMessage(NetSystem::Message& message) {
    HOTFIX(OnReceiveMessage, message);
    RouteMessage(message);
}

MilitarySystem::Part MilitarySystem::GetPart(int partID) const {
    HOTFIX(GetPart, partID);
    // The projection reaches the id through the shared pointer, so entries must never be null;
    // AddPart sees to that by always making an object.
    const auto found = std::ranges::find(_parts, partID, &PartInfoBind::Id);
    return found == _parts.end() ? nullptr : *found;
}

int MilitarySystem::PartTypeCount(EPartType type) const {
    HOTFIX(PartTypeCount, type);
    // eUnknown stands for all types together.
    return type == EPartType::eUnknown ? Count() : int(std::ranges::count(_parts, type, &PartInfoBind::Type));
}

int MilitarySystem::PartIdCount(int itemIdx, int quality) const {
    HOTFIX(PartIdCount, itemIdx, quality);
    // A quality of 0 accepts all of them, while any other must match exactly: asking for 3 does
    // not count a part of quality 4.
    return int(std::ranges::count_if(
        _parts, [&](const Part& part) { return part->Id == itemIdx && (quality == 0 || part->Quality() == quality); }));
}

int MilitarySystem::PartMax(EPartType type) const {
    HOTFIX(PartMax, type);
    // One limit holds for every type, so the argument has no influence. It is set when
    // DoInitProcess first loads the parts.
    return MAX_PART_AMOUNT;
}

bool MilitarySystem::CanCraftOrUpgrade() {
    HOTFIX(CanCraftOrUpgrade);
    // Going through the whole part table is costly, so the result is kept until something raises
    // the flag again. The exchange lowers the flag and tells in one step whether it was raised.
    if (!std::exchange(_isNeedRefreshCraftOrUpgradeFlag, false)) return _lastCraftOrUpgradeFlag;
    auto* const items = GetOtherSystem<ItemSystem>();
    const auto isThere = [items](const TableManager::ManufactureMaterialSetting* material) {
        // Without ItemSystem no material counts as there, so only a recipe that needs none can
        // pass.
        return items && items->CheckMaterialEnough(material->ItemID, material->ItemAmount);
    };
    return _lastCraftOrUpgradeFlag =
               std::ranges::any_of(TableManager::PartBaseSettings::GetAll(), [&](const auto& row) {
                   // The pointer from GetPart lives only until the end of this statement. That
                   // suffices, because what comes back points into the tables and not into the
                   // part.
                   const auto* const manufacture = NextManufacture(row, GetPart(row.PartID).get());
                   if (!manufacture) return false;
                   const auto materials = manufacture->GetMeterialList();
                   // A recipe without a list of materials costs nothing and counts as affordable.
                   // One affordable recipe settles the answer, and the remaining rows are not
                   // looked at.
                   return !materials || std::ranges::all_of(*materials, isThere);
               });
}

bool MilitarySystem::CanCraftOrUpgrade(int partId) {
    HOTFIX(CanCraftOrUpgrade, partId);
    return false;
}

void MilitarySystem::OnRecvItemRefreshEvent() {
    HOTFIX(OnRecvItemRefreshEvent);
    // Only marks the kept result as outdated. However many refreshes arrive, the table is searched
    // once, at the next question.
    _isNeedRefreshCraftOrUpgradeFlag = true;
}

bool MilitarySystem::CheckPartQuality(int quality, int count, int& progress) const {
    HOTFIX(CheckPartQuality, quality, count, progress);
    // The quality is a minimum here, unlike in PartIdCount: a part of quality 4 counts when 3 is
    // asked for.
    return CountUpTo(count, progress, _parts, [quality](const Part& part) { return part->Quality() >= quality; });
}

bool MilitarySystem::CheckPartEnhanceCount(int count, int& progress) const {
    HOTFIX(CheckPartEnhanceCount, count, progress);
    return CountUpTo(count, progress, _parts, [](const Part& part) { return part->Level(); });
}

// Crafting, upgrading and enhancing differ only in the message type; each names the part in
// targetPartId. The part itself stays as it is until a notice brings the change.
template <class Request>
void MilitarySystem::RequestForPart(int id) {
    const auto request = std::make_shared<Request>();
    request->targetPartId = id;
    SendAndShowLoadingMask(request);
}

void MilitarySystem::CraftPart(int id) {
    HOTFIX(CraftPart, id);
    RequestForPart<Wire::MSG_CL2GS_PART_CRAFT_PART_REQUEST>(id);
}

void MilitarySystem::UpgradePart(int id) {
    HOTFIX(UpgradePart, id);
    RequestForPart<Wire::MSG_CL2GS_PART_UPGRADE_PART_REQUEST>(id);
    // Runs right after the request is handed over and so does not depend on the server's answer.
    AppsFlyerEvent::CheckEquipmentLevelUpAppsFlyerEvent();
}

void MilitarySystem::EnhancePart(int id) {
    HOTFIX(EnhancePart, id);
    RequestForPart<Wire::MSG_CL2GS_PART_ENHANCE_PART_REQUEST>(id);
    AppsFlyerEvent::CheckEquipmentRankUpAppsFlyerEvent();
}

// Composing and decomposing share these fields, so the message type alone decides the direction.
template <class Request>
void MilitarySystem::RequestForMaterial(int id, int times) {
    const auto request = std::make_shared<Request>();
    request->materialId = id;
    request->times = times;
    SendAndShowLoadingMask(request);
}

void MilitarySystem::ComposeMaterial(int id, int composeTimes) {
    HOTFIX(ComposeMaterial, id, composeTimes);
    RequestForMaterial<Wire::MSG_CL2GS_PART_COMPOSE_MATERIAL_REQUEST>(id, composeTimes);
}

void MilitarySystem::DecomposeMaterial(int id, int decomposeTimes) {
    HOTFIX(DecomposeMaterial, id, decomposeTimes);
    RequestForMaterial<Wire::MSG_CL2GS_PART_DECOMPOSE_MATERIAL_REQUEST>(id, decomposeTimes);
}

void MilitarySystem::AutoComposeMaterial(std::shared_ptr<Wire::MSG_CL2GS_PART_COMPOSE_MATERIAL_PACK_REQUEST> request) {
    HOTFIX(AutoComposeMaterial, request);
    SendAndShowLoadingMask(std::move(request));
}

void MilitarySystem::SetPartsRead(EShipType shipType, EPartType partType) {
    HOTFIX(SetPartsRead, shipType, partType);
    const auto request = std::make_shared<Wire::MSG_CL2GS_PART_READ_INFO_REQUEST>();
    // The exchange stands last so that only parts of the wanted ship and part type are marked. It
    // sets the mark and yields the old one, so a part is listed just once: a second call finds it
    // read already.
    for (const Part& part : _parts)
        if (part->Type == partType && part->ShipType == shipType && !std::exchange(part->Read, true))
            request->targetPartId.push_back(part->Id);
    SendAndShowLoadingMask(request);
}

MilitarySystem::Part MilitarySystem::AddPart(const Wire::PartInfo& info) {
    HOTFIX(AddPart, info);
    // Appends without looking for the same id, so a caller that brings parts anew has to clear the
    // list first, as OnLoad does. The pointer returned shares the object with the list.
    return _parts.emplace_back(std::make_shared<PartInfoBind>(info));
}

void MilitarySystem::UpdatePart(const Wire::PartInfo& info) {
    HOTFIX(UpdatePart, info);
    const Part part = GetPart(info.id);
    if (!part) return Debug::LogWarningFormat("MSG_GS2CL_PART_UPGRADED_NOTIFY not contain id : {0}", info.id.Value());
    // Changed in place rather than replaced, so that whoever holds this part sees its new quality
    // and level too.
    part->Read = info.read == 1;
    part->SetQuality(info.quality);
    part->SetLevel(info.enhancementLevel);
    usedEventSystem().SendEvent(NotifyLockStateRefresh::Allocate());
}

// Touches the list alone. The ships would go on carrying the id, which is why the callers also use
// TakeOffAllShips.
void MilitarySystem::RemovePart(int id) {
    HOTFIX(RemovePart, id);
    const auto found = std::ranges::find(_parts, id, &PartInfoBind::Id);
    if (found == _parts.end()) return Debug::LogWarningFormat("Try RemovePart Not Found id : {0}", id);
    _parts.erase(found);
}

void MilitarySystem::RemoveEquipedPart(EShipType shipType, int uid) {
    HOTFIX(RemoveEquipedPart, shipType, uid);
    auto* const ships = GetOtherSystem<ShipSystem>();
    const auto equipment = ships ? ships->ShipEquipment().GetShipEquipmentInfo(shipType) : nullptr;
    // The slot alone does not tell: 0 is also the weapon's.
    if (equipment && equipment->PartModule.IsPartInUse(uid))
        ships->ShipEquipment().RemovePart(shipType, equipment->PartModule.GetSlotIdx(uid));
}

void MilitarySystem::RemoveAllEquipedPart() {
    HOTFIX(RemoveAllEquipedPart);
    if (auto* const ships = GetOtherSystem<ShipSystem>()) ships->RemoveAllEquipPart();
}

void MilitarySystem::OnLoad(const Wire::MSG_GS2CL_PART_LOAD_PARTS_RESPONSE& response) {
    HOTFIX(OnLoad, response);
    // Stands before the check of the result, so that a failed load also reports the system ready,
    // with whatever parts it then has.
    SetReady(true);
    if (response.nResult != EErrorCode::eEC_Success)
        return Debug::LogErrorFormat("MSG_GS2CL_LOAD_PARTS_RESPONSE nResult : {0}", response.nResult.Value());
    _parts.clear();  // what a notice has brought meanwhile is in the answer too
    for (const auto& info : response.parts) AddPart(*info);
    usedEventSystem().SendEvent(NotifyPartRefresh::Allocate());
}

void MilitarySystem::OnAddNotify(const Wire::MSG_GS2CL_PART_ADD_PART_NOTIFY& notify) {
    HOTFIX(OnAddNotify, notify);
    if (notify.newParts.empty()) return;
    std::vector<Part> newParts;
    for (const auto& info : notify.newParts) newParts.push_back(AddPart(*info));
    // Looks at the first part of the notice only, and has to come before the event below, which
    // moves the list away.
    if (newParts.front()->Id == MilestonePart)
        OrvSdk::OrvSdkCross::Instance()->SendAppsFlyerEventWhenNeverSent(AppsFlyerEvent::FirstBuildEquipment, true);
    if (notify.context == EPartContext::eCRAFT)
        usedEventSystem().SendEvent(NotifyCraftPartDone::Allocate(std::move(newParts)));
    // Follows the craft event when there is one, and goes out for parts from any other source as
    // well.
    usedEventSystem().SendEvent(NotifyPartRefresh::Allocate());
}

void MilitarySystem::OnRemoveNotify(const Wire::MSG_GS2CL_PART_REMOVE_PART_NOTIFY& notify) {
    HOTFIX(OnRemoveNotify, notify);
    for (const int id : notify.partIds) {
        RemovePart(id);
        TakeOffAllShips(*this, id);
    }
    // Sent once after the loop, when all the ids are gone from both the list and the ships.
    usedEventSystem().SendEvent(NotifyPartRefresh::Allocate());
}

void MilitarySystem::OnModifyNotify(const Wire::MSG_GS2CL_PART_MODIFY_PART_NOTIFY& notify) {
    HOTFIX(OnModifyNotify, notify);
    if (!notify.part) return Debug::LogError("A notice of a part names none");
    UpdatePart(*notify.part);
    usedEventSystem().SendEvent(NotifyPartRefresh::Allocate());
}

template <class Response>
void MilitarySystem::OnCraftOrUpgradeResponse(const Response& response) {
    // The answer only tells the views that the attempt succeeded; the new or changed part itself
    // arrives by notice.
    if (SucceededOrLog(response))
        usedEventSystem().SendEvent(UpgradePartNotify::Allocate(UpgradePartNotify::PartRefreshType::UpgradeResult));
}

template <class Response>
void MilitarySystem::OnPlainResponse(const Response& response) {
    // Called just for its logging of a failure; a success needs nothing more here.
    SucceededOrLog(response);
}

void MilitarySystem::OnReadResponse(const Wire::MSG_GS2CL_PART_READ_INFO_RESPONSE& response) {
    HOTFIX(OnReadResponse, response);
    if (SucceededOrLog(response)) usedEventSystem().SendEvent(OnPartReadResponse::Alloc());
}

void MilitarySystem::OnComposePackResponse(const Wire::MSG_GS2CL_PART_COMPOSE_MATERIAL_PACK_RESPONSE& response) {
    HOTFIX(OnComposePackResponse, response);
    // The craft view waits for the materials.
    if (!SucceededOrLog(response)) usedEventSystem().SendEvent(NotifyItemRefresh::Allocate());
}

void MilitarySystem::ReceievePmCmdEvent(const PmCmdEvent& event) {
    HOTFIX(ReceievePmCmdEvent, event);
    // The first parameter is the command and is read below without a further check, so an empty
    // list has to stop here.
    if (EErrorCode(event.result) != EErrorCode::eEC_Success || event.param.empty()) return;
    if (event.param[0] == "delpart") {
        // The size is tested before the second parameter is read. A missing id and one that is no
        // number both end in the error, with no part touched.
        const auto id = event.param.size() < 2 ? std::nullopt : Core::ParseInteger<int>(event.param[1]);
        if (!id) return Debug::LogErrorFormat("\"{0}\" names no part", event.strCallback);
        RemovePart(*id);
        usedEventSystem().SendEvent(NotifyPartRefresh::Allocate());
        TakeOffAllShips(*this, *id);
    } else if (event.param[0] == "delallpart") {
        _parts.clear();
        usedEventSystem().SendEvent(NotifyPartRefresh::Allocate());
        RemoveAllEquipedPart();
    }
}
