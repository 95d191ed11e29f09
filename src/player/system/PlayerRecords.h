#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "core/types/DateTime.h"
#include "net/queries/IRequestWaitingData.h"
#include "protocol/messages/Forward.h"

/// A player's public profile.
class PlayerMiniInfo final : public IRequestWaitingData<std::string, Wire::MSG_GS2CL_QUERY_PLAYER_MINI_RESPONSE> {
public:
    const std::string& DataKey() const override { return name; }
    void SetDataKey(const std::string& key) override { name = key; }
    /// Takes what the message has, and keeps the rest.
    void Update(const Wire::MSG_GS2CL_QUERY_PLAYER_MINI_RESPONSE& message) override;
    /// How much of this resource (ECurrencyType) he has sent to others; 0 for anything else.
    std::uint32_t GetTransactionItemCount(int type) const;

    std::string name;
    std::int32_t level = 0, headQuarterLevel = 0, vipLevel = 0;
    std::int32_t might = 0;  ///< the total power
    std::int32_t killedShipCount = 0;
    std::shared_ptr<const Wire::PlayerPhoto> photo;
    std::int32_t kingdomId = 0;
    std::string guildName, guildShortName;
    std::shared_ptr<const Wire::GuildFlag> guildFlag;
    std::int32_t guildPositionIcon = 0, guildPositionLevel = 0;
    std::uint32_t battleCount = 0, attackWinCount = 0, attackLoseCount = 0, defenceWinCount = 0, defenceLoseCount = 0;
    float winRate = 0;
    std::uint32_t beKilledShipCount = 0, beDamagedShipCount = 0, repairShipCount = 0, killAliensCount = 0;
    std::uint32_t resourceCollention = 0;
    std::uint32_t transactionFood = 0, transactionMetal = 0, transactionOil = 0, transactionUranium = 0;
    std::uint32_t guildHelpCount = 0;
};

/// Another player's portrait.
class PlayerHeadInfo final : public IRequestWaitingData<std::string, Wire::PlayerPhoto> {
public:
    PlayerHeadInfo() = default;
    /// The portrait that everybody begins with.
    explicit PlayerHeadInfo(std::string playerName) : name(std::move(playerName)), portraitID(1), level(1), vip(1) {}

    const std::string& DataKey() const override { return name; }
    void SetDataKey(const std::string& key) override { name = key; }
    /// Takes what the photo has, and keeps the rest.
    void Update(const Wire::PlayerPhoto& photo) override;

    std::string name;
    std::int32_t portraitID = 0;
    std::string url;  ///< of an uploaded picture
    std::int32_t level = 0, vip = 0, vipFrameId = 0;
    Core::DateTime updateTime;  ///< universal; the earliest date until the server has answered
};

/// Whether the player may write in the chat.
struct BanState {
    void UpdateState(const Wire::MSG_GS2CL_CHAT_BAN_INFO_NOTIFY& notify);

    bool IsBanned = false;
    std::int32_t BanTime = 0;
};

/// What the window for the day's VIP points opens with.
struct VipDailyBonusInfo {
    std::int32_t gainPoint = 0;
    std::int32_t level = 0;
    bool isLevelUp = false;
    std::int32_t loginCombo = 0;  ///< days in a row
    bool hideShowWelfare = false;
};
