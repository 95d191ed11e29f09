// What the tables and the starter kit allow a player who knows nothing but his port and his bag.

#include "base/model/PortClient.h"
#include "items/ItemSystem.h"
#include "jobs/schedules/ScheduleInfoBind.h"
#include "tables/base/BuildingSettings.h"
#include "tables/base/BuildingSpaceSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"

namespace Standin {
namespace {

// Plays by a simple policy, without looking ahead: unpack, open areas, start the first job that is
// accepted, hurry it. Requests are followed by Settle, so that the next decision is made on the
// state that the answers left behind.
class NewPlayerTest : public PortClient {
protected:
    enum class Prefers { LowLevels, HighLevels };

    void SetUp() override { LogIn(); }

    // No schedule means that the builders are idle. Hurry relies on this having been checked
    // first, as it reads the job without testing it.
    static bool AreBuildersAtWork() { return Port().CurrentWorkingInfo().ScheduleInfo != nullptr; }

    /// Resource cards, gifts and chests.
    void Unpack() {
        using enum EItemType;
        // Uses up the whole stack of each matching item in one request and settles once after the
        // loop.
        for (const auto& item : Get<ItemSystem>().AllItems())
            for (const EItemType type : {eFOOD_CARD, eMETAL_CARD, eOIL_CARD, eURANIUM_CARD, eGIFT, eCHEST})
                if (const TableManager::ConditionSetting * failed{};
                    item->BaseData->Type == int(type) && item->Amount > 0)
                    Get<ItemSystem>().SendUseItem(item->Id, failed, item->Amount);
        Settle();
    }
    /// Opens the areas that are offered, and starts the job that he likes best of those he can have.
    bool StartAJob(Prefers prefers) {
        // Iterates over a copy, since opening an area can change the list of those on offer.
        for (const int area : std::vector(Port().UnlockableAreaIds())) Port().SendUnlockArea(area);
        Settle();
        std::multimap<int, BuildingSystem::Space> spaces;
        // The multimap sorts by level, and several spaces may share one. Levels 1, 3 and 2 come
        // out as 1, 2, 3 for low ones first; negated they are -3, -2, -1, so the highest comes
        // first.
        for (const auto& [id, space] : Port().GetAllSpaceInfo())
            if (!space->IsLocked() && !space->IsPowerTowerSpace())
                spaces.emplace(space->BuildingInfo->AdditionalInfo * (prefers == Prefers::LowLevels ? 1 : -1), space);
        // Stops at the first order that is accepted, so at most one job is started in a turn.
        std::ranges::any_of(spaces, [](const auto& entry) { return Order(*entry.second); });
        Settle();
        return AreBuildersAtWork();
    }
    static bool Order(const BuildingSpaceInfo& space) {
        BuildRequestResult result{};
        // A table id other than 0 means that a building stands here and can be upgraded. An empty
        // space gets a new one.
        if (space.BuildingInfo->TableId != 0) return Port().SendUpgradeBuilding(space.SpaceId, result);
        // The space's id picks the kind, so neighbouring spaces get different buildings and every
        // run makes the same choice. Space 7 with 3 choices takes index 1. The list must not be
        // empty, because its size is the divisor.
        const auto& choices = *space.AvailableBuildings;
        return Port().SendConstructBuilding(
            space.SpaceId, choices[std::size_t(space.SpaceId) % choices.size()]->BuildingValue, result);
    }
    /// With the longest speed-ups that are not wasted, and then for free; false when they do not suffice.
    bool Hurry() {
        // Pairs of item id and seconds saved, longest first, so that the short ones fill what the
        // long ones leave.
        constexpr std::pair<int, int> SpeedUps[] = {{20202, 3600}, {20103, 3600}, {20201, 300}, {20102, 300}};
        const auto job = Port().CurrentWorkingInfo().ScheduleInfo;
        for (const auto& [itemId, seconds] : SpeedUps) {
            const auto item = Get<ItemSystem>().GetItem(itemId);
            // One second is taken off so that the speed-ups never cover the whole rest. With 7300
            // s left, 7299 / 3600 gives 2 items and leaves 100 s; with exactly 3600 s left it
            // gives none. The remaining time is read anew in each round.
            const int count = std::min<int>(item->Amount, (int(job->RemainingTime()) - 1) / seconds);
            if (count > 0) Get<ItemSystem>().SendUseItem(job->UId, {{item, count}});
            Settle();
        }
        const bool isFinished = Port().SendFreeFinish();
        Settle();
        return isFinished;
    }
    /// He does one thing every twenty seconds, and spends no gold. Answers how long he could only wait.
    int PlayHalfAnHour(Prefers prefers) {
        // This makes 90 turns. A turn counts as waiting only when a job is running and could not
        // be finished; starting or finishing one uses the turn up.
        constexpr int Turn = 20, HalfAnHour = 1800;
        int waited = 0;
        Unpack();
        // Stops at the first failure, so that one dead end is not reported again in each later
        // turn.
        for (int second = 0; second < HalfAnHour && !HasFailure(); second += Turn) {
            if (!AreBuildersAtWork())
                EXPECT_TRUE(StartAJob(prefers)) << "nothing can be built after " << second << " s";
            else if (!Hurry())
                waited += Turn;
            JumpBy(Turn);
        }
        return waited;
    }
};

TEST_F(NewPlayerTest, WhoBuildsEverythingInTurnNeverWaitsAndOpensTwoAreas) {
    EXPECT_EQ(PlayHalfAnHour(Prefers::LowLevels), 0);
    EXPECT_THAT(Port().UnlockedAreaIds(), testing::IsSupersetOf({2, 3}));
    for (const auto& kind : TableManager::BuildingSettings::GetAll())
        EXPECT_GE(Port().GetMaxBuildingLevel(kind.BuildingID), 1) << kind.Name;
}

TEST_F(NewPlayerTest, WhoRushesHisHeadquartersAlwaysHasAJobToStart) {
    // The waiting time is ignored, because long jobs are expected here. That a job can be started
    // in every idle turn is checked inside.
    PlayHalfAnHour(Prefers::HighLevels);
    EXPECT_GE(Port().GetMaxBuildingLevel(Headquarters), 3);
}

TEST_F(NewPlayerTest, EverySpaceIsOpenedByBuildingAlone) {
    constexpr int Plenty = 50'000'000;
    // With this much in the bag, costs cannot be the obstacle, so a space that stays closed is
    // closed by the rules of building.
    Grant({{21, Plenty}, {22, Plenty}, {23, Plenty}, {24, Plenty}, {28001, 5000}, {GoldItem, Plenty}});
    // Ends when no open space accepts an order. Each job is finished at once to free the builders;
    // otherwise the next order would meet a job in progress.
    while (StartAJob(Prefers::LowLevels)) {
        Port().SendFinishInstantly();
        Settle();
    }
    for (const auto& row : TableManager::BuildingCitySettings::GetAll()) {
        const auto space = Port().GetSpaceInfo(row.SpaceID);
        ASSERT_TRUE(space) << row.SpaceID;
        // Power tower spaces are exempt because StartAJob passes them over. All others must have
        // reached at least level 1.
        EXPECT_TRUE(space->IsPowerTowerSpace() || space->BuildingInfo->AdditionalInfo > 0) << row.SpaceID;
    }
}

TEST_F(NewPlayerTest, GiftsAndChestsHaveTheEffectRowThatRobotsLookFor) {
    for (const auto& item : TableManager::ItemSettings::GetAll())
        if (item.Type == int(EItemType::eGIFT) || item.Type == int(EItemType::eCHEST)) {
            // Items of other types may lack the row; for these two kinds its absence is an error
            // in the tables.
            EXPECT_TRUE(item.ItemEffectSetting()) << item.Name;
        }
}

}  // namespace
}  // namespace Standin
