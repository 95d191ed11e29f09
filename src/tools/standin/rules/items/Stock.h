#pragma once

// What a player has in store, and how all families take from it and add to it.

#include <cstdint>
#include <map>
#include <memory>
#include <vector>

#include "core/config/ConstantDefine.h"
#include "protocol/messages/Forward.h"

enum class EErrorCode : std::int32_t;

namespace Standin {

class Player;

/// Amounts by item id. Resources, gold and experience are items too: `Goods{{GoldItem, 50}}`.
using Goods = std::map<int, std::int64_t>;
constexpr int GoldItem = ConstantDefine::GoldItemId;
/// The number of the store whose goods only the port offers.
constexpr int PortStore = 100;

std::int64_t StockOf(Player& player, int itemId);
/// Success, or what the client is told when something lacks.
EErrorCode CheckStock(Player& player, const Goods& price);

// These tell the client.
/// Takes all of it, or nothing and answers as CheckStock does. So it is a rule's last check.
[[nodiscard]] EErrorCode Pay(Player& player, const Goods& price);
/// Items of a type that a family takes in (Rules::receivers) go there instead of into the store.
void Give(Player& player, const Goods& goods);
/// Pays, and after that gives.
[[nodiscard]] EErrorCode Exchange(Player& player, const Goods& price, const Goods& goods);
/// Rolls a row of the table Reward, or a chest of RewardChest, so many times, and answers what it gave.
Goods GiveReward(Player& player, int rewardId, int times = 1);

/// The materials of a row of the table Manufacture, so many times.
Goods MaterialsOf(int manufactureId, std::int64_t times = 1);
/// Rounded down.
Goods ShareOf(Goods goods, float share);
/// What comes back of the materials of a job that is cancelled.
Goods RefundOf(const Goods& materials);
/// Of work that is done at once: what he has of the materials, and gold for the rest of them and for the time.
Goods PriceAtOnce(Player& player, const Goods& materials, std::int64_t seconds);

/// For a message.
std::vector<std::shared_ptr<Wire::ItemInfo>> ListOf(const Goods& goods);

}  // namespace Standin
