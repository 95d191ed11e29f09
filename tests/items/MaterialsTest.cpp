/*
 * Checks how five linked qualities of a material are counted and converted, and whether the
 * client's times and finish-at-once prices agree with the server's rules. The material tests write
 * amounts straight into ItemSystem, then ask it whether they are enough and what a plan would
 * spend. The price tests compare WorkingFormula on the client with PriceAtOnce for the player on
 * the server, so both must reckon from the same stock and bonuses.
 */
#include "base/model/PortClient.h"
#include "items/ItemSystem.h"
#include "items/MaterialCheck.h"
#include "items/WorkingFormula.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/ships/PartSettings.h"
#include "tools/standin/OwnClient.h"

namespace Standin {
namespace {

using TableManager::ManufactureSettings;

/// Four of one quality are worth one of the next.
class MaterialsTest : public PortClient {
protected:
    // The ids must stay consecutive: Common + i is the material of quality i, and i is also its
    // place in Counts.
    static constexpr int Common = 27911, Fine = 27912, Rare = 27913, Epic = 27914, Legendary = 27915;
    static constexpr int FirstPart = 300001;  // takes 10 Common and 1,000 metal
    using Counts = std::array<int, 5>;

    void SetUp() override { LogIn(); }
    static ItemSystem& Items() { return Get<ItemSystem>(); }
    static void Own(const Counts& counts) {
        for (int i = 0; i < 5; ++i) Items().GetItem(Common + i)->Amount = counts[i];
    }
    // The array starts uninitialised, so a plan has to carry one entry for each of the five
    // qualities, in ascending order.
    static Counts CountsOf(const ItemSystem::AffectedMaterial& plan) {
        Counts counts;
        std::ranges::transform(plan.spent, counts.begin(), &ItemSystem::AffectedMaterial::Spent::count);
        return counts;
    }
};

TEST_F(MaterialsTest, OtherQualitiesCountAsFarAsTheyMakeWholeOnes) {
    struct Case {
        const char* name;
        Counts owned;
        int itemId, composed, decomposed, both;
    };
    // For Fine, {4, 1, 1, 1, 1} gives 2 by composing (1 + 4 / 4), 85 by breaking down (1 + 4 + 16
    // + 64) and 86 by both. The Legendary case is worth 15 + 48 + 192 = 255 Common, one short of
    // the 256 that a Legendary takes.
    for (const Case& c : {Case{"leftovers add up", {9, 2, 1, 0, 0}, Rare, 2, 1, 2},
                          {"each step cuts", {15, 0, 3, 3, 0}, Legendary, 0, 0, 0},
                          {"both ways", {4, 1, 1, 1, 1}, Fine, 2, 85, 86},
                          {"no group", {9, 9, 9, 9, 9}, 20102, 10, 10, 10}}) {
        Own(c.owned);
        for (const auto& [isEnough, most] : {std::pair(&ItemSystem::AfterComposeCheckMaterialEnough, c.composed),
                                             {&ItemSystem::AfterDecomposeCheckMaterialEnough, c.decomposed},
                                             {&ItemSystem::CheckMaterialEnough, c.both}}) {
            // Passing at the limit and failing one above it pins the exact number without a method
            // that returns it.
            EXPECT_TRUE((Items().*isEnough)(c.itemId, most)) << c.name;
            EXPECT_FALSE((Items().*isEnough)(c.itemId, most + 1)) << c.name;
        }
    }
    // Broken down to Common this is 256 times INT32_MAX, so a sum kept in 32 bits would overflow
    // and might turn out negative.
    Own({0, 0, 0, 0, INT32_MAX});
    EXPECT_TRUE(Items().CheckMaterialEnough(Common, INT32_MAX));
    // Earlier complaints are taken away here, so that the one counted below comes from the check
    // of id 5.
    Complaints();
    EXPECT_FALSE(Items().CheckMaterialEnough(5, 0));
    EXPECT_THAT(Complaints(), testing::SizeIs(1));
}

TEST_F(MaterialsTest, ThePlanBreaksDownBeforeItComposesAndMixesLast) {
    struct Case {
        const char* name;
        Counts owned;
        int itemId, need, result;
        Counts spent;
    };
    // Breaking down takes the nearest higher quality first: for 20 Common, 2 Fine give 8 and one
    // Rare gives 16, hence 24. Composing fills the rest from below: the Legendary takes 3 Epic and
    // 2 Rare, and the 2 Rare still missing take 3 Fine and 20 Common. A plan that falls short
    // still reports what it reaches, as 1 of 3 Fine.
    for (const Case& c : {Case{"he has them", {9, 9, 0, 0, 0}, Fine, 5, 5, {}},
                          {"breaking down rounds up", {0, 2, 2, 1, 0}, Common, 20, 24, {0, 2, 1, 0, 0}},
                          {"the higher go first", {40, 1, 1, 0, 0}, Fine, 7, 7, {8, 0, 1, 0, 0}},
                          {"fine ones are never mixed", {7, 0, 0, 0, 0}, Fine, 3, 1, {4, 0, 0, 0, 0}},
                          {"rare from leftovers", {9, 2, 1, 0, 0}, Rare, 2, 2, {8, 2, 0, 0, 0}},
                          {"epic without common", {50, 9, 2, 0, 0}, Epic, 1, 1, {0, 8, 2, 0, 0}},
                          {"legendary from all", {20, 3, 2, 3, 0}, Legendary, 1, 1, {20, 3, 2, 3, 0}},
                          {"no group", {}, 20102, 11, 0, {}}}) {
        Own(c.owned);
        const auto plan = Items().GetAffectedMaterial(c.itemId, c.need);
        EXPECT_EQ(plan.resultAmount, c.result) << c.name;
        EXPECT_EQ(CountsOf(plan), c.spent) << c.name;
    }
    Own({0, 2, 2, 1, 0});
    const auto plan = Items().GetAffectedMaterial(Common, 20);
    EXPECT_EQ(plan.spent[2].itemId, Rare);
    // A quality that the plan leaves alone has no item id either, so its entry can be told from a
    // used one.
    EXPECT_EQ(plan.spent[3].itemId, 0);
}

TEST_F(MaterialsTest, WhatIsEnoughHasAPlanThatSpendsOnlyWhatIsThereAndLosesNothing) {
    Player& dice = OnServer();
    for (int round = 0; round < 5000; ++round) {
        const Counts owned{dice.Roll(90), dice.Roll(20), dice.Roll(8), dice.Roll(5), dice.Roll(2)};
        // The need is above the owned amount in each round, so an accepted plan has to convert
        // something; with enough in stock it would spend nothing.
        const int place = dice.Roll(5), need = owned[place] + 1 + dice.Roll(4);
        Own(owned);
        if (!Items().CheckMaterialEnough(Common + place, need)) continue;
        const auto plan = Items().GetAffectedMaterial(Common + place, need);
        int worth = 0;
        for (int i = 0; i < 5; ++i) {
            ASSERT_LE(plan.spent[i].count, owned[i]) << round;
            // Worth is counted in Common: the shift by 2 * i multiplies by 4 to the power of i, so
            // one Rare adds 16.
            worth += plan.spent[i].count << 2 * i;
        }
        ASSERT_GE(plan.resultAmount, need) << round;
        // What was spent must equal the worth of what was gained, the surplus from rounding up
        // included.
        ASSERT_EQ(worth, (plan.resultAmount - owned[place]) << 2 * place) << round;
    }
}

TEST_F(MaterialsTest, APartNeedsTheMaterialsOfItsNextQuality) {
    TableManager::PartBaseSetting part;
    part.PartID = 11;
    part.Requirement = FirstPart;
    // The recipe's 10 Common are just reached: 2 are there, and 2 Fine break down into 8.
    Own({2, 2, 0, 0, 0});
    EXPECT_TRUE(Items().CanCraftOrUpgrade(part, ItemQualityLevel::NoQuality));
    EXPECT_FALSE(Items().CanCraftOrUpgrade(part, ItemQualityLevel::Common));
    Own({0, 0, 0, 0, 900});
    EXPECT_TRUE(Items().CanCraftOrUpgrade(part, ItemQualityLevel::Common));
    // Nothing lies above Legendary, so even 900 of them allow no upgrade.
    EXPECT_FALSE(Items().CanCraftOrUpgrade(part, ItemQualityLevel::Legendary));
    part.Requirement = 0;
    EXPECT_FALSE(Items().CanCraftOrUpgrade(part, ItemQualityLevel::NoQuality));
    part.Requirement = 7;  // no such recipe
    EXPECT_TRUE(Items().CanCraftOrUpgrade(part, ItemQualityLevel::NoQuality));
}

TEST_F(MaterialsTest, TheFirstMaterialThatLacksIsNamed) {
    const auto firstLacking = [] {
        // Starting from eMax shows whether the check writes its result: on success it has to set
        // eUNKNOWN itself.
        EItemType type = EItemType::eMax;
        const bool isAllThere =
            MaterialCheck::CheckMaterials(ManufactureSettings::Get(FirstPart)->GetMeterialList(), type);
        EXPECT_EQ(isAllThere, type == EItemType::eUNKNOWN);
        return type;
    };
    // Metal must be below 1,000 from the start. The first call then lacks both and has to name the
    // material, which comes before metal.
    Command("pm addattr metal -19500");
    Own({9, 9, 0, 0, 0});
    EXPECT_EQ(firstLacking(), EItemType::ePART_MATERIAL);
    Own({10, 0, 0, 0, 0});
    EXPECT_EQ(firstLacking(), EItemType::eMETAL);
    // Grants just the difference, so that exactly 1,000 metal must count as enough.
    Grant({{int(EItemType::eMETAL), 1000 - StockOf(OnServer(), int(EItemType::eMETAL))}});
    EXPECT_EQ(firstLacking(), EItemType::eUNKNOWN);
}

TEST_F(MaterialsTest, WorkAtOnceCostsWhatTheServerTakes) {
    constexpr int Bonus = AttributeType::WorkBonusBuilding;
    Command("pm addattr metal -19700");
    Command("pm additem 27911 -36");
    int recipes = 0;
    for (const auto& recipe : ManufactureSettings::GetAll()) {
        const Goods materials = MaterialsOf(recipe.ManufactureID);
        // Recipes that take gold themselves are passed over, since the price looked up below is an
        // amount of gold as well.
        if (materials.contains(GoldItem)) continue;
        ++recipes;
        const auto seconds = WorkingFormula::RemainingWorkTime(Bonus, recipe.RequirementTime);
        EXPECT_EQ(WorkingFormula::FinishAtOnceGold(Bonus, recipe),
                  PriceAtOnce(OnServer(), materials, seconds)[GoldItem])
            << recipe.ManufactureID;
    }
    // Guards against a loop that skipped nearly everything and so compared nothing.
    EXPECT_GT(recipes, 100);
    EXPECT_EQ(WorkingFormula::FinishAtOnceGold(0, 0, 0, 0, 0), 0);

    constexpr int Drawing = 31401;  // not for sale
    EXPECT_EQ(Pay(OnServer(), PriceAtOnce(OnServer(), {{Drawing, 1}}, 0)), EErrorCode::eEC_Item_Not_Enough);
}

TEST_F(MaterialsTest, BonusesDivideTheTimeAndRepairsTakeAShareOfIt) {
    using namespace AttributeType;
    // Adding the difference brings the bonus to exactly 0.5, whatever the player had at login.
    Me().AddAttribute(WorkBonusShipProducing, 0.5f - Me().GetAttributeValue(WorkBonusShipProducing));
    Me().AddAttribute(WorkBonusShipFixing, 0.25f - Me().GetAttributeValue(WorkBonusShipFixing));
    // 1000 / 1.5 is 666.67 and the fraction is cut. A repair of 1001 seconds is divided by 1.25 to
    // 800.8, of which about three tenths, 240, remain.
    EXPECT_EQ(WorkingFormula::RemainingWorkTime(WorkBonusShipProducing, 1000), 666);
    EXPECT_EQ(WorkingFormula::RemainingWorkTime(WorkBonusShipFixing, 1001), 240);
    EXPECT_EQ(WorkingFormula::RemainingWorkTime(7, 1000), 1000);
}

TEST_F(MaterialsTest, AnotherClientsWorkIsReckonedForHisPlayer) {
    constexpr int Bonus = AttributeType::WorkBonusBuilding, Requirement = 1000105, SteelGirder = 28001;
    constexpr std::uint64_t Robot = 200;
    OwnClient robot(MakeSubsystems());
    robot.Login(LoginOf(Robot));
    // The second client moves only when it is updated, so the waiting loop has to drive it until
    // its systems are ready.
    ASSERT_TRUE(world.PumpUntil([&] {
        robot.Update();
        return robot.IsAllSystemReady();
    }));
    Grant({{SteelGirder, 10}});
    // This player gets girders and a large bonus that the robot lacks. With a bonus of 1 the time
    // would be halved, so a result above nine tenths shows that the robot's own attributes were
    // used.
    Me().AddAttribute(Bonus, 1);
    const auto& requirement = *ManufactureSettings::Get(Requirement);
    const auto seconds = WorkingFormula::RemainingWorkTime(Bonus, requirement.RequirementTime, &robot);
    EXPECT_GT(seconds, requirement.RequirementTime * 9 / 10);
    EXPECT_EQ(WorkingFormula::FinishAtOnceGold(Bonus, requirement, &robot),
              PriceAtOnce(server.PlayerOf(Robot), MaterialsOf(Requirement), seconds)[GoldItem]);
}

}  // namespace
}  // namespace Standin
