#pragma once

// Alliances, as all families see them. Whoever must hear of joining and leaving says so in Rules::alliances.

#include <cstdint>
#include <string>
#include <vector>

#include "protocol/messages/Forward.h"
#include "tools/standin/Player.h"

enum class EErrorCode : std::int32_t;
enum class EGuildAuthority : std::int32_t;
enum class EGuildRelation : std::int32_t;

namespace Standin {

/// It lives until its last member leaves, so keep its id and not a pointer beyond a rule.
class Alliance {
public:
    Alliance(Server& server, int id);

    Server& GetServer() const { return _server; }
    /// From 1 up, never the same twice.
    int Id() const { return _id; }
    /// Each family keeps its share here as it does with a player; ask anew for each change.
    Keeper& Store() const;
    template <class T>
    T& Kept() const {
        return Store().Kept<T>();
    }

    const std::string& Name() const;
    const std::string& ShortName() const;
    const std::shared_ptr<Wire::GuildFlag>& Flag() const;
    /// What is kept of it. Whoever changes a field tells the members with NotifyAlliance.
    Wire::GuildData& Data() const;
    /// In the order in which they joined.
    std::vector<Player*> Members() const;
    /// Not while it is ending.
    Player& Leader() const;

    /// Tells the members who are connected.
    void Notify(const Protocol::Object& notice, const Player* except = nullptr) const;
    template <class LoadResponse>
    void NotifyOnceLoaded(const Protocol::Object& notice, const Player* except = nullptr) const {
        for (Player* const member : Members())
            if (member != except) member->NotifyOnceLoaded<LoadResponse>(notice);
    }

private:
    Server& _server;
    const int _id;
    const std::string _storeName;
};

// Null when there is none.
Alliance* AllianceOf(Player& player);
Alliance* FindAlliance(Server& server, int id);
const Wire::GuildPosition* PositionOf(Player& player);

/// By their ids.
std::vector<Alliance*> AllAlliances(Server& server);
/// 0 outside an alliance.
int AllianceIdOf(Player& player);
/// False when they have none.
bool InSameAlliance(Player& one, Player& other);
/// Whether his position has all of these rights; false outside an alliance.
bool HasRight(Player& player, EGuildAuthority rights);
/// What the one is to the other; eOwn for itself.
EGuildRelation RelationBetween(const Alliance& alliance, int otherId);

// These check nothing and cost nothing, as for the players that the server plays. A player must have no alliance.
Alliance& FoundAlliance(Player& leader, const std::string& name, const std::string& shortName);
void AdmitToAlliance(Alliance& alliance, Player& player);

enum class AllianceName { Full, Short };
/// For the items that do so; it checks his right and the name.
EErrorCode RenameAlliance(Player& player, AllianceName which, const std::string& text);

// These tell the members.
/// The record holds only what has changed.
void NotifyAlliance(const Alliance& alliance, const Wire::GuildData& changes);
/// If his name, place or garrison has changed. Without this call they hear of it within a second.
void NotifyMemberChanged(Player& player);
/// Whoever takes something has checked that it is there.
void ChangeAllianceFunds(Alliance& alliance, int points, int diagrams = 0);
/// Counts on the boards of the members' contributions.
void Contribute(Player& member, int gain);
/// Each member gets this gift to open.
void GiveAllianceGift(Alliance& alliance, int itemId);
/// Into the warehouse. The payer need not be a member.
void TaxForAlliance(Alliance& alliance, Player& payer, int itemId, int amount);

}  // namespace Standin
