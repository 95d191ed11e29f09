// What members have of their alliance: help, the warehouse, gifts, and the boards of their contributions.

#include "alliance/GuildAnswerEvents.h"
#include "alliance/GuildChangeEvents.h"
#include "alliance/model/WareHouseInfo.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "core/text/AsWritten.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/GuildEvents.h"
#include "events/catalogue/GuildHelpEvents.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/MessageIds.h"
#include "services/localisation/LocalizationManager.h"
#include "ui/hints/HintManager.h"

// Help.

void GuildSystem::RequestGuildHelpList() {
    HOTFIX(RequestGuildHelpList);
    Load<Wire::MSG_CL2GS_GUILD_GET_HELP_REQUEST>();
}

// A failed answer leaves the earlier list as it was and sends no event. The model is made at the
// first successful answer and filled again in place by later ones. Until then _helpInfo is null,
// which is why the handlers below test it.
void GuildSystem::OnRecvGuildHelpListResponse(const Wire::MSG_GS2CL_GUILD_GET_HELP_RESPONSE& response) {
    HOTFIX(OnRecvGuildHelpListResponse, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    if (!_helpInfo) _helpInfo = std::make_shared<::HelpInfo>();
    _helpInfo->Load(response);
    usedEventSystem().SendEvent(RefreshHelpCountEvent::Allocate());
}

// The help model does not change here. The new entry comes with the answer, in
// OnRecvRegisterHelpResponse.
void GuildSystem::RequestRegisterGuildHelp(int scheduleId) {
    HOTFIX(RequestRegisterGuildHelp, scheduleId);
    const auto request = std::make_shared<Wire::MSG_CL2GS_GUILD_REGISTER_HELP_REQUEST>();
    request->scheduleId = scheduleId;
    SendAndShowLoadingMask(request);
}

// Two results are checked in turn: nResult tells whether the request was handled, nRegisterResult
// how the registering itself went.
void GuildSystem::OnRecvRegisterHelpResponse(const Wire::MSG_GS2CL_GUILD_REGISTER_HELP_RESPONSE& response) {
    HOTFIX(OnRecvRegisterHelpResponse, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    const auto result = response.nRegisterResult.As<EGuildResultRegisterHelp>();
    if (result == EGuildResultRegisterHelp::eGRRH_Success) {
        if (_helpInfo) _helpInfo->AddSelfHelp(response.helpSchedule);
        HintManager::PushHintMessage("UI_Guild_GuildAssist_13");
    }
    // Sent for a refused registration too, so a listener must look at the result and not take the
    // event for a success.
    usedEventSystem().SendEvent(RegisterSelfHelpResponse::Allocate(response.scheduleId, result));
}

void GuildSystem::OnRecvUpdateSelfHelpNotify(const Wire::MSG_GS2CL_GUILD_HELP_OWN_UPDATE_NOTIFY& notify) {
    HOTFIX(OnRecvUpdateSelfHelpNotify, notify);
    // The update comes before the search for the helper, since it needs no name. The event and the
    // hint both carry the name, so they are left out when GetMemberInfo finds nobody.
    if (_helpInfo) _helpInfo->UpdateSelfHelp(notify);
    const auto helper = GetMemberInfo(notify.u64HelperId);
    if (!helper) return;
    const std::string& name = helper->playerName;
    usedEventSystem().SendEvent(SelfHelpUpdateNotify::Allocate(name));
    // The other hints for help pass a bare key. This one has the helper's name in it, so the
    // finished text is made here.
    HintManager::PushHintMessage(
        LocalizationManager::GetTextValue("{UI_Guild_GuildAssist_12}", {Core::AsWritten(name)}));
}

void GuildSystem::OnRecvDeleteSelfHelpNotify(const Wire::MSG_GS2CL_GUILD_HELP_OWN_DELETE_NOTIFY& notify) {
    HOTFIX(OnRecvDeleteSelfHelpNotify, notify);
    if (!_helpInfo) return;
    // The type must be read before the deletion, as the entry is looked up by its id and the event
    // still needs its type afterwards.
    const EScheduleType type = _helpInfo->GetSelfHelp(notify.helpId.Value());
    _helpInfo->DeleteSelfHelp(notify.helpId);
    usedEventSystem().SendEvent(SelfHelpDeleteNotify::Allocate(type));
}

// Without an id the field stays unset in the request, which is how a call for no particular entry
// is told from a call for one.
void GuildSystem::RequestDoHelp(std::optional<int> helpId) {
    HOTFIX(RequestDoHelp, helpId);
    const auto request = std::make_shared<Wire::MSG_CL2GS_GUILD_DO_HELP_REQUEST>();
    if (helpId) request->helpId = *helpId;
    SendAndShowLoadingMask(request);
}

void GuildSystem::OnRecvDoHelpResponse(const Wire::MSG_GS2CL_GUILD_DO_HELP_RESPONSE& response) {
    HOTFIX(OnRecvDoHelpResponse, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    if (response.nHelpResult == EGuildResultHelp::eGRH_Success) {
        // The answer decides which entries go, not the request. An answer with id 7 deletes entry
        // 7; one without an id goes to the overload that takes none. Nothing is deleted before the
        // answer, so a refused request needs no undoing.
        if (_helpInfo && response.helpId.Specified())
            _helpInfo->DeleteMemberHelp(response.helpId.Value());
        else if (_helpInfo)
            _helpInfo->DeleteMemberHelp();
        HintManager::PushHintMessage("UI_Guild_GuildAssist_14");
    }
    // This also follows when nHelpResult is no success, so it does not by itself mean that help
    // was given.
    usedEventSystem().SendEvent(DoHelpResponseEvent::Allocate(response.guildCoinDaily));
}

void GuildSystem::OnRecvAddHelpNotify(const Wire::MSG_GS2CL_GUILD_HELP_ADD_NOTIFY& notify) {
    HOTFIX(OnRecvAddHelpNotify, notify);
    if (_helpInfo) _helpInfo->AddMemberHelp(notify.helpSchedule);
    // Sent even when no list has been loaded, so a listener can find _helpInfo still null. The
    // same holds for the update and the deletion below.
    usedEventSystem().SendEvent(RefreshMemberHelpEvent::Allocate());
}

void GuildSystem::OnRecvUpdateHelpNotify(const Wire::MSG_GS2CL_GUILD_HELP_UPDATE_NOTIFY& notify) {
    HOTFIX(OnRecvUpdateHelpNotify, notify);
    if (_helpInfo) _helpInfo->UpdateMemberHelp(notify);
    usedEventSystem().SendEvent(RefreshMemberHelpEvent::Allocate());
}

void GuildSystem::OnRecvDeleteHelpNotify(const Wire::MSG_GS2CL_GUILD_HELP_DELETE_NOTIFY& notify) {
    HOTFIX(OnRecvDeleteHelpNotify, notify);
    if (_helpInfo) _helpInfo->DeleteMemberHelp(notify);
    usedEventSystem().SendEvent(RefreshMemberHelpEvent::Allocate());
}

// The warehouse.

void GuildSystem::RequestWareHouseInfo() {
    HOTFIX(RequestWareHouseInfo);
    Load<Wire::MSG_CL2GS_LOAD_GUILD_WAREHOUSE_REQUEST>();
}

// The event carries no data: listeners read the warehouse itself, so it must be filled before the
// event goes out. The notice below sends the same event and keeps the same order.
void GuildSystem::OnRecvWareHouseResponse(const Wire::MSG_GS2CL_LOAD_GUILD_WAREHOUSE_RESPONSE& response) {
    HOTFIX(OnRecvWareHouseResponse, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    if (!_wareHouseInfo) _wareHouseInfo = std::make_shared<::WareHouseInfo>();
    _wareHouseInfo->Load(response);
    usedEventSystem().SendEvent(WareHouseInfoModifyEvent::Allocate());
}

void GuildSystem::OnRecvWareHouseChangeNotify(const Wire::MSG_GS2CL_GUILD_WAREHOUSE_CHANGE_NOTIFY& notify) {
    HOTFIX(OnRecvWareHouseChangeNotify, notify);
    // A notice changes a loaded warehouse but never creates one. One that comes before the first
    // successful answer is not kept.
    if (_wareHouseInfo) _wareHouseInfo->Load(notify);
    usedEventSystem().SendEvent(WareHouseInfoModifyEvent::Allocate());
}

void GuildSystem::RequestSetWareHouseAutoConvertSetting(bool value) {
    HOTFIX(RequestSetWareHouseAutoConvertSetting, value);
    // Without a loaded warehouse there is no present value to compare with, so nothing is sent.
    // With AutoConvert at true, a call with true ends here and a call with false goes out. The
    // stored value is not changed here, so until the notice arrives a repeated call sends another
    // request.
    if (!_wareHouseInfo || _wareHouseInfo->AutoConvert == value) return;
    const auto request = std::make_shared<Wire::MSG_CL2GS_SET_GUILD_WAREHOUSE_AUTO_CONVERT_REQUEST>();
    request->toggle = value;
    SendAndShowLoadingMask(request);
}

/// It only ends the wait: the switch comes with a notice.
void GuildSystem::OnRecvWareHouseAutoConvertResponse(
    const Wire::MSG_GS2CL_SET_GUILD_WAREHOUSE_AUTO_CONVERT_RESPONSE& response) {
    HOTFIX(OnRecvWareHouseAutoConvertResponse, response);
}

void GuildSystem::RequestConvertWarehouseItem(int itemId) {
    HOTFIX(RequestConvertWarehouseItem, itemId);
    const auto request = std::make_shared<Wire::MSG_CL2GS_CONVERT_GUILD_WAREHOUSE_ITEM_REQUEST>();
    request->itemId = itemId;
    SendAndShowLoadingMask(request);
}

void GuildSystem::OnRecvConverWareHouseResponse(const Wire::MSG_GS2CL_CONVERT_GUILD_WAREHOUSE_ITEM_RESPONSE& response) {
    HOTFIX(OnRecvConverWareHouseResponse, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    // The items held here are not touched. The event only hands on how the conversion went,
    // whether it succeeded or not.
    usedEventSystem().SendEvent(
        ConvertWareHouseResponseEvent::Allocate(response.nWarehouseResult.As<EGuildWarehouseResult>()));
}

void GuildSystem::RequestWarehouseLog(int timeOffset) {
    HOTFIX(RequestWarehouseLog, timeOffset);
    const auto request = std::make_shared<Wire::MSG_CL2GS_GET_GUILD_WAREHOUSE_LOG_REQUEST>();
    // An offset of 0 starts the log afresh: the held entries are cleared and the field stays
    // unset. Another offset, say 50, is sent as it is and keeps the entries already held. Because
    // the clearing happens before the answer, a failed request with 0 leaves the log empty.
    if (timeOffset != 0)
        request->timeOffset = timeOffset;
    else if (_wareHouseInfo)
        _wareHouseInfo->WarehouseLog().clear();
    SendAndShowLoadingMask(request, EMsgType::MSG_GS2CL_GET_GUILD_WAREHOUSE_LOG_RESPONSE);
}

void GuildSystem::OnRecvWarehouseLog(const Wire::MSG_GS2CL_GET_GUILD_WAREHOUSE_LOG_RESPONSE& response) {
    HOTFIX(OnRecvWarehouseLog, response);
    // Unlike the other answers about the warehouse, a failed one still sends its event, so a
    // listener that waits for the log learns that the request is over.
    if (response.nResult == EErrorCode::eEC_Success && _wareHouseInfo) _wareHouseInfo->Load(response);
    usedEventSystem().SendEvent(WarehouseLogResponseEvent::Allocate());
}

// Gifts.

void GuildSystem::RequestGuildGift() {
    HOTFIX(RequestGuildGift);
    Load<Wire::MSG_CL2GS_GUILD_GIFT_LIST_REQUEST>();
}

void GuildSystem::OnRecvGiftListResponse(const Wire::MSG_GS2CL_GUILD_GIFT_LIST_RESPONSE& response) {
    HOTFIX(OnRecvGiftListResponse, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    // The first successful list creates the gifts. Until then the other gift methods that follow
    // do nothing, since they all need _guildGift.
    if (!_guildGift) _guildGift = std::make_shared<::GuildGiftInfo>();
    _guildGift->Load(response);
    usedEventSystem().SendEvent(RefreshGiftCountEvent::Allocate());
}

void GuildSystem::OnRecvGiftListNotify(const Wire::MSG_GS2CL_GUILD_GIFT_LIST_NOTIFY& notify) {
    HOTFIX(OnRecvGiftListNotify, notify);
    // A notice before the first list is dropped without an event, whereas the warehouse's notice
    // sends its event in any case.
    if (!_guildGift) return;
    _guildGift->Load(notify);
    usedEventSystem().SendEvent(GiftInfoNotifyEvent::Allocate());
}

void GuildSystem::CheckGiftExpired() {
    HOTFIX(CheckGiftExpired);
    // DeleteExpiredGift both removes and reports. The event depends on its answer, so a call that
    // finds nothing expired does not disturb the listeners.
    if (_guildGift && _guildGift->DeleteExpiredGift()) usedEventSystem().SendEvent(GiftInfoNotifyEvent::Allocate());
}

void GuildSystem::RequestGuildReward(std::uint64_t index) {
    HOTFIX(RequestGuildReward, index);
    // Index 0 skips the test for a reward already taken and is sent whenever the gifts are loaded.
    // Another index, say 12, is sent only while IsRewarded(12) is false.
    if (!_guildGift || (index != 0 && _guildGift->IsRewarded(index))) return;
    const auto request = std::make_shared<Wire::MSG_CL2GS_GUILD_GIFT_REWARD_REQUEST>();
    request->index = index;
    SendAndShowLoadingMask(request);
}

void GuildSystem::OnRecvGuildRewardResponse(const Wire::MSG_GS2CL_GUILD_GIFT_REWARD_RESPONSE& response) {
    HOTFIX(OnRecvGuildRewardResponse, response);
    if (response.nResult != EErrorCode::eEC_Success || !_guildGift) return;
    // The stored gifts are brought up to date before the event, so a listener that reads them sees
    // the state after the reward, while the event itself carries the gift from the answer.
    _guildGift->Load(response);
    usedEventSystem().SendEvent(GuildRewardResponseEvent::Allocate(response.gift));
}

void GuildSystem::RequestClearAllGuildGift() {
    HOTFIX(RequestClearAllGuildGift);
    if (!_guildGift || !_guildGift->IsNeedClear()) return;
    // The request names no index, which sets it apart from the one in RequestClearFakeGuildGift.
    // Both get the same kind of answer and share OnRecvClearGuildGiftResponse.
    SendAndShowLoadingMask(std::make_shared<Wire::MSG_CL2GS_GUILD_GIFT_CLEAR_REQUEST>(),
                           EMsgType::MSG_GS2CL_GUILD_GIFT_CLEAR_RESPONSE);
}

void GuildSystem::RequestClearFakeGuildGift() {
    HOTFIX(RequestClearFakeGuildGift);
    // An empty list must stop here: a request without indices is what RequestClearAllGuildGift
    // sends.
    if (!_guildGift || _guildGift->GetFakeClearList().empty()) return;
    const auto request = std::make_shared<Wire::MSG_CL2GS_GUILD_GIFT_CLEAR_REQUEST>();
    request->index = _guildGift->GetFakeClearList();
    SendAndShowLoadingMask(request, EMsgType::MSG_GS2CL_GUILD_GIFT_CLEAR_RESPONSE);
}

void GuildSystem::OnRecvClearGuildGiftResponse(const Wire::MSG_GS2CL_GUILD_GIFT_CLEAR_RESPONSE& response) {
    HOTFIX(OnRecvClearGuildGiftResponse, response);
    if (response.nResult != EErrorCode::eEC_Success || !_guildGift) return;
    // Gifts leave the model here and not when the request is sent, so a failed clearing keeps them
    // in place.
    _guildGift->Load(response);
    usedEventSystem().SendEvent(ClearGuildGiftResponseEvent::Allocate());
}

// Contributions.

void GuildSystem::RequestGuildDonateList() {
    HOTFIX(RequestGuildDonateList);
    Load<Wire::MSG_CL2GS_GUILD_DONATE_LIST_REQUEST>();
}

void GuildSystem::OnGetDonateList(const Wire::MSG_GS2CL_GUILD_DONATE_LIST_RESPONSE& response) {
    HOTFIX(OnGetDonateList, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    // RankingInfo is a plain member and not a pointer made on loading, so neither handler tests
    // for null, and a notice is applied even if no list has come yet. The event's type tells
    // listeners which of the two happened.
    RankingInfo.GetDonateList(response);
    usedEventSystem().SendEvent(GuildRankingEvent::Allocate(GuildRankingEventType::OnGetList));
}

void GuildSystem::OnDonateListNotify(const Wire::MSG_GS2CL_GUILD_DONATE_UPDATE_NOTIFY& notify) {
    HOTFIX(OnDonateListNotify, notify);
    RankingInfo.UpdateDonate(notify);
    usedEventSystem().SendEvent(GuildRankingEvent::Allocate(GuildRankingEventType::OnNotify));
}
