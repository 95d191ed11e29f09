// Messages that are well formed and senseless, for the server's rules and for the subsystems. The sanitizers watch.
// BOWSPRIT_FUZZ_SEED tries other ones.

#include <cstdlib>
#include <fstream>
#include <protozero/pbf_writer.hpp>
#include <random>

#include "core/text/ParseInteger.h"
#include "protocol/codec/Codec.h"
#include "protocol/codec/Registry.h"
#include "protocol/codec/Text.h"
#include "protocol/messages/Alliance.h"
#include "tables/growth/GuildTechSettings.h"
#include "tables/items/StoreSettings.h"
#include "tables/player/ActivitySettings.h"
#include "tables/player/QuestSettings.h"
#include "tables/world/WorldBuildingSettings.h"
#include "tools/standin/HomeClient.h"
#include "tools/standin/Rules.h"
#include "tools/standin/SameAttributes.h"
#include "tools/standin/rules/alliance/Alliances.h"

namespace Standin {
namespace {

/// Fills records with small numbers, ids of the tables and extremes, and leaves some fields out.
class Nonsense {
public:
    Nonsense() {
        const char* const seed = std::getenv("BOWSPRIT_FUZZ_SEED");
        // Without the variable the seed is 1, so a failure comes back in the next run. A seed that
        // is not a number ends the test here.
        _random.seed(Core::ParseInteger<unsigned>(seed ? seed : "1").value());
        for (const char* table : {"Building", "BuildingCity", "Captain", "Item", "PVEStage", "PartBase", "PowerTower",
                                  "Ship", "Store", "Talent", "Tech", "Tower"}) {
            std::ifstream file(Engine::Folders().content / "TableSetting" / (std::string(table) + ".bytes"));
            std::vector<std::int64_t>& ids = _ids.emplace_back();
            // The id is the text before the first tab. Lines that do not begin with a number, such
            // as headings, are passed over.
            for (std::string line; std::getline(file, line);)
                if (const auto id = Core::ParseInteger<int>(line.substr(0, line.find('\t')))) ids.push_back(*id);
        }
    }

    // Writes bytes first and decodes them, so the record takes the same way as one that came over
    // the wire.
    std::shared_ptr<Protocol::Object> Make(const Protocol::RecordSchema& type) {
        return Protocol::Decode(type, Body(type, 0));
    }
    /// Ids are drawn from these alone.
    void KeepTo(std::vector<std::int64_t> ids) { _ids = {std::move(ids)}; }
    // The limit must not be 0, as it is the divisor. Callers that draw from a list therefore need
    // at least one entry in it.
    std::size_t Below(std::size_t limit) { return _random() % limit; }

private:
    std::int64_t Number() {
        static constexpr std::int64_t extremes[] = {-1, INT32_MAX, INT32_MIN, 1'000'000, INT64_MAX, INT64_MIN};
        // Of ten draws, on average one is an extreme, three lie between 0 and 2, two between 0 and
        // 19, and four are ids. Small numbers and known ids get past the first checks and reach
        // the code behind them.
        const std::size_t kind = Below(10);
        if (kind == 0) return extremes[Below(std::size(extremes))];
        if (kind < 6) return std::int64_t(Below(kind < 4 ? 3 : 20));
        const std::vector<std::int64_t>& ids = _ids[Below(_ids.size())];
        return ids.at(Below(ids.size()));
    }

    std::string Body(const Protocol::RecordSchema& type, int depth) {
        std::string body;
        protozero::pbf_writer writer(body);
        for (const Protocol::FieldSchema& field : type.fields) {
            const bool isList = field.rule != Protocol::FieldRule::Single;
            // A single field is written five times out of six. A list gets from 0 to 3 entries.
            for (std::size_t count = isList ? Below(4) : Below(6) != 0; count > 0; --count) Write(writer, field, depth);
        }
        return body;
    }

    void Write(protozero::pbf_writer& writer, const Protocol::FieldSchema& field, int depth) {
        using enum Protocol::FieldKind;
        const std::uint32_t number = field.Number();
        // Seven times out of eight the result is a success, because a receiver that sees an error
        // would hardly look at the other fields. Otherwise the field is filled like the rest.
        if (field.name == "nResult" && Below(8) != 0) return writer.add_int32(number, int(EErrorCode::eEC_Success));
        switch (field.kind) {
            case Record:
                // Ends the nesting of records that contain their own type. The outermost has depth
                // 0, and a record at depth 4 gets no records of its own.
                if (depth < 4) writer.add_message(number, Body(field.Records().schema, depth + 1));
                return;
            case Enumeration:
                return writer.add_int32(number,
                                        field.Enumeration().members[Below(field.Enumeration().members.size())].value);
            case String:
            case Bytes:
                // Besides harmless texts there is one that looks like a command and one with an
                // unfinished placeholder, for code that formats what it receives.
                return writer.add_string(number, std::array{"", "Captain", "addattr gold -5", "{0} {"}[Below(4)]);
            case Bool:
                return writer.add_bool(number, Below(2) == 0);
            case Float:
                // The divisor may be 0 on purpose: 5 becomes infinity and 0 becomes a value that
                // is not a number, both of which can arrive over the wire.
                return writer.add_float(number, float(Number()) / float(Below(3)));
            case Double:
                return writer.add_double(number, double(Number()) / double(Below(3)));
            default:
                return writer.add_int64(number, Number());
        }
    }

    std::mt19937 _random;
    std::vector<std::vector<std::int64_t>> _ids;
};

class HomeFuzzTest : public HomeClient {
protected:
    void SetUp() override {
        ASSERT_NO_FATAL_FAILURE(LogIn());
        // With plenty of everything, fewer requests fail for want of means, and more of them get
        // as far as changing something.
        for (const char* goods : {"gold", "food", "metal", "oil", "uranium", "exp"})
            Command(Core::Format("pm addattr {0} 5000000", goods));
    }

    /// By the names of the records that hold anything.
    std::map<std::string_view, std::string> Belongings() {
        std::map<std::string_view, std::string> belongings;
        // Records that encode to nothing are left out, so one that was merely created by a look at
        // it does not count as a change.
        for (const auto& [type, record] : OnServer().State().records)
            if (std::string bytes = Protocol::Encode(*record); !bytes.empty()) belongings[type->name] = bytes;
        return belongings;
    }

    /// The server's messages with one of these words in their names.
    static std::vector<const Protocol::RecordSchema*> NewsAbout(const std::vector<std::string>& words) {
        std::vector<const Protocol::RecordSchema*> types;
        for (int id = 10'000; id < 20'000; ++id) {
            const auto* const type = Protocol::FindMessage(id);
            const auto isInName = [type](const auto& word) {
                return type->ShortName().find(word) != std::string::npos;
            };
            // The lookup yields null for an id without a message, so the type has to be tested
            // before its name is searched.
            if (type && type->ShortName().starts_with("MSG_GS2CL") && std::ranges::any_of(words, isInName))
                types.push_back(type);
        }
        return types;
    }
    void HearNonsense(const std::vector<const Protocol::RecordSchema*>& types, std::size_t count) {
        for (; count > 0; --count) {
            const auto message = nonsense.Make(*types[nonsense.Below(types.size())]);
            // Handed to the manager directly, so the message arrives whatever the state of the
            // connection. The list of types must not be empty.
            Manager().OnReceiveMessage(
                *NetSystem::GoogleProtocolBufMessage::Allocate(message->Type().messageId, message));
            // Lets the client work through what has gathered. For a count of 2,000 this happens 40
            // times, first at 2,000 and last at 50.
            if (count % 50 == 0) world.Step();
        }
    }

    Nonsense nonsense;
};

TEST_F(HomeFuzzTest, TheServerCarriesOutARequestOrChangesNothing) {
    const Rules& rules = Rules::All();
    std::map<int, const Protocol::RecordSchema*> types;
    // The rules are keyed by pointers, whose order can differ from run to run. Sorted by message
    // id, the same seed meets the same requests in the same order.
    for (const auto& [type, rule] : rules.requests) types[type->messageId] = type;
    // The rules are called directly from here on, so the client is taken off the line until
    // Settle.
    server.Cut(OnServer());
    server.Step();

    for (int round = 0; round < 100; ++round) {
        server.Jump(std::chrono::minutes(10));
        for (const auto& [id, type] : types) {
            // Whatever time alone changes has to happen before the snapshot. Otherwise a request
            // that was refused would be blamed for it.
            for (const Rules::Step step : rules.passTime) step(OnServer());
            for (const Rules::Step step : rules.afterChange) step(OnServer());
            const Rules::Rule& rule = rules.requests.at(type);
            const auto request = nonsense.Make(*type);
            const auto response = rule.response ? rule.response->create() : nullptr;
            const auto before = Belongings();
            // A refusal may come late in a rule, after it has begun to work, so the belongings are
            // compared as a whole.
            if (rule.apply(OnServer(), *request, response.get()) != EErrorCode::eEC_Success) {
                ASSERT_TRUE(Belongings() == before) << Protocol::ToText(*request);
            }
        }
    }
    // What has become of him still loads.
    Settle();
}

TEST_F(HomeFuzzTest, AlliancesStayWholeWhateverTheirMembersAsk) {
    std::vector<const Protocol::RecordSchema*> types;
    for (const auto& [type, rule] : Rules::All().requests)
        if (type->ShortName().find("GUILD") != std::string::npos) types.push_back(type);
    // Sorted for the same reason as above: draws by position have to mean the same request in each
    // run.
    std::ranges::sort(types, {}, &Protocol::RecordSchema::messageId);
    std::vector<Player*> players;
    for (std::uint64_t account = 500; account < 508; ++account) players.push_back(&server.PlayerOf(account));

    for (int round = 0; round < 20'000; ++round) {
        Player& player = *players[nonsense.Below(players.size())];
        const auto alliances = AllAlliances(server);
        // Keeps up to three alliances alive, since members may leave or dissolve them, and three
        // are enough for relations between them.
        if (!AllianceOf(player) && alliances.size() < 3) FoundAlliance(player, Core::Format("Name {0}", round), "TAG");
        std::vector<std::int64_t> ids;
        for (const Player* const known : players) ids.push_back(std::int64_t(known->Id()));
        for (const Alliance* const known : alliances) ids.push_back(known->Id());
        // Drawn up anew in each round, because alliances come and go. Ids from the tables would
        // rarely hit a player or an alliance.
        nonsense.KeepTo(ids);

        const auto request = nonsense.Make(*types[nonsense.Below(types.size())]);
        const Rules::Rule& rule = Rules::All().requests.at(&request->Type());
        server.PassTime(player);
        // The response is a temporary that lives until the end of this statement, which is long
        // enough for the call.
        rule.apply(player, *request, rule.response ? rule.response->create().get() : nullptr);
        // Any request may touch an alliance other than the sender's, so each of them is checked:
        // its members point back to it and hold a position, exactly one has level 5, and a bond
        // between two alliances holds from both sides.
        for (const Alliance* const alliance : AllAlliances(server)) {
            int leaders = 0;
            for (Player* const member : alliance->Members()) {
                ASSERT_TRUE(AllianceOf(*member) == alliance && PositionOf(*member)) << Protocol::ToText(*request);
                leaders += PositionOf(*member)->level == 5;
            }
            ASSERT_EQ(leaders, 1) << Protocol::ToText(*request);
            for (const Alliance* const other : AllAlliances(server))
                ASSERT_EQ(RelationBetween(*alliance, other->Id()) == EGuildRelation::eAlliance,
                          RelationBetween(*other, alliance->Id()) == EGuildRelation::eAlliance);
        }
    }
}

TEST_F(HomeFuzzTest, TheSubsystemsGetOverAnyMessageAndLoadAgain) {
    auto types = NewsAbout({""});
    std::erase(types, &Wire::MSG_GS2CL_SERVER_TIME_RESPONSE::Schema);
    for (int round = 0; round < 30; ++round) {
        // As many messages as there are types, but drawn at random, so a round repeats some and
        // misses others. The 30 rounds make up for that.
        HearNonsense(types, types.size());
        StayAWhile();
        ASSERT_NO_FATAL_FAILURE(Reconnect());
    }
    // The messages may have told the client any amount of gold. Loading again must replace it with
    // the server's.
    EXPECT_EQ(Get<PlayerSystem>().Gold().Value(), ProfileOf(OnServer()).Gold);
}

TEST_F(HomeFuzzTest, WhateverAnAllianceWasSaidToGiveEndsWithTheMembership) {
    std::vector<std::int64_t> ids;
    for (const auto& row : TableManager::WorldBuildingSettings::GetAll()) ids.push_back(row.WorldBuildingID);
    for (const auto& row : TableManager::GuildTechSettings::GetAll()) ids.push_back(row.GuildTechID);
    nonsense.KeepTo(ids);
    FoundAlliance(OnServer(), "Gulls", "GUL");
    // Connects again so that the client learns of its alliance before the messages about it
    // arrive.
    ASSERT_NO_FATAL_FAILURE(Reconnect());

    const auto types = NewsAbout({"GUILD_BUILDING", "STRATEGIC_BASE", "GUILD_TECH"});
    for (int round = 0; round < 10; ++round) {
        HearNonsense(types, 2000);
        // Only the client hears of this. Whatever the 2,000 messages made it add to its attributes
        // has to go again, and the comparison with the server's player shows what was left behind.
        Hear(Wire::MSG_GS2CL_GUILD_KICK_NOTIFY());
        Settle();
        ExpectSameAttributes(Get<PlayerSystem>(), OnServer());
    }
}

TEST_F(HomeFuzzTest, StoreActivitiesAndQuestsGetOverNonsenseAboutTheirOwnRows) {
    std::vector<std::int64_t> ids;
    for (const auto& row : TableManager::CashFlowSettings::GetAll()) ids.push_back(row.CashFlowID);
    for (const auto& row : TableManager::ActivitySettings::GetAll()) ids.push_back(row.ActivityID);
    for (const auto& row : TableManager::QuestSettings::GetAll()) ids.push_back(row.QuestID);
    // With ids from these three tables alone, the messages often speak of rows that exist, and the
    // subsystems go on to work with them.
    nonsense.KeepTo(ids);

    HearNonsense(NewsAbout({"CASH_", "RECHARGE", "ATTENDANCE", "ACTIVITY", "SEVENDAYS", "TIMER_REWARD", "QUEST_"}),
                 20'000);
    // The messages must not leave a state behind that keeps the next connection from loading.
    ASSERT_NO_FATAL_FAILURE(Reconnect());
}

}  // namespace
}  // namespace Standin
