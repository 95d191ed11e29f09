#pragma once

// What all families need of the player himself: his attributes, his currencies and his experience.

#include <cstdint>
#include <map>
#include <memory>
#include <string>

#include "protocol/messages/Forward.h"

namespace Standin {

class Player;

/// A player's attributes by their ids, summed from the tables and from what he owns.
class Attributes {
public:
    /// Base values and all that the families add (Rules::abilities), or only the first so many of these.
    explicit Attributes(Player& player, std::size_t shares = SIZE_MAX);

    /// 0 for one that nothing adds to.
    double operator[](int attributeId) const;

    void Add(int attributeId, float value);
    /// The index chooses among its five values. One that the tables lack adds nothing.
    void AddAbility(int abilityId, int valueIndex = 0);

private:
    std::map<int, double> _values;
};

/// The first seven have the numbers of ECurrencyType.
enum class Currency {
    Food = 21,
    Metal = 22,
    Oil = 23,
    Uranium = 24,
    Gold = 31,
    GuildCoin = 32,
    Diamond = 33,
    Energy = 101,
    Stamina,
    Antimatter,
};

/// Up to date, as far as it grows by itself. Whoever changes a field of it tells the client with NotifyProfile.
Wire::PlayerBaseAttribute& ProfileOf(Player& player);
/// The record holds only what has changed.
void NotifyProfile(Player& player, const Wire::PlayerBaseAttribute& changes);
/// Among all players of the asker's server; null when nobody has this name.
Player* FindByName(Player& asker, const std::string& name);
std::shared_ptr<Wire::PlayerPhoto> PhotoOf(const Wire::PlayerBaseAttribute& profile);

std::int64_t AmountOf(Player& player, Currency currency);
// These tell the client. Whoever takes something has checked that it is there.
void Change(Player& player, Currency currency, std::int64_t by);
void GainExp(Player& player, std::int64_t exp);
void GainVipExp(Player& player, std::int64_t exp);

constexpr int SecondsPerDay = 86'400;
/// The number of the server's day.
int TodayOf(const Player& player);

/// Until the next point of stamina; 0 while it is full.
int StaminaCountdown(Player& player);
/// What the player's VIP level gives of this kind of privilege; 0 without it.
int VipPrivilege(Player& player, int type);

/// Lets resources, stamina and energy grow up to the present.
void Regenerate(Player& player);

}  // namespace Standin
