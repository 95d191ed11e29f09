// Bookmarks, compensation, rewards and options.

#include "account/sdk/OrvSdkCross.h"
#include "app/CommonNames.h"
#include "app/commands/PmCmdEvent.h"
#include "core/log/Debug.h"
#include "engine/device/StoredSettings.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/InstantInfoUpdateEvent.h"
#include "player/system/PlayerSystem.h"
#include "player/system/PlayerSystemEvents.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/Store.h"
#include "protocol/messages/WorldMap.h"
#include "services/localisation/LocalizationManager.h"

namespace {

// Gives end() if the slot is not in the list, which callers must test before using the result.
// Every entry is dereferenced, so the list must hold no null bookmark.
auto FindSlot(std::vector<PlayerSystem::Bookmark>& bookmarks, int slotId) {
    return std::ranges::find_if(bookmarks, [slotId](const auto& bookmark) { return bookmark->slotId == slotId; });
}

}  // namespace

// Bookmarks.

std::vector<PlayerSystem::Bookmark> PlayerSystem::GetBookmark(int type) const {
    HOTFIX(GetBookmark, type);
    // The filter works on a copy, so the system's own list keeps bookmarks of every type. If none
    // has the type, the result is empty.
    std::vector<Bookmark> found = _bookmarkList;
    std::erase_if(found, [type](const Bookmark& bookmark) { return bookmark->type != type; });
    return found;
}

void PlayerSystem::RequestBookmark() {
    HOTFIX(RequestBookmark);
    Load<Wire::MSG_CL2GS_LOAD_BOOKMARK_REQUEST>();
}

// The local list does not change yet. It follows the server's answer in OnReceiveAddBookmark, and
// updating and removing work in the same way.
void PlayerSystem::RequestAddBookmark(const Bookmark& bookmark) {
    HOTFIX(RequestAddBookmark, bookmark);
    const auto request = std::make_shared<Wire::MSG_CL2GS_ADD_BOOKMARK_REQUEST>();
    request->bookmark = bookmark;
    SendAndShowLoadingMask(request);
}

void PlayerSystem::RequestUpdateBookmark(const Bookmark& bookmark) {
    HOTFIX(RequestUpdateBookmark, bookmark);
    const auto request = std::make_shared<Wire::MSG_CL2GS_UPDATE_BOOKMARK_REQUEST>();
    request->bookmark = bookmark;
    SendAndShowLoadingMask(request);
}

void PlayerSystem::RemoveBookmark(const Bookmark& bookmark) {
    HOTFIX(RemoveBookmark, bookmark);
    const auto request = std::make_shared<Wire::MSG_CL2GS_DELETE_BOOKMARK_REQUEST>();
    request->slotId = bookmark->slotId;
    SendAndShowLoadingMask(request);
}

void PlayerSystem::OnReceiveLoadBookmark(const Wire::MSG_GS2CL_LOAD_BOOKMARK_RESPONSE& response) {
    HOTFIX(OnReceiveLoadBookmark, response);
    // After a failure the former list and limit stay in place and no event is sent.
    if (response.nResult == EErrorCode::eEC_Success) {
        _bookmarkMax.SetValue(response.nLimit);
        _bookmarkList = response.bookmarks;
        usedEventSystem().SendEvent(BookmarkUpdateEvent::Allocate());
    }
    // The state is finished after a failure too, as otherwise the loading would count as still
    // running.
    _asyncState.FinishState(AsyncState::Bookmark);
}

void PlayerSystem::OnReceiveAddBookmark(const Wire::MSG_GS2CL_ADD_BOOKMARK_RESPONSE& response) {
    HOTFIX(OnReceiveAddBookmark, response);
    if (response.nResult != EErrorCode::eEC_Success || !response.bookmark) return;
    const auto found = FindSlot(_bookmarkList, response.bookmark->slotId);
    // A slot is never held twice through this path. With slots 1 and 2 in the list, an answer for
    // slot 2 replaces that entry and one for slot 3 is appended. The cast to void gives both
    // branches the same type, since push_back returns nothing.
    found == _bookmarkList.end() ? _bookmarkList.push_back(response.bookmark) : void(*found = response.bookmark);
    usedEventSystem().SendEvent(BookmarkUpdateEvent::Allocate());
}

void PlayerSystem::OnReceiveUpdateBookmark(const Wire::MSG_GS2CL_UPDATE_BOOKMARK_RESPONSE& response) {
    HOTFIX(OnReceiveUpdateBookmark, response);
    if (response.nResult != EErrorCode::eEC_Success || !response.bookmark) return;
    const auto found = FindSlot(_bookmarkList, response.bookmark->slotId);
    // An unknown slot is ignored here, without an event, whereas adding would append it.
    if (found == _bookmarkList.end()) return;
    *found = response.bookmark;
    usedEventSystem().SendEvent(BookmarkUpdateEvent::Allocate());
}

void PlayerSystem::OnReceiveDeleteBookmark(const Wire::MSG_GS2CL_DELETE_BOOKMARK_RESPONSE& response) {
    HOTFIX(OnReceiveDeleteBookmark, response);
    const auto found = FindSlot(_bookmarkList, response.slotId);
    // The test for end() must come before the erase, because erasing end() is undefined behaviour.
    if (response.nResult != EErrorCode::eEC_Success || found == _bookmarkList.end()) return;
    _bookmarkList.erase(found);
    usedEventSystem().SendEvent(BookmarkUpdateEvent::Allocate());
}

void PlayerSystem::OnBookmarkLimit(const Wire::MSG_GS2CL_BOOKMARK_LIMIT_NOTIFY& notify) {
    HOTFIX(OnBookmarkLimit, notify);
    // Only the limit changes. Bookmarks beyond a lower limit stay in the list.
    _bookmarkMax.SetValue(notify.nLimit);
}

// The power from quests.

void PlayerSystem::RequestQuestPower() {
    HOTFIX(RequestQuestPower);
    Load<Wire::MSG_CL2GS_QUEST_POWER_REQUEST>();
}

void PlayerSystem::OnQuestPower(const Wire::MSG_GS2CL_QUEST_POWER_RESPONSE& response) {
    HOTFIX(OnQuestPower, response);
    // A failure keeps the last known power but still finishes the state below.
    if (response.nResult == EErrorCode::eEC_Success) QuestPower = response.power;
    _asyncState.FinishState(AsyncState::QuestPower);
}

void PlayerSystem::OnQuestPowerNotify(const Wire::MSG_GS2CL_QUEST_POWER_NOTIFY& notify) {
    HOTFIX(OnQuestPowerNotify, notify);
    QuestPower = notify.power;
}

// Compensation.

void PlayerSystem::RequestInstantInfo() {
    HOTFIX(RequestInstantInfo);
    Load<Wire::MSG_CL2GS_INSTANT_COMPENSATE_INFO_REQUEST>();
}

void PlayerSystem::RequestReceiveInstant() {
    HOTFIX(RequestReceiveInstant);
    Ask<Wire::MSG_CL2GS_INSTANT_COMPENSATE_RECEIVE_REQUEST>();
    // The offer disappears at once, before the server has answered, so it cannot be shown as open
    // in the meantime. If the server refuses, OnInstantReceived asks for it again.
    SetInstantInfo(nullptr);
}

void PlayerSystem::OnInstantInfo(const Wire::MSG_GS2CL_INSTANT_COMPENSATE_INFO_RESPONSE& response) {
    HOTFIX(OnInstantInfo, response);
    // A failure keeps the present offer, while a success without an offer clears it.
    if (response.nResult == EErrorCode::eEC_Success) SetInstantInfo(response.info);
    _asyncState.FinishState(AsyncState::Instant);
}

void PlayerSystem::OnInstantNotify(const Wire::MSG_GS2CL_INSTANT_COMPENSATE_NOTIFY& notify) {
    HOTFIX(OnInstantNotify, notify);
    SetInstantInfo(notify.info);
}

void PlayerSystem::OnInstantReceived(const Wire::MSG_GS2CL_INSTANT_COMPENSATE_RECEIVE_RESPONSE& response) {
    HOTFIX(OnInstantReceived, response);
    // Success needs nothing more, because RequestReceiveInstant has already cleared the offer.
    if (response.nResult != EErrorCode::eEC_Success) RequestInstantInfo();
}

/// Only one with all four resources counts.
void PlayerSystem::SetInstantInfo(const std::shared_ptr<Wire::InstantCompensateInfo>& info) {
    // With food 100, metal 100, oil 0 and uranium 50 the offer is treated as none, because oil is
    // not above zero. Readers of _instantInfo therefore need to test just for null.
    const bool isWhole = info && info->food > 0 && info->metal > 0 && info->oil > 0 && info->uranium > 0;
    _instantInfo = isWhole ? info : nullptr;
    // The event is sent even if nothing has changed, for instance when null replaces null.
    usedEventSystem().SendEvent(InstantInfoUpdateEvent::Allocate());
}

// The reward for an outside account.

std::string PlayerSystem::BindRewarKey() {
    HOTFIX_STATIC(PlayerSystem, BindRewarKey);
    // The account's id is part of the key, so several accounts on one device each have their own
    // mark. The id "42" gives "BindReward_42".
    return "BindReward_" + OrvSdk::OrvSdkCross::Instance()->CurrentSession().ORVId;
}

bool PlayerSystem::HasGotBindReward() {
    HOTFIX_STATIC(PlayerSystem, HasGotBindReward);
    return Engine::Service<Engine::StoredSettings>().Integer(BindRewarKey()) == 1;
}

void PlayerSystem::CheckAndReqBindReward() {
    HOTFIX(CheckAndReqBindReward);
    // Both conditions must hold for the same binding: a guest login does not count even if bound,
    // nor does another login that is not bound. One such binding is enough.
    const auto isOutsideAccount = [](const OrvSdk::ORVUserBindingProfile& binding) {
        return binding.type != OrvSdk::ORVLoginType::GUEST && binding.hasBound;
    };
    OrvSdk::UserProfileCallback callback;
    // The check is captured by copy, since the profile may arrive after this method has returned
    // and its locals are gone.
    callback.onUserProfileLoaded = {this, [=, this](const OrvSdk::ORVUserProfile& profile) {
                                        if (std::ranges::any_of(profile.bindingProfiles, isOutsideAccount))
                                            RequestBindReward();
                                    }};
    OrvSdk::OrvSdkCross::Instance()->LoadUserProfile(callback);
}

void PlayerSystem::RequestBindReward() {
    HOTFIX(RequestBindReward);
    // Once OnBindReward has stored the mark, the server is not asked again for this account on
    // this device.
    if (!HasGotBindReward()) Send(std::make_shared<Wire::MSG_CL2GS_UTILITY_ACCOUNT_BIND_REWARD_REQUEST>(), {}, false);
}

// Any result other than the two below leaves the mark unset, so a later CheckAndReqBindReward can
// ask again.
void PlayerSystem::OnBindReward(const Wire::MSG_GS2CL_UTILITY_ACCOUNT_BIND_REWARD_RESPONSE& response) {
    HOTFIX(OnBindReward, response);
    // Another device may have claimed it.
    if (response.nResult == EErrorCode::eEC_Success || response.nResult == EErrorCode::eEC_Utility_Account_Has_Bind)
        Engine::Service<Engine::StoredSettings>().Set(BindRewarKey(), 1);
}

void PlayerSystem::OnAccountBind(const Wire::MSG_GS2CL_UTILITY_GET_ACCOUNT_BIND_RESPONSE& response) {
    HOTFIX(OnAccountBind, response);
    if (response.nResult == EErrorCode::eEC_Success) _hasBinded = response.isAccountBind;
}

// The language.

void PlayerSystem::RequestSetPlayerLanguage(std::int32_t languageId) {
    HOTFIX(RequestSetPlayerLanguage, languageId);
    const auto request = std::make_shared<Wire::MSG_CL2GS_OPTION_SET_LANGUAGE_REQUEST>();
    // The message holds an unsigned number, so a negative id would wrap around: -1 becomes
    // 4294967295.
    request->language = std::uint32_t(languageId);
    SendAndShowLoadingMask(request);
}

void PlayerSystem::OnLanguageResponse(const Wire::MSG_GS2CL_OPTION_SET_LANGUAGE_RESPONSE& response) {
    HOTFIX(OnLanguageResponse, response);
    // A success needs no step here, and a failure is only logged, with nothing undone.
    if (response.nResult != EErrorCode::eEC_Success) Debug::LogError("Change Player Language fail!!");
}

void PlayerSystem::OnPmCommand(const PmCmdEvent& event) {
    HOTFIX(OnPmCommand, event);
    // The result is tested first, so the parameters of a failed command are not looked at. A
    // successful one must have at least one parameter, because front() on an empty list is
    // undefined. Removing the key leaves the language now in use as it is.
    if (EErrorCode(event.result) == EErrorCode::eEC_Success && event.param.front() == "DeleteLanguageSetting")
        Engine::Service<Engine::StoredSettings>().Remove(LocalizationManager::StoredLanguageKey);
}
