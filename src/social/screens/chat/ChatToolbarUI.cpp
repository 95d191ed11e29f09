/*
 * Places the toolbar below a line, and hides it again after a button was used. The caller gives
 * the actions in Init and then calls Show.
 */
#include "social/screens/chat/ChatToolbarUI.h"

#include "app/CommonNames.h"
#include "engine/script/Hotfix.h"
#include "ui/hints/HintManager.h"

ENGINE_COMPONENT(ChatToolbarUI);

void ChatToolbarUI::Init(const Engine::RectTransform& parent, Action copy, Action tag, bool coordinate) {
    HOTFIX(Init, parent, copy, tag, coordinate);
    Engine::Vector3 position = MainTransform->Position();
    position.y = parent.Position().y;
    MainTransform->SetPosition(position);
    position = MainTransform->LocalPosition();
    position.y -= parent.Size().y * parent.Pivot().y + ButtonRootTransform->Size().y / 2;
    MainTransform->SetLocalPosition(position);
    _copyFunc = std::move(copy);
    _tagFunc = std::move(tag);
    // Buttons must follow the order of ButtonType and reach index 3.
    Buttons[std::size_t(ButtonType::GoToCoordinate)]->GetObject().SetActive(coordinate);
}

void ChatToolbarUI::Show() {
    HOTFIX(Show);
    GetObject().SetActive(true);
}

void ChatToolbarUI::Hide() {
    HOTFIX(Hide);
    GetObject().SetActive(false);
}

void ChatToolbarUI::OnClickCopy() {
    HOTFIX(OnClickCopy);
    _copyFunc();
    Hide();
}

void ChatToolbarUI::OnClickReply() {
    HOTFIX(OnClickReply);
    _tagFunc();
    Hide();
}

void ChatToolbarUI::OnClickReportHead() {
    HOTFIX(OnClickReportHead);
    HintManager::PushHintMessage("{Message_100143}");
    Hide();
}

void ChatToolbarUI::OnClickReportMessage() {
    HOTFIX(OnClickReportMessage);
    OnClickReportHead();
}

void ChatToolbarUI::OnClickToCoordinate() {
    HOTFIX(OnClickToCoordinate);
    Hide();
}

void ChatToolbarUI::OnClickEmpty() {
    HOTFIX(OnClickEmpty);
    Hide();
}
