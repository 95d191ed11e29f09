#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/input/Finger.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "social/WrittenTexts.h"
#include "social/chat/ChatUIInitData.h"
#include "ui/binding/InvokeEvents.h"
#include "ui/input/EmojiInputField.h"
#include "ui/lists/IContentFiller.h"
#include "ui/windows/UIRootHandler.h"

class ChatChangeChannelEvent;
class ChatData;
class ChatHistoryEvent;
class ChatNotifyEvent;
class ChatToolbarUI;
class EmojiUI;
class LanguageSwitcher;
class ListScrollRect;
class MailBoxToolbar;
class MailInviteGroupEvent;
class MailNewGroupEvent;
class MailNotifyEvent;
class ScrollRectEvent;
class SwitchImageButton;
class TalkUI;

namespace Engine {
class Mask;
class Toggle;
}  // namespace Engine

/// Shows the world's channel, the alliance's, or a thread of the mail box, and writes to it. It opens with a
/// ChatUIInitData.
///
/// What it shows of a channel is bound one frame after the opening, when its own choice of the channel comes back.
class ChatUI : public Utility::UI::UIRootHandler, public IContentFiller {
public:
    using ChatType = ChatUIType;
    using ChatUIInitData = ::ChatUIInitData;
    /// The buttons of a thread's toolbar.
    enum class ButtonType { Collect = 0, Invite = 1, Delete = 2, Leave = 3 };

    void OnCreated() override;
    void OnStart() override;
    void OnEnabled() override;
    void OnFrame() override;
    void OnShow() override;
    void OnHide() override;
    bool IsSpecial(UIName name, const Engine::DataPtr& initData) override;
    Engine::DataPtr TempInitData() override;

    /// Shows something else, as if it had been opened with it.
    void ChangeType(const std::shared_ptr<ChatUIInitData>& data);
    /// Shows the lines as they are now. With `firstOpen` a mark stands before the first unread one.
    void RebuildContent(bool firstOpen);
    /// Waits until no line is pressed.
    void AddLines();
    void ScrollToBottom();
    /// Whether new lines are followed: until the player scrolls up.
    bool IsScrollOnBottom() const;
    void SetScaleWindow(bool max, bool animation);

    void OnSendMessage();
    void OnInputMessage();
    void OnEmojiUI();
    void OnClickEmoji(const std::string& spriteName, int size);
    void OnClickScale();
    void OnClickInvite();
    void OnClickEditToolBar(int index);
    void OnClickWorldChannel();
    void OnClickGuildChannel();
    void OnClickEmpty();
    void OnBack();

    int GetItemCount() override;
    int GetItemType(int index) override;
    Engine::SceneObject* GetListItem(int index, int itemType, Engine::SceneObject* obj) override;

protected:
    void OnDisableFromBase() override;
    void OnDestroyFromBase() override;

private:
    using Lines = std::vector<std::shared_ptr<ChatData>>;
    using Groups = std::vector<std::shared_ptr<MailGroupInfo>>;

    // What is shown.
    void ListenToChat();
    void ListenToMail();
    void ShowInput();
    void ShowThread();
    void ShowChannels();
    void BindLines(bool firstOpen);
    void ShowThreadLines(bool firstOpen);
    bool IsChannel() const { return _type == ChatType::World || _type == ChatType::Guild; }
    bool IsThread() const { return _type == ChatType::Mail; }
    void ShowCollected();
    /// Marks the channels in which something is new.
    void RefreshNewHint();
    static bool IsShowHint(const Lines& lines, int readCount);
    bool HasReadCount() const;
    int LineCount() const { return _chatList ? int(_chatList->size()) : 0; }
    float& PositionOfChannel();

    // What changes.
    void OnChangeChannel(const ChatChangeChannelEvent& event);
    void OnChatNotify(const ChatNotifyEvent& event);
    void OnHistory(const ChatHistoryEvent& event);
    void EditInput(const std::string& text);
    void OnMailNotify(const MailNotifyEvent& event);
    void OnNewGroup(const MailNewGroupEvent& event);
    void OnInviteGroup(const MailInviteGroupEvent& event);
    void OnMailDeleted();
    void SwitchThread(const std::shared_ptr<MailGroupInfo>& group);
    void OnDrag();
    void OnScrollValueChanged();

    void DropLink();
    /// What the player is writing to this channel or thread. Null without one.
    WrittenTexts::Draft* Draft();
    void SendInputMessage(const std::string& message);
    /// Whether the player may write to his alliance's thread.
    bool CheckGuildMail() const;
    /// Another line would found a second one.
    bool IsFoundingGroup() const;
    void ReadAll();
    Groups GetMailGroupList();

    void ScaleWindow(bool max, bool animation);
    void OnTweenMaxEnd();
    void OnTweenMinEnd();
    void OnFingerHeld(const Engine::FingerPtr& finger);
    void OnFingerUp(const Engine::FingerPtr& finger);

    Engine::Field<Engine::Mask> MainMask{this, "MainMask"};
    Engine::Field<LanguageSwitcher> TitleText{this, "TitleText"};
    Engine::Field<Engine::RectTransform> MainTransform{this, "MainTransform"};
    Engine::Field<TalkUI> talkTemplate{this, "talkTemplate"};
    Engine::Field<ListScrollRect> scrollRect{this, "scrollRect"};
    Engine::Field<ScrollRectEvent> DragController{this, "DragController"};
    Engine::Field<Engine::SceneObject> ChannelObj{this, "ChannelObj"};
    Engine::Field<Engine::Toggle> worldTab{this, "worldTab"};
    Engine::Field<Engine::Toggle> guildTab{this, "guildTab"};
    Engine::Field<Engine::SceneObject> WorldChannelHint{this, "WorldChannelHint"};
    Engine::Field<Engine::SceneObject> GuildChannelHint{this, "GuildChannelHint"};
    Engine::Field<SwitchImageButton> ScaleButton{this, "ScaleButton"};
    Engine::Field<Engine::Button> SettingButton{this, "SettingButton"};
    Engine::Field<Engine::SceneObject> CollectObj{this, "CollectObj", Engine::Unset::StaysEmpty};
    Engine::Field<UI::EmojiInputField> MessageInput{this, "MessageInput", &ChatUI::OnInputMessage};
    Engine::Field<Engine::Button> SendMessageButton{this, "SendMessageButton", &ChatUI::OnSendMessage};
    Engine::Field<EmojiUI> EmojiDialog{this, "EmojiDialog", Engine::Unset::StaysEmpty};
    Engine::Field<ChatToolbarUI> ToolbarDialog{this, "ToolbarDialog"};
    Engine::Field<MailBoxToolbar> MailToolBar{this, "MailToolBar"};
    /// False while older lines are on their way or the window shrinks.
    BoolInvokeEvent ScrollActiveEvent{this, "ScrollActiveEvent"};

    ChatType _type = ChatType::None;
    std::shared_ptr<MailGroupInfo> _mailGroupInfo;
    ChatModel* _chatModel = nullptr;
    std::shared_ptr<ChatRelatedContent> _relatedContent;  ///< waits to be sent
    std::shared_ptr<ChatUIInitData> _chatUIInitData;
    const Lines* _chatList = nullptr;  ///< of the model, or those of the thread
    Lines _mailList;
    bool _hasNewLines = false;  ///< that are not shown yet
    int _readCount = 0;         ///< so many lines stand before the mark of new ones; 0 without a mark
    Engine::Tween _scaleTweener;
    Engine::Vector2 _scaleSize;
    Engine::Callback<void()> _onFingerUpEvent;
    bool _scrollRectBottom = true;
    bool _messageEnd = false;
    bool _isHistoryPending = false;  ///< one page is asked for at a time
    bool _isBottom = true;           ///< as the window began to shrink
    bool _initScrollRect = false;    ///< the list was ready at the last rebuild
    bool _initMask = false;
    float _guildPos = 0, _worldPos = 0;
};
