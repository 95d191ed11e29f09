#pragma once

#include <memory>
#include <string>

#include "engine/template/Field.h"
#include "ui/UIName.h"
#include "ui/windows/UIManager.h"
#include "views/language/TranslateContent.h"

class ChatData;
class ChatRelatedContent;
class ChatToolbarUI;
class EmojiText;
class LongTouchEvent;
class PlayerPortraitIconUI;
class UITextHandler;

/// What another player wrote. A touch opens the link in it, or else what can be done with the line; a long touch of the
/// portrait answers its writer.
class ChatMessageUI : public TranslateContent {
public:
    using OnOpened = Utility::UI::UIManager::Completed;

    void Init(UIName mainUIName, const std::shared_ptr<ChatData>& chatData);
    /// Opens what the link points at, and answers whether there is one. A link that leads nowhere ends in a hint, since
    /// a stranger may have made it up.
    static bool ShowRelated(const std::shared_ptr<ChatRelatedContent>& relatedContent, const OnOpened& onComplete);
    /// The window is left for another one, from which the way back leads to the chat.
    static void LeaveWindow(UIName mainUIName);

    void OnClickHead();
    void OnClickContent();
    static void OnCopyMessage(const ChatData& line);
    static void OnTagPlayer(const ChatData& line);
    void OnClickLink(const std::string& link);

private:
    void CloseMainUI();
    /// Whether the list can be used.
    bool IsUsable() const;

    Engine::Field<Engine::Canvas> MainCanvas{this, "MainCanvas", Engine::Unset::StaysEmpty};
    Engine::Field<PlayerPortraitIconUI> HeadIcon{this, "HeadIcon"};
    Engine::Field<LongTouchEvent> HeadIconTouchEvent{this, "HeadIconTouchEvent"};
    Engine::Field<Engine::Text> PlayerNameText{this, "PlayerNameText"};
    Engine::Field<EmojiText> Message{this, "Message"};
    Engine::Field<Engine::RectTransform> ContentTransform{this, "ContentTransform"};
    Engine::Field<UITextHandler> Timer{this, "Timer"};
    Engine::Field<ChatToolbarUI> Toolbar{this, "Toolbar", Engine::Unset::StaysEmpty};

    UIName _mainUIName = UIName::None;
    std::shared_ptr<ChatData> _chatData;
    bool PassHeadInfoDialog = false;  ///< the next click on the portrait ends a long touch
};
