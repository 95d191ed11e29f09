/*
 * Checks the board of approaching fleets, and the small sign that leads to it, by feeding the
 * client notices written as text. The first fixture opens the board alone: HearOf replaces the
 * known fleets, OpenPage shows one of the three pages, and the helpers read the rows back from top
 * to bottom. How much a row tells depends on the level of the information center, which has to be
 * loaded into the alert system before the news arrives. The settings page works the other way,
 * from the client to what the server keeps. The second fixture plays the whole game, where the
 * sign and the rows lead to places on the map.
 */
#include "world/screens/alerts/RedAlertUI.h"

#include "captains/screens/captain/CaptainIconUI.h"
#include "core/config/ConstantDefine.h"
#include "engine/ui/Toggle.h"
#include "items/ItemWindowClient.h"
#include "social/Records.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/base/City.h"
#include "world/MapScreen.h"
#include "world/alerts/AlertSystem.h"
#include "world/fleets/FleetSystem.h"
#include "world/map/MapNotices.h"
#include "world/screens/alerts/AlertConflictItem.h"
#include "world/screens/alerts/AlertFleetIcon.h"
#include "world/screens/alerts/AlertFleetItem.h"
#include "world/screens/alerts/AlertInitData.h"
#include "world/screens/alerts/AlertRow.h"

namespace Standin {
namespace {

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::Not;

class RedAlertUITest : public ItemWindowClient {
protected:
    using Setting = Wire::MSG_GS2CL_INFORMATION_CENTER_GET_SETTING_RESPONSE;
    using SetSetting = Wire::MSG_CL2GS_INFORMATION_CENTER_SET_SETTING_REQUEST;
    // The value is handed to the window as the page to open, so the order here has to match the
    // order of its pages.
    enum Page { Warnings, Assistance, Settings };

    // The building is put on the server before the base class starts the client, so the center is
    // there from the beginning. Level 5 is the one at which the tests below see exact numbers;
    // those about less knowledge lower it themselves.
    void SetUp() override {
        BuildingOn(OnServer(), CenterSpace)->id = ConstantDefine::InformationCenterId;
        BuildingOn(OnServer(), CenterSpace)->level = 5;
        ItemWindowClient::SetUp();
    }
    Engine::SceneObject& OpenPage(Page page) { return Open(UIName::RedAlertUI, Engine::MakeData(AlertInitData{page})); }
    // A notice holds the whole list: what it does not name is gone afterwards, and an empty text
    // clears the board.
    void HearOf(const std::string& packets) {
        Hear(*Social::Parsed<Wire::MSG_GS2CL_INFORMATION_CENTER_TROOP_NOTIFY>(packets));
        Settle();
    }
    /// Sets out `start` seconds from now.
    static std::string Packet(int type, const std::string& name, int start, int duration,
                              const std::string& more = "") {
        // Doubled braces come out as single ones. The start is written as a point in time, so a
        // packet with start 100 and duration 250 arrives 350 from now.
        return Core::Format(R"(packet {{ troopType: {0} senderName: "{1}" startTimeOffset: {2} duration: {3} {4} }} )",
                            type, name, MapNotices::Now() + start, duration, more);
    }

    static std::vector<Engine::SceneObject*> RowsOf(const Engine::SceneObject& window) {
        std::vector<Engine::SceneObject*> rows;
        for (AlertRow* const row : window.GetAllInChildren<AlertRow>()) rows.push_back(&row->GetObject());
        // The order of the children need not be the order on the screen, so the rows are sorted by
        // height, the largest y first.
        std::ranges::sort(rows, std::greater(), [](auto* row) { return row->GetTransform().Position().y; });
        return rows;
    }
    static std::vector<std::string> TextsOf(const Engine::SceneObject& object) {
        std::vector<std::string> texts;
        for (const auto* const text : object.GetAllInChildren<Engine::Text>()) texts.push_back(text->GetText());
        return texts;
    }
    /// From the top; "" for a row that does not tell it.
    static std::vector<std::string> Senders(const Engine::SceneObject& window) {
        std::vector<std::string> names;
        for (const Engine::SceneObject* const row : RowsOf(window)) {
            std::string& name = names.emplace_back();
            for (const auto* const text : row->GetAllInChildren<Engine::Text>())
                if (text->GetObject().Name() == "_senderName") name = text->GetText();
        }
        return names;
    }
    int ShipsAreAnnouncedFrom() { return OnServer().Kept<Setting>().attackLevelFilter; }

    static constexpr int CenterSpace = 5;
};

TEST_F(RedAlertUITest, FoesAndFriendsStandOnTheirPagesInTheirOrder) {
    const int own = FoundAlliance(OnServer(), "Gulls", "GUL").Id();
    // The alliance was founded on the server alone; the client learns of it by connecting again.
    Reconnect();
    // Left open on purpose: each use adds the type and the closing brace, such as "7 }".
    const std::string member = Core::Format("senderGuildId: {0} target {{ type: ", own);
    // The numbers tell two orders apart. Among the friends Fast, with a duration of 250, stands
    // before Slow with 300, though it arrives later, at 350. Among the foes Foe arrives at 300 and
    // stands before Scout at 350, though Scout's way is shorter. The sender's alliance and the
    // kind of target decide where the packets of type 3 go: Digger to the friends, Rival to the
    // foes as a row without a sender.
    HearOf(Packet(8, "Scout", 100, 250) + Packet(1, "Foe", 0, 300, "target { type: 2 }") +
           Packet(3, "Rival", 0, 900, member + "7 }") + Packet(3, "Digger", 0, 800, member + "2 }") +
           Packet(6, "Slow", 0, 300) + Packet(5, "Fast", 100, 250) + Packet(3, "Stranger", 0, 700));
    const Engine::SceneObject& window = OpenPage(Assistance);
    EXPECT_THAT(Senders(window), ElementsAre("Fast", "Slow", "Digger"));
    AllWindows().DestroyUI(UIName::RedAlertUI);
    OpenPage(Warnings);
    EXPECT_THAT(Senders(window), ElementsAre("Foe", "Scout", "Stranger", "")) << "opened anew on another page";
    EXPECT_THAT(TextsOf(*RowsOf(window).back()), Contains("Your field is contested"));
    EXPECT_THAT(TextsOf(window), Not(Contains("Raise a shield"))) << "nobody is known to sail to the port";

    // The target of type 0 is the port itself. Only now is a shield of use, so the advice appears,
    // and its button opens the part named "shield".
    HearOf(Packet(1, "Foe", 0, 300, "target { type: 0 }"));
    EXPECT_THAT(Senders(window), ElementsAre("Foe"));
    EXPECT_THAT(TextsOf(window), Contains("Raise a shield"));
    Tap(window, "_useCapitalShield");
    EXPECT_TRUE(Find<Engine::Transform>(window, "shield").GetObject().IsActive());
    HearOf("");
    EXPECT_THAT(TextsOf(window), Contains("Nobody threatens you."));
}

TEST_F(RedAlertUITest, ARowOpensUntilTheNextNews) {
    // Each army has 10 + 5 = 15 ships of one kind, so two of them make 30, and two of five armies
    // have joined.
    const std::string fleets = "army { fleets { shipId: 402 fleetSize: 10 } fleets { shipId: 402 fleetSize: 5 } } ";
    const std::string rally = Packet(4, "Foe", 0, 300, fleets + fleets + "maxArmyCount: 5");
    HearOf(rally);
    const Engine::SceneObject& window = OpenPage(Warnings);
    // A closed row tells the sum once. Opened, it repeats the 30 in the cell of the ship's kind,
    // which is why the count goes from one to two.
    EXPECT_THAT(TextsOf(window), AllOf(Contains("2/5"), Contains("30").Times(1)));
    Tap(window, "_showDetail");
    EXPECT_THAT(TextsOf(window), Contains("30").Times(2)) << "the sum of its cruisers";
    std::vector<std::string> cells;
    for (const auto* const text : window.GetAllInChildren<Engine::Text>())
        if (text->GetObject().Name() == "_shipCount") cells.push_back(text->GetText());
    ASSERT_EQ(cells.size(), 20u);
    EXPECT_EQ(cells[1], "30") << "battleships come first";
    // The same news again is still news: the rows are built anew and the open one is closed.
    HearOf(rally);
    EXPECT_THAT(TextsOf(window), Contains("30").Times(1));

    // Whatever is missing is not shown.
    HearOf(Packet(1, "Foe", 0, 300, "target { targetPosition: 3 }") +
           Packet(1, "Foe", 0, 300, "army { } senderPosition: 3") + Packet(3, "", 0, 900, "target { type: 6 }"));
    for (int row = 0; row < 2; ++row) {
        Find<Engine::Button>(*RowsOf(window)[std::size_t(row)], "_showDetail").Press();
        Settle();
    }
}

TEST_F(RedAlertUITest, TheCenterDecidesWhatIsSeen) {
    const std::string foe = Packet(1, "Foe", 0, 300, "army { fleets { shipId: 402 fleetSize: 12345 } }");
    struct Case {
        int level;
        const char* ships;
    };
    // The same 12,345 ships are seen as nothing, as a rough size and as the exact number,
    // depending on the level.
    for (const auto& [level, ships] : {Case{1, "??"}, Case{3, "over 10,000"}, Case{5, "12,345"}}) {
        SetLevel(CenterSpace, level);
        // The level alone does not change what the alert system knows; it has to load the
        // abilities of the center again before the next news.
        Get<AlertSystem>().LoadDetectInfo();
        HearOf(foe);
        EXPECT_THAT(TextsOf(OpenPage(Warnings)), Contains(ships)) << level;
    }
}

TEST_F(RedAlertUITest, AFleetShowsOnlyWhatTheCenterKnows) {
    // The packet tells everything in each round: a place, a captain, the ships and equipment. What
    // is missing on the screen was held back by the client because of the center's level.
    const std::string foe = Packet(1, "Foe", 0, 300,
                                   R"(senderGuildName: "IRON" senderPosition: 1 senderPosition: 500 senderPosition: 700
                  army { captain { id: 1 level: 2 quality: 1 } fleets { shipId: 402 fleetSize: 12345 }
                         armyEquipmentUnits { } })");
    struct Case {
        int level;
        std::size_t captains;
        const char* ships;
        bool hasEquipment;
    };
    // Level 1 hides the captain and the number, level 3 shows the captain and a rough size, and
    // level 5 adds the exact number and the button for the equipment.
    for (const Case& c : {Case{1, 0, "??", false}, Case{3, 1, "thousands", false}, Case{5, 1, "12,345", true}}) {
        SCOPED_TRACE(c.level);
        SetLevel(CenterSpace, c.level);
        Get<AlertSystem>().LoadDetectInfo();
        HearOf(foe);
        const Engine::SceneObject& window = OpenPage(Warnings);
        Tap(window, "_showDetail");
        EXPECT_THAT(TextsOf(window), Contains(testing::HasSubstr("[IRON]Foe")));
        // The way takes 300 seconds, so the clock starts at five minutes; the range leaves room
        // for the time that passes during the test.
        EXPECT_THAT(Text(*RowsOf(window)[0], "_leftTime"), testing::ContainsRegex("^00:0[1-5]:"));
        EXPECT_EQ(window.GetAllInChildren<CaptainIconUI>().size(), c.captains);
        for (const auto* const ships : window.GetAllInChildren<AlertFleetIcon>())
            EXPECT_THAT(TextsOf(ships->GetObject()), Contains(c.ships));
        EXPECT_EQ(Find<Engine::Button>(*RowsOf(window)[0], "_showEquip").GetObject().IsActive(), c.hasEquipment);
        if (c.level > 1) continue;
        // The position is in the packet, but at level 1 the jump must not happen, or the player
        // would learn from it what the row conceals.
        window.GetInChildren<AlertFleetItem>()->MoveToSenderPosition();
        EXPECT_FALSE(Utility::Scene::SceneManager::Instance()->IsChangingScene()) << "nobody knows exactly where he is";
    }
}

TEST_F(RedAlertUITest, ARowNamesWhatIsAttacked) {
    // The first pair names the type for the bare braces after it. A building and a resource tile
    // get their names by id, while a player is named in the packet, with the sign of his alliance
    // only if there is one.
    for (const auto& [target, name] : {std::pair("type: 1 worldBuildingLevelId: 100001", "Alliance fort"),
                                       {"type: 2 resourceTileID: 2103", "Fishing ground"},
                                       {R"(type: 3 playerName: "Bob" guildName: "GUL")", "[GUL]Bob"},
                                       {R"(type: 3 playerName: "Bob")", "Bob"}}) {
        HearOf(Packet(1, "Foe", 0, 300, Core::Format("target {{ {0} }}", target)));
        EXPECT_THAT(TextsOf(OpenPage(Warnings)), Contains(name));
    }
}

TEST_F(RedAlertUITest, ChangesOfTheSettingsAreSentOnceTheyAreOver) {
    const Engine::SceneObject& window = OpenPage(Settings);
    InputSlider& attacks = *window.GetAllInChildren<InputSlider>().at(0);
    for (int level = 2; level <= 5; ++level) {
        // Each change starts the wait anew. The changes come 0.8 apart, so none of the values 2 to
        // 5 has been sent when the loop ends; 0.4 later, 1.2 after the last change, only the 5
        // goes out.
        attacks.SetValue(level);
        world.Skip(0.8, 0.2);
    }
    EXPECT_EQ(ShipsAreAnnouncedFrom(), 0);
    Pass(0.4, 0.2);
    EXPECT_EQ(ShipsAreAnnouncedFrom(), 5);

    // The window closes before the wait is over. The value must not be lost with it.
    attacks.SetValue(9);
    AllWindows().DestroyUI(UIName::RedAlertUI);
    Settle();
    EXPECT_EQ(ShipsAreAnnouncedFrom(), 9) << "leaving sends at once";

    OpenPage(Settings);
    const auto isOn = [&](const char* sign) { return Find<Engine::Toggle>(window, sign).IsOn(); };
    const bool wasAttackOn = isOn("_attackSign"), wasAssistOn = isOn("_assistSign");
    // The opposite of what it is now, so that there is a change whatever the server had kept. The
    // other two toggles are remembered, since the request has to carry them along unchanged.
    const bool scouts = !isOn("_scoutSign");
    Find<Engine::Toggle>(window, "_scoutSign").SetOn(scouts);
    window.GetAllInChildren<InputSlider>().at(1)->SetValue(7);
    AllWindows().DestroyUI(UIName::RedAlertUI);
    Settle();
    const Setting& kept = OnServer().Kept<Setting>();
    EXPECT_EQ(std::tuple(kept.attackNotify == 1, kept.scoutNotify == 1, kept.defenceNotify == 1),
              std::tuple(wasAttackOn, scouts, wasAssistOn));
    EXPECT_EQ(kept.scoutLevelFilter, 7);
    OpenPage(Settings);
    EXPECT_EQ(isOn("_scoutSign"), scouts);
    // The server turns down the next request only. The slider has to go back from 20 to the 9 that
    // the server still keeps, and the 21 after it is sent as usual.
    Spoil<SetSetting>(Fault::Refuse);
    attacks.SetValue(20);
    Pass(1.2, 0.2);
    EXPECT_EQ(attacks.value(), 9) << "the server has refused";
    attacks.SetValue(21);
    Pass(1.2, 0.2);
    EXPECT_EQ(ShipsAreAnnouncedFrom(), 21);
}

class AlertDisplayUITest : public MapScreen {
protected:
    template <class Message>
    void HearOf(const std::string& packets) {
        // The message takes the way of one from the network, through the manager to the
        // subsystems, and not straight to the alert system.
        Subsystems::SystemManager::Instance()->OnReceiveMessage(*NetSystem::GoogleProtocolBufMessage::Allocate(
            Message::Schema.messageId, Social::Parsed<Message>(packets)));
        PlayFor(0.5);
    }
};

TEST_F(AlertDisplayUITest, TheSignStandsInPortAndOnTheMapWhileAnybodyComes) {
    using List = Wire::MSG_GS2CL_INFORMATION_CENTER_GET_TROOP_RESPONSE;
    constexpr int CenterSpace = 5;
    ASSERT_NO_FATAL_FAILURE(Enter());
    BuildingOn(OnServer(), CenterSpace)->id = ConstantDefine::InformationCenterId;
    BuildingOn(OnServer(), CenterSpace)->level = 5;
    // The client is already in the game when the building changes on the server, so it has to ask
    // for the space to learn of its center.
    Get<BuildingSystem>().SendQuerySpaceInfo(CenterSpace);
    PlayFor(0.5);
    LeaveWindows();
    // Here the list comes as the answer to a request, so it needs a result of success; the later
    // ones are notices without it.
    HearOf<List>(Core::Format("packet {{ troopType: 8 }} nResult: {0}", int(EErrorCode::eEC_Success)));
    EXPECT_THAT(TextsOf(Window(UIName::AlertDisplayUI)), ElementsAre("A scout is coming"));
    EXPECT_TRUE(Windows().IsMainUIOnly()) << "the port can still be used";
    // The sign has to outlive the change of the scene, with no further news to bring it back.
    GoTo(SceneType::WorldScene);
    PlayFor(1);
    ASSERT_TRUE(IsShown(UIName::AlertDisplayUI)) << ShownWindows();
    HearOf<Wire::MSG_GS2CL_INFORMATION_CENTER_TROOP_NOTIFY>("packet { troopType: 6 }");
    EXPECT_THAT(TextsOf(Window(UIName::AlertDisplayUI)), ElementsAre("Friends are on their way"));

    // The rows lead to places on the map.
    Get<AlertSystem>().LoadDetectInfo();
    const WorldMapPosition home = Home(), foe(home.k, home.x + 9, home.y + 5), field(home.k, home.x - 7, home.y + 4);
    const auto numbers = [](const char* name, const WorldMapPosition& place) {
        // A position is a repeated field: the name is written once for each number, in the order
        // kingdom, x, y.
        return Core::Format("{0}: {1} {0}: {2} {0}: {3}", name, place.k, place.x, place.y);
    };
    // The player's own fleet, which has arrived at the field and gathers there. The row of the
    // contested field leads to this fleet, so the client has to know of it before the button is
    // pressed.
    Wire::TroopInfo troop;
    troop.type = ETroopType::eGATHER_RESOURCE;
    troop.status = ETroopStatus::eARRIVED;
    troop.destination = std::make_shared<Wire::AreaObjectInfo>();
    troop.destination->id = 9;
    troop.destination->x = field.x;
    troop.destination->y = field.y;
    Get<FleetSystem>().TroopGroupInst().UpdateTroop(5, troop);
    // One attacker with a known place and one contested field, so the board has a row of each
    // kind. The sign speaks of the attack, as the tap below shows.
    HearOf<Wire::MSG_GS2CL_INFORMATION_CENTER_TROOP_NOTIFY>(Core::Format(
        "packet {{ troopType: 1 duration: 900 army {{ }} {0} }} packet {{ troopType: 3 target {{ type: 6 {1} }} }}",
        numbers("senderPosition", foe), numbers("targetPosition", field)));
    // Each jump closes the board, so it is opened again by the sign for the second one. The two
    // places lie on different sides of the port, so the camera cannot be right by staying where it
    // was.
    for (const bool toFoe : {true, false}) {
        Tap("You are under attack!");
        const Engine::SceneObject& board = Window(UIName::RedAlertUI);
        toFoe ? board.GetInChildren<AlertFleetItem>()->MoveToSenderPosition()
              : board.GetInChildren<AlertConflictItem>()->OnClickGotoTroop();
        PlayFor(2);
        EXPECT_FALSE(IsShown(UIName::RedAlertUI));
        EXPECT_TRUE(LooksAt(toFoe ? foe : field, 1)) << toFoe;
    }

    // With only friends on their way the same sign has another text and still opens the board.
    HearOf<Wire::MSG_GS2CL_INFORMATION_CENTER_TROOP_NOTIFY>("packet { troopType: 6 }");
    Tap("Friends are on their way");
    EXPECT_TRUE(IsShown(UIName::RedAlertUI));
    EXPECT_THAT(TextsOf(Window(UIName::RedAlertUI)), Contains("FLEET"));
    // Once nobody comes any more, the sign itself goes.
    HearOf<Wire::MSG_GS2CL_INFORMATION_CENTER_TROOP_NOTIFY>("");
    EXPECT_FALSE(IsShown(UIName::AlertDisplayUI));
}

}  // namespace
}  // namespace Standin
