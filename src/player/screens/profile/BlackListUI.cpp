#include "player/screens/profile/BlackListUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "player/filter/BlackListModel.h"
#include "protocol/messages/HomeBase.h"
#include "social/chat/ChatEvents.h"
#include "social/chat/ChatSystem.h"
#include "views/players/PlayerPortraitIconUI.h"

ENGINE_COMPONENT(BlackListItemUI);
ENGINE_COMPONENT(BlackListUI);

void BlackListItemUI::Init(const std::shared_ptr<Wire::BlackListInfo>& info) {
    HOTFIX(Init, info);
    _blackInfo = info;
    PlayerIcon->ShowPhoto(info->playerPhoto);
    PlayerNameText->SetText(info->playerName);
}

void BlackListItemUI::OnClickUnlock() {
    HOTFIX(OnClickUnlock);
    EventSystem::Instance().SendEvent(ChatBlackListEvent::Allocate(_blackInfo, false));
}

void BlackListUI::OnStart() {
    HOTFIX(OnStart);
    UIRootHandler::OnStart();
    RegisterListener<ChatBlackListRefreshEvent>([this] {
        AddPlayers();
        _rows.Update();
    });
    RegisterListener(&BlackListUI::OnBlackListChange);
}

void BlackListUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    _blackList.clear();
    if (const auto* const chat = GetSubsystem<ChatSystem>())
        for (const auto& [name, info] : chat->BlackListModelInst().BlackDict()) _blackList.push_back(info);
    AddPlayers();
    _rows.Show();
}

void BlackListUI::OnBlackListChange(const ChatBlackListEvent& event) {
    HOTFIX(OnBlackListChange, event);
    if (event.Add)
        _blackList.push_back(event.BlackInfo);
    else
        std::erase(_blackList, event.BlackInfo);
}

void BlackListUI::AddPlayers() {
    HOTFIX(AddPlayers);
    EmptyObj->SetActive(_blackList.empty());
    _rows.Add(*ListItemTemplate, _blackList, &BlackListItemUI::Init);
}
