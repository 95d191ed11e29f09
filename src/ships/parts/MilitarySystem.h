#pragma once

#include <memory>
#include <vector>

#include "app/subsystems/NetworkSubsystemBase.h"
#include "ships/parts/PartInfoBind.h"

class PmCmdEvent;

/// The player's ship parts. They change with the server's notices, never with the answer to a request; their materials
/// are items. It is ready as soon as it has asked for them, and NotifyPartRefresh tells when they are there.
class MilitarySystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::MilitarySystem;

    using Part = std::shared_ptr<PartInfoBind>;

    MilitarySystem();

    /// In the order in which they came.
    const std::vector<Part>& Parts() const { return _parts; }
    int Count() const { return int(_parts.size()); }
    /// Null for one that the player lacks.
    Part GetPart(int partID) const;
    /// eUnknown counts all.
    int PartTypeCount(EPartType type) const;
    /// Quality 0 stands for any.
    int PartIdCount(int itemIdx, int quality) const;
    /// The same for all types; 0 until the parts were asked for.
    int PartMax(EPartType type) const;
    /// Whether the materials suffice for any part, be it by composing. The answer stands until the items change.
    bool CanCraftOrUpgrade();
    /// Single parts get no such mark: always false.
    bool CanCraftOrUpgrade(int partId);

    // Conditions of quests. The progress stops at the count.
    bool CheckPartQuality(int quality, int count, int& progress) const;
    /// Counts the levels of all parts.
    bool CheckPartEnhanceCount(int count, int& progress) const;

    // Requests. Nothing is checked here.
    void CraftPart(int id);
    /// Raises the quality.
    void UpgradePart(int id);
    /// Raises the level.
    void EnhancePart(int id);
    void ComposeMaterial(int id, int composeTimes);
    void DecomposeMaterial(int id, int decomposeTimes);
    void AutoComposeMaterial(std::shared_ptr<Wire::MSG_CL2GS_PART_COMPOSE_MATERIAL_PACK_REQUEST> request);
    /// They count as read at once.
    void SetPartsRead(EShipType shipType, EPartType partType);

    // These change only what the client knows.
    Part AddPart(const Wire::PartInfo& info);
    void UpdatePart(const Wire::PartInfo& info);
    void RemovePart(int id);
    /// Nothing happens when this type of ship does not carry the part.
    void RemoveEquipedPart(EShipType shipType, int uid);
    void RemoveAllEquipedPart();

protected:
    bool DoInitProcess() override;
    void OnAttached() override;
    void OnDetached() override;
    void OnConnected() override;
    void OnDisconnected(NetSystem::DisconnectReason reason) override;
    void OnReceiveMessage(NetSystem::Message& message) override;

private:
    template <class Request>
    void RequestForPart(int id);
    template <class Request>
    void RequestForMaterial(int id, int times);
    /// Part modules look their parts up in the subsystem of the process-wide manager, while that is ready.
    void ServePartModules(bool isServing);

    void OnLoad(const Wire::MSG_GS2CL_PART_LOAD_PARTS_RESPONSE& response);
    void OnAddNotify(const Wire::MSG_GS2CL_PART_ADD_PART_NOTIFY& notify);
    void OnRemoveNotify(const Wire::MSG_GS2CL_PART_REMOVE_PART_NOTIFY& notify);
    void OnModifyNotify(const Wire::MSG_GS2CL_PART_MODIFY_PART_NOTIFY& notify);
    template <class Response>
    void OnCraftOrUpgradeResponse(const Response& response);
    template <class Response>
    void OnPlainResponse(const Response& response);
    void OnReadResponse(const Wire::MSG_GS2CL_PART_READ_INFO_RESPONSE& response);
    void OnComposePackResponse(const Wire::MSG_GS2CL_PART_COMPOSE_MATERIAL_PACK_RESPONSE& response);
    void ReceievePmCmdEvent(const PmCmdEvent& event);
    void OnRecvItemRefreshEvent();

    std::vector<Part> _parts;
    int MAX_PART_AMOUNT = 0;
    bool _loadPartInfoDone = false;  ///< they were asked for on this connection
    bool _isNeedRefreshCraftOrUpgradeFlag = false;
    bool _lastCraftOrUpgradeFlag = false;
};
