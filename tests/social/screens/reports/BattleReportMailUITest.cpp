/*
 * Drives the battle report panel and reads back the texts and objects that a player would see. The
 * fixture puts the panel, the player list and the parts window in one scene; a test turns text
 * into a report, gives it to the panel with the other two windows, lets the frames settle and then
 * looks. Clicks open the list or start a replay. A replay comes from a local HTTPS server and ends
 * either in a hint or in a change to the battle scene, which the scene guard records with the
 * values sent along.
 */
#include "social/screens/reports/BattleReportMailUI.h"

#include "battle/driver/core/BattleModuleFactory.h"
#include "battle/stage/SceneGuard.h"
#include "engine/TestCertificate.h"
#include "engine/TestServer.h"
#include "engine/device/Web.h"
#include "events/properties/PropertyKey.h"
#include "events/properties/PropertyManager.h"
#include "items/ItemWindowClient.h"
#include "protocol/codec/Codec.h"
#include "protocol/messages/Battles.h"
#include "social/mail/MailEvents.h"
#include "social/screens/reports/BattleReportDetailUI.h"
#include "social/screens/reports/BattleReportEquipmentUI.h"
#include "social/screens/reports/BattleReportPlayerInfoUI.h"
#include "social/screens/reports/ReplaySetting.h"
#include "social/screens/reports/SampleReports.h"
#include "tools/standin/ReplayFiles.h"
#include "tools/standin/rules/social/Replays.h"
#include "ui/lists/ListScrollRect.h"

namespace Standin {
namespace {

using GameLogic::CampType;
using Social::AttackOnPort;
using Social::Parsed;
using Social::ReportOf;
using testing::Contains;
using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;
using Utility::Scene::SceneType;

enum class Kind { Usual, Npc, Quick, Hidden };

class BattleReportMailUITest : public ItemWindowClient {
protected:
    void SetUp() override {
        ASSERT_NO_FATAL_FAILURE(ItemWindowClient::SetUp());
        Engine::SceneObject& screen = Make(
            "Box\n    BattleReportMailUI\n    BattleReportDetailUI\n"
            "    BattleReportEquipmentUI");
        // The list and the parts window may be inactive until a click opens them, and a search
        // without this flag would pass over them.
        constexpr auto Hidden = Engine::Inactive::Include;
        panel = screen.GetInChildren<BattleReportMailUI>();
        players = screen.GetInChildren<BattleReportDetailUI>(Hidden);
        parts = screen.GetInChildren<BattleReportEquipmentUI>(Hidden);
        guard.emplace();
    }
    void TearDown() override { guard.reset(); }

    void Show(const std::string& report, Kind kind = Kind::Usual) {
        // The panel stays the same object, so a second Show in one test also checks that nothing
        // of the report before is left. 81 is the mail's id, which the developers' text shows
        // again.
        panel->Init(81, ReportOf(report), players, parts, kind == Kind::Npc, kind == Kind::Quick, kind == Kind::Hidden);
        Settle();
    }
    std::string Shown(std::string_view name) const { return Text(panel->GetObject(), name); }
    bool IsSeen(const Engine::Component& root, std::string_view name) const {
        return Find<Engine::Transform>(root, name).GetObject().IsActive();
    }
    /// Of all objects with this name that are seen, in their order.
    static std::vector<std::string> Texts(const Engine::Component& root, std::string_view name) {
        std::vector<std::string> texts;
        for (const auto* const text : root.GetObject().GetAllInChildren<Engine::Text>())
            if (text->GetObject().Name() == name) texts.push_back(text->GetText());
        return texts;
    }
    /// Fetches the replay and answers the hint about it.
    std::string Watch() {
        panel->OnClickBattleReport();
        // Either outcome ends the wait. An empty answer after a successful wait means that a scene
        // was asked for, provided no target or hint is left from an earlier call.
        EXPECT_TRUE(WaitFor([&] { return guard->target != SceneType::None || !LastHint().empty(); }));
        return LastHint();
    }
    /// The client gives the file server five seconds, so the game's time runs ten times slower than the machine's.
    bool WaitFor(const std::function<bool()>& isOver) {
        // 6000 frames of 10 ms are a minute for the machine but only 6000 * 0.001 = 6 seconds for
        // the game. That is still more than the client's five, so a server that does not answer
        // runs into the client's own limit before this loop ends.
        for (int frame = 0; frame < 6000 && !isOver(); ++frame) {
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
            world.Step(0.001);
        }
        return isOver();
    }
    /// What the client fetches comes from here.
    void FetchFrom(int port) {
        world.Service<Engine::Web>().certificateAuthorities = world.folder.Write("authority.pem", certificate.Text());
        ReplaySetting::Instance()->host = "localhost:" + std::to_string(port);
    }

    const Engine::TestCertificate certificate;
    BattleReportMailUI* panel = nullptr;
    BattleReportDetailUI* players = nullptr;
    BattleReportEquipmentUI* parts = nullptr;
    std::optional<SceneGuard> guard;
};

// One panel gets a full report, one with hidden values and one without players. Blank names and
// zero ships at the end show that the rows of the earlier reports were cleared.
TEST_F(BattleReportMailUITest, ShowsBothSidesAndForgetsTheReportBefore) {
    Show(AttackOnPort(CampType::Attacker));
    EXPECT_EQ(Shown("ResultText"), "Victory");
    EXPECT_THAT(Texts(*panel, "ResourceTexts"), ElementsAre("Won by your side", "Your share"));
    // The first four values of resourceAmount are the reader's share, the next four those of his
    // whole side, in the same order. So 241,000 is the fifth value and 120,500 the first.
    EXPECT_EQ(Shown("AllFoodReduceText"), "241,000");
    EXPECT_EQ(Shown("FoodReduceText"), "120,500");
    EXPECT_EQ(Shown("MetalReduceText"), "98,000");
    EXPECT_EQ(Shown("OilReduceText"), "40,200");
    EXPECT_EQ(Shown("CastleDefenceText"), "12,000 / 48,000");
    EXPECT_EQ(Shown("BurnCountDownText"), "01:30:00");
    // The second value is derived, 5000 - 1250 = 3750; the last is the damage by the towers.
    EXPECT_THAT(Texts(*panel, "AmmoText"), ElementsAre("5,000", "3,750", "1,250", "86,400"));
    EXPECT_THAT(Texts(*panel, "PowerText"), Each(testing::StartsWith("-")));
    EXPECT_THAT(Texts(*panel, "PlayerCountText"), ElementsAre("2", "1"));
    // Four sums for the attackers, then four for the defenders: ships destroyed, surviving,
    // damaged and lost. The attackers' first is 900 + 130 + 80 = 1,110 and their second 800 + 400
    // + 300 = 1,500, over Tern's two fleets and Petrel's one.
    EXPECT_THAT(Texts(*panel, "FleetInformationTexts"),
                ElementsAre("1,110", "1,500", "230", "64", "294", "10", "700", "410"));
    // A side of two goes by its alliance, a single player by his own name behind the tag.
    EXPECT_THAT(Texts(*panel, "NameText"), ElementsAre("[NOR]Northern Lights", "[IRN]Gannet"));
    EXPECT_THAT(Texts(*panel, "LocationText"), ElementsAre("K:1 X:250 Y:410", "K:1 X:250 Y:410"))
        << "of the battle and of the defender alone";

    // The reader stays among the attackers, so a win of the defenders is his defeat. Hidden masks
    // the enemy's count but not that of his own side.
    Show(AttackOnPort(CampType::Defender), Kind::Hidden);
    EXPECT_EQ(Shown("ResultText"), "Defeat");
    EXPECT_THAT(Texts(*panel, "ResourceTexts"), ElementsAre("Lost by your side", "Lost by you"));
    EXPECT_THAT(Texts(*panel, "PlayerCountText"), ElementsAre("2", "???"));
    EXPECT_EQ(Shown("CastleDefenceText"), "??? / ???");
    EXPECT_EQ(Shown("BurnCountDownText"), "??:??:??");
    EXPECT_THAT(Texts(*panel, "AmmoText"), ElementsAre("???", "???", "????", "???"));
    EXPECT_FALSE(IsSeen(*panel, "ways")) << "the players and the replay would tell what is hidden";

    Show("winCamp: 1 campType: 0");
    EXPECT_THAT(Texts(*panel, "NameText"), Each(""));
    EXPECT_THAT(Texts(*panel, "ShipCountText"), Each("0"));
    EXPECT_FALSE(IsSeen(*panel, "DefenserMVP"));
}

TEST_F(BattleReportMailUITest, NamesAnAllianceBuildingAndTheComputer) {
    // A field can be appended because the sample text ends outside any block. With a building's id
    // the defenders go by the building's name, though Gannet is still listed as a player.
    Show(AttackOnPort(CampType::Attacker) + " worldBuildingId: 100001");
    EXPECT_THAT(Texts(*panel, "NameText"),
                ElementsAre("[NOR]Northern Lights", "[IRN]" + Localization::LocalizationManager::GetTextValue(
                                                                  MailExtraData::WorldBuildingName(100001))));
    EXPECT_THAT(Texts(*panel, "LocationText"), SizeIs(2)) << "of the battle and of the building";

    Show(AttackOnPort(CampType::Defender), Kind::Npc);
    EXPECT_THAT(Texts(*panel, "NameText"), ElementsAre("Tern", "[IRN]Gannet"));
    EXPECT_THAT(Texts(*panel, "LocationText"), SizeIs(2)) << "the computer has no port";
    // Called directly with no armies, this shows what the panel sends to the scene without a
    // server to fetch from. The defenders won and the reader is an attacker, hence WinOrLose is
    // false.
    panel->DoPlayBack({});
    EXPECT_TRUE(guard->Sent<bool>("IsNPC"));
    EXPECT_EQ(guard->Sent<std::string>("AttackerName"), "Tern");
    EXPECT_FALSE(guard->bundle->contains("AttackerFlag"));
    EXPECT_FALSE(guard->Sent<bool>("WinOrLose"));
    EXPECT_EQ(guard->Sent<CampType>("ReaderCamp"), CampType::Attacker);
}

TEST_F(BattleReportMailUITest, ListsThePlayersSideBySideWithTheirParts) {
    Show(AttackOnPort(CampType::Attacker));
    panel->OnClickDetail();
    Settle();
    const auto shown = players->GetObject().GetAllInChildren<BattleReportPlayerInfoUI>();
    ASSERT_THAT(shown, SizeIs(3));
    const auto playerOf = [&](std::string_view name) -> BattleReportPlayerInfoUI& {
        return **std::ranges::find(shown, name, [](auto* player) { return Texts(*player, "PlayerNameText").at(0); });
    };
    BattleReportPlayerInfoUI &tern = playerOf("[NOR]Tern"), &petrel = playerOf("[NOR]Petrel");
    EXPECT_EQ(Texts(tern, "GetEXPText"), std::vector<std::string>{"560"});
    EXPECT_THAT(Texts(tern, "EXP"), ElementsAre("250", "310"));
    EXPECT_THAT(Texts(tern, "KillCountText"), ElementsAre("900", "130"));
    EXPECT_THAT(Texts(tern, "HurtCountText"), ElementsAre("150", "20"));
    EXPECT_THAT(Texts(tern, "DeadCountText"), ElementsAre("50", "4"));
    // 1,424 are all of Tern's ships: 1,200 surviving, 170 damaged and 54 lost. He destroyed 900 +
    // 130 = 1,030.
    EXPECT_THAT(Texts(tern, "FleetValueTexts"), testing::IsSupersetOf({"1,424", "1,200", "54", "1,030", "170"}));
    EXPECT_THAT(Texts(petrel, "KillCountText"), ElementsAre("80"));
    EXPECT_TRUE(IsSeen(tern, "MVPObj"));
    EXPECT_FALSE(IsSeen(petrel, "MVPObj"));

    tern.OnEquipmentDetail();
    EXPECT_THAT(Texts(*parts, "EquipmentLevel"), ElementsAre("+5", "+0", "+12")) << "not the empty place";
    EXPECT_FALSE(IsSeen(*parts, "NoItemObj"));
    // Petrel's part of the report has no equipment. The window has just shown Tern's, so those
    // rows must go and the notice must take their place.
    petrel.OnEquipmentDetail();
    EXPECT_THAT(Texts(*parts, "EquipmentLevel"), IsEmpty());
    EXPECT_TRUE(IsSeen(*parts, "NoItemObj"));
}

/// Each player has other ships than the one before, so the rows differ in height.
TEST_F(BattleReportMailUITest, AListOfManyPlayersHasRowsForThoseInSight) {
    std::string report = "campType: 0";
    for (int player = 0; player < 40; ++player) {
        report += " battleReportDetail { campType: 1 playerName: \"Gull " + std::to_string(player) + '"';
        // Player n has 1 + n % 4 kinds of ships, with ids from 101 up in steps of 100. For Gull 39
        // that is 1 + 3 = 4.
        for (int kind = 0; kind < 1 + player % 4; ++kind)
            report += " fleetDetail { survivalFleet: 5 shipId: " + std::to_string(101 + 100 * kind) + " }";
        report += " }";
    }
    Show(report);
    panel->OnClickDetail();
    Settle();
    const auto names = [this] { return Texts(*players, "PlayerNameText"); };
    EXPECT_THAT(names(), testing::AllOf(Contains("Gull 0"), SizeIs(testing::Lt(10u))));
    auto& list = *players->GetObject().GetInChildren<ListScrollRect>();
    list.GoToListItem(39);
    Settle();
    EXPECT_THAT(names(), testing::AllOf(Contains("Gull 39"), Not(Contains("Gull 0")), SizeIs(testing::Lt(10u))));
    // Each row is checked against the player it names now: substr(5) cuts off "Gull " and leaves
    // his number. A row that kept the ships of another player would have the wrong count.
    for (const auto* const player : players->GetObject().GetAllInChildren<BattleReportPlayerInfoUI>()) {
        const int number = std::stoi(Texts(*player, "PlayerNameText").at(0).substr(5));
        EXPECT_THAT(Texts(*player, "AliveCountText"), SizeIs(1 + number % 4)) << number;
    }
}

TEST_F(BattleReportMailUITest, DevelopersSeeIdsAndDamage) {
    Show(AttackOnPort(CampType::Attacker));
    EXPECT_EQ(Shown("DebugInfo"), "");
    panel->OnClickDetail();
    // The switch is added only after the list was opened, so both windows must take it up while
    // they are in use and not just when they are filled.
    CommonUtility::EventSystem::SubscribableField<bool> debugInfo(true);
    CommonUtility::EventSystem::PropertyManager::Instance().AddProperty(PropertyObserve::PropertyKey::DebugInfoSwitch,
                                                                        debugInfo);
    Settle();
    EXPECT_EQ(Shown("DebugInfo"), "MailID 81\nBattleID 456\n");
    EXPECT_THAT(Texts(*panel, "FleetInformationTexts"), Contains("Battle Damage 0").Times(2));
    EXPECT_THAT(Texts(*players, "FleetValueTexts"), Contains("Battle Damage 0").Times(3));
    // One text for each fleet in the report: two of Tern's, one of Petrel's and one of Gannet's.
    EXPECT_THAT(Texts(*players, "BattleDamageText"),
                ElementsAre("Battle Damage 0", "Battle Damage 0", "Battle Damage 0", "Battle Damage 0"));
    debugInfo.SetValue(false);
    Settle();
    EXPECT_EQ(Shown("DebugInfo"), "");
    EXPECT_THAT(Texts(*players, "BattleDamageText"), Each(""));

    Bus().SendEvent(BattleReportIDEvent::Allocate());
    Settle();
    EXPECT_EQ(Shown("DescriptionText"), "456");
    EXPECT_EQ(LastHint(), "456");
}

/// A battle of the server leads to the scene and back to its report.
TEST_F(BattleReportMailUITest, FetchesAReplayFromTheStandInServer) {
    world.folder.Write("certificate/certificate.pem", certificate.Text());
    const auto key = world.folder.Write("certificate/key.pem", certificate.KeyText());
    KeepReplaysIn(server, key.parent_path() / "replays");
    // KeepReplaysIn and ReplayFiles must name the same folder, since what is stored through the
    // one is served by the other. Port 0 lets the system choose a free port, which PortNumber then
    // tells.
    const ReplayFiles files(key.parent_path() / "replays", key.parent_path(), 0);
    FetchFrom(files.PortNumber());

    const auto report = Parsed<Wire::BattleReport>(AttackOnPort(CampType::Attacker));
    Wire::PlaybackPacket replay;
    replay.versionNumber = BattleModuleFactory::MODULE_VERSION;
    replay.allArmy.push_back(Parsed<Wire::AllArmy>("n64BattleId: 7 nRandomSeed: 7"));
    // The sample text does not say where a replay lies, and alone it would end in hint (01). So
    // KeepReplay gets the report too, before the panel does, and Init is called here because Show
    // would parse a new report.
    KeepReplay(server, replay, *report);
    panel->Init(81, std::make_shared<MailExtraData::BattleReportData>("Tern", true, report.get()), players, parts,
                false, false, false);
    EXPECT_EQ(Watch(), "");
    ASSERT_EQ(guard->target, SceneType::BattleScene);
    const auto armies = guard->Sent<BattleReportMailUI::Armies>("AllArmyList");
    ASSERT_THAT(armies, SizeIs(1));
    // The packet was stored with battle id 7 but arrives with the report's 456, while the seed is
    // still the packet's own.
    EXPECT_EQ(armies[0]->n64BattleId, report->n64BattleId);
    EXPECT_EQ(armies[0]->nRandomSeed, 7);
    EXPECT_EQ(guard->Sent<std::string>("AttackerName"), "[NOR]Northern Lights");
    EXPECT_EQ(guard->Sent<std::string>("DefenderName"), "Gannet");
    EXPECT_TRUE(guard->bundle->contains("AttackerFlag") && guard->bundle->contains("DefenderIcon"));
    EXPECT_FALSE(guard->bundle->contains("IsNPC"));
    EXPECT_TRUE(guard->Sent<bool>("WinOrLose"));
}

TEST_F(BattleReportMailUITest, SaysWhyABattleCannotBeWatched) {
    // 07:00 UTC on 15 March.
    const std::string stored =
        AttackOnPort(CampType::Attacker) +
        R"( reportInfo { day: 7 version: "Beta" gameId: 123 timestamp: 1552633200 domainName: "" })";
    // The word errcode is put into a player's name so that a good packet contains what also marks
    // an error's text. The client must tell the two apart.
    const auto packet = [](int version) {
        Wire::PlaybackPacket replay;
        replay.versionNumber = version;
        replay.allArmy.push_back(Parsed<Wire::AllArmy>(R"(army { playerName: "errcode" })"));
        return Protocol::Encode(replay);
    };
    // The handler reads both by reference, so each case can change the answer. They are declared
    // before the server in order to outlive it.
    std::string body;
    int status = 200;
    const Engine::TestServer web(std::make_unique<httplib::SSLServer>(certificate.certificate, certificate.key),
                                 "https", [&](httplib::Server& http) {
                                     // The path follows from the report: day 7 gives data_7days,
                                     // the timestamp gives 20190315 and 02, which is 07:00 less
                                     // five hours. The file's name joins gameId 123, the version
                                     // in lower case and battle id 456.
                                     http.Get("/storage/data_7days/20190315/02/123.beta456.gz",
                                              [&](const httplib::Request&, httplib::Response& response) {
                                                  response.status = status;
                                                  response.set_content(body, "application/octet-stream");
                                              });
                                 });
    const std::string url = web.Url("");
    FetchFrom(std::stoi(url.substr(url.rfind(':') + 1)));
    struct Case {
        const char* name;
        std::string report, body;
        int status;
        const char* hint;
    };
    const int version = BattleModuleFactory::MODULE_VERSION;
    // The case that opens the scene has to stay last: nothing in the loop resets guard->target, so
    // in a case after it Watch would return at once.
    for (const Case& c :
         {Case{"nobody to fight", "campType: 0", "", 200, "There was no battle"},
          Case{"no ships to fight", R"(campType: 0 battleReportDetail { playerName: "Gannet" campType: 1 })", "", 200,
               "There was no battle"},
          Case{"not stored", AttackOnPort(CampType::Attacker), "", 200, "(01)"},
          Case{"an error's text", stored, R"({"errcode":404})", 200, "(02)"},
          Case{"another version", stored, packet(version + 1), 200, "(03)"},
          Case{"no such file", stored, "", 404, "(05)"},
          Case{"a player called errcode", stored, packet(version), 200, ""}}) {
        // A hint left from the case before would end the wait in Watch at once and be taken for
        // the answer to this one.
        for (HintItem* const hint : world.GetScenes().FindAll<HintItem>()) hint->GetObject().SetActive(false);
        body = c.body;
        status = c.status;
        Show(c.report);
        EXPECT_THAT(Watch(), HasSubstr(c.hint)) << c.name;
        EXPECT_EQ(guard->target == SceneType::BattleScene, *c.hint == '\0') << c.name;
    }
    EXPECT_THAT(world.complaints, Contains(HasSubstr(Core::Format("{0} , {1}", version + 1, version))))
        << "the game's log leaves out what is no complaint";
}

/// The replay would be played under the names of another battle.
TEST_F(BattleReportMailUITest, AnotherReportDropsTheReplayOnItsWay) {
    // The server's thread uses both, so they are declared before the server and outlive it. The
    // flag is atomic because the test reads it while that thread may write.
    Engine::Gate gate;
    std::atomic<bool> isAsked = false;
    const Engine::TestServer web(std::make_unique<httplib::SSLServer>(certificate.certificate, certificate.key),
                                 "https", [&](httplib::Server& http) {
                                     http.Get(".*", [&](const httplib::Request&, httplib::Response& response) {
                                         isAsked = true;
                                         gate.Wait();
                                         response.status = 404;
                                     });
                                 });
    const std::string url = web.Url("");
    FetchFrom(std::stoi(url.substr(url.rfind(':') + 1)));
    Show(AttackOnPort(CampType::Attacker) + R"( reportInfo { day: 7 version: "b" gameId: 1 timestamp: 1 })");
    panel->OnClickBattleReport();
    ASSERT_TRUE(WaitFor([&] { return isAsked.load(); }));
    // The request is held at the gate while this report replaces the first. Its answer is a 404,
    // which otherwise brings up hint (05), so no hint at the end means that the answer was
    // dropped.
    Show(AttackOnPort(CampType::Defender));
    gate.Open();
    // This second request marks the time: once it is done and the frames have settled, the first
    // answer has had its chance to arrive.
    const auto later = world.Service<Engine::Web>().Send({.url = url});
    ASSERT_TRUE(world.PumpUntil([&] { return later->IsDone(); }));
    Settle();
    EXPECT_EQ(LastHint(), "");
}

}  // namespace
}  // namespace Standin
