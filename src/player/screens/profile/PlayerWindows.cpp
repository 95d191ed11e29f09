/*
 * Opens the profile or the mail thread of a player given by name. The profile needs an answer from
 * the server first, so it runs as a routine on the asker's window; the mail thread is looked up in
 * the local mail box and opened at once.
 */
#include "player/screens/profile/PlayerWindows.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/Component.h"
#include "player/screens/profile/PlayerInfoUI.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Mail.h"
#include "social/mail/MailSystem.h"
#include "social/screens/chat/ChatUI.h"
#include "ui/hints/HintManager.h"
#include "ui/windows/UIManager.h"

void PlayerWindows::ShowProfile(Engine::Component& asker, const std::string& playerName,
                                const UIManager::Completed& onOpened) {
    auto* const player = GetSubsystem<PlayerSystem>();
    // A row may show somebody else by the time of the answer, so its window asks.
    auto* const window = asker.GetObject().GetInParents<Utility::UI::UIRootHandler>();
    // An asker outside any window runs the request itself.
    Engine::Component& owner = window ? *window : asker;
    if (!player) return;
    // The callback outlives this call, so it holds its own copy of onOpened.
    const auto onInfo = [onOpened](bool isFresh, const PlayerSystem::MiniInfo& info) {
        // Without info there is only a hint, whose text depends on isFresh, and onOpened is not
        // passed on.
        if (!info) return HintManager::PushHintMessage(isFresh ? "{Message_100120}" : "{Message_100046}");
        UIManager::Instance()->Show(
            UIName::PlayerInfoUI, std::make_shared<PlayerInfoUI::PlayerInfoInitData>(info, !isFresh, false), onOpened);
    };
    owner.StartRoutine(player->RequestPlayerInfo(playerName, {&owner, onInfo}));
}

void PlayerWindows::WriteTo(const std::string& playerName) {
    auto* const mail = GetSubsystem<MailSystem>();
    if (!mail) return;
    MailModel& box = mail->MailModelInst();
    MailModel::Group thread = box.GetMailGroupInfo(EMailType::eMailType_Player, playerName);
    // The new group joins the box before the chat opens, so that a later call for the same name
    // can find it.
    if (!thread)
        box.AddGroup(thread = std::make_shared<MailGroupInfo>(playerName, playerName, EMailType::eMailType_Player, 0));
    UIManager::Instance()->Show(UIName::ChatUI, std::make_shared<ChatUI::ChatUIInitData>(thread));
}
