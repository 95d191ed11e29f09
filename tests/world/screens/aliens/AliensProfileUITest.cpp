/*
 * Puts aliens on the map, taps them and checks the window that opens: its texts, the cost of one
 * or several attacks, and the way to the research an alien needs. The same window serves each tap,
 * so references to it stay in use after another alien is tapped. Windows it would lead to are
 * replaced by ones whose visibility and init data can be read. Player attributes and energy are
 * changed through the server's commands or directly, and open windows have to follow.
 */
#include "world/screens/aliens/AliensProfileUI.h"

#include "events/catalogue/TechEvents.h"
#include "items/ReousrceUseUiData.h"
#include "protocol/messages/HomeBase.h"
#include "research/tech/TechInitData.h"
#include "tables/growth/TechSettings.h"
#include "tables/items/ItemTypes.h"
#include "tables/items/RewardSettings.h"
#include "tables/world/AliensSettings.h"
#include "tools/standin/rules/player/Profile.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "views/items/ItemInfoBindView.h"
#include "world/fleets/FleetBattleInitData.h"
#include "world/screens/TileClient.h"

namespace Standin {
namespace {

using testing::HasSubstr;

class AliensProfileUITest : public TileClient {
protected:
    static constexpr int Snapper = 101, StrongSnapper = 105, HullCrab = 302;

    /// He has researched all about aliens.
    void SetUp() override {
        // Put into the server's kept answer before the base class sets up the client, so that the
        // client starts with it.
        OnServer().Kept<Wire::MSG_GS2CL_TECH_LOAD_RESPONSE>().techLevelId = {10030304};
        TileClient::SetUp();
    }
    // The place follows from the last digit of the id: 901 stands 3 tiles east of home, 902 stands
    // 6. Placing an id again therefore updates the alien where it is, while two ids with the same
    // last digit would share a tile.
    TileInfo& PlaceAlien(std::uint64_t id, int alienId, int restHp) {
        auto alien = MapNotices::Alien(id, Home().x + int(id % 10) * 3, Home().y);
        alien.alienId = alienId;
        alien.restHp = restHp;
        return Place(alien);
    }
    // The default is the full health of Snapper; other aliens need their own value if it matters.
    AliensProfileUI& TapAlien(std::uint64_t id, int alienId, int restHp = 20000) {
        return *Tap(UIName::AliensProfileUI, PlaceAlien(id, alienId, restHp)).Get<AliensProfileUI>();
    }
    // The command adds to the attribute, so it gets the difference to the wanted amount, which may
    // be negative. A failed assertion here leaves only this helper, not the test.
    void SetEnergy(int amount) {
        Command("pm addattr energy " + std::to_string(amount - Me().Energy().Value()));
        ASSERT_EQ(Me().Energy().Value(), amount);
    }
    static int StateOf(const AliensProfileUI& window, std::string_view name) {
        return Find<SceneObjectSwitch>(window, name).State;
    }
};

TEST_F(AliensProfileUITest, FollowsItsAlienUntilItIsGone) {
    auto& window = TapAlien(901, Snapper, 5000);
    EXPECT_EQ(Text(window.GetObject(), "titleText"), "Snapper");
    EXPECT_EQ(Text(window.GetObject(), "realHpText"), " 5,000/20,000");
    const auto& reward = *TableManager::RewardSettings::Get(TableManager::AliensSettings::Get(Snapper)->Reward);
    const auto rewards = window.GetObject().GetAllInChildren<ItemInfoBindView>();
    ASSERT_FALSE(rewards.empty());
    for (std::size_t i = 0; i < rewards.size(); ++i) EXPECT_EQ(rewards[i]->id, reward.ItemId(int(i)));
    // The open window changes over to the second alien; from here on 901 is no longer its concern.
    TapAlien(902, HullCrab, 80000);
    EXPECT_EQ(Text(window.GetObject(), "titleText"), "Hull crab");
    // An update of the alien shown before must not reach the window, which keeps the numbers of
    // 902. Removing 902 is what closes it.
    PlaceAlien(901, Snapper, 1);
    EXPECT_EQ(Text(window.GetObject(), "realHpText"), " 80,000/80,000");
    Map().ClearAreaObjId(902, true, MapInfo::ClearType::Normal);
    EXPECT_FALSE(IsShown(UIName::AliensProfileUI));
}

TEST_F(AliensProfileUITest, AttacksAsOftenAsEnergyAndVipLevelAllow) {
    auto& fleet = StandIn(UIName::FleetUI);
    auto& cards = StandIn(UIName::ResourceUseUI);
    struct Case {
        int vipExp, energy, once, often;  ///< what the two attacks cost; 0 for none
    };
    // One attack costs 6. Energy 17 pays for two, so 12; 700 would pay for many more, but five is
    // the limit, so 30. With 6 there is nothing to repeat. The VIP experience adds up from case to
    // case, so the order matters: the first case has none and may not repeat, the second has 500
    // and stops at two although 94 would pay for more, and the last three keep the 100,500 reached
    // before them.
    for (const auto& [vipExp, energy, once, often] :
         {Case{0, 94, 6, 0}, {500, 94, 6, 12}, {100000, 5, 0, 0}, {0, 6, 6, 0}, {0, 17, 6, 12}, {0, 700, 6, 30}}) {
        Command("pm addattr vipexp " + std::to_string(vipExp));
        SetEnergy(energy);
        for (const auto& [attack, cost] :
             {std::pair(&AliensProfileUI::OnHitClick, once), {&AliensProfileUI::OnContinueHitClick, often}}) {
            auto& window = TapAlien(901, Snapper);
            EXPECT_EQ(StateOf(window, "again"), often == 0 ? 0 : 1) << energy;
            (window.*attack)();
            Settle();
            ASSERT_EQ(fleet.IsVisible(), cost != 0) << energy;
            // Three outcomes: an affordable attack opens the fleet window with its cost, a single
            // one without energy gives a hint, and a repeated one that isn't possible offers
            // energy cards.
            if (cost != 0)
                EXPECT_EQ(Engine::TakeData<Utility::UI::FleetAlienInitData>(fleet.InitData()).Cost, cost);
            else if (once == 0 && attack == &AliensProfileUI::OnHitClick)
                EXPECT_THAT(LastHint(), HasSubstr("enough energy"));
            else
                EXPECT_EQ(Engine::TakeData<ReousrceUseUiData>(cards.InitData()).targetRecourceId,
                          int(EItemType::eENERGY_CARD));
            // Both are closed so that the next round sees only what its own click opened.
            fleet.DestroyUI();
            cards.DestroyUI();
        }
    }
    auto& window = TapAlien(901, Snapper);
    // No new tap here: the switch has to change with the energy alone, from one affordable attack
    // to two.
    for (const auto& [energy, again] : {std::pair(6, 0), {17, 1}}) {
        SetEnergy(energy);
        EXPECT_EQ(StateOf(window, "again"), again) << "the window is open meanwhile";
    }
    // Gives each travel queue a troop. Energy is still 17, so only the lack of a free fleet can
    // stop the attack.
    for (int id = 1; id <= Me().TravelQueueCount().Value(); ++id)
        Get<FleetSystem>().TroopGroupInst().UpdateTroop(id, Wire::TroopInfo());
    window.OnHitClick();
    Settle();
    EXPECT_FALSE(fleet.IsVisible()) << "all fleets are away";
}

TEST_F(AliensProfileUITest, RoundsTheCostWithItsBonusToTheEvenNeighbour) {
    constexpr int CostBonus = 140800;
    // A bonus of a quarter turns 10 into 12.5 and 6 into 7.5. Both lie halfway, and each goes to
    // the even number, once down and once up.
    Me().AddAttribute(CostBonus, 0.25f);
    EXPECT_EQ(Text(TapAlien(901, StrongSnapper).GetObject(), "energy"), "12");  // 12.5
    EXPECT_EQ(Text(TapAlien(901, Snapper).GetObject(), "energy"), "8");         // 7.5
    // Together with the 0.25 from before this makes -1, which would bring the cost to 0; it is
    // held at 1.
    Me().AddAttribute(CostBonus, -1.25f);
    EXPECT_EQ(Text(TapAlien(901, Snapper).GetObject(), "energy"), "1") << "the counts divide by it";
}

TEST_F(AliensProfileUITest, LeadsToTheResearchForItsLevel) {
    auto& research = StandIn(UIName::TechUpgradeUI);
    constexpr int HighestLevel = 40900;
    // One level less puts StrongSnapper out of reach, while Snapper can still be attacked.
    Me().AddAttribute(HighestLevel, -1);
    auto& window = TapAlien(901, StrongSnapper);
    EXPECT_EQ(StateOf(window, "actions"), int(AliensProfileUI::InfoState::NoTech));
    EXPECT_THAT(Text(window.GetObject(), "limit"), HasSubstr("Alien biology"));
    window.OnGoToClick();
    Settle();
    ASSERT_TRUE(research.IsVisible());
    EXPECT_EQ(Engine::TakeData<TechUpgradeInitData>(research.InitData()).Tech->TechID, 100303);
    EXPECT_EQ(StateOf(TapAlien(901, Snapper), "actions"), int(AliensProfileUI::InfoState::NormalInfo));

    const auto& waiting = TapAlien(901, StrongSnapper);
    // The attribute has to be raised before the event is sent, because the event is what makes the
    // waiting window look again.
    Me().AddAttribute(HighestLevel, 1);
    Bus().SendEvent(NotifyTechRefresh::Allocate(), true);
    EXPECT_EQ(StateOf(waiting, "actions"), int(AliensProfileUI::InfoState::NormalInfo));
}

}  // namespace
}  // namespace Standin
