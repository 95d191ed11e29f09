#pragma once

/// Values of StoreSetting::StoreNumber.
namespace StoreNumbers {

constexpr int Shop = 1, GuildShop = 2, Gifts = 3;

}  // namespace StoreNumbers
