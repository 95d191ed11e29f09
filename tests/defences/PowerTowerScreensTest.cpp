// The windows of the power towers, their effect in the port and their places on the world map.

#include "base/screens/buildings/ScreenClient.h"
#include "base/screens/hud/MineIconWithAmountText.h"
#include "core/config/ConstantDefine.h"
#include "defences/screens/towers/PowerTowerAreaButton.h"
#include "defences/screens/towers/PowerTowerEquipUI.h"
#include "defences/screens/towers/PowerTowerInfoItem.h"
#include "defences/screens/towers/PowerTowerMainUI.h"
#include "defences/screens/towers/PowerTowerPositionOnTemplate.h"
#include "defences/screens/towers/PowerTowerSettingItem.h"
#include "defences/towers/PowerTowerSystem.h"
#include "engine/assets/Assets.h"
#include "engine/ui/Toggle.h"
#include "items/ItemSystem.h"
#include "protocol/messages/WorldMap.h"
#include "render/effects/EffectRoot.h"
#include "tables/ContentTables.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/base/PowerTowerSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/ItemSettings.h"
#include "ui/images/IconIdToSpriteCollection.h"

namespace {

using testing::ElementsAre;

// Opens the tower windows in a client and acts on them as a player would, through buttons and
// taps, or calls the handlers behind the buttons. Its helpers let a moment pass after acting,
// since answers and windows arrive later and a test that reads at once would see the old state.
class PowerTowerScreensTest : public ScreenClient {
protected:
    static constexpr int TowerSpace = ConstantDefine::MainPowerTowerSpaceId, Essence = ConstantDefine::PowerEssenceId;
    static constexpr int WarTower = 101, GreatWarTower = 102, CalmTower = 201;
    static constexpr int Stone = 28101, BetterStone = 28102, BestStone = 28104;

    static PowerTowerSystem& Towers() { return Get<PowerTowerSystem>(); }
    // Buys for gold without the wait of production. It returns the last entry of the list, so the
    // purchase must have succeeded and new towers must be appended. The tower stays the system's
    // own object and follows later changes.
    PowerTowerSystem::Tower Buy(int tableId) {
        SetStock({{Gold, 100'000}});
        Towers().RequestProduceTowerInstant(tableId);
        PlayFor(0.3);
        return Towers().GetAllPowerTower().back();
    }
    Engine::SceneObject& Open(UIName name) {
        Windows().Show(name);
        return Await(name);
    }
    // Finds the first row of the given type whose name text equals the title. It throws when there
    // is none, so that a test stops with the missing title instead of going on with a wrong
    // object.
    template <class Row>
    static Engine::SceneObject& Card(const Engine::SceneObject& root, std::string_view title) {
        for (Row* const row : root.GetAllInChildren<Row>())
            if (TextOf(row->GetObject(), "towerNameText") == title) return row->GetObject();
        throw std::out_of_range("there is no " + std::string(title));
    }
    static Engine::SceneObject& AreaOf(const Engine::SceneObject& window, int spaceId) {
        for (PowerTowerAreaButton* const button : window.GetAllInChildren<PowerTowerAreaButton>())
            if (button->spaceId == spaceId) return button->GetObject();
        throw std::out_of_range("there is no such space");
    }
    // Presses the button on the object itself, where Press takes the name of a child.
    void PressSelf(Engine::SceneObject& object) {
        object.Get<Engine::Button>()->Press();
        PlayFor(0.3);
    }
};

TEST_F(PowerTowerScreensTest, ATowerIsOrderedCancelledAndFinished) {
    SetStock({{Stone, 4}});
    Engine::SceneObject& window = Open(UIName::PowerTowerProduceUI);
    EXPECT_FALSE(IsUsable(Card<PowerTowerSettingItem>(window, "Tower of war"), "produceBtn"));
    // The window stays open while the stock changes, so its button has to follow: 4 stones are too
    // few, and 5 are enough for the order further down.
    SetStock({{Stone, 10}});
    Press(Card<PowerTowerSettingItem>(window, "Tower of war"), "produceBtn");
    ASSERT_NE(Towers().ProducingPowerTower(), nullptr);
    EXPECT_FALSE(Windows().IsShow(UIName::PowerTowerProduceUI));

    Engine::SceneObject& port = Open(UIName::PowerTowerMainUI);
    EXPECT_TRUE(IsSeen(port, "progressRoot"));
    // Cancelling waits for a confirmation; Agree gives it here, while the second attempt leaves
    // the question open.
    port.Get<PowerTowerMainUI>()->OnCancelClick();
    Agree();
    EXPECT_EQ(Towers().TotalTowerCount(), 0);
    EXPECT_FALSE(IsSeen(port, "progressRoot"));

    SetStock({{Stone, 5}});
    Towers().RequestProduceTower(WarTower);
    PlayFor(0.3);
    port.Get<PowerTowerMainUI>()->OnCancelClick();
    PlayFor(0.6);
    EXPECT_TRUE(IsAsked());
    // The job ends while the question is still open, and the question has to vanish by itself, as
    // there is nothing left to cancel.
    WaitOut(*Get<ScheduleSystem>().TryGetScheduleByUId(Towers().ProducingScheduleId()));
    PlayFor(0.6);
    EXPECT_FALSE(IsAsked()) << "about a tower that is finished";
    EXPECT_EQ(Towers().GetAllPowerTower().at(0)->Status(), EPowerTowerStatus::eNONE);
}

TEST_F(PowerTowerScreensTest, ATowerIsPlacedChargedAndTakenOffByTaps) {
    const auto tower = Buy(WarTower);
    SetStock({{Essence, 6}});
    TapSpace(TowerSpace);
    Engine::SceneObject& port = Await(UIName::PowerTowerMainUI);
    EXPECT_TRUE(IsSeen(AreaOf(port, TowerSpace), "addObj"));
    EXPECT_TRUE(IsSeen(AreaOf(port, 12), "lockObj")) << "its area is wild";
    PressSelf(AreaOf(port, TowerSpace));
    Engine::SceneObject& window = Await(UIName::PowerTowerEquipUI);
    PressSelf(Card<PowerTowerInfoItem>(window, "Tower of war"));
    // Tapping the card places the tower without a further question, in the space whose area was
    // pressed before.
    ASSERT_EQ(Towers().GetPlacedPowerTower(TowerSpace), tower);
    EXPECT_TRUE(IsSeen(window, "hasTowerRoot") && IsSeen(window, "buffUpEffectRoot"));
    EXPECT_FALSE(IsUsable(Card<PowerTowerInfoItem>(window, "Tower of war"), "demolishBtn"));

    // The charge costs one essence, from 6 to 5, once it is agreed to, and the window then swaps
    // buffUpEffectRoot for buffUpRoot.
    window.Get<PowerTowerEquipUI>()->OnChargeClick();
    Agree();
    EXPECT_TRUE(tower->IsBuffUp());
    EXPECT_TRUE(IsSeen(window, "buffUpRoot") && !IsSeen(window, "buffUpEffectRoot"));
    EXPECT_EQ(TextOf(window, "powerEssenceAmount"), "5");

    window.Get<PowerTowerEquipUI>()->OnRemoveClick();
    PlayFor(0.3);
    EXPECT_EQ(Towers().GetPlacedPowerTower(TowerSpace), nullptr);
    EXPECT_TRUE(IsSeen(window, "noTowerRoot"));
    // Placing, charging and removing leave the mark of a new tower alone; going back from the
    // window clears it.
    EXPECT_TRUE(tower->IsNew());
    window.Get<PowerTowerEquipUI>()->OnBackClick();
    PlayFor(0.3);
    EXPECT_FALSE(tower->IsNew()) << "he has seen it in the list";
}

TEST_F(PowerTowerScreensTest, NewTowersComeFirstAndThenHighLevels) {
    for (const int kind : {GreatWarTower, CalmTower, WarTower, GreatWarTower}) Buy(kind);
    const auto& towers = Towers().GetAllPowerTower();
    Towers().RequestModifyNewFlag(*towers.at(0));
    PlayFor(0.3);
    Engine::SceneObject& window = Open(UIName::PowerTowerStorageUI);
    std::vector<std::string> shown;
    for (auto* const card : window.GetAllInChildren<PowerTowerInfoItem>())
        shown.push_back(TextOf(card->GetObject(), "towerNameText") + (IsSeen(card->GetObject(), "newText") ? "!" : ""));
    // New towers precede the old one although its level is higher than that of the second; among
    // the new ones the higher level leads. Tower 201 is not listed here but counts in the total of
    // 4.
    EXPECT_THAT(shown, ElementsAre("Great tower of war!", "Tower of war!", "Great tower of war"));
    EXPECT_EQ(TextOf(window, "totalTowerText"), "4/50");
}

TEST_F(PowerTowerScreensTest, StonesAreChangedAsManyAsFit) {
    const int atOnce = TableManager::ParameterSettings::SingleSetting().PowerMineUpgrade;
    const auto owned = [](int stone) { return Get<ItemSystem>().GetItemAmount(stone); };
    // Two full exchanges and one stone over: combining takes both at once and leaves 1, too few
    // for another.
    SetStock({{Stone, 2 * atOnce + 1}, {BetterStone, 0}, {BestStone, 1}});
    Engine::SceneObject& window = Open(UIName::PowerTowerStorageUI);
    const auto open = [&](const char* stone) {
        Find<MineIconWithAmountText>(window, stone).OnClick();
        PlayFor(0.1);
    };
    open("chippedMine");
    EXPECT_FALSE(IsSeen(window, "toggleRoot")) << "there is no stone below";
    Press(window, "leftBtn");
    EXPECT_EQ(owned(Stone), 1);
    EXPECT_EQ(owned(BetterStone), 2);
    EXPECT_FALSE(IsUsable(window, "leftBtn") || IsUsable(window, "rightBtn"));
    EXPECT_TRUE(IsSeen(window, "leftHint"));

    open("commonMine");
    EXPECT_TRUE(IsSeen(window, "toggleRoot"));
    Find<Engine::Toggle>(window, "decomposeToggle").Press();
    Press(window, "rightBtn");
    // Two better stones were there, and one press splits one of them; splitting both would give 1
    // + 2 * atOnce.
    EXPECT_EQ(owned(Stone), 1 + atOnce);

    open("perfectMine");
    EXPECT_FALSE(IsSeen(window, "toggleRoot")) << "there is no stone above";
    EXPECT_FALSE(IsUsable(window, "leftBtn"));
    Press(window, "rightBtn");
    EXPECT_EQ(owned(BestStone), 0);
}

TEST_F(PowerTowerScreensTest, AChargedTowerGlowsInThePort) {
    const auto tower = Buy(WarTower);
    Towers().RequestPlaceTower(*tower, TowerSpace);
    PlayFor(2);
    // Searches the space anew on each call, as effects come and go with the tower's state.
    const auto isGlowing = [this] {
        return std::ranges::any_of(
            Space(TowerSpace).GetObject().GetAllInChildren<EffectRoot>(),
            [](const auto* effect) { return effect->GetObject().Name().starts_with("TowerCharge"); });
    };
    EXPECT_FALSE(isGlowing());
    SetStock({{Essence, 100}});
    Towers().RequestChargeTower(*tower);
    PlayFor(2);
    EXPECT_TRUE(isGlowing());
    // The glow must go when the tower is taken off, without waiting for the charge to run out.
    Towers().RequestRemoveFromArea(*tower);
    PlayFor(2);
    EXPECT_FALSE(isGlowing());
}

TEST(PowerTowerPositionOnTemplateTest, FindsTheAnchorsThatTheModelDoesNotSet) {
    Engine::TestWorld world;
    Engine::SceneObject& city = Engine::SceneObject::Create("City");
    // The return type is spelled out because the lambda would otherwise deduce a value and not a
    // reference.
    const auto add = [](Engine::SceneObject& parent, const char* name) -> Engine::SceneObject& {
        return Engine::SceneObject::Create(name, &parent);
    };
    const Engine::SceneObject& north = add(city, "N");
    Engine::SceneObject& detailed = add(city, "LODModel");
    const Engine::SceneObject& west = add(detailed, "W");
    const Engine::SceneObject& east = add(detailed, "E");
    // The result has a fixed order, here N, W and E, and a last entry that is null because no
    // object was made for it. Anchors are found both directly under the city and below LODModel.
    EXPECT_THAT(city.Add<PowerTowerPositionOnTemplate>().Positions(), ElementsAre(&north, &west, &east, nullptr));
}

TEST(PowerTowerContentTest, EveryTowerCanBeMadeAndSeen) {
    const TableManager::ContentTables tables;
    Engine::TestWorld world;
    const auto icons = world.Service<Engine::Assets>().LoadNow<IconIdToSpriteCollection>(
        "Assets/PublicAssets/Icons/PowerTowers.asset");
    ASSERT_NE(icons, nullptr);
    for (const auto& row : TableManager::PowerTowerSettings::GetAll()) {
        SCOPED_TRACE(row.PowerTowerID);
        // The materials are read through the requirement, hence the assertion before it is used;
        // they have to be exactly one entry with an existing item.
        ASSERT_NE(row.RequirementSetting(), nullptr);
        const auto* const materials = row.RequirementSetting()->GetMeterialList();
        EXPECT_TRUE(materials && materials->size() == 1 && materials->front()->ItemSetting());
        EXPECT_NE(row.ExtractItemSetting(), nullptr);
        EXPECT_NE(icons->GetSprite(row.IconResources), nullptr);
        EXPECT_FALSE(row.RandomEffectList().empty());
        EXPECT_TRUE(row.BuildingResourceSetting() && row.ChargeEffectSetting());
    }
}

}  // namespace
