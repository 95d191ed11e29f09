#include "app/subsystems/SystemManagerExtension.h"
#include "engine/ObjectNamed.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/Mail.h"
#include "protocol/messages/Records.h"
#include "protocol/messages/Session.h"
#include "samples/Sample.h"
#include "social/Records.h"
#include "social/mail/MailSystem.h"
#include "social/mail/SystemMailInitData.h"
#include "social/screens/mail/SystemMailBoxUI.h"
#include "social/screens/reports/SampleReports.h"
#include "tools/standin/rules/player/Profile.h"
#include "tools/standin/rules/social/Mail.h"

namespace Samples {

namespace {

using Social::Parsed;
using Standin::Player;

// A repeated field appends to a list, so the order of the values counts: playerPosition reads 1,
// 512, 718, and the "0" among the resource amounts keeps the fourth place. Amounts are strings,
// which lets "~40K" stand beside exact ones. Several entries leave fields out, such as the third
// gateCaptain with neither id nor level, so that the report also shows things only partly known.
constexpr const char* ScoutedPort = R"(
    playerName: "Wilhelmina" guildName: "GUL" playerPhoto { nHeadId: 5 level: 21 } playerPosition: 1 playerPosition: 512
    playerPosition: 718 playerPower: 1284000 resourceAmount: "420K" resourceAmount: "96K" resourceAmount: "~40K"
    resourceAmount: "0" gateLevel: 7 fortressHP: "8,200" fortressHP: "12,000" burningOffsetTime: "00:12:40"
    ammoCount: "640" gateCaptain { id: 1 level: 12 quality: 3 } gateCaptain { id: 3 level: 8 quality: 2 }
    gateCaptain { quality: 1 }
    defender { fleet { id: 401 size: "1,200" } fleet { id: 203 size: "~300" } fleet { id: 305 size: "80" } }
    tower { id: 101 type: 1 } tower { type: 3 } BattleAbility { type: -1 }
    powerTower { powerTowerId: 101 } powerTower { powerTowerId: 202 effectIndex: 3 effectValue: 0.05 }
    shelterLevel: 3 shelter { id: 402 size: "500" } shelter { size: "~200" }
    maintenancePlantLevel: 2 maintenancePlantInfo: "~1,000"
    building { id: 10001 level: 12 } building { id: 10002 } building { level: 5 }
    reinforcementCount: "640" reinforcement { playerName: "Ferdinand" fleet { id: 303 size: "600" } fleet { size: "40" } })";

/// The newest mail last.
void FillBox(Player& player) {
    using enum EMailType;
    // The counter only repeats the mail. With the sends below, the box gets six welcomes, one
    // gift, two gathering reports and one scout report, ten in all.
    for (int day = 0; day < 6; ++day)
        Standin::SendSystemMail(player, "Welcome aboard", {"The fleet is yours. Build a second dock first.", {}});
    // The attachments are pairs of item id and amount.
    Standin::SendSystemMail(player, "A gift for all captains", {"Thank you for your patience during the storm.", {}},
                            {{21, 12'000}, {22, 12'000}, {10601, 2}});
    // This report carries a taxed amount, 4200 beside 84200, while the next one leaves that field
    // out, so the box holds both kinds.
    Standin::SendReport(player,
                        *Parsed<Wire::ResourceGatheringReport>(
                            "tileId: 2103 positionX: 410 positionY: 95 kingdomId: 1 itemId: 21 itemAmount: 84200 "
                            "taxedItemAmount: 4200"));
    Standin::SendReport(player,
                        *Parsed<Wire::ResourceGatheringReport>(
                            "tileId: 2203 positionX: 398 positionY: 97 kingdomId: 1 itemId: 22 itemAmount: 3100"));
    Standin::SendReport(player, *Parsed<Wire::ScoutReport>(ScoutedPort));
}

// A reference to the live model, not a copy. Callers log in first, since the mails reach the
// player during login.
MailModel& Box() {
    return GetSubsystem<MailSystem>()->MailModelInst();
}

/// Opens the newest group of a tab.
void OpenNewest(Stage& stage, MainSystemMailType tab) {
    // The model fills this list, and the window is told to start at index 0, the newest group. The
    // tab therefore needs at least one mail before this is called.
    MailModel::Groups groups;
    Box().GetMailGroupListByIndex(tab, groups);
    stage.Open(UIName::SystemMailUI, std::make_shared<SystemMailUIInitData>(0, groups));
}

/// Opens the mail that this report makes.
void OpenReport(Stage& stage, const auto& report, EMailType type, MainSystemMailType tab) {
    // Report and type are captured by reference, so the callback may only run while this function
    // does.
    stage.LogIn([&](Player& player) { Standin::SendReport(player, report, type); });
    OpenNewest(stage, tab);
}

}  // namespace

WINDOW_SAMPLE(SystemMailBoxUI, system) {
    stage.LogIn(&FillBox);
    stage.Open(UIName::SystemMailBoxUI, std::make_shared<SystemMailInitData>(Box()));
}

WINDOW_SAMPLE(SystemMailBoxUI, ticked) {
    stage.LogIn(&FillBox);
    stage.Open<SystemMailBoxUI>(UIName::SystemMailBoxUI, std::make_shared<SystemMailInitData>(Box()))
        .OnToolbarSelectAll();
}

WINDOW_SAMPLE(SystemMailBoxUI, empty) {
    // No FillBox here, so the box keeps whatever a plain login brings.
    stage.LogIn();
    const auto data = std::make_shared<SystemMailInitData>(Box());
    // ToggleIndex is a plain int while the tabs are a scoped enum, hence the cast. It has to be
    // set before the data goes to the window.
    data->ToggleIndex = int(MainSystemMailType::Message);
    stage.Open(UIName::SystemMailBoxUI, data);
}

WINDOW_SAMPLE(SystemMailUI, items) {
    stage.LogIn([](Player& player) {
        // The box is filled first so that the longer gift mail below becomes the newest system
        // mail. In the other order, OpenNewest would show a different one.
        FillBox(player);
        Standin::SendSystemMail(player, "A gift for all captains",
                                {"Thank you for your patience during the storm. The harbour master has put aside what "
                                 "you need to make good the damage.",
                                 {}},
                                {{21, 12'000}, {22, 12'000}, {10601, 2}});
    });
    OpenNewest(stage, MainSystemMailType::System);
}

WINDOW_SAMPLE(SystemMailUI, purchase) {
    stage.LogIn([](Player& player) {
        Standin::SendReport(
            player,
            *Parsed<Wire::CashReward>("getGold: 1200 bonus: 300 rewardItem { id: 10601 amount: 5 } contentParameter { "
                                      "strContent: \"{UI_Mail_Text_18}\" }"));
    });
    OpenNewest(stage, MainSystemMailType::System);
}

WINDOW_SAMPLE(SystemMailUI, prizes) {
    stage.LogIn([](Player& player) {
        // The tileId holds a piece of text in this message, whereas the gathering reports have a
        // number there. The two rewardItems blocks append to one list.
        Standin::SendReport(player, *Parsed<Wire::ActivityReport>(
                                        "tileId: \"{UI_Mail_Prizes}\" rewardItems { id: 21 amount: 12000 } rewardItems "
                                        "{ id: 10601 amount: 5 } contentParameter { strContent: \"{UI_Mail_Text_19}\" "
                                        "parameterText: \"Storm week\" }"));
    });
    OpenNewest(stage, MainSystemMailType::System);
}

WINDOW_SAMPLE(SystemMailUI, powerTower) {
    stage.LogIn([](Player& player) {
        Standin::SendReport(player,
                            *Parsed<Wire::PowerTowerInfo>("powerTowerId: 202 effectIndex: 3 effectValue: 0.05"));
    });
    OpenNewest(stage, MainSystemMailType::System);
}

WINDOW_SAMPLE(SystemMailUI, gathered) {
    stage.LogIn([](Player& player) {
        // Seven reports with equal contents, one for each trip, so that there is more than a
        // single one of the same kind to show.
        for (int trip = 0; trip < 7; ++trip)
            Standin::SendReport(player, *Parsed<Wire::ResourceGatheringReport>(
                                            "tileId: 2103 positionX: 410 positionY: 95 kingdomId: 1 itemId: 21 "
                                            "itemAmount: 84200 taxedItemAmount: 4200"));
    });
    OpenNewest(stage, MainSystemMailType::System);
}

WINDOW_SAMPLE(SystemMailUI, scoutedPort) {
    OpenReport(stage, *Parsed<Wire::ScoutReport>(ScoutedPort), EMailType::eMailType_ScoutReport,
               MainSystemMailType::BattleReport);
}

WINDOW_SAMPLE(SystemMailUI, scoutedField) {
    // A resource field rather than a port: it names a resourceTileID and has no gate, towers or
    // shelter. The first amount is "0" and the second "1,200K", so the place in the list tells
    // which resource is meant.
    OpenReport(stage,
               *Parsed<Wire::ScoutReport>(
                   "guildName: \"GUL\" playerPosition: 1 playerPosition: 410 playerPosition: 95 resourceTileID: 2101 "
                   "isSuper: true resourceAmount: \"0\" resourceAmount: \"1,200K\" reinforcementCount: \"900\" "
                   "reinforcement { playerName: \"Wilhelmina\" fleet { id: 401 size: \"900\" } }"),
               EMailType::eMailType_ScoutReport, MainSystemMailType::BattleReport);
}

WINDOW_SAMPLE(SystemMailUI, beingScouted) {
    // The same message class serves both directions of scouting, so the mail type has to be given:
    // eMailType_BeScoutReport marks the player as the one scouted. Only the other captain's name,
    // guild, head and position are filled in.
    OpenReport(stage,
               *Parsed<Wire::ScoutReport>("playerName: \"Wilhelmina\" guildName: \"GUL\" playerPhoto { nHeadId: 5 } "
                                          "playerPosition: 1 playerPosition: 512 playerPosition: 718"),
               EMailType::eMailType_BeScoutReport, MainSystemMailType::BattleReport);
}

WINDOW_SAMPLE(SystemMailUI, battle) {
    stage.LogIn([](Player& player) {
        // The report text is changed before it is parsed, which is simpler than altering the
        // finished message.
        std::string f = Social::AttackOnPort(GameLogic::CampType::Attacker);
        const std::string name = Standin::ProfileOf(player).Name;
        // Puts the player's own name in place of the first "Tern", so the report names the
        // logged-in player. The 4 is the length of that word. The word must occur in the text,
        // because replace throws std::out_of_range when find returns npos.
        f.replace(f.find("Tern"), 4, name);
        Standin::SendReport(player, *Parsed<Wire::BattleReport>(f), EMailType::eMailType_BattleReport);
    });
    OpenNewest(stage, MainSystemMailType::BattleReport);
}

}  // namespace Samples
