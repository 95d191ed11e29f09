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
#include "ui/lists/ListScrollRect.h"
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
    RegisterListener<ChatBlackListRefreshEvent>([this] { ScrollRect->RefreshContent(); });
    RegisterListener(&BlackListUI::OnBlackListChange);
}

void BlackListUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    _blackList.clear();
    if (const auto* const chat = GetSubsystem<ChatSystem>())
        for (const auto& [name, info] : chat->BlackListModelInst().BlackDict()) _blackList.push_back(info);
    ScrollRect->RebuildContent(this);
}

void BlackListUI::OnBlackListChange(const ChatBlackListEvent& event) {
    HOTFIX(OnBlackListChange, event);
    if (event.Add)
        _blackList.push_back(event.BlackInfo);
    else
        std::erase(_blackList, event.BlackInfo);
}

int BlackListUI::GetItemCount() {
    HOTFIX(GetItemCount);
    EmptyObj->SetActive(_blackList.empty());
    return int(_blackList.size());
}

int BlackListUI::GetItemType(int index) {
    HOTFIX(GetItemType, index);
    return 0;
}

Engine::SceneObject* BlackListUI::GetListItem(int index, int itemType, Engine::SceneObject* obj) {
    HOTFIX(GetListItem, index, itemType, obj);
    if (!obj) obj = &ListItemTemplate->GetObject().Clone();
    // Until the server answers, the list still counts a row that was taken out.
    if (index < std::ssize(_blackList)) obj->Get<BlackListItemUI>()->Init(_blackList[std::size_t(index)]);
    return obj;
}
