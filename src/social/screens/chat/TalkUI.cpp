/*
 * Chooses one of four views for a line of the chat, hides the other three and fills the chosen
 * one. The mark for unread lines comes first and needs no data; otherwise the type of the data
 * decides.
 */
#include "social/screens/chat/TalkUI.h"

#include "app/CommonNames.h"
#include "engine/script/Hotfix.h"
#include "services/localisation/LocalizationManager.h"
#include "social/chat/ChatData.h"
#include "social/screens/chat/ChatMessageUI.h"
#include "social/screens/chat/ChatSelfMessageUI.h"
#include "social/screens/chat/ChatSystemMessageUI.h"

ENGINE_COMPONENT(TalkUI);

void TalkUI::Init(bool unread, UIName mainUIName, const std::shared_ptr<ChatData>& chatData) {
    HOTFIX(Init, unread, mainUIName, chatData);
    using enum ChatData::ChatDataType;
    if (unread) {
        // The view is made active before its Init, here and in the cases below.
        ShowOnly(*AlertMessageUI);
        return AlertMessageUI->Init(ChatAlertMessageUI::NewMessages,
                                    LocalizationManager::GetTextValue("{UI_Guild_New_Message}"));
    }
    // Without data nothing changes, so the view shown before stays.
    if (!chatData) return;
    switch (chatData->DataType) {
        case EnterGroup:
        case LeaveGroup:
            ShowOnly(*AlertMessageUI);
            // Content is a localisation key here, and ParamArray fills the places in its text.
            return AlertMessageUI->Init(
                ChatAlertMessageUI::Members,
                LocalizationManager::GetTextValue(chatData->Content, std::vector(chatData->ParamArray)));
        case System:
            ShowOnly(*SystemMessageUI);
            return SystemMessageUI->Init(chatData);
        case Other:
            ShowOnly(*MessageUI);
            return MessageUI->Init(mainUIName, chatData);
        case Self:
            ShowOnly(*SelfMessageUI);
            return SelfMessageUI->Init(mainUIName, chatData);
    }
}

void TalkUI::ShowOnly(const Engine::Component& view) {
    HOTFIX(ShowOnly, view);
    // The views have different types, so they are cast to their common base, which the braced list
    // needs. The view is then found by address, so it must be one of these four.
    for (const Engine::Component* const each :
         {static_cast<Engine::Component*>(MessageUI.Get()), static_cast<Engine::Component*>(SelfMessageUI.Get()),
          static_cast<Engine::Component*>(AlertMessageUI.Get()),
          static_cast<Engine::Component*>(SystemMessageUI.Get())})
        each->GetObject().SetActive(each == &view);
}
