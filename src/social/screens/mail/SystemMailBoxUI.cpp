/*
 * Runs the system mail window: tabs with unread hints, a list of mail groups, and ticks for acting
 * on several groups at once. The tab and the scroll place live in the init data, so they outlast a
 * refresh, while the ticks live in _selectMailList. Every change of mail leads to RefreshAll,
 * which reads the current tab again, drops ticks that no longer apply and rebuilds the rows. The
 * toolbar actions send an event with the ticked groups and then clear the ticks.
 */
#include "social/screens/mail/SystemMailBoxUI.h"

#include <algorithm>
#include <unordered_set>

#include "app/CommonNames.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "protocol/messages/Mail.h"
#include "social/chat/ChatUIInitData.h"
#include "social/mail/MailEvents.h"
#include "social/mail/SystemMailInitData.h"
#include "social/screens/chat/MailGroupInviteUI.h"
#include "social/screens/mail/SystemMailItemUI.h"
#include "ui/toggles/CommonToggleView.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(SystemMailBoxUI);

void SystemMailBoxUI::OnCreated() {
    HOTFIX(OnCreated);
    UIRootHandler::OnCreated();
    // All five events share one handler, because the list is read anew whatever has changed.
    RegisterListener<MailReconnectEvent>(&SystemMailBoxUI::OnMailChange);
    RegisterListener<MailReadNotifyEvent>(&SystemMailBoxUI::OnMailChange);
    RegisterListener<MailCollectNotifyEvent>(&SystemMailBoxUI::OnMailChange);
    RegisterListener<MailDeleteNotifyEvent>(&SystemMailBoxUI::OnMailChange);
    RegisterListener<MailNotifyEvent>(&SystemMailBoxUI::OnMailChange);
}

void SystemMailBoxUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    const auto data = std::dynamic_pointer_cast<SystemMailInitData>(InitData());
    // The methods below use _initData without testing it, so a window without the right data must
    // close before anything is filled.
    if (!data) return DestroyUI();
    // Showing the window again with the same data object keeps the ticks; a different object
    // clears them.
    if (std::exchange(_initData, data) != data) _selectMailList.clear();  // it is opened anew
    // Moving the list writes the place back.
    const float place = data->ScrollRectRate;
    toggleView->InitToggleData(data->ToggleIndex);
    toggleView->onToggleChange = {this, &SystemMailBoxUI::OnToggleChange};
    RefreshAll();
    // Comes after RefreshAll, so that the saved place is applied to the filled list.
    ScrollRect->SetNormalizedPosition(Engine::Axis::Vertical, place);
}

void SystemMailBoxUI::OnMailChange() {
    HOTFIX(OnMailChange);
    // Mail events can arrive before the first OnShow, when there is no data yet. Skipping them
    // loses nothing, since OnShow refreshes by itself.
    if (_initData && IsAfterShow()) RefreshAll();
}

// What is shown.

void SystemMailBoxUI::RefreshAll() {
    HOTFIX(RefreshAll);
    Groups shown;
    _initData->MailModel->GetMailGroupListByIndex(MainSystemMailType(_initData->ToggleIndex), shown);
    _curMailList = std::move(shown);
    // What has left the tab cannot be seen, so it must not be deleted with the rest.
    const std::unordered_set<Group> present(_curMailList.begin(), _curMailList.end());
    std::erase_if(_selectMailList, [&present](const Group& group) { return !present.contains(group); });
    RefreshRedHint();
    EmptyObj->SetActive(_curMailList.empty());
    SetSelectCount();
    _rows.Update(*listItemTemplate, _curMailList, [this](SystemMailItemUI& row, const Group& group) {
        row.Init(group, IsTicked(group), {this, &SystemMailBoxUI::OnClickMail}, {this, &SystemMailBoxUI::OnSelectMail});
    });
}

void SystemMailBoxUI::RefreshRedHint() {
    HOTFIX(RefreshRedHint);
    for (std::size_t tab = 0; tab < toggleHints.Size(); ++tab) {
        // The position in toggleHints is also used as the MainSystemMailType, so the hints must be
        // in the order of that enum.
        const RedHint& hint = *toggleHints[tab];
        const int unread = _initData->MailModel->GetUnreadCountByIndex(MainSystemMailType(tab));
        hint.Obj->SetActive(unread > 0);
        // Exactly MostUnread mails show that number alone; one more shows the same number with the
        // plus.
        hint.Number->SetText(std::to_string(std::min(unread, MostUnread)));
        hint.Plus->SetActive(unread > MostUnread);
    }
}

void SystemMailBoxUI::OnToggleChange(int index) {
    HOTFIX(OnToggleChange, index);
    // Choosing the tab that is already open keeps its ticks and scroll place.
    if (index == _initData->ToggleIndex) return;
    // Must be set before RefreshAll, which picks the mails by this index.
    _initData->ToggleIndex = index;
    _selectMailList.clear();
    RefreshAll();
    ScrollRect->SetNormalizedPosition(Engine::Axis::Vertical, 1);
    _initData->ScrollRectRate = 1;
}

void SystemMailBoxUI::OnScroll(Engine::Vector2 position) {
    HOTFIX(OnScroll, position);
    // Movements before the window is shown are not the player's and would overwrite the saved
    // place.
    if (_initData && IsAfterShow()) _initData->ScrollRectRate = position.y;
}

// The ticks.

bool SystemMailBoxUI::IsTicked(const Group& group) const {
    HOTFIX(IsTicked, group);
    return std::ranges::count(_selectMailList, group) > 0;
}

void SystemMailBoxUI::SetSelectCount(std::size_t count) {
    HOTFIX(SetSelectCount, count);
    SelectAnyEvent.Raise(count > 0);
}

void SystemMailBoxUI::OnSelectMail(const Group& group, bool isTicked) {
    HOTFIX(OnSelectMail, group, isTicked);
    // Erasing first keeps each group in the list at most once, even if the same tick is reported
    // twice. OnToolbarSelectAll relies on this when it compares sizes.
    std::erase(_selectMailList, group);
    if (isTicked) _selectMailList.push_back(group);
    SetSelectCount();
}

void SystemMailBoxUI::TickShownRows(bool isTicked) {
    HOTFIX(TickShownRows, isTicked);
    // Changes the rows on show only; the callers set _selectMailList themselves.
    for (SystemMailItemUI* const row : _rows.Shown<SystemMailItemUI>()) row->SetToggle(isTicked);
}

void SystemMailBoxUI::OnToolbarSelectAll() {
    HOTFIX(OnToolbarSelectAll);
    // With 3 of 5 groups ticked, all 5 become ticked; with 5 of 5, all are cleared. Comparing
    // sizes is enough because the ticks hold no duplicates and RefreshAll removes groups that have
    // left the tab.
    const bool ticksAll = _selectMailList.size() < _curMailList.size();
    _selectMailList = ticksAll ? _curMailList : Groups();
    TickShownRows(ticksAll);
    SetSelectCount();
}

void SystemMailBoxUI::CancelSelectAll() {
    HOTFIX(CancelSelectAll);
    for (SystemMailItemUI* const row : _rows.Shown<SystemMailItemUI>()) row->ShowToggle(false, false);
    TickShownRows(false);
    _selectMailList.clear();
    SetSelectCount();
}

void SystemMailBoxUI::OnClickReadSelectMail() {
    HOTFIX(OnClickReadSelectMail);
    // The list has to be read before CancelSelectAll empties it. The three actions below keep the
    // same order.
    SendEvent(MailReadGroupListEvent::Allocate(GetSelectList()));
    CancelSelectAll();
}

void SystemMailBoxUI::OnClickCollectSelectMail() {
    HOTFIX(OnClickCollectSelectMail);
    SendEvent(MailCollectGroupListEvent::Allocate(GetSelectList()));
    CancelSelectAll();
}

void SystemMailBoxUI::OnClickCancelSelectMail() {
    HOTFIX(OnClickCancelSelectMail);
    SendEvent(MailCancelCollectGroupEvent::Allocate(GetSelectList()));
    CancelSelectAll();
}

void SystemMailBoxUI::OnClickDeleteSelectMail() {
    HOTFIX(OnClickDeleteSelectMail);
    SendEvent(MailDeleteGroupListEvent::Allocate(GetSelectList()));
    CancelSelectAll();
}

// The ways to other windows.

void SystemMailBoxUI::OnClickMail(const Group& group) {
    HOTFIX(OnClickMail, group);
    // Messages open in the chat window. Other mail opens in the reading window, which gets the
    // whole current list and the position of the clicked group in it.
    if (MailData::GetMainType(group->MailType) == MainSystemMailType::Message)
        return UIManager::Instance()->Show(UIName::ChatUI, std::make_shared<ChatUIInitData>(group));
    const auto index = std::ranges::find(_curMailList, group) - _curMailList.begin();
    UIManager::Instance()->Show(UIName::SystemMailUI, std::make_shared<SystemMailUIInitData>(int(index), _curMailList));
}

void SystemMailBoxUI::OnClickGroup() {
    HOTFIX(OnClickGroup);
    MailGroupInviteUI::Open({"", std::nullopt, true});
}

void SystemMailBoxUI::OnClickEmpty() {
    HOTFIX(OnClickEmpty);
    UIManager::Instance()->Hide(UIName::SystemMailBoxUI);
}
