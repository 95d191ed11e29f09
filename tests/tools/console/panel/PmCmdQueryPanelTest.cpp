/*
 * Compares the power that the server reports with what the client works out, in two columns of
 * text. The typed source decides what is asked: an empty one gets the sum of each source, a number
 * the details of that source. Some tests run the whole query and wait for the answer, while others
 * send a finished answer as an event to check how lines are picked, ordered and written. The
 * columns are filled after the event, so reading one lets a little time pass first.
 */
#include "tools/console/panel/PmCmdQueryPanel.h"

#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"
#include "player/debug/QueryEvents.h"
#include "tools/console/ConsoleClient.h"
#include "tools/standin/Rules.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Detail = Wire::MSG_GS2CL_QUERY_POWER_DETAIL_RESPONSE;

class PmCmdQueryPanelTest : public ConsoleClient {
protected:
    void SetUp() override {
        ConsoleClient::SetUp();
        page = OpenPage("Power", "power");
    }

    std::vector<std::string> Column(std::string_view name) {
        world.Skip(0.2);
        return Lines(Engine::ObjectNamed(*page, name));
    }
    std::vector<std::string> OfServer() { return Column("messages"); }
    std::vector<std::string> OfClient() { return Column("messagesClient"); }
    // Goes the whole way, from the typed source to the answer. The text is set before the query
    // because the query reads it from the field.
    void Compare(const std::string& source) {
        Find<Engine::InputField>(*page, "queryParam").SetText(source);
        page->Get<PmCmdQueryPanel>()->ExecuteQuery();
        Settle();
    }
    /// An answer of the server, with the client's list as `fill` makes it.
    void Show(
        const Detail& answer, const std::function<void(EventQueryPowerDetailState&)>& fill = [](auto&) {}) {
        // The client's part is filled before the event is sent, since the page writes both columns
        // from the one state.
        auto state = EventQueryPowerDetailState::Alloc(answer);
        fill(*state);
        Bus().SendEvent(state, true);
    }

    Engine::Ref<Engine::SceneObject> page;
};

TEST_F(PmCmdQueryPanelTest, SetsTheColumnsSideBySide) {
    EXPECT_THAT(OfServer(), IsEmpty());
    Compare("");
    const std::vector<std::string> sources = OfServer();
    ASSERT_EQ(sources.size(), 8u);
    EXPECT_EQ(sources[0], "[SRC(0)城建] power(2200)");
    EXPECT_EQ(sources[7], "[SRC(7)任務] power(0)");
    EXPECT_EQ(OfClient(), sources);

    Compare("3");
    const std::vector<std::string> ships = OfServer();
    EXPECT_THAT(ships, testing::Contains("[SRC(3)船艦] id(201) count(20) state(0) power(100) "));
    EXPECT_EQ(OfClient(), ships);
    // An answer that prints nothing leaves the former lines standing, so the ships of the query
    // before are still there. Source 7, in contrast, empties the client's column.
    Compare("2");
    EXPECT_EQ(OfServer(), ships) << "power towers print nothing";
    Compare("7");
    EXPECT_THAT(OfClient(), IsEmpty());
}

TEST_F(PmCmdQueryPanelTest, AsksForAllThatIsChosen) {
    const auto& abilities = Record<EventQueryAbilityRequest>();
    const auto& power = Record<EventQueryPowerRequest>();
    const auto& details = Record<EventQueryPowerDetailRequest>([](auto& request) { return request.Type; });
    // Turns on every toggle of the page, so that the checks below count all the requests it can
    // make.
    for (auto* const toggle : page->GetAllInChildren<Engine::Toggle>()) toggle->SetOn(true);
    Compare("");
    EXPECT_THAT(OfServer(), testing::Each(testing::HasSubstr("power(")));
    Compare("5");
    // "-" is not a number, so it asks for neither the sums nor the details. Abilities are asked
    // for in all three runs, the sums for the empty text alone and the details for 5 alone.
    Compare("-");
    EXPECT_EQ(abilities.size(), 3u);
    EXPECT_EQ(power.size(), 1u);
    EXPECT_THAT(details, ElementsAre(5));
}

TEST_F(PmCmdQueryPanelTest, WritesAbilities) {
    auto state = EventQueryAbilityState::Alloc({});
    // Given with VIP first but written by the number of the source, 1 before 9. The attribute
    // joins both parts: 9999 * 100 + 99 is 999999, and with target 1 it is 999901. A target
    // without a name is written as its number, and 0.1234567 is cut to 0.12346.
    state->AbilityList = {{EAbilitySource::eVIP, 9999, EAbilityTarget(1), 0.1234567f},
                          {EAbilitySource::eCAPTAIN, 9999, EAbilityTarget(99), 2}};
    Bus().SendEvent(state, true);
    const std::string target = Core::EnumText(EAbilityTarget(1));
    EXPECT_THAT(OfServer(), ElementsAre("[SRC(1)軍官] ATTR(999999) 9999->99,VAL(2)",
                                        "[SRC(9)VIP] ATTR(999901) 9999->" + target + ",VAL(0.12346)"));
    EXPECT_THAT(OfClient(), IsEmpty());
}

TEST_F(PmCmdQueryPanelTest, WritesShipsWithPowerByKindAndState) {
    Detail answer;
    answer.type = 3;
    // The lines go by id and then by state: 105, 205 in state 0, 205 in state 5. Ship 405 has no
    // power and is left out, and the two entries of 205 are not added together.
    for (const auto& [id, state, power] : {std::tuple(205, 0, 40), {205, 5, 20}, {405, 0, 0}, {105, 0, 7}}) {
        auto& ship = AddTo(answer.ships);
        ship.id = id;
        ship.state = state;
        ship.count = 2;
        ship.power = power;
    }
    Show(answer);
    EXPECT_THAT(OfServer(), ElementsAre("[SRC(3)船艦] id(105) count(2) state(0) power(7) ",
                                        "[SRC(3)船艦] id(205) count(2) state(0) power(40) ",
                                        "[SRC(3)船艦] id(205) count(2) state(5) power(20) "));
}

TEST_F(PmCmdQueryPanelTest, LeavesOutBuildingsWithoutPower) {
    Detail answer;
    // Building 5 has no power and gets no line. Building 6 stays with its 9.
    for (const auto& [id, power] : {std::pair(5, 0), {6, 9}}) {
        auto& building = AddTo(answer.ciyies);
        building.buildingId = id;
        building.power = power;
    }
    Show(answer);
    EXPECT_THAT(OfServer(), ElementsAre("[SRC(0)城建] buildingId(6) spaceId(0) power(9)"));
}

TEST_F(PmCmdQueryPanelTest, WritesCaptainsWithTheSkillsThatCount) {
    Detail answer;
    answer.type = 6;
    auto& captain = AddTo(answer.captain);
    captain.id = 7;
    captain.power = 30;
    // Skill 11 adds no power and is left out. The other two are written with 13 before 12, the
    // reverse of the order given here.
    for (const auto& [id, power] : {std::pair(11, 0), {12, 12}, {13, 5}}) {
        auto& skill = AddTo(captain.skill);
        skill.id = id;
        skill.power = power;
    }
    Show(answer, [&](EventQueryPowerDetailState& state) {
        // The copied captain still carries three skills, but the client's line takes them from
        // ClientCaptainSkill under the captain's id. That entry is empty, so the line ends right
        // after the line break.
        state.ClientCaptain = answer.captain;
        state.ClientCaptainSkill[7] = {};
    });
    EXPECT_THAT(OfServer(), ElementsAre("[SRC(6)軍官] id(7) level(0) rank(0) power(30)\n(13:5)(12:12)"));
    EXPECT_THAT(OfClient(), ElementsAre("[SRC(6)軍官] id(7) level(0) rank(0) power(30)\n"));
}

}  // namespace
}  // namespace Standin
