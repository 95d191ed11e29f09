#pragma once

#include <memory>

#include "alliance/research/GuildTechInfoCollection.h"
#include "app/subsystems/NetworkSubsystemBase.h"
#include "core/types/DateTime.h"

/// The research of the player's alliance and his donations to it, kept in step with the server.
///
/// It is ready without waiting for its load. Requests check nothing and wait behind the mask; changes end in a
/// GuildTechEvent. The priority, the counters and the time keep their values until the next load, also outside an
/// alliance.
class GuildTechSystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::GuildTechSystem;

    GuildTechSystem();

    /// The research that has priority, or 0.
    int MajorTechId() const { return _majorTechId; }
    // The donations that he has used up. Only the server counts them.
    const Wire::DonateCountInfo& DonateResourceInfo() const { return *_donateResourceInfo; }
    const Wire::DonateCountInfo& DonateGoldInfo() const { return *_donateGoldInfo; }
    const GuildTechInfoCollection& GuildTech() const { return _guildTech; }
    /// He may donate after this moment of the device's clock.
    Core::DateTime EnableDonateTime() const { return _enableDonateTime; }
    bool EnableDonate() const;

    void RequestGuildTech();
    void RequestSetPriority(int techId);
    // The level is the one that the player sees; `allIn` spends all donations that are left.
    void RequestDonateResource(int techId, int level, bool allIn);
    void RequestDonateGold(int techId, int level, bool allIn);
    // These cost gold.
    void ResetDonateResourceTime();
    void ResetDonateGoldTime();

protected:
    bool DoInitProcess() override;
    void OnAttached() override;
    void OnDetached() override;
    void OnConnected() override;
    void OnReceiveMessage(NetSystem::Message& message) override;

private:
    void OnGuildBuildChanged();
    void OnLeaveGuildSuccess();
    void OnGuildJoinInfoResponse();
    void OnEnableDonateTime();

    void OnTechLoadResponse(const Wire::MSG_GS2CL_GUILD_TECH_LOAD_RESPONSE& response);
    void OnResourceDonate(const Wire::MSG_GS2CL_GUILD_TECH_DONATE_RESOURCE_RESPONSE& response);
    void OnGoldDonate(const Wire::MSG_GS2CL_GUILD_TECH_DONATE_GOLD_RESPONSE& response);
    void OnResetResourceTime(const Wire::MSG_GS2CL_GUILD_TECH_RESET_DONATE_RESOURCE_COUNT_RESPONSE& response);
    void OnResetGoldTime(const Wire::MSG_GS2CL_GUILD_TECH_RESET_DONATE_GOLD_COUNT_RESPONSE& response);
    void OnUpdateTechInfo(const Wire::MSG_GS2CL_GUILD_TECH_CHANGED_NOTIFY& notify);
    void OnSetMajorTech(const Wire::MSG_GS2CL_GUILD_TECH_SET_MAJOR_TECH_RESPONSE& response);
    void OnUpdateMajorTech(const Wire::MSG_GS2CL_GUILD_TECH_MAJOR_CHANGED_NOTIFY& notify);
    void OnResourceCountNotify(const Wire::MSG_GS2CL_GUILD_DONATE_RESOURCE_COUNT_CHANGED_NOTIFY& notify);
    void OnGoldCountNotify(const Wire::MSG_GS2CL_GUILD_DONATE_GOLD_COUNT_CHANGED_NOTIFY& notify);

    void UpdateTech(const std::shared_ptr<Wire::GuildTechInfo>& info);

    int _majorTechId = 0;
    std::shared_ptr<Wire::DonateCountInfo> _donateResourceInfo, _donateGoldInfo;  ///< never null
    Core::DateTime _enableDonateTime;
    GuildTechInfoCollection _guildTech{*this};
};
