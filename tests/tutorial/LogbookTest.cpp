// The game's own tables, followed from a new account to the end of the logbook.

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <set>

#include "core/config/ConstantDefine.h"
#include "core/types/EnumNames.h"
#include "core/types/Format.h"
#include "engine/TestWorld.h"
#include "events_and_quests/conditions/ConditionTypes.h"
#include "events_and_quests/quests/QuestTypes.h"
#include "player/system/AttributeType.h"
#include "protocol/codec/Text.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/Store.h"
#include "tables/ContentTables.h"
#include "tables/base/BuildingSettings.h"
#include "tables/base/BuildingSpaceSettings.h"
#include "tables/base/ConditionSettings.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/base/TechLevelSettings.h"
#include "tables/items/RewardSettings.h"
#include "tables/player/QuestSettings.h"
#include "tables/ships/PartSettings.h"
#include "tables/ships/ShipSettings.h"
#include "tables/world/AliensSettings.h"
#include "tables/world/StageSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/base/City.h"
#include "tools/standin/rules/events_and_quests/Conditions.h"
#include "tools/standin/rules/items/Stock.h"
#include "tools/standin/rules/player/Profile.h"
#include "tutorial/NewbieQuestGroup.h"

namespace Standin {
namespace {

/// A player who does what the quests ask for and what that takes, and nothing else. He has time: whatever his stores
/// hold and others give again and again, he has. That stages can be won and that allies ask for help is tested
/// elsewhere.
class LogbookTest : public testing::Test {
protected:
    using Type = EConditionType;
    using Chapters = Wire::MSG_GS2CL_NEWBIE_QUEST_INFO_RESPONSE;
    using City = Wire::MSG_GS2CL_LOAD_SPACE_RESPONSE;
    using Quests = std::vector<std::shared_ptr<Wire::QuestState>>;

    /// Without MSG_CL2GS_ and _REQUEST.
    bool Ask(const std::string& name, const std::string& fields) {
        // Applies the rule straight to the player, with no client or socket between. The name
        // BUILD_POWER_TOWER, for instance, becomes the message MSG_CL2GS_BUILD_POWER_TOWER_REQUEST
        // with the fields in its braces. The response is created only because the rule fills one
        // in; it is dropped afterwards.
        const auto request = Protocol::FromText(Core::Format("MSG_CL2GS_{0}_REQUEST {{\n{1}\n}}", name, fields));
        const Rules::Rule& rule = Rules::All().requests.at(&request->Type());
        const EErrorCode result = rule.apply(me, *request, rule.response->create().get());
        server.PassTime(me);
        if (result == EErrorCode::eEC_Success) return true;
        // A refusal is no failure, since the same step is tried again in a later round. It is
        // noted so that the test can tell what stood in the way if no reward comes any more.
        obstacles.insert(Core::Format("{0} {1}: {2}", name, fields, Core::EnumName(result)));
        return false;
    }

    // Whatever takes a row of the table Manufacture.

    static bool IsGiven(int itemId) {
        // An id without a row in the reward table counts as a reward that holds nothing.
        const auto isIn = [itemId](int rewardId) {
            const auto* const reward = TableManager::RewardSettings::Get(rewardId);
            return reward && reward->Holds(itemId);
        };
        return std::ranges::any_of(TableManager::AliensSettings::GetAll(), isIn,
                                   &TableManager::AliensSetting::Reward) ||
               std::ranges::any_of(TableManager::PVEStageSettings::GetAll(), isIn,
                                   &TableManager::PVEStageSetting::RaidsReward);
    }
    bool HasMaterials(int manufactureId, int times) {
        const Attributes attributes(me);
        bool hasAll = true;
        for (const auto& [itemId, amount] : MaterialsOf(manufactureId, times)) {
            // Resources have consecutive ids from food to uranium, so the distance from food tells
            // which one it is. Both ends are checked, as other items lie outside that range.
            const int kind = itemId - ConstantDefine::FoodItemId;
            const bool isResource = kind >= 0 && itemId <= ConstantDefine::UraniumItemId;
            // The attributes for the size of the stores lie 100 apart in the same order as the
            // resources: kind 2 reads MaxFoodAdd + 200. The number has a meaning only if
            // isResource holds.
            const double room = attributes[AttributeType::MaxFoodAdd + 100 * kind];
            if (isResource ? double(amount) <= room : IsGiven(itemId)) {
                // Gives the difference and not the amount: with 30 in stock and 100 needed he gets
                // 70. A resource gets here only if the whole amount fits into his stores.
                Give(me, {{itemId, amount - StockOf(me, itemId)}});
                continue;
            }
            // The loop goes on after a missing item, so that the obstacles name everything that is
            // lacking and not just the first.
            obstacles.insert(Core::Format("{0} takes {1} of item {2}, and {3}", manufactureId, amount, itemId,
                                          isResource ? Core::Format("his stores hold {0}", room) : "nobody gives it"));
            hasAll = false;
        }
        return hasAll;
    }
    bool IsReady(int manufactureId, int depth = 0, int times = 1) {
        bool isMet = true;
        // A null result means that the row has no conditions. The &= does not short-circuit, so
        // each condition gets its step in the same round even after one has failed. Materials are
        // handed out only once all of them are met.
        if (const auto rows = TableManager::ManufactureConditionSettings::GetConditionByManufactureId(manufactureId))
            for (const auto* const row : *rows) isMet &= Reach(Type(row->Type), row->Value1, row->Value2, depth + 1);
        return isMet && HasMaterials(manufactureId, times);
    }
    int SpaceOf(int buildingId, int level) {
        // Matches the level as well as the id, so that among several buildings of one kind it
        // finds the one whose level the caller has read. Empty spaces have no building and are
        // passed over; 0 means that none was found.
        for (const auto& space : me.Kept<City>().spaces)
            if (space->building->id == buildingId && space->building->level == level) return space->spaceId;
        return 0;
    }
    /// Of a building or a research: takes the next step there. True once the level is reached.
    bool Reach(Type type, int id, int level, int depth = 0) {
        // Reach and IsReady call each other, one level deeper for each condition. Two rows that
        // require each other would never come to an end, so the chain is given up after this many
        // levels.
        constexpr int LongestWay = 20;
        const bool isBuilding = type == Type::eBuilding_Level;
        const int reached = isBuilding ? BuildingLevel(me, id) : TechLevel(me, id);
        if (reached >= level) return true;
        obstacles.insert(Core::Format("{0} has level {1} of {2}", id, reached, level));
        if (depth > LongestWay) return false;  // it waits for itself
        if (!isBuilding) {
            // The next level only, however far the goal is. At the top of the table there is no
            // such row, and no step is taken.
            const auto* const next = TableManager::TechLevelSettings::GetTechLevelSetting(id, reached + 1);
            if (next && IsReady(next->ManufactureID, depth))
                Ask("TECH_LEVEL_UP", Core::Format("techLevelId: {0}", next->TechLevelID));
        } else if (const auto* const next =
                       TableManager::BuildingLevelUpSettings::GetByBuildingIdAndLevel(id, reached + 1);
                   next && IsReady(next->Requirement, depth)) {
            // A building that stands is raised where it is. A new one is offered to its possible
            // spaces in turn until the server accepts one; the refusals on the way end up among
            // the obstacles.
            if (reached > 0)
                Ask("LEVEL_UP_BUILDING", Core::Format("spaceId: {0}", SpaceOf(id, reached)));
            else
                for (const int space : TableManager::AvailableBuildingSettings::GetAvailableSpaceIdList(id))
                    if (Ask("CONSTRUCT_BUILDING", Core::Format("spaceId: {0} buildingId: {1}", space, id))) break;
        }
        // False even if the request was just accepted, because the step may take time. For level 2
        // from nothing, one round constructs, a later one raises the building, and only a call
        // after that returns true from the check at the top.
        return false;
    }
    void BuildShips(int shipId) {
        // Ships are ordered by tens and the materials are checked for all ten at once. A quest for
        // twenty therefore needs two accepted orders, which come in different rounds.
        constexpr int Count = 10, shipyard = ConstantDefine::ShipyardId;
        if (IsReady(TableManager::ShipSettings::Get(shipId)->Requirement1, 0, Count))
            Ask("SHIP_PRODUCE", Core::Format("nSpaceId: {0} nShipId: {1} nCount: {2}",
                                             SpaceOf(shipyard, BuildingLevel(me, shipyard)), shipId, Count));
    }
    bool Craft(const TableManager::PartBaseSetting& part) {
        // A part he already owns is enough, so repeated calls do not craft it twice. Otherwise the
        // result is true only if the requirements are met and the server accepts the request.
        return FindById(me.Kept<Wire::MSG_GS2CL_PART_LOAD_PARTS_RESPONSE>().parts, part.PartID) ||
               (IsReady(part.Requirement) && Ask("PART_CRAFT_PART", Core::Format("targetPartId: {0}", part.PartID)));
    }

    // The quests.

    void Pursue(int questId, const TableManager::ConditionSetting& goal) {
        constexpr int Battleship = 401, Weapon = 21;
        // Takes one step towards the goal and returns nothing. Whether it helped shows in the
        // quest's state, which the next round reads again.
        switch (Type(goal.Type)) {
            case Type::eBuilding_Level:
            case Type::eTechnology_Level:
                Reach(Type(goal.Type), goal.Value1, goal.Value2);
                break;
            case Type::eProduce_Ship:
                BuildShips(goal.Value1);
                break;
            case Type::ePVE_Stage:
                Rules::All().commands.at("passpvestage")(me, std::array{std::to_string(goal.Value1)});
                break;
            case Type::ePVP_NPC:
                // The ships may not be finished when the fight is asked for. The refusal does no
                // harm, since both lines run again each round until the quest is done.
                BuildShips(Battleship);
                Ask("NEWBIE_QUEST_PVP", Core::Format("questId: {0}", questId));
                break;
            case Type::eBase_Tower_Count:
                Ask("GATE_SET_TOWER", "tower1 {\ntype: 2\nlevel: 1\n}");
                break;
            case Type::eShip_Weapon_Equipment:
                // Craft also returns true for a part made in an earlier round, so equipping is
                // tried again until it succeeds.
                if (Craft(*TableManager::PartBaseSettings::Get(Weapon)))
                    Ask("EQUIPMENT_EQUIP", Core::Format("nShipType: {0} nPartId: {1}", goal.Value1, Weapon));
                break;
            case Type::eHave_Guild:
                FoundAlliance(me, "Gulls", "GUL");
                break;
            case Type::eGuild_Help:
                CountDeed(me, Type::eGuild_Help);
                break;
            case Type::ePart_Enhance_Total:
                // Reads the requirement of the first level, so this enhances a fresh weapon once.
                if (IsReady(TableManager::PartBaseSettings::Get(Weapon)->PartLevelSetting(1)->Requirement))
                    Ask("PART_ENHANCE_PART", Core::Format("targetPartId: {0}", Weapon));
                break;
            case Type::eBuild_Power_Tower:
                Ask("BUILD_POWER_TOWER", "powerTowerId: 101 powerTowerCount: 1");
                break;
            case Type::eCompose_Power_Stone:
                Ask("TRANSFORM_POWER_STONE", "powerStone {\nid: 28101\namount: 4\n}");
                break;
            default:
                // A new kind of condition does not fail here. It leaves this text, the quest stays
                // unfinished, and the text appears when the main loop runs out of patience.
                obstacles.insert(Core::Format("This test cannot do quest {0}", questId));
        }
    }
    void Pursue(int questId) {
        // A quest names a group of conditions, not a single one. All goals of the group are
        // pursued in the same round, so that slow jobs run side by side.
        const int group = TableManager::QuestSettings::Get(questId)->Condition;
        for (const auto* const goal : *TableManager::ConditionSettings::GetConditionByOtherId(group))
            Pursue(questId, *goal);
    }
    /// Claims what is finished and takes a step towards the rest. True when something was claimed.
    bool FollowLogbook() {
        using enum ENewbieQuestFinishState;
        bool isRewarded = false;
        // Walks over a copy of the list, because claiming a reward lets the server change the
        // player's own. The entries are shared pointers, so the states read here are still the
        // current ones.
        for (const auto& quest : std::vector(me.Kept<Chapters>().questState))
            if (quest->state == eFinished)
                isRewarded |= Ask("NEWBIE_QUEST_GET_REWARD", Core::Format("questId: {0}", quest->questId.Value()));
            else if (quest->state == eUnfinished)
                Pursue(quest->questId);
        // Comes after the quests, since a chapter can be claimed only when its quests have been.
        // One whose last quest was claimed above need not wait for the next hour.
        for (const auto& chapter : me.Kept<Chapters>().chapterQuestState)
            if (chapter->state == eFinished)
                isRewarded |= Ask("NEWBIE_CHAPTER_QUEST_GET_REWARD",
                                  Core::Format("chapterQuestId: {0}", chapter->chapterQuestId.Value()));
        return isRewarded;
    }
    bool HasReadLogbook() {
        // A list without chapters counts as read, as all_of is true for an empty range.
        return std::ranges::all_of(me.Kept<Chapters>().chapterQuestState, [](const auto& chapter) {
            return chapter->state == ENewbieQuestFinishState::eAwarded;
        });
    }
    /// The government's for the port and for research. The others take ever more of what he can do.
    Quests OpenPortQuests() {
        // Copies the list but shares its entries. Erasing below shortens only the copy, while the
        // states remain those that the server keeps.
        Quests quests = me.Kept<Wire::MSG_GS2CL_QUEST_INFO_RESPONSE>().questState;
        std::erase_if(quests, [](const auto& quest) {
            const auto type = EQuestType(TableManager::QuestSettings::Get(quest->questId)->Type);
            return type != EQuestType::eCity && type != EQuestType::eTech;
        });
        return quests;
    }
    bool FollowPortQuests() {
        bool isRewarded = false;
        // Whatever is not finished is pursued, so a quest claimed here simply drops out once the
        // server has removed it from the list.
        for (const auto& quest : OpenPortQuests())
            if (quest->state == EQuestState::eFinished)
                isRewarded |= Ask("QUEST_GET_REWARD", Core::Format("questId: {0}", quest->questId.Value()));
            else
                Pursue(quest->questId);
        return isRewarded;
    }

    // The order of the members matters: me refers to a player inside server and must come after
    // it, and the tables are built first and destroyed last, so they outlast all that works with
    // them.
    TableManager::ContentTables tables;
    Engine::TestWorld world;
    Server server{{}};
    Player& me = server.PlayerOf(1);
    std::set<std::string> obstacles;  ///< since the last reward
};

TEST_F(LogbookTest, ANewPlayerGetsToTheEnd) {
    constexpr int LongestJob = 100;  ///< in hours
    // One round is one hour of the game. A reward sets idle to 0 and the loop raises it to 1, so
    // the test gives up after 99 further rounds without one. That limits a single wait, not the
    // whole way through the logbook.
    for (int idle = 0; !HasReadLogbook() || !OpenPortQuests().empty(); ++idle) {
        ASSERT_LT(idle, LongestJob) << testing::PrintToString(obstacles);
        // A copy once more, because receiving an area may change the list that is being walked.
        for (const int area : std::vector(me.Kept<City>().unreceivedAreas))
            Ask("CITY_RECEIVE_AREA", Core::Format("cityAreaId: {0}", area));
        // Two variables rather than one condition: with || the port's quests would get no step in
        // a round in which the logbook gave a reward.
        const bool hasRead = FollowLogbook(), hasBuilt = FollowPortQuests();
        if (hasRead || hasBuilt) {
            idle = 0;
            obstacles.clear();
        }
        // The clock moves first, so that the server's step and the player's jobs are both settled
        // at the new hour.
        server.Jump(std::chrono::hours(1));
        server.Step();
        server.PassTime(me);
    }
    // No more time passes here, and Reach returns false for anything still missing. So each part
    // must be craftable with the buildings and research that the quests alone have brought him to.
    for (const auto& part : TableManager::PartBaseSettings::GetAll())
        EXPECT_TRUE(Craft(part)) << part.PartID << testing::PrintToString(obstacles);
}

}  // namespace
}  // namespace Standin
