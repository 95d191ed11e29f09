/*
 * Shows either a chat channel or a mail thread in one window. OnShow takes the kind from the init
 * data, and BindLines points _chatList at the lines: those of the chat model for a channel, or
 * copies made from the mails for a thread. The scroll list then asks GetItemCount and GetListItem
 * for its rows. What the player does leaves as events, and events also bring in new lines.
 * _scrollRectBottom, _readCount and the draft of the current type are shared by most of these
 * steps, so the order in which they are read and reset matters.
 */
#include "social/screens/chat/ChatUI.h"

#include <algorithm>
#include <array>

#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/AsWritten.h"
#include "core/types/Format.h"
#include "engine/input/Fingers.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Mask.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/UiEvents.h"
#include "player/filter/ForbiddenKeyHandler.h"
#include "player/screens/profile/PlayerInfoUI.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Mail.h"
#include "resources/media/TextureManager.h"
#include "services/localisation/LanguageSwitcher.h"
#include "social/chat/ChatData.h"
#include "social/chat/ChatEvents.h"
#include "social/chat/ChatRelatedContent.h"
#include "social/mail/MailEvents.h"
#include "social/mail/MailInfo.h"
#include "social/mail/MailSystem.h"
#include "social/screens/chat/ChatToolbarUI.h"
#include "social/screens/chat/EmojiUI.h"
#include "social/screens/chat/MailBoxToolbar.h"
#include "social/screens/chat/MailGroupInviteUI.h"
#include "social/screens/chat/TalkUI.h"
#include "ui/buttons/LongTouchEvent.h"
#include "ui/buttons/SwitchImageButton.h"
#include "ui/hints/HintManager.h"
#include "ui/lists/ListScrollRect.h"
#include "ui/lists/RecordRows.h"
#include "ui/scroll/ScrollRectEvent.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(ChatUI);

namespace {

using ChannelType = ChatSystem::ChannelType;

// A normalized position, where 0 is the very bottom; up to this much above it still counts as the
// bottom.
constexpr float BottomOfTalk = 0.01f;
constexpr float PullForHistory = 10;  ///< so far the lines must be pulled down past their top
constexpr float LongTouchSeconds = 1;
constexpr float ScaleSeconds = 0.5f;

// Whatever is not the world becomes the alliance's channel, a thread included, so ask IsChannel
// first.
ChannelType ChannelOf(ChatUIType type) {
    return type == ChatUIType::World ? ChannelType::World : ChannelType::Guild;
}

// Without a guild system the player counts as having no alliance.
bool IsInAlliance() {
    const auto* const guilds = GetSubsystem<GuildSystem>();
    return guilds && guilds->IsJoinGuild();
}

}  // namespace

// Life.

void ChatUI::OnCreated() {
    HOTFIX(OnCreated);
    // A window may come without the emoji dialog, which is why its other uses ask for it too.
    if (EmojiDialog) {
        EmojiDialog->Init({this, &ChatUI::OnClickEmoji});
        EmojiDialog->Hide();
    }
    ListenToChat();
    ListenToMail();
    scrollRect->onValueChanged.Add(this, [this](Engine::Vector2) { OnScrollValueChanged(); });
    DragController->OnDragging = {this, &ChatUI::OnDrag};
    UIRootHandler::OnCreated();
}

void ChatUI::OnStart() {
    HOTFIX(OnStart);
    UIRootHandler::OnStart();
    if (!_relatedContent) MessageInput->ActivateInputField();  // it was not enabled yet when the window was shown first
}

void ChatUI::ListenToChat() {
    HOTFIX(ListenToChat);
    RegisterListener(&ChatUI::OnChangeChannel);
    RegisterListener(&ChatUI::OnChatNotify);
    RegisterListener(&ChatUI::OnHistory);
    RegisterListener<ChatChangeChannelNotifyEvent>([this](const ChatChangeChannelNotifyEvent& event) {
        // A notice of the world channel while there is no alliance means that the alliance is
        // gone. Other changes of channel leave this window where it is.
        const bool hasLeft = event.ChannelType == ChannelType::World && !IsInAlliance();
        if (!hasLeft || _type != ChatType::Guild) return;
        // What he was writing to the alliance is not for the world.
        DropLink();
        // The order matters. OnInputMessage writes to the draft only without a link, and Draft
        // picks by _type, so the link goes first and the text is cleared while the type is still
        // Guild.
        MessageInput->SetText("");
        SendEvent(ChatChangeChannelEvent::Allocate(ChannelType::World));
    });
    RegisterListener<TextReturnedEvent>([this] {
        if (IsVisible()) ShowInput();
    });
    // A hidden window is left alone, since AddLines would count the lines as read.
    RegisterListener<ChatReconnectEvent>([this] {
        if (IsChannel() && IsVisible()) AddLines();
    });
    RegisterListener<ChatSetInputEvent>([this](const ChatSetInputEvent& event) { EditInput(event.Message); });
    // Copied text is put behind what is already written, while the event above replaces it.
    RegisterListener<ChatCopyInputEvent>(
        [this](const ChatCopyInputEvent& event) { EditInput(MessageInput->GetText() + event.Message); });
}

void ChatUI::ListenToMail() {
    HOTFIX(ListenToMail);
    RegisterListener(&ChatUI::OnMailNotify);
    RegisterListener(&ChatUI::OnNewGroup);
    RegisterListener(&ChatUI::OnInviteGroup);
    RegisterListener<MailReconnectEvent>([this] {
        if (!IsThread() || !IsVisible()) return;
        AddLines();
        ReadAll();
    });
    // This is the event that the Leave button sends itself, so the window closes on the request.
    RegisterListener<MailLeaveGroupEvent>([this] {
        if (IsThread() && IsVisible()) DestroyUI();
    });
    RegisterListener<MailDeleteNotifyEvent>(&ChatUI::OnMailDeleted);
    RegisterListener<MailCollectNotifyEvent>([this] {
        if (IsThread()) ShowCollected();
    });
}

void ChatUI::OnEnabled() {
    HOTFIX(OnEnabled);
    UIRootHandler::OnEnabled();
    // The touch handlers are held only while the window is enabled; OnDisableFromBase takes them
    // off again by their owner.
    auto& fingers = Engine::Service<Engine::Fingers>();
    fingers.onHeld.Add(this, &ChatUI::OnFingerHeld);
    fingers.onUp.Add(this, &ChatUI::OnFingerUp);
}

void ChatUI::OnDisableFromBase() {
    auto& fingers = Engine::Service<Engine::Fingers>();
    fingers.onHeld.RemoveOwnedBy(this);
    fingers.onUp.RemoveOwnedBy(this);
}

void ChatUI::OnDestroyFromBase() {
    UIRootHandler::OnDestroyFromBase();
    if (auto* const player = GetSubsystem<PlayerSystem>()) player->ClearEmptyPlayerInfo();
}

Engine::DataPtr ChatUI::TempInitData() {
    HOTFIX(TempInitData);
    // The model sits in a base of its own, listed first. Bases are built in that order, so the
    // model exists before ChatUIInitData is given a reference to it.
    struct Model {
        ChatModel model;
    };
    struct Sample : Model, ChatUIInitData {
        Sample() : ChatUIInitData(ChatType::World, model) {}
    };
    const auto sample = std::make_shared<Sample>();
    for (const bool isOwn : {true, false}) {
        Wire::PlayerChatContent chat;
        chat.nPlayerChatType = EMailType::eMailType_Player;
        chat.strSenderName = "Name";
        chat.strContent = "Content";
        chat.nHeadLevel = chat.nHeadVipLevel = 1;
        const MailInfo line(isOwn ? "Name" : "", chat);
        sample->model.AddWorldChat(std::make_shared<ChatData>(*line.Data));
    }
    return sample;
}

// What is shown.

void ChatUI::ChangeType(const std::shared_ptr<ChatUIInitData>& data) {
    HOTFIX(ChangeType, data);
    // Set first, because OnShow reads the data back through InitData.
    SetInitData(data);
    OnShow();
}

// Resets what the last use left behind, then branches by type. Init data of another class gives
// null, and then the old type and lines stay.
void ChatUI::OnShow() {
    HOTFIX(OnShow);
    ToolbarDialog->Hide();
    MailToolBar->GetObject().SetActive(false);  // it would still be about the last thread
    // The template itself is never a row; GetListItem switches its clones on.
    talkTemplate->GetObject().SetActive(false);
    ScrollActiveEvent.Raise(true);
    _chatUIInitData = std::dynamic_pointer_cast<ChatUIInitData>(InitData());
    if (_chatUIInitData) {
        _type = _chatUIInitData->Type;
        _relatedContent = _chatUIInitData->RelatedContent;
        if (IsThread()) ShowThread();
        if (IsChannel()) ShowChannels();
        ShowInput();
        if (!_relatedContent) MessageInput->ActivateInputField();
    }
    // Comes last, since ShowThread takes the unread count for the mark before the thread is
    // reported as read.
    if (IsThread()) ReadAll();
}

void ChatUI::OnHide() {
    HOTFIX(OnHide);
    Utility::Resource::TextureManager::Instance()->ClearAllCache();
}

// Brings the input field in line with the link or the draft. A link wins: its text is shown as
// rich text and cannot be edited, while the draft waits untouched by OnInputMessage. Without a
// link or a draft the field is emptied.
void ChatUI::ShowInput() {
    HOTFIX(ShowInput);
    const bool isLink = _relatedContent != nullptr;
    MessageInput->textComponent->SetRichText(isLink);
    WrittenTexts::Draft* const draft = Draft();
    std::string text = draft ? draft->Show(MessageInput->characterLimit) : "";
    if (isLink) text = _relatedContent->DisplayContent();
    // Equal text is not set again, so the cursor stays where the player left it.
    if (text != MessageInput->GetText()) {
        MessageInput->SetText(text);
        MessageInput->MoveTextEnd(false);
    }
    MessageInput->readOnly = isLink;
    // The routine is started only on a field that is active.
    if (isLink && MessageInput->IsActiveAndEnabled()) MessageInput->StartRoutine(MessageInput->FixParentMask());
    SendMessageButton->SetInteractable(!MessageInput->GetText().empty());
}

// Picks the draft by what is shown: one for each thread or channel, held by the mail or chat
// system. Null when that system, the thread or a fitting type is missing, so callers must check.
WrittenTexts::Draft* ChatUI::Draft() {
    HOTFIX(Draft);
    auto* const chat = GetSubsystem<ChatSystem>();
    auto* const mail = GetSubsystem<MailSystem>();
    if (IsThread()) return mail && _mailGroupInfo ? &mail->DraftFor(*_mailGroupInfo) : nullptr;
    return chat && IsChannel() ? &chat->DraftFor(ChannelOf(_type)) : nullptr;
}

void ChatUI::ShowThread() {
    HOTFIX(ShowThread);
    // One that comes back keeps its place, and any other shows its newest lines.
    const bool isBack = _chatList == &_mailList && _mailGroupInfo == _chatUIInitData->GroupInfo;
    // Only ever switched on here. A thread that comes back keeps the flag as it was, so it stays
    // at the bottom if it was there.
    _scrollRectBottom |= !isBack;
    _mailGroupInfo = _chatUIInitData->GroupInfo;
    if (!_mailGroupInfo) return;
    if (_mailGroupInfo->MailType == EMailType::eMailType_Guild) TitleText->SetStringKey("{UI_Mail_Title_3_2}");
    if (_mailGroupInfo->MailType == EMailType::eMailType_Player) TitleText->SetStringKey("{UI_Mail_Title_3}");
    if (_mailGroupInfo->MailType == EMailType::eMailType_Group) TitleText->SetStringKey("{UI_Mail_Title_3_1}");
    // A new thread has nothing else that tells who will read it.
    const bool isForOne = _mailGroupInfo->MailType == EMailType::eMailType_Player;
    TitleText->SetPostfix(isForOne ? ": " + Core::AsWritten(_mailGroupInfo->Name) : "");
    ShowCollected();
    // A thread has the full size. ScaleWindow is called directly, so the size the player chose for
    // the channels is not changed.
    ScaleWindow(true, false);
    // As a first opening, so that the mark between read and unread lines is set.
    RebuildContent(true);
}

// Binds no lines itself. The event at its end reaches OnChangeChannel, which does that and
// restores the scroll position.
void ChatUI::ShowChannels() {
    HOTFIX(ShowChannels);
    _chatModel = _chatUIInitData->ChatModelRef;
    TitleText->SetStringKey("{UI_Chat_Name}");
    TitleText->SetPostfix("");
    ShowCollected();
    RefreshNewHint();
    // Half the reference width as the offset of the left edge: 1920 gives 960, which leaves the
    // right half of the screen.
    if (const auto* const scaler = GetObject().Get<Engine::CanvasScaler>())
        _scaleSize = {scaler->referenceResolution->x / 2, 0};
    // Closed in another mode, it may still have half its size.
    ScaleWindow(!_chatUIInitData->IsScale || ChatSystem::s_chatScaleMax, false);
    SendEvent(ChatChangeChannelEvent::Allocate(ChannelOf(_type)));
}

void ChatUI::ShowCollected() {
    HOTFIX(ShowCollected);
    // The field is optional, and in a channel the sign is off.
    if (CollectObj) CollectObj->SetActive(IsThread() && _mailGroupInfo && _mailGroupInfo->Collect());
}

// Draws the lines anew. Away from the bottom the rows are only refreshed and the place is kept; at
// the bottom the content is rebuilt and scrolled to its end.
void ChatUI::RebuildContent(bool firstOpen) {
    HOTFIX(RebuildContent, firstOpen);
    BindLines(firstOpen);
    // If the scroll list is not ready yet, this stays false and OnFrame repeats the rebuild once
    // it is.
    _initScrollRect = scrollRect->Initialized();
    if (!IsScrollOnBottom()) return scrollRect->RefreshContent();
    scrollRect->RebuildContent();
    ScrollToBottom();
}

void ChatUI::AddLines() {
    HOTFIX(AddLines);
    // While a finger holds the lines, nothing is added under it. The flag makes OnFrame try again
    // on each frame until the finger lets go.
    _hasNewLines = Engine::Service<Engine::UiEvents>().IsHeld(scrollRect->content->GetObject());
    if (_hasNewLines) return;
    // Asked before the lines are bound, since more lines change the normalized position.
    const bool wasOnBottom = IsScrollOnBottom();
    BindLines(false);
    scrollRect->RefreshContent();
    if (wasOnBottom) ScrollToBottom();
}

// Chooses the source of the rows. Binding a channel also marks it as read, so call this only when
// the player really sees it.
void ChatUI::BindLines(bool firstOpen) {
    HOTFIX(BindLines, firstOpen);
    if (IsThread()) return ShowThreadLines(firstOpen);
    if (!IsChannel() || !_chatModel) return;
    const bool isWorld = _type == ChatType::World;
    _chatList = isWorld ? &_chatModel->WorldChatList : &_chatModel->GuildChatList;
    // Taken before the lines are marked as read below, because that is what changes the count.
    // Zero means no mark.
    _readCount = !firstOpen ? 0 : isWorld ? _chatModel->WorldReadCount : _chatModel->GuildReadCount;
    if (isWorld) {
        _chatModel->WorldReadAll();
    } else {
        // Only the alliance's channel loads history, so only here does the end of it matter.
        _messageEnd = _chatModel->GuildMessageEnd;
        _chatModel->GuildReadAll();
    }
    ChannelObj->SetActive(true);
    (isWorld ? worldTab : guildTab)->SetOn(true);
    SettingButton->GetObject().SetActive(false);
    ScaleButton->GetObject().SetActive(_chatUIInitData && _chatUIInitData->IsScale);
}

// The mails are copied into the same kind of line as the chat's, so that the rows need not tell
// them apart. _chatList points at the member itself, which stays valid, and merely empty, when
// there is no thread.
void ChatUI::ShowThreadLines(bool firstOpen) {
    HOTFIX(ShowThreadLines, firstOpen);
    _mailList.clear();
    _chatList = &_mailList;
    if (!_mailGroupInfo) return;
    for (const auto& mail : _mailGroupInfo->MailList()) _mailList.push_back(std::make_shared<ChatData>(*mail));
    // 10 mails with 3 unread give 7, so the mark stands between the seventh and the eighth line.
    // Later updates set 0, which takes the mark away.
    _readCount = firstOpen ? int(_mailList.size()) - _mailGroupInfo->UnreadCount() : 0;
    ChannelObj->SetActive(false);
    SettingButton->GetObject().SetActive(_mailGroupInfo->MailType == EMailType::eMailType_Group);
    ScaleButton->GetObject().SetActive(false);
}

// The mark needs lines on both sides: with 10 lines, counts from 1 to 9 show it, while 0 and 10 do
// not.
bool ChatUI::HasReadCount() const {
    HOTFIX(HasReadCount);
    return _readCount >= 1 && _readCount < LineCount();
}

int ChatUI::GetItemCount() {
    HOTFIX(GetItemCount);
    // The mark is a row of its own, so true adds one.
    return LineCount() + HasReadCount();
}

int ChatUI::GetItemType(int index) {
    HOTFIX(GetItemType, index);
    // Lines and the mark use the same template, so one type serves both and any row can be used
    // again.
    return 0;
}

Engine::SceneObject* ChatUI::GetListItem(int index, int itemType, Engine::SceneObject* obj) {
    HOTFIX(GetListItem, index, itemType, obj);
    if (!obj) {
        obj = &talkTemplate->GetObject().Clone(&scrollRect->content->GetObject());
        obj->SetActive(true);
    }
    const bool isMark = HasReadCount() && index == _readCount;
    const int line = HasReadCount() && index > _readCount ? index - 1 : index;
    // An index outside the lines, like the mark, hands null to the row instead of reading past the
    // list.
    const bool exists = !isMark && line >= 0 && line < LineCount();
    obj->Get<TalkUI>()->Init(isMark, uiName(), exists ? (*_chatList)[std::size_t(line)] : nullptr);
    return obj;
}

// The alliance's tab can be used only by a member, and its hint stays off for others even if old
// lines are left in the model.
void ChatUI::RefreshNewHint() {
    HOTFIX(RefreshNewHint);
    if (!_chatModel) return;
    guildTab->SetInteractable(IsInAlliance());
    WorldChannelHint->SetActive(IsShowHint(_chatModel->WorldChatList, _chatModel->WorldReadCount));
    GuildChannelHint->SetActive(IsInAlliance() && IsShowHint(_chatModel->GuildChatList, _chatModel->GuildReadCount));
}

// True if another's line stands behind the read ones; the player's own lines raise no hint. The
// count is clamped, so 8 read of 5 lines leaves nothing to look at instead of starting past the
// end.
bool ChatUI::IsShowHint(const Lines& lines, int readCount) {
    HOTFIX_STATIC(ChatUI, IsShowHint, lines, readCount);
    const auto first = lines.begin() + std::clamp<std::ptrdiff_t>(readCount, 0, std::ssize(lines));
    return std::any_of(first, lines.end(),
                       [](const auto& line) { return line->DataType != ChatData::ChatDataType::Self; });
}

// Scrolling.

void ChatUI::OnFrame() {
    HOTFIX(OnFrame);
    // Lines that were held back under a finger get their next chance here.
    if (_hasNewLines) AddLines();
    // Runs through once for each rebuild that came before the list was ready. The flag is set
    // first, so the next frame stops here.
    if (_initScrollRect || !scrollRect->Initialized()) return;
    _initScrollRect = true;
    scrollRect->RebuildContent();
    ScrollToBottom();
}

// The flag comes first because the position may lag behind while rows are added or the size
// changes.
bool ChatUI::IsScrollOnBottom() const {
    HOTFIX(IsScrollOnBottom);
    return _scrollRectBottom || scrollRect->NormalizedPosition(Engine::Axis::Vertical) <= BottomOfTalk;
}

void ChatUI::ScrollToBottom() {
    HOTFIX(ScrollToBottom);
    scrollRect->StopMovement();
    // The last row is taken from GetItemCount and not from the lines, since the mark adds a row.
    // An empty list has none to go to.
    if (const int count = GetItemCount(); count > 0) scrollRect->GoToListItem(count - 1);
    _scrollRectBottom = true;
}

void ChatUI::OnDrag() {
    HOTFIX(OnDrag);
    // From now on the position alone decides, so a player who reads older lines is not pulled down
    // by new ones.
    _scrollRectBottom = false;
}

// Asks for older lines of the alliance, unless their end is reached or a request is still under
// way.
void ChatUI::OnScrollValueChanged() {
    HOTFIX(OnScrollValueChanged);
    if (_messageEnd || _isHistoryPending || _type != ChatType::Guild) return;
    // Pulled down past the top, y turns negative: -8 or -10 does nothing, -12 asks for history.
    if (scrollRect->content->AnchoredPosition().y >= -PullForHistory) return;
    // Set before the event, since this method runs on each movement and would ask again. Scrolling
    // stays off until OnHistory.
    _isHistoryPending = true;
    ScrollActiveEvent.Raise(false);
    SendEvent(ChatLoadHistoryEvent::Allocate());
}

void ChatUI::OnHistory(const ChatHistoryEvent& event) {
    HOTFIX(OnHistory, event);
    // Cleared whatever is shown by now, or a player who changed the channel in between could never
    // load history again.
    _isHistoryPending = false;
    if (_type == ChatType::Guild && _chatModel) {
        _chatList = &_chatModel->GuildChatList;
        _readCount = _chatModel->GuildReadCount;
        _messageEnd = _chatModel->GuildMessageEnd;
        scrollRect->RefreshContent();
        // Keeps the view on the line that was first before: with 20 older lines in front and no
        // mark, that is row 20. A count past the last row is not scrolled to.
        if (event.HistoryCount < GetItemCount()) scrollRect->GoToListItem(event.HistoryCount);
    }
    ScrollActiveEvent.Raise(true);
}

// The channels.

float& ChatUI::PositionOfChannel() {
    // Returns a reference, so that the caller can read or set the place of the current channel.
    // Types other than Guild get the world's, which is why only channels should ask.
    return _type == ChatType::Guild ? _guildPos : _worldPos;
}

// Stores the place of the channel that is left, binds the new one and returns to its stored place.
// The window sends this event to itself too, from ShowChannels and from the tabs.
void ChatUI::OnChangeChannel(const ChatChangeChannelEvent& event) {
    HOTFIX(OnChangeChannel, event);
    if (!IsChannel()) return;
    scrollRect->StopMovement();
    // The old channel is told by the list that is bound and not by _type, which ShowChannels has
    // already set to the new one.
    const bool wasShown = _chatList && _chatList != &_mailList;
    if (wasShown)
        (_chatList == &_chatModel->GuildChatList ? _guildPos : _worldPos) =
            scrollRect->NormalizedPosition(Engine::Axis::Vertical);
    if (event.ChannelType == ChannelType::Guild) _type = ChatType::Guild;
    if (event.ChannelType == ChannelType::World) _type = ChatType::World;
    // Kept in step, so that showing the window again with the same data returns to this channel.
    if (_chatUIInitData) _chatUIInitData->Type = _type;
    ShowInput();
    RebuildContent(false);
    RefreshNewHint();  // after it, since what is shown counts as read
    // Set after the rebuild, which goes to the end if the last channel stood at the bottom.
    scrollRect->SetNormalizedPosition(Engine::Axis::Vertical, PositionOfChannel());
    _scrollRectBottom = PositionOfChannel() <= BottomOfTalk;
}

void ChatUI::OnClickWorldChannel() {
    HOTFIX(OnClickWorldChannel);
    if (_type != ChatType::World) SendEvent(ChatChangeChannelEvent::Allocate(ChannelType::World));
}

void ChatUI::OnClickGuildChannel() {
    HOTFIX(OnClickGuildChannel);
    // The open tab is not chosen twice, since that would only bind and scroll again.
    if (_type != ChatType::Guild && IsInAlliance()) SendEvent(ChatChangeChannelEvent::Allocate(ChannelType::Guild));
}

void ChatUI::OnChatNotify(const ChatNotifyEvent& event) {
    HOTFIX(OnChatNotify, event);
    // Hidden, the window must not bind the lines, for that would mark them as read and lose the
    // hint.
    if (!IsChannel() || !IsVisible()) return;
    if (event.ChannelType == ChannelOf(_type)) AddLines();
    RefreshNewHint();
}

// The thread.

void ChatUI::SwitchThread(const std::shared_ptr<MailGroupInfo>& group) {
    HOTFIX(SwitchThread, group);
    // Fresh init data, so that a later OnShow finds this thread and not the one before. AddLines
    // then keeps the place of a player who has scrolled up.
    _chatUIInitData = std::make_shared<ChatUIInitData>(group);
    SetInitData(_chatUIInitData);
    _mailGroupInfo = group;
    AddLines();
    ReadAll();
}

void ChatUI::OnMailNotify(const MailNotifyEvent& event) {
    HOTFIX(OnMailNotify, event);
    if (!IsThread() || !IsVisible() || !_mailGroupInfo || !event.GroupInfo) return;
    // Compared by ID, as the event may bring another object for the same thread, and that object
    // is taken over.
    if (event.GroupInfo->ID == _mailGroupInfo->ID) SwitchThread(event.GroupInfo);
}

void ChatUI::OnNewGroup(const MailNewGroupEvent& event) {
    HOTFIX(OnNewGroup, event);
    // Compared by place and not by ID, because a thread that is still being founded has an empty
    // one.
    if (IsThread() && IsVisible() && _mailGroupInfo && _mailGroupInfo->Place() == event.Place)
        SwitchThread(event.GroupInfo);
}

void ChatUI::OnInviteGroup(const MailInviteGroupEvent& event) {
    HOTFIX(OnInviteGroup, event);
    // Members are added here only while the group has no ID yet; for others the event is ignored.
    if (!IsThread() || !IsVisible() || !_mailGroupInfo || !_mailGroupInfo->ID.empty()) return;
    if (_mailGroupInfo->MailType != EMailType::eMailType_Group) return;
    WrittenTexts::Draft* const draft = Draft();
    _mailGroupInfo->AddTempInviteMember(event.PlayerNames);
    // New members may change which draft DraftFor gives, so the text moves along. The right side
    // runs first: the old draft is emptied before the new one is looked up, and if both are the
    // same it gets its text back.
    if (draft) *Draft() = std::exchange(*draft, {});
    RebuildContent(false);
}

void ChatUI::OnMailDeleted() {
    HOTFIX(OnMailDeleted);
    auto* const mail = GetSubsystem<MailSystem>();
    if (!IsThread() || !mail || !_mailGroupInfo) return;
    // The notice names no thread, so the model is asked whether this one still exists.
    if (!mail->MailModelInst().GetMailGroupInfo(_mailGroupInfo->MailType, _mailGroupInfo->ID)) DestroyUI();
}

void ChatUI::ReadAll() {
    HOTFIX(ReadAll);
    if (_mailGroupInfo) SendEvent(MailReadGroupEvent::Allocate(_mailGroupInfo));
}

ChatUI::Groups ChatUI::GetMailGroupList() {
    HOTFIX(GetMailGroupList);
    // The events for collecting and deleting take a list, so the one thread is wrapped.
    return {_mailGroupInfo};
}

void ChatUI::OnClickInvite() {
    HOTFIX(OnClickInvite);
    if (!_mailGroupInfo) return;
    MailToolBar->Init({this, &ChatUI::OnClickEditToolBar});
    MailToolBar->Show();
    MailToolBar->Refresh(1, 0, _mailGroupInfo->Collect());
}

// The index is read as a ButtonType, and a value outside the cases does nothing. Collect works
// both ways, by the present state of the thread.
void ChatUI::OnClickEditToolBar(int index) {
    HOTFIX(OnClickEditToolBar, index);
    if (!_mailGroupInfo) return;
    switch (ButtonType(index)) {
        case ButtonType::Collect:
            if (_mailGroupInfo->Collect()) return SendEvent(MailCancelCollectGroupEvent::Allocate(GetMailGroupList()));
            return SendEvent(MailCollectGroupListEvent::Allocate(GetMailGroupList()));
        case ButtonType::Invite:
            return MailGroupInviteUI::Open({_mailGroupInfo->ID, _mailGroupInfo->PlayerNames, false});
        case ButtonType::Delete:
            return SendEvent(MailDeleteGroupListEvent::Allocate(GetMailGroupList()));
        case ButtonType::Leave:
            return SendEvent(MailLeaveGroupEvent::Allocate(_mailGroupInfo->ID));
    }
}

// Writing.

void ChatUI::EditInput(const std::string& text) {
    HOTFIX(EditInput, text);
    MessageInput->SetText(text);
    MessageInput->ActivateInputField();
    // Done last, so that the cursor stands behind the new text once the field is active.
    MessageInput->MoveTextEnd(false);
}

void ChatUI::OnInputMessage() {
    HOTFIX(OnInputMessage);
    // The mask is switched off and on once, at the first input; _initMask keeps later ones from
    // doing it again.
    if (!std::exchange(_initMask, true)) {
        MainMask->SetEnabled(false);
        MainMask->SetEnabled(true);
    }
    // The text of a link is not the player's own writing, so it never overwrites the draft.
    if (WrittenTexts::Draft* const draft = Draft(); draft && !_relatedContent) draft->Write(MessageInput->GetText());
    SendMessageButton->SetInteractable(!MessageInput->GetText().empty());
}

// Checks first and clears afterwards: whatever is refused here stays in the field.
void ChatUI::OnSendMessage() {
    HOTFIX(OnSendMessage);
    const std::string text = MessageInput->GetText();
    const auto* const chat = GetSubsystem<ChatSystem>();
    // Without a connection it waits in its field.
    if (text.empty() || IsFoundingGroup() || !chat || !chat->IsConnected()) return;
    if (IsThread() && !CheckGuildMail()) return HintManager::PushHintMessage("{UI_GuildBuilding_BuildPermissions}");
    // Cleared before sending, because SendInputMessage ends in ShowInput, which fills the field
    // from the draft again.
    MessageInput->SetText("");
    SendInputMessage(ForbiddenKeyHandler::ProcessIllegalWord(text));
}

// True while the first mail of a new thread waits for its ID. Until then neither text nor an emoji
// is sent.
bool ChatUI::IsFoundingGroup() const {
    HOTFIX(IsFoundingGroup);
    const auto* const mail = GetSubsystem<MailSystem>();
    return IsThread() && _mailGroupInfo && _mailGroupInfo->ID.empty() && mail && mail->IsFoundingGroup();
}

// Mail to the whole alliance needs the right to it. Other threads pass, and if the alliance or the
// player is not known, the answer is no.
bool ChatUI::CheckGuildMail() const {
    HOTFIX(CheckGuildMail);
    if (!_mailGroupInfo || _mailGroupInfo->MailType != EMailType::eMailType_Guild) return true;
    const auto* const guilds = GetSubsystem<GuildSystem>();
    const auto* const player = GetSubsystem<PlayerSystem>();
    return guilds && guilds->GuildInfo() && player &&
           guilds->GuildInfo()->CheckAuthority(player->PlayerId().Value(), EGuildAuthority::eGA_GuildMail);
}

void ChatUI::SendInputMessage(const std::string& message) {
    HOTFIX(SendInputMessage, message);
    if (IsChannel()) {
        // It is written to the chat's current channel, which a new connection may have changed.
        const auto* const chat = GetSubsystem<ChatSystem>();
        // The channel is put right before the message goes out, so the two events must keep this
        // order.
        if (chat && chat->CurChannelType() != ChannelOf(_type))
            SendEvent(ChatChangeChannelEvent::Allocate(ChannelOf(_type)));
        SendEvent(ChatMessageEvent::Allocate(ChannelOf(_type), message, _relatedContent));
    }
    if (IsThread() && _mailGroupInfo) SendEvent(MailSendMessageEvent::Allocate(_mailGroupInfo, message));
    // Dropped only after the event has taken the link. ShowInput then brings back what was written
    // before the link came.
    DropLink();
    ShowInput();
}

void ChatUI::DropLink() {
    HOTFIX(DropLink);
    _relatedContent = nullptr;
    // The init data holds the link as well, and OnShow would bring it back from there.
    if (_chatUIInitData) _chatUIInitData->RelatedContent = nullptr;
}

void ChatUI::OnEmojiUI() {
    HOTFIX(OnEmojiUI);
    if (EmojiDialog) EmojiDialog->Show();
}

// Sends the picture at once as a message of its own, in the form of a tag: the start, the sprite's
// name, then for size 40 the words size=40 width=1. The text in the field is not part of it.
void ChatUI::OnClickEmoji(const std::string& spriteName, int size) {
    HOTFIX(OnClickEmoji, spriteName, size);
    if (!IsFoundingGroup())
        SendInputMessage(Core::Format("{0}{1} size={2} width=1 />", WrittenTexts::PictureStart, spriteName, size));
}

// Half the screen.

void ChatUI::SetScaleWindow(bool max, bool animation) {
    HOTFIX(SetScaleWindow, max, animation);
    // Static, so the choice outlives this window and ShowChannels finds it the next time.
    ChatSystem::s_chatScaleMax = max;
    ScaleWindow(max, animation);
}

// Moves the left edge: offset zero is the full size, _scaleSize the half. Without animation it is
// set at once, and scrolling is not switched off.
void ChatUI::ScaleWindow(bool max, bool animation) {
    HOTFIX(ScaleWindow, max, animation);
    // A movement still under way is stopped first, or the two would pull at the same edge.
    _scaleTweener.Stop();
    const Engine::Vector2 offset = max ? Engine::Vector2() : _scaleSize;
    ScaleButton->SelectImage(max ? 0 : 1);
    if (!animation) return MainTransform->SetOffsetMin(offset);
    if (!max) {
        ScrollActiveEvent.Raise(false);
        // Remembered before the width changes, since afterwards the position no longer tells where
        // the player was. OnTweenMinEnd uses it.
        _isBottom = IsScrollOnBottom();
    }
    _scaleTweener = OffsetMinTo(*MainTransform, offset, ScaleSeconds)
                        .OnEnd(this, max ? &ChatUI::OnTweenMaxEnd : &ChatUI::OnTweenMinEnd);
}

void ChatUI::OnTweenMaxEnd() {
    HOTFIX(OnTweenMaxEnd);
    // Growing does not switch scrolling off itself, but it may interrupt a shrinking that did, so
    // it has to be switched on here.
    ScrollActiveEvent.Raise(true);
}

void ChatUI::OnTweenMinEnd() {
    HOTFIX(OnTweenMinEnd);
    ScrollActiveEvent.Raise(true);
    if (_isBottom) ScrollToBottom();
}

void ChatUI::OnClickScale() {
    HOTFIX(OnClickScale);
    SetScaleWindow(!ChatSystem::s_chatScaleMax, true);
}

// Long touches.

void ChatUI::OnFingerHeld(const Engine::FingerPtr& finger) {
    HOTFIX(OnFingerHeld, finger);
    // Only the first finger counts, and only after more than LongTouchSeconds.
    if (finger->Index() != 0 || finger->Age() <= LongTouchSeconds) return;
    const auto& hits = Engine::Service<Engine::UiEvents>().HitsAt(finger->Position());
    if (hits.empty()) return;
    // Just the front object is asked, together with its parents, so a window lying on top keeps
    // the touch from the rows beneath.
    const auto* const touched = hits.front().object->GetInParents<LongTouchEvent>();
    if (!touched || !touched->Active) return;
    // Both callbacks are copied before the call, since the handler may change the row or remove
    // it. The one for the release is stored first, so it is ready however the handler ends.
    const auto onEvent = touched->OnEvent;
    _onFingerUpEvent = touched->OnFingerUp;
    onEvent();
}

void ChatUI::OnFingerUp(const Engine::FingerPtr& finger) {
    HOTFIX(OnFingerUp, finger);
    // The stored callback is not cleared, so a later release calls it again. A handler for
    // OnFingerUp must bear that.
    if (finger->Index() == 0) _onFingerUpEvent();
}

// Closing.

bool ChatUI::IsSpecial(UIName name, const Engine::DataPtr& initData) {
    HOTFIX(IsSpecial, name, initData);
    static constexpr std::array StaysBehind{UIName::MessageBox,  UIName::AlertDisplayUI,   UIName::SystemMailUI,
                                            UIName::ShipShareUI, UIName::SystemMessageBox, UIName::MarqueeUI};
    // For these windows the answer is no, whatever size the chat has.
    if (std::ranges::find(StaysBehind, name) != StaysBehind.end()) return false;
    if (name == UIName::PlayerInfoUI) {
        const auto* const profile = Engine::DataAs<PlayerInfoUI::PlayerInfoInitData>(initData);
        const auto* const player = GetSubsystem<PlayerSystem>();
        // The profile of another player is answered no as well, while the player's own goes on to
        // the last line.
        if (profile && player && profile->PlayerName != player->PlayerName().Value()) return false;
    }
    // What is left depends on whether this chat was opened as one that can be scaled.
    return _chatUIInitData && _chatUIInitData->IsScale;
}

void ChatUI::OnClickEmpty() {
    HOTFIX(OnClickEmpty);
}

// Closes one layer at a time: the toolbar, then the emoji dialog, and the window only when neither
// is open.
void ChatUI::OnBack() {
    HOTFIX(OnBack);
    if (ToolbarDialog->IsShow()) return ToolbarDialog->Hide();
    if (EmojiDialog && EmojiDialog->IsShow()) return EmojiDialog->Hide();
    // Zero is the bottom, so both channels start at their newest lines again.
    _worldPos = _guildPos = 0;
    DestroyUI();
}
