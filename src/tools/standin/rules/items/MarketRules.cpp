// The port's market.

#include "core/config/ConstantDefine.h"
#include "protocol/messages/Store.h"
#include "tables/items/StoreSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/rules/base/City.h"
#include "tools/standin/rules/events_and_quests/Scores.h"
#include "tools/standin/rules/items/Stock.h"

namespace Standin {

namespace {

using Market = Wire::MSG_GS2CL_PORT_ITEM_LIST_RESPONSE;

constexpr int OfferCount = 4, RenewalSeconds = 4 * 3600;

/// Goods that are not on offer yet; 0 when the tables have no others.
int DrawPortGoods(Player& player) {
    // Takes off what is on the list, exchanged places included, so that nothing comes up twice in
    // one list.
    auto others = TableManager::StoreSettings::GetStoreListByStoreNum(PortStore);
    for (const auto& offer : player.Kept<Market>().portItem)
        std::erase(others, TableManager::StoreSettings::Get(offer->goodsId));
    return others.empty() ? 0 : others[std::size_t(player.Roll(int(others.size())))]->GoodsID;
}

void RenewMarket(Player& player) {
    Market& market = player.Kept<Market>();
    market.portItem.clear();
    // Each draw sees the offers added before it, so they differ; the list was cleared first so
    // that the old goods can come again. If the port has just 3 goods, the fourth draw gives 0 and
    // the list stays at 3.
    for (int goodsId; std::ssize(market.portItem) < OfferCount && (goodsId = DrawPortGoods(player)) != 0;)
        AddTo(market.portItem).goodsId = goodsId;
    market.hasRefreshed = false;
    // The next border of four hours, not four hours from now: at 20'000 this is (1 + 1) * 14'400 =
    // 28'800.
    market.refreshTimeOffset = (player.Now() / RenewalSeconds + 1) * RenewalSeconds;
}

EErrorCode ShowMarket(Player& player, auto& response) {
    const Market& market = player.Kept<Market>();
    response.refreshTimeOffset = market.refreshTimeOffset;
    response.portItem = market.portItem;
    response.hasRefreshed = market.hasRefreshed;
    return EErrorCode::eEC_Success;
}

/// The list is renewed only here, so that a place always means what the client saw there.
EErrorCode ListOffers(Player& player, const Wire::MSG_CL2GS_PORT_ITEM_LIST_REQUEST&, Market& response) {
    if (BuildingLevel(player, ConstantDefine::MarketId) < 1) return EErrorCode::eEC_Port_BuildNotAvailable;
    if (player.Now() >= player.Kept<Market>().refreshTimeOffset) RenewMarket(player);
    return ShowMarket(player, response);
}

EErrorCode CheckOffer(Player& player, int index) {
    const auto& offers = player.Kept<Market>().portItem;
    // The cast turns a negative index into a huge one, so this one comparison refuses both ends.
    if (std::size_t(index) >= offers.size()) return EErrorCode::eEC_Port_IndexIsOutOfRange;
    return offers[std::size_t(index)]->exchangeState == 0 ? EErrorCode::eEC_Success
                                                          : EErrorCode::eEC_Port_GoodsHasExchanged;
}

EErrorCode ExchangeOffer(Player& player, const Wire::MSG_CL2GS_PORT_EXCHANGE_REQUEST& request,
                         Wire::MSG_GS2CL_PORT_EXCHANGE_RESPONSE& response) {
    if (const auto result = CheckOffer(player, request.index); result != EErrorCode::eEC_Success) return result;
    // A reference into the kept list, which CheckOffer has shown to have this place; setting
    // exchangeState below marks it there. The offer stays in the list, so the other places keep
    // their index.
    Wire::PortItem& offer = *player.Kept<Market>().portItem[std::size_t(request.index)];
    const auto* const goods = TableManager::StoreSettings::Get(offer.goodsId);
    if (!goods) return EErrorCode::eEC_Port_InvaildGoods;
    if (Pay(player, {{goods->CurrencyType, goods->Price}}) != EErrorCode::eEC_Success)
        return EErrorCode::eEC_Port_CurrencyNotEnough;
    Give(player, {{goods->ItemIndex, goods->Amount}});
    offer.exchangeState = 1;
    ReportDeed(player, Deed::TradeAtPort);
    return ShowMarket(player, response);
}

EErrorCode ReplaceOffer(Player& player, const Wire::MSG_CL2GS_PORT_REFRESH_REQUEST& request,
                        Wire::MSG_GS2CL_PORT_REFRESH_RESPONSE& response) {
    if (const auto result = CheckOffer(player, request.index); result != EErrorCode::eEC_Success) return result;
    Market& market = player.Kept<Market>();
    if (market.hasRefreshed) return EErrorCode::eEC_Port_HasRefreshed;
    // The offer to be replaced is still on the list here and so cannot be drawn again. When the
    // port has no other goods, this is 0 and the one replacement until the next renewal is not
    // used up.
    const int goodsId = DrawPortGoods(player);
    if (goodsId == 0) return EErrorCode::eEC_Port_InvaildGoods;
    market.portItem[std::size_t(request.index)]->goodsId = goodsId;
    market.hasRefreshed = true;
    return ShowMarket(player, response);
}

}  // namespace

SERVER_RULES(Market) {
    rules.On(&ListOffers);
    rules.On(&ExchangeOffer);
    rules.On(&ReplaceOffer);
    // Renews without waiting for the time, and so gives back the replacement too.
    rules.commands["refreshallgoods"] = [](Player& player, auto) {
        RenewMarket(player);
        return EErrorCode::eEC_Success;
    };
}

}  // namespace Standin
