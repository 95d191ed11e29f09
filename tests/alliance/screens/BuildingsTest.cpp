#include "alliance/buildings/GuildBuildingListInitData.h"
#include "alliance/buildings/GuildBuildingSystem.h"
#include "alliance/screens/AllianceWindowsClient.h"
#include "engine/ObjectNamed.h"
#include "engine/ui/Toggle.h"
#include "tables/world/WorldBuildingSettings.h"
#include "tools/standin/rules/alliance/Buildings.h"
#include "tools/standin/rules/world/Kingdom.h"

namespace Standin {
namespace {

using testing::ElementsAre;

class AllianceBuildings : public AllianceWindowsClient {
protected:
    static constexpr int Fort = 100001, Warehouse = 100002, AttackTower = 100005;

    void SetUp() override {
        AllianceWindowsClient::SetUp();
        FoundOwn();
    }
    Alliance& Gulls() { return *AllianceOf(OnServer()); }
    MapBuilding& Raise(int buildingId, int hitPoints = 1'000'000) {
        const auto& row = *TableManager::WorldBuildingSettings::Get(buildingId);
        const Square place = Kingdom::Of(server).FreePlaceNear({215, 200, row.Size});
        MapBuilding& building = Territory::Erect(Gulls(), row, place.x, place.y);
        Territory::Mend(server, building, std::min(hitPoints, row.HP));
        Settle();
        return building;
    }
    Engine::SceneObject& OpenList(EWorldBuildingType type, std::optional<int> areaSize = {}) {
        const auto data = std::make_shared<GuildBuildingListInitData>();
        data->buildingType = type;
        data->areaSize = areaSize;
        return Open(UIName::GuildBuildingListUI, data);
    }
    /// The kind that the player has chosen; empty without one.
    static std::string Chosen(const Engine::SceneObject& window) {
        for (const char* const slot : {"first", "second", "third"})
            if (IsSeen(window, slot) && Find<Engine::Toggle>(window, slot).IsOn())
                return Text(Engine::ObjectNamed(window, slot), "nameText");
        return "";
    }
};

TEST_F(AllianceBuildings, ListsWhatCanBeBuiltAndKeepsTheChoice) {
    const auto& window = OpenList(EWorldBuildingType::eBASIC);
    EXPECT_EQ(Chosen(window), "Alliance fort");
    Raise(Fort);
    EXPECT_EQ(Chosen(window), "Alliance warehouse") << "the fort stands";
    Find<Engine::Toggle>(window, "third").SetOn(true);
    const std::string choice = Chosen(window);
    Raise(AttackTower);
    EXPECT_EQ(Chosen(window), choice);
    Tap(window, "pointBtn");
    EXPECT_EQ(LastHint(), "Your alliance does not have enough points.");
    EXPECT_TRUE(IsShown(UIName::GuildBuildingListUI));

    OpenList(EWorldBuildingType::eTOWER);
    EXPECT_EQ(Chosen(window), "Attack tower");
    EXPECT_TRUE(IsSeen(window, "pointBtn"));
    OpenList(EWorldBuildingType::eSTRATEGIC, 3);
    EXPECT_EQ(Chosen(window), "") << "the base is too large for it";
    EXPECT_FALSE(IsSeen(window, "pointBtn"));
    EXPECT_FALSE(Find<Engine::Button>(window, "diagramBtn").IsInteractable());
}

TEST_F(AllianceBuildings, ShowsTheStateOfWhatStands) {
    const auto& window = Open(UIName::GuildBuildingUI);
    EXPECT_THAT(Names(window, "buildingHpText").size(), 0);
    Raise(Fort);
    EXPECT_THAT(Names(window, "buildingHpText"), ElementsAre("50000/50000"));

    Raise(AttackTower, 100);
    Find<Engine::Toggle>(window, "allianceTowerToggle").SetOn(true);
    Settle();
    EXPECT_THAT(Names(window, "fixingCountText"), ElementsAre("0", "0", "1"));
    EXPECT_THAT(Text(window, "builtTowerCount"), testing::StartsWith("0/"));
}

TEST_F(AllianceBuildings, FoldsTheRanksOfFacilities) {
    const auto& window = Open(UIName::GuildBuildingUI);
    Find<Engine::Toggle>(window, "wonderToggle").SetOn(true);
    Settle();
    EXPECT_EQ(Text(window, "builtCount"), "0/5");
    const std::size_t before = Names(window, "buildingName").size();
    Tap(window, "upBtn");
    EXPECT_EQ(Names(window, "buildingName").size(), before - 1);
    Tap(window, "downBtn");
    EXPECT_EQ(Names(window, "buildingName").size(), before);
}

TEST_F(AllianceBuildings, TheNewsBeginWithTheNewest) {
    for (int account = 100; account < 120; ++account) AdmitToAlliance(Gulls(), server.PlayerOf(account));
    Settle();
    const auto& window = Open(UIName::GuildTrendUI);
    const std::string newest = ProfileOf(server.PlayerOf(119)).Name;
    EXPECT_THAT(Names(window, "MessageText"), testing::Contains(newest + " joined the alliance."));
    EXPECT_FALSE(IsSeen(window, "NothingObj"));
}

}  // namespace
}  // namespace Standin
