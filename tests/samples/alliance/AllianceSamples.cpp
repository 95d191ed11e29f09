/*
 * Logs a player in either as a member of a native's alliance or without joining one, then opens
 * the alliance, search and board windows on what the server holds. The login callbacks change the
 * server's data first, so that the windows find it there when they ask. Where a window wants an
 * alliance, it gets the id 1.
 */
#include "alliance/GuildInitData.h"
#include "alliance/screens/board/GuildBoardUI.h"
#include "alliance/screens/joining/SearchUI.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/ObjectNamed.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"
#include "protocol/messages/Alliance.h"
#include "samples/Sample.h"
#include "social/chat/ChatSystem.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/player/Profile.h"
#include "tools/standin/rules/world/Kingdom.h"

namespace Samples {

namespace {

using Standin::Kingdom;
using Standin::Player;

/// The player is a member of an alliance with others.
void LogInAsMember(Stage& stage) {
    stage.LogIn([](Player& player) {
        // Needs at least one native, and one who belongs to an alliance, because both results are
        // dereferenced at once.
        Standin::Alliance& alliance = *Standin::AllianceOf(*Kingdom::Of(player).Natives().front());
        alliance.Data().bulletin =
            "Tonight at 20:00 UTC we take the wonder in the north. Bring battleships, and leave the gate closed.";
        Standin::AdmitToAlliance(alliance, player);
    });
}

void LogInBesideAlliances(Stage& stage) {
    stage.LogIn([](Player& player) {
        const auto natives = Kingdom::Of(player).Natives();
        Wire::GuildData& data = Standin::AllianceOf(*natives.front())->Data();
        data.bulletin = "Peace with all who keep it.";
        data.baseGuildData->needVerify = true;
        // Index 3 needs at least four natives. The first native's alliance asks for verification,
        // while the fourth's sets limits of 5,000,000 power and level 12, so the list holds
        // alliances with different conditions.
        Wire::BaseGuildData& closed = *Standin::AllianceOf(*natives[3])->Data().baseGuildData;
        closed.limitPower = 5'000'000;
        closed.limitLevel = 12;
    });
}

void Search(Stage& stage, const char* tab, const char* keyword) {
    LogInBesideAlliances(stage);
    auto& window = stage.Open<SearchUI>(UIName::SearchUI);
    // The tab is switched and the keyword set before the click: OnSearchClick takes no arguments
    // and can go only by what the window holds at that moment.
    Engine::ObjectNamed(window.GetObject(), tab).Get<Engine::Toggle>()->SetOn(true);
    Engine::ObjectNamed(window.GetObject(), "keywordInput").Get<Engine::InputField>()->SetText(keyword);
    window.OnSearchClick();
}

}  // namespace

WINDOW_SAMPLE(GuildUI, own) {
    LogInAsMember(stage);
    stage.Open(UIName::GuildUI);
}

WINDOW_SAMPLE(GuildUI, other) {
    LogInBesideAlliances(stage);
    stage.Open(UIName::GuildUI, Engine::MakeData(1));
}

WINDOW_SAMPLE(CreateAndJoinGuildUI, list) {
    LogInBesideAlliances(stage);
    stage.Open(UIName::CreateAndJoinGuildUI);
}

WINDOW_SAMPLE(SearchUI, players) {
    Search(stage, "playerToggle", "al");
}

WINDOW_SAMPLE(SearchUI, alliances) {
    Search(stage, "guildToggle", "Ir");
}

WINDOW_SAMPLE(SearchUI, nothing) {
    Search(stage, "guildToggle", "x");
}

WINDOW_SAMPLE(GuildBoardUI, posts) {
    LogInAsMember(stage);
    auto& chat = *GetSubsystem<ChatSystem>();
    for (const char* const text : {"Who takes the first watch?", "I do. Until midnight, then somebody else must.",
                                   "The fields north of the fort are free again."})
        chat.SendGuildBoard(1, text);
    // The posts travel through the server, so the board opens only after all three have been
    // answered; opened sooner, it could show fewer.
    stage.Settle();
    stage.Open(UIName::GuildBoardUI, std::make_shared<GuildBoardUI::GuildBoardInitData>(1));
}

WINDOW_SAMPLE(GuildBoardUI, nothing) {
    LogInAsMember(stage);
    stage.Open(UIName::GuildBoardUI, std::make_shared<GuildBoardUI::GuildBoardInitData>(1));
}

}  // namespace Samples
