/*
 * Shows a line of the player's own and follows the link in it. Init keeps the line for the click,
 * and ChatMessageUI does the opening and the leaving of the window.
 */
#include "social/screens/chat/ChatSelfMessageUI.h"

#include "engine/script/Hotfix.h"
#include "social/chat/ChatData.h"
#include "social/screens/chat/ChatMessageUI.h"
#include "social/screens/chat/EmojiText.h"
#include "ui/text/UITextHandler.h"
#include "ui/time/HistoryTime.h"

ENGINE_COMPONENT(ChatSelfMessageUI);

void ChatSelfMessageUI::Init(UIName mainUIName, const std::shared_ptr<ChatData>& chatData) {
    HOTFIX(Init, mainUIName, chatData);
    _mainUIName = mainUIName;
    _chatData = chatData;
    Message->ShowMessage(chatData->Content);
    HistoryTime::Show(*Timer, chatData->Time);
}

void ChatSelfMessageUI::OnClickContent() {
    HOTFIX(OnClickContent);
    // The answer is dropped, since a line without a link offers nothing else here. The callback
    // ignores its arguments and closes the window.
    ChatMessageUI::ShowRelated(_chatData->RelatedContent,
                               {this, [this](bool, const std::string&, Engine::LoadScene) { CloseMainUI(); }});
}

void ChatSelfMessageUI::CloseMainUI() {
    HOTFIX(CloseMainUI);
    ChatMessageUI::LeaveWindow(_mainUIName);
}
