/*
 * Two parts that show the chat outside its window: the newest lines, and the tabs for the channel.
 * The lines and the current channel stay in ChatSystem, and both parts read them again instead of
 * keeping a copy. A tab sends ChatChangeChannelEvent, and ChatChangeChannelNotifyEvent makes the
 * lines redraw and the tabs mark the channel it names.
 */
#include "social/screens/chat/ChatShortcutUI.h"

#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "player/filter/ForbiddenKeyHandler.h"
#include "services/localisation/LocalizationManager.h"
#include "social/chat/ChatData.h"
#include "social/chat/ChatEvents.h"
#include "social/chat/ChatUIInitData.h"
#include "social/screens/chat/EmojiText.h"
#include "ui/hints/HintManager.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(ChatShortcutUI);
ENGINE_COMPONENT(ChatChannelUI);

using Channel = ChatSystem::ChannelType;

void ChatShortcutUI::OnStart() {
    HOTFIX(OnStart);
    BaseComponent::OnStart();
    RegisterListener(&ChatShortcutUI::OnRecvChatMessage);
    RegisterListener(&ChatShortcutUI::OnRecvChatChannel);
    // Draws at once, since the listeners report only what comes later.
    if (auto* const chat = GetSubsystem<ChatSystem>()) ShowChatList(*chat);
}

void ChatShortcutUI::OnRecvChatMessage(const ChatNotifyEvent& event) {
    HOTFIX(OnRecvChatMessage, event);
    auto* const chat = GetSubsystem<ChatSystem>();
    // A message for the other channel changes nothing that is shown here.
    if (chat && event.ChannelType == chat->CurChannelType()) ShowChatList(*chat);
}

void ChatShortcutUI::OnRecvChatChannel(const ChatChangeChannelNotifyEvent& event) {
    HOTFIX(OnRecvChatChannel, event);
    // The channel is read from the system and not from the event.
    if (auto* const chat = GetSubsystem<ChatSystem>()) ShowChatList(*chat);
}

void ChatShortcutUI::ShowChatList(ChatSystem& chatSystem) {
    HOTFIX(ShowChatList, chatSystem);
    const ChatModel& model = chatSystem.ChatModelInst();
    if (chatSystem.CurChannelType() == Channel::Guild) return SetChatList(&model.GuildChatList);
    // A current channel that is neither the alliance's nor the world's gives null.
    SetChatList(chatSystem.CurChannelType() == Channel::World ? &model.WorldChatList : nullptr);
}

void ChatShortcutUI::SetChatList(const Lines* list) {
    HOTFIX(SetChatList, list);
    // Raised before the return, so a missing channel is reported as empty too.
    ChatEmptyEvent.Raise(!list || list->empty());
    if (!list) return;
    const std::size_t slots = ChatContentTexts.Size();
    for (std::size_t i = 0; i < slots; ++i) {
        const std::size_t fromEnd = slots - i;
        if (EmojiText* const slot = ChatContentTexts[i])
            SetChatData(list->size() >= fromEnd ? (*list)[list->size() - fromEnd].get() : nullptr, *slot);
    }
}

// Fills one slot in one of three ways. No line clears it, so that an older text does not stay. A
// line of the system is a key that is translated with its parameters. Other lines get the writer's
// name in colour and pass through the word filter.
void ChatShortcutUI::SetChatData(const ChatData* line, EmojiText& slot) const {
    HOTFIX(SetChatData, line, slot);
    if (!line) return slot.SetText("");
    if (line->DataType == ChatData::ChatDataType::System)
        return slot.SetText(LocalizationManager::GetTextValue(line->Content, std::vector(line->ParamArray)));
    slot.ShowMessageOf(
        Core::Format("<color=#{1}>{0}</color>:", ORVUtility::NameWithGuildName(line->GuildShortName, line->Name),
                     PlayerNameColorText.Get()),
        ForbiddenKeyHandler::ProcessIllegalWord(line->Content));
}

void ChatShortcutUI::OnClickChat() {
    HOTFIX(OnClickChat);
    auto* const chat = GetSubsystem<ChatSystem>();
    if (!chat) return;
    // Whatever is not the world channel opens the window on the alliance's.
    const auto data = std::make_shared<ChatUIInitData>(
        chat->CurChannelType() == Channel::World ? ChatUIType::World : ChatUIType::Guild, chat->ChatModelInst());
    data->IsScale = IsChatUIScale;
    UIManager::Instance()->Show(UIName::ChatUI, data);
}

void ChatChannelUI::OnStart() {
    HOTFIX(OnStart);
    BaseComponent::OnStart();
    if (const auto* const chat = GetSubsystem<ChatSystem>()) MarkOnly(chat->CurChannelType());
    RegisterListener(&ChatChannelUI::OnRecvChatChangeChannelEvent);
    // An alliance and a new connection choose a channel as well.
    RegisterListener<ChatChangeChannelNotifyEvent>(
        [this](const ChatChangeChannelNotifyEvent& event) { MarkOnly(event.ChannelType); });
}

void ChatChannelUI::OnRecvChatChangeChannelEvent(const ChatChangeChannelEvent& event) {
    HOTFIX(OnRecvChatChangeChannelEvent, event);
    MarkOnly(event.ChannelType);
}

// A channel that is neither of the two leaves both marks off.
void ChatChannelUI::MarkOnly(Channel channel) {
    HOTFIX(MarkOnly, channel);
    WorldSelectObj->SetActive(channel == Channel::World);
    GuildSelectObj->SetActive(channel == Channel::Guild);
}

void ChatChannelUI::OnClickWorldChannel() {
    HOTFIX(OnClickWorldChannel);
    // Marked at once. The tab also hears its own event and marks the same channel again, which
    // changes nothing.
    MarkOnly(Channel::World);
    SendEvent(ChatChangeChannelEvent::Allocate(Channel::World));
}

void ChatChannelUI::OnClickGuildChannel() {
    HOTFIX(OnClickGuildChannel);
    const auto* const guilds = GetSubsystem<GuildSystem>();
    if (!guilds) return;
    // Without an alliance the click ends in a hint, and the marks and the channel stay as they
    // were.
    if (!guilds->IsJoinGuild()) return HintManager::PushHintMessage("{UI_Chat_Guild_2}");
    MarkOnly(Channel::Guild);
    SendEvent(ChatChangeChannelEvent::Allocate(Channel::Guild));
}
