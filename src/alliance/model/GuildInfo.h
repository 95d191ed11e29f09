#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/object/Data.h"
#include "protocol/messages/Forward.h"

/// An alliance as lists show it.
class BaseGuildInfo : public Engine::Data {
public:
    std::string Name, ShortName;
    int GuildId = 0;
    std::string Leader;  ///< by name
    std::shared_ptr<Wire::GuildFlag> Flag;
    std::int64_t Kill = 0;  ///< ships destroyed; known only of the player's own, once its figures were refreshed
    std::int64_t Power = 0;
    int LanguageId = 0;
    int GiftLevel = 0;
    int MemberCount = 0, MaxMemberCount = 0;
    int Territory = 0, Tower = 0;
    int KingdomId = 0;
    bool IsVerify = false;  ///< applicants need approval
};

/// The same with what it takes to join.
class GuildInfo : public BaseGuildInfo {
public:
    std::int64_t MinRequiredPower = 0;
    int MinRequiredLevel = 0;  ///< of the headquarters
    int JoinState = 0;         ///< EGuildJoinState of the player
    std::string Bulletin;
    int Rank = 0;

    /// What the record lacks stays as it is.
    void Load(const Wire::BaseGuildData& data);
    std::string GetShortNameWithGuildName() const;
    bool IsEligibility(std::int64_t power, int level) const;
};

/// What an alliance's officers may change.
struct GuildSetting {
    std::string Name, ShortName, Bulletin;
    int LanguageId = 0;
    bool IsVerify = false;
    std::int64_t MinRequiredPower = 0;
    int MinRequiredLevel = 0;

    bool operator==(const GuildSetting&) const = default;
};
