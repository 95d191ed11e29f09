/*
 * Keeps the port's offers in step with the server. DoInitProcess requests the list once per
 * connection, and the player's exchanges and refreshes go out as requests of their own. All three
 * answers pass through TakeList, which announces the new list as a PortEvent and stores it in
 * _cachedItem. AnyItemCanExchange and the showallgoods command read that cache, so they have
 * nothing to go on before the first successful answer.
 */
#include "items/MarketSystem.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/commands/PmCmdEvent.h"
#include "app/subsystems/SubsystemClasses.h"
#include "base/model/BuildingSystem.h"
#include "core/config/ConstantDefine.h"
#include "core/log/Debug.h"
#include "core/text/ParseInteger.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "items/PortEvent.h"
#include "net/messages/Message.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/MessageIds.h"
#include "protocol/messages/Store.h"
#include "services/input/LocalPmCmdEvent.h"
#include "tables/items/StoreSettings.h"

REGISTER_SUBSYSTEM(MarketSystem);

namespace {

// The states of an offer that the port knows.
constexpr int OnOffer = 0, Exchanged = 1;

}  // namespace

// DoInitProcess asks the BuildingSystem for the market's level, and HandlePmCmd looks goods up in
// the tables.
MarketSystem::MarketSystem() : NetworkSubsystemBase(SystemId) {
    AddDependencySubsystemId(SubsystemType::TableSystem);
    AddDependencySubsystemId(SubsystemType::BuildingSystem);
}

// Handle ties each answer to its method by the message type in the signature, and RouteMessage in
// OnReceiveMessage relies on these entries.
void MarketSystem::OnAttached() {
    HOTFIX(OnAttached);
    Handle(&MarketSystem::OnGetPortList);
    Handle(&MarketSystem::OnPortExchanged);
    Handle(&MarketSystem::OnPortRefresh);
    usedEventSystem().RegisterListenerWithObject(&MarketSystem::OnRecvPmCmdRefreshPort, this);
    usedEventSystem().RegisterListenerWithTagAndObject(&MarketSystem::HandlePmCmd, this, "showallgoods");
}

void MarketSystem::OnDetached() {
    HOTFIX(OnDetached);
    // Drops both listeners of OnAttached in one call, as both were registered with this object.
    usedEventSystem().UnregisterAll(this);
}

void MarketSystem::OnConnected() {
    HOTFIX(OnConnected);
    // Makes the next DoInitProcess request the list again. The old offers stay in _cachedItem
    // until a new list replaces them.
    _initialized = false;
}

void MarketSystem::OnReceiveMessage(NetSystem::Message& message) {
    HOTFIX(OnReceiveMessage, message);
    RouteMessage(message);
}

bool MarketSystem::DoInitProcess() {
    HOTFIX(DoInitProcess);
    if (_initialized) return false;
    const auto* const buildings = GetOtherSystem<BuildingSystem>();
    // Without a market there is no list to wait for. _initialized stays false, so a later call
    // sends the request once the building stands.
    if (!buildings || buildings->GetMaxBuildingLevel(ConstantDefine::MarketId) < 1) return true;
    RequestPortList();
    _initialized = true;
    // The list is still on its way; OnGetPortList reports readiness when it arrives.
    return false;
}

bool MarketSystem::AnyItemCanExchange() const {
    HOTFIX(AnyItemCanExchange);
    return _cachedItem &&
           std::ranges::any_of(*_cachedItem, [](auto& offer) { return offer->exchangeState == OnOffer; });
}

void MarketSystem::RequestPortList() {
    HOTFIX(RequestPortList);
    Load<Wire::MSG_CL2GS_PORT_ITEM_LIST_REQUEST>();
}

void MarketSystem::RequestPortExchange(int index) {
    HOTFIX(RequestPortExchange, index);
    const auto request = std::make_shared<Wire::MSG_CL2GS_PORT_EXCHANGE_REQUEST>();
    request->index = index;
    SendAndShowLoadingMask(request, EMsgType::MSG_GS2CL_PORT_EXCHANGE_RESPONSE);
}

void MarketSystem::RequestPortRefresh(int index) {
    HOTFIX(RequestPortRefresh, index);
    const auto request = std::make_shared<Wire::MSG_CL2GS_PORT_REFRESH_REQUEST>();
    request->index = index;
    SendAndShowLoadingMask(request, EMsgType::MSG_GS2CL_PORT_REFRESH_RESPONSE);
}

// Serves the three answer types, which share these field names. A failed answer changes nothing
// and sends no event, so the last good list stays valid.
void MarketSystem::TakeList(const auto& response, ePortEvent kind) {
    if (response.nResult != EErrorCode::eEC_Success) return;
    usedEventSystem().SendEvent(
        PortEvent::Generate(kind, response.hasRefreshed, response.refreshTimeOffset, response.portItem));
    // Replaced only after the event was sent, so listeners should take the offers from the event
    // itself.
    _cachedItem = response.portItem;
}

void MarketSystem::OnGetPortList(const Wire::MSG_GS2CL_PORT_ITEM_LIST_RESPONSE& response) {
    HOTFIX(OnGetPortList, response);
    TakeList(response, ePortEvent::List);
    // Set even when the answer is a failure, so a refused list does not hold up the start.
    SetReady(true);
}

void MarketSystem::OnPortExchanged(const Wire::MSG_GS2CL_PORT_EXCHANGE_RESPONSE& response) {
    HOTFIX(OnPortExchanged, response);
    TakeList(response, ePortEvent::Exchanged);
}

void MarketSystem::OnPortRefresh(const Wire::MSG_GS2CL_PORT_REFRESH_RESPONSE& response) {
    HOTFIX(OnPortRefresh, response);
    TakeList(response, ePortEvent::Refresh);
}

void MarketSystem::OnRecvPmCmdRefreshPort(const PmCmdEvent& event) {
    HOTFIX(OnRecvPmCmdRefreshPort, event);
    if (event.param.front() == "refreshallgoods") RequestPortList();
}

// A first parameter that is no whole number ends in an error without a reply, and so does a
// missing list, though silently. An empty list is answered with OK and no text.
void MarketSystem::HandlePmCmd(const LocalPmCmdEvent& event) {
    HOTFIX(HandlePmCmd, event);
    if (!event.paramList.empty() && !Core::ParseInteger<int>(event.paramList.front()))
        return Debug::LogErrorFormat("\"{0}\" is no whole number", event.paramList.front());
    if (!_cachedItem) return;
    std::string text;
    int position = 0;
    for (const auto& offer : *_cachedItem) {
        // Counts skipped offers too, so the number shown is the place in the list plus one: the
        // offer shown as [3] has index 2 for RequestPortExchange.
        ++position;
        const auto* const goods = TableManager::StoreSettings::Get(offer->goodsId);
        if (goods && (offer->exchangeState == OnOffer || offer->exchangeState == Exchanged))
            text += Core::Format("\n[{0}]GoodsId: {1} SortBy: {2}", position, goods->GoodsID, goods->SortBy);
    }
    usedEventSystem().SendEvent(PmCmdEvent::Allocate("OK", text, int(EErrorCode::eEC_Success)));
}
