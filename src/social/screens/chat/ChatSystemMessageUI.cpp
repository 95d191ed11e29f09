/*
 * Two simple rows for the chat that only fill their fields: a translated line of the game with its
 * time, and a notice with a picture.
 */
#include "social/screens/chat/ChatSystemMessageUI.h"

#include "app/CommonNames.h"
#include "engine/script/Hotfix.h"
#include "services/localisation/LocalizationManager.h"
#include "social/chat/ChatData.h"
#include "ui/images/SpriteCollection.h"
#include "ui/text/UITextHandler.h"
#include "ui/time/HistoryTime.h"

ENGINE_COMPONENT(ChatSystemMessageUI);
ENGINE_COMPONENT(ChatAlertMessageUI);

void ChatSystemMessageUI::Init(const std::shared_ptr<ChatData>& chatData) {
    HOTFIX(Init, chatData);
    // The content is a key, and the parameters are handed over as a copy.
    Message->SetText(LocalizationManager::GetTextValue(chatData->Content, std::vector(chatData->ParamArray)));
    HistoryTime::Show(*Timer, chatData->Time);
}

void ChatAlertMessageUI::Init(int index, const std::string& text) {
    HOTFIX(Init, index, text);
    // The index follows the order of Picture, so the sprites must stand in that order.
    AlertImage->ChangeSprite(index, true);
    AlertText->SetText(text);
}
