#include "player/screens/profile/PlayerText.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ORVUtility.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/template/Operations.h"
#include "engine/ui/Text.h"
#include "player/screens/profile/PlayerInfoUI.h"
#include "player/system/PlayerSystem.h"
#include "ui/hints/HintManager.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(PlayerText);
ENGINE_OPERATION(PlayerText, OnClick);

void PlayerText::SetPlayerName(const std::string& name) {
    _playerName = name;
    ShowName();
}

void PlayerText::SetGuildInfo(const std::string& shortName) {
    _guildName = shortName;
    ShowName();
}

void PlayerText::Clear() {
    _playerName.clear();
    _guildName.clear();
    Target().SetText("");
}

Engine::Text& PlayerText::Target() {
    return targetText ? *targetText : GetObject().GetOrAdd<Engine::Text>();
}

void PlayerText::ShowName() {
    Target().SetText(ORVUtility::NameWithKingdomAndGuild(0, _guildName, _playerName));
}

void PlayerText::OnClick() {
    auto* const player = GetSubsystem<PlayerSystem>();
    if (!player || _playerName.empty()) return;
    const auto onInfo = [](bool isFresh, const PlayerSystem::MiniInfo& info) {
        if (!info) return HintManager::PushHintMessage(isFresh ? "{Message_100120}" : "{Message_100046}");
        UIManager::Instance()->Show(UIName::PlayerInfoUI,
                                    std::make_shared<PlayerInfoUI::PlayerInfoInitData>(info, !isFresh, false));
    };
    StartRoutine(player->RequestPlayerInfo(_playerName, {this, onInfo}));
}
