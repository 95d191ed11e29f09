/*
 * Shows the chat system's blocked players as rows and sends an event when one is to be unblocked.
 * The click itself changes no row: the list is collected again when the refresh event arrives.
 * Opening and refreshing both go through AddPlayers and differ only in how they then bring the
 * rows to the screen.
 */
#include "player/screens/profile/BlackListUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/AsWritten.h"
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
    PlayerNameText->SetText(Core::AsWritten(info->playerName));
}

void BlackListItemUI::OnClickUnlock() {
    HOTFIX(OnClickUnlock);
    // Sends the same record that the row was filled with, so Init must have run before.
    EventSystem::Instance().SendEvent(ChatBlackListEvent::Allocate(_blackInfo, false));
}

void BlackListUI::OnStart() {
    HOTFIX(OnStart);
    UIRootHandler::OnStart();
    RegisterListener<ChatBlackListRefreshEvent>([this] {
        AddPlayers();
        _rows.Update();
    });
}

void BlackListUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    AddPlayers();
    _rows.Show();
}

void BlackListUI::AddPlayers() {
    HOTFIX(AddPlayers);
    std::vector<std::shared_ptr<Wire::BlackListInfo>> players;
    if (const auto* const chat = GetSubsystem<ChatSystem>())
        for (const auto& [name, info] : chat->BlackListModelInst().BlackDict()) players.push_back(info);
    // Without a chat system no players are collected, so this shows the notice for an empty list
    // too.
    EmptyObj->SetActive(players.empty());
    _rows.Add(*ListItemTemplate, players, &BlackListItemUI::Init);
}
