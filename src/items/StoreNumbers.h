#pragma once

/// Values of StoreSetting::StoreNumber.
namespace StoreNumbers {

constexpr int Shop = 1, GuildShop = 2, Gifts = 3;
/// Of StoreSetting::StoreType: what is simply for sale.
constexpr int UsualType = 1;

}  // namespace StoreNumbers
