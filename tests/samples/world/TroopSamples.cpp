/*
 * Shows marching troops, reinforcements and resource transports, both as windows and as single
 * parts. Marches and reinforcements are built as wire records and handed over through init data,
 * an event or the RallySystem. The transport windows rest on a login where the neighbour belongs
 * to the player's alliance and the player has goods in stock. Data that a window reads on opening
 * is set beforehand, while events and slider values follow once it is open.
 */
#include "alliance/system/GuildSystem.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Mail.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/WorldMap.h"
#include "samples/Sample.h"
#include "samples/world/Neighbour.h"
#include "social/mail/MailData.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/items/Stock.h"
#include "tools/standin/rules/player/Profile.h"
#include "ui/input/UIKeyboard.h"
#include "world/fleets/FleetEvents.h"
#include "world/map/MapNotices.h"
#include "world/marches/March.h"
#include "world/rallies/RallySystem.h"
#include "world/screens/troops/ReinforceDetialView.h"
#include "world/screens/troops/ReinforceEachItemView.h"
#include "world/screens/troops/ReinforcementAmountUI.h"
#include "world/screens/troops/TransportMailUI.h"
#include "world/screens/troops/TransportResourceUI.h"
#include "world/screens/troops/TransportSlider.h"
#include "world/screens/troops/TransportUI.h"
#include "world/screens/troops/TroopDetailUI.h"
#include "world/screens/troops/TroopFocusUI.h"

namespace Samples {

namespace {

// Shared by the march, the detail window and the captain event, which have to agree on it for the
// captains to reach the right march.
constexpr std::uint64_t MarchId = 61;

std::shared_ptr<March> MarchOf(const std::vector<std::string>& players, March::MarchRelation relation) {
    auto notice = MapNotices::Troop(MarchId, {1, 500, 700}, {1, 512, 718}, 5000);
    for (int id = 0; const std::string& name : players) {
        Wire::AreaTroopInfo& troop = *notice.subTroops.emplace_back(std::make_shared<Wire::AreaTroopInfo>());
        troop.playerName = name;
        // Counting up before the ships are added keeps the id at 1 or more, so the division below
        // cannot be by zero.
        troop.troopId = ++id;
        troop.member = std::make_shared<Wire::TroopMemberInfo>();
        for (const int ship : {405, 303, 201, 102, 404}) {
            Wire::ShipInfo& stack = *troop.member->fleet.emplace_back(std::make_shared<Wire::ShipInfo>());
            stack.nShipId = ship;
            // The first player has 12,000 in every stack and the third 4,000. The second has 6,000
            // of ships 405, 303 and 404 but none of 201 and 102, which shows how empty stacks
            // look.
            stack.nCount = id == 2 && ship < 300 ? 0 : 12'000 / id;
        }
    }
    return std::make_shared<March>(notice, relation, 1);
}

void LogInBesideAMember(Stage& stage) {
    stage.LogIn([](Standin::Player& player) {
        Wire::PlayerBaseAttribute& neighbour = Standin::ProfileOf(NeighbourOf(player));
        neighbour.Name = "Wilhelmina";
        neighbour.PhotoHeadId = 5;
        // NeighbourOf leads to the same player as above, so the one renamed Wilhelmina is the one
        // admitted. The founding comes first, as it returns the alliance to join.
        Standin::AdmitToAlliance(Standin::FoundAlliance(player, "Gulls", "GUL"), NeighbourOf(player));
        Standin::Give(player, {{21, 900'000}, {22, 12'400}, {23, 6'000}});
    });
}

void OpenTransport(Stage& stage) {
    LogInBesideAMember(stage);
    // The receiver's name is passed along with the place and has to match the one given to the
    // neighbour at login.
    stage.Open(UIName::TransportUI, std::make_shared<TransportUI::TransportUIInitData>(60, 512, 718, "Wilhelmina"));
}

}  // namespace

WINDOW_SAMPLE(TroopUI, own) {
    stage.LogIn();
    stage.Open(UIName::TroopUI,
               std::make_shared<TroopFocusUI::TroopFocusInitData>(MarchOf({"Wilhelmina"}, March::MarchRelation::Self)));
}

WINDOW_SAMPLE(TroopUI, enemy) {
    stage.LogIn();
    stage.Open(UIName::TroopUI,
               std::make_shared<TroopFocusUI::TroopFocusInitData>(MarchOf({"Tern"}, March::MarchRelation::Enemy)));
}

WINDOW_SAMPLE(TroopDetailUI, rally) {
    // There is no login in this sample, so the clock is set by hand before the march is built.
    Utility::Time::TimeManager::Instance()->SetServerTime(1'800'000'000, 0, false);
    const std::vector<std::string> players{"Wilhelmina", "Tern", "Marigold"};
    stage.Open(UIName::TroopDetailUI, std::make_shared<TroopDetailUI::TroopDetailInitData>(
                                          MarchId, MarchOf(players, March::MarchRelation::Guild)->TroopList));
    std::vector<std::shared_ptr<Wire::AreaTroopCaptainInfo>> captains;
    // The length of the name decides how many captains a player has: Wilhelmina has 10 % 6 = 4,
    // Tern 4 and Marigold 8 % 6 = 2. A length divisible by 6 would give none.
    for (const std::string& name : players)
        for (int id = int(name.size()) % 6; id > 0; --id) {
            Wire::AreaTroopCaptainInfo& captain =
                *captains.emplace_back(std::make_shared<Wire::AreaTroopCaptainInfo>());
            captain.playerName = name;
            captain.id = captain.quality = id;
            captain.level = 12;
        }
    // Sent after the window has opened, since an event reaches only those already listening. The
    // captains carry their player's name, which tells whose troop they belong to.
    CommonUtility::EventSystem::EventSystem::Instance().SendEvent(TroopCaptainDetailEvent::Allocate(MarchId, captains));
}

WINDOW_SAMPLE(ReinforceUI, two) {
    stage.LogIn();
    // The list is put into the system directly, and before the window opens, in place of an answer
    // from the server.
    GetSubsystem<RallySystem>()->reinforceInfos = {Reinforcement("Wilhelmina", 52'000, 5),
                                                   Reinforcement("Tern", 9'400, 0)};
    stage.Open(UIName::ReinforceUI);
}

WINDOW_SAMPLE(ReinforceUI, none) {
    stage.LogIn();
    stage.Open(UIName::ReinforceUI);
}

WINDOW_SAMPLE(ReinforcementAmountUI, building) {
    stage.LogIn();
    // The amount already there comes from a function, so the window can ask for it again. With
    // 61,300 of 200,000 taken, there is room for 138,700.
    stage.Open(UIName::ReinforcementAmountUI,
               std::make_shared<ReinforcementAmountUI::ReinforceInitData>(60, WorldMapPosition(1, 512, 718), 3, 200'000,
                                                                          [] { return 61'300; }));
}

WINDOW_SAMPLE(TransportUI, empty) {
    OpenTransport(stage);
}

WINDOW_SAMPLE(TransportUI, loaded) {
    OpenTransport(stage);
    // The first element is spelled out as a pair to fix the type of the list; the braced ones
    // after it are converted to that type. The names are those of the slider objects.
    for (const auto& [name, amount] : {std::pair("food", 12'000), {"metal", 90'000}, {"oil", 3'000}})
        stage.Object(name).Get<TransportSlider>()->Set(amount);
}

WINDOW_SAMPLE(TransportUI, typing) {
    OpenTransport(stage);
    stage.Object("food").Get<TransportSlider>()->ShowKeyboard();
}

/// The report of a transport in the receiver's mail.
WINDOW_SAMPLE(TransportReport, received) {
    stage.LogIn();
    const Engine::SceneObject& screen = stage.OpenLines(R"(Screen
  TransportReport at=center width=dialog)");
    Wire::MailContent content;
    // The type and the report belong together: the type says which part of the content is filled.
    content.nMailType = int(EMailType::eMailType_ResourceTransportReport);
    content.resourceTransportReport = std::make_shared<Wire::ResourceTransportReport>();
    Wire::ResourceTransportReport& report = *content.resourceTransportReport;
    report.playerName = "Wilhelmina";
    for (const auto& [item, amount] : {std::pair(21, 9'600), {23, 1'204'000}}) {
        Wire::ItemInfo& cargo = *report.cargoes.emplace_back(std::make_shared<Wire::ItemInfo>());
        cargo.id = item;
        cargo.amount = amount;
    }
    MailData mail(content, false);
    mail.Title = "{UI_Mail_Title_5_3}";
    screen.GetInChildren<TransportMailUI>()->Init(mail);
}

/// What shows a single reinforcement, and a single resource.
WINDOW_SAMPLE(TroopParts, reinforcement) {
    stage.LogIn();
    const Engine::SceneObject& screen = stage.OpenLines(R"(Screen
  Column margin=screen gap=loose
    ReinforcementLine
    ReinforcementView
    ResourceToSend keypad=@keypad
  Keypad keypad)");
    const auto troop = Reinforcement("Wilhelmina", 9'000, 3);
    // Removes the fifth stack, leaving 7715, 6613, 5669 and 4860 ships. This and the power have to
    // be set before the views are given the troop.
    troop->army->fleets.pop_back();
    for (const auto& fleet : troop->army->fleets) fleet->shipPower = 41'000;
    screen.GetInChildren<ReinforceEachItemView>()->InitView(troop);
    screen.GetInChildren<ReinforceDetialView>()->InitView(troop);
    const auto& player = *GetSubsystem<PlayerSystem>();
    // The tax rate and the food come from the logged-in player, which is why this sample needs a
    // login although its troop is made by hand.
    screen.GetInChildren<TransportResourceUI>()->Init(1000, 20'000, player.TransportTaxRate(), player.FoodRes(), {});
}

}  // namespace Samples
