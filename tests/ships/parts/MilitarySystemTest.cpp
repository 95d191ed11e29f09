/*
 * Follows ship parts from crafting or granting through improvement, reading and fitting to their
 * deletion, and the exchange of alloys between grades. Requests go through Military(), Settle()
 * lets their answers arrive, and ItemSystem, PlayerSystem and ShipEquipment are then read to see
 * that stock, total power and slots have followed. Tests that count materials start with
 * LogInBare(), which clears the starting stock before the login, so their sums begin at zero.
 */
#include "ships/parts/MilitarySystem.h"

#include "battle/units/records/PartModule.h"
#include "events/catalogue/ItemEvents.h"
#include "events/catalogue/PartEvents.h"
#include "items/ItemSystem.h"
#include "items/UpgradePartNotify.h"
#include "protocol/messages/Battles.h"
#include "ships/ShipSystem.h"
#include "tables/base/BuildingSpaceSettings.h"
#include "tables/items/AbilitySettings.h"
#include "tools/standin/HomeClient.h"
#include "tools/standin/rules/base/City.h"

namespace Standin {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

class MilitarySystemTest : public HomeClient {
protected:
    static constexpr int Torpedo = 11, Hull = 12, Gun = 21;  // two for submarines, one for destroyers
    static constexpr int Alloy = 27911, FineAlloy = 27912, RareAlloy = 27913, TuningKit = 27801;

    /// With a factory, and without the materials of a new account.
    void LogInBare() {
        constexpr int Factory = 10009;
        const int space = TableManager::AvailableBuildingSettings::GetAvailableSpaceIdList(Factory).at(0);
        BuildingOn(OnServer(), space)->id = Factory;
        BuildingOn(OnServer(), space)->level = 1;
        // Pays away what the server holds of items 27801 to 27999, before the login, so that the
        // client starts without them. A failed ASSERT leaves just this helper: the login is
        // skipped, but the test body goes on.
        for (int item = TuningKit; item < 28000; ++item)
            ASSERT_EQ(Pay(OnServer(), {{item, StockOf(OnServer(), item)}}), EErrorCode::eEC_Success);
        LogIn();
    }
    static MilitarySystem& Military() { return Get<MilitarySystem>(); }
    static std::vector<int> Alloys() {
        const ItemSystem& items = Get<ItemSystem>();
        return {items.GetItemAmount(Alloy), items.GetItemAmount(FineAlloy), items.GetItemAmount(RareAlloy)};
    }
};

TEST_F(MilitarySystemTest, PowerCountsLevelsFromOneAndRoundsUpToTens) {
    // (50 × (level + 1)) ^ 1.2 × (100 × quality) ^ 1.3
    EXPECT_EQ(PartInfoBind::GetPower(0, 1), 140);
    // Level plus one and quality both double against the line above, so the power before rounding
    // grows by 2^2.5, about 5.66.
    EXPECT_EQ(PartInfoBind::GetPower(1, 2), 780);
    EXPECT_EQ(PartInfoBind::GetPower(3, 0), 0);

    Wire::PartInfo unknown;
    unknown.id = 999;
    unknown.quality = 1;
    // An id without a settings row costs one complaint and gives the unknown type. The power is
    // still that of level 0 and quality 1.
    const PartInfoBind part(unknown);
    EXPECT_EQ(part.Power(), 140);
    EXPECT_EQ(part.Type, EPartType::eUnknown);
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("No PartBaseSetting id : 999")));
}

TEST_F(MilitarySystemTest, APartIsCraftedUpgradedAndEnhanced) {
    LogInBare();
    const auto& crafted = Record<NotifyCraftPartDone>([](auto& event) { return event.newParts.at(0)->Id; });
    const auto& results = Record<UpgradePartNotify>([](auto& event) { return int(event.refreshType); });
    const std::int64_t power = Get<PlayerSystem>().TotalPower().Value();
    EXPECT_FALSE(Military().CanCraftOrUpgrade());
    Military().CraftPart(Torpedo);
    Settle();
    EXPECT_THAT(world.complaints, Contains(HasSubstr("MSG_GS2CL_PART_CRAFT_PART_RESPONSE nResult : 3530")));

    Grant({{RareAlloy, 1}});
    EXPECT_TRUE(Military().CanCraftOrUpgrade());
    Grant({{Alloy, 10}, {FineAlloy, 10}, {TuningKit, 1}});
    Military().CraftPart(Torpedo);
    Settle();
    const auto part = Military().GetPart(Torpedo);
    ASSERT_NE(part, nullptr);
    EXPECT_EQ(part->Power(), 140);

    Military().UpgradePart(Torpedo);
    Military().EnhancePart(Torpedo);
    Settle();
    // The part fetched before the two requests shows the new power, so the object is changed in
    // place and pointers to it stay current. The total grows by the same 780: 140 from crafting
    // and 640 from the improvements.
    EXPECT_EQ(part->Power(), 780);
    EXPECT_EQ(Get<PlayerSystem>().TotalPower().Value(), power + 780);
    // The 7 put in beforehand stays in front, because abilities are appended. A caller that reuses
    // a list has to clear it first.
    std::vector<int> ids{7};
    part->GetAbilityList(ids);
    EXPECT_THAT(ids, ElementsAre(7, 301011, 301012, 310012));
    part->SetQuality(3);
    ids.clear();
    part->GetSkillList(ids);
    EXPECT_THAT(ids, ElementsAre(302));
    EXPECT_THAT(crafted, ElementsAre(Torpedo));
    EXPECT_THAT(results, ElementsAre(1, 1));
}

TEST_F(MilitarySystemTest, MaterialsAreComposedAndBrokenUp) {
    LogInBare();
    Grant({{Alloy, 25}});
    Military().ComposeMaterial(Alloy, 2);
    Military().DecomposeMaterial(FineAlloy, 1);
    Military().ComposeMaterial(Alloy, -1);
    Military().DecomposeMaterial(Alloy, 1);
    Settle();
    // Four of one grade make one of the next. 25 - 2 × 4 leaves 17, and one fine alloy broken up
    // gives 4 back, hence 21 and 1. The negative amount and the breaking up of the lowest grade
    // change nothing.
    EXPECT_THAT(Alloys(), ElementsAre(21, 1, 0));

    const auto compose = [&](int alloys) {
        const auto request = std::make_shared<Wire::MSG_CL2GS_PART_COMPOSE_MATERIAL_PACK_REQUEST>();
        auto& pack = *request->pack.emplace_back(std::make_shared<Wire::PartComposeMaterialPack>());
        pack.materialId = RareAlloy;
        pack.amount = 1;
        for (const auto& [item, amount] : {std::pair(Alloy, alloys), {FineAlloy, 1}}) {
            auto& spend = *pack.spendPack.emplace_back(std::make_shared<Wire::SpendMaterialPack>());
            spend.itemId = item;
            spend.amount = amount;
        }
        Military().AutoComposeMaterial(request);
        Settle();
    };
    const auto& refreshes = Record<NotifyItemRefresh>();
    // One rare alloy is worth 4 fine or 16 plain ones. With 1 fine alloy put in, 12 plain ones are
    // due, so 11 are refused, while 12 leave 21 - 12 = 9.
    compose(11);
    EXPECT_THAT(refreshes, SizeIs(1)) << "a refusal releases the craft view";
    compose(12);
    EXPECT_THAT(Alloys(), ElementsAre(9, 0, 1));
}

TEST_F(MilitarySystemTest, PartsAreCountedAndMarkedAsReadAndOutliveAConnection) {
    LogIn();
    const auto& crafted = Record<NotifyCraftPartDone>();
    for (const char* const command : {"pm addpart 11", "pm addpart 12", "pm addpart 21"}) Command(command);
    EXPECT_THAT(crafted, IsEmpty());
    const auto& answers = Record<OnPartReadResponse>();
    Military().SetPartsRead(EShipType::ESubmarine, EPartType::eWeapon);
    // No Settle() has run yet, so the mark is set at once and does not wait for the answer. The
    // second call finds nothing left to mark and is answered all the same.
    EXPECT_TRUE(Military().GetPart(Torpedo)->Read);
    Military().SetPartsRead(EShipType::ESubmarine, EPartType::eWeapon);
    Settle();
    EXPECT_THAT(answers, SizeIs(2));

    server.Spoil(Wire::MSG_CL2GS_PART_LOAD_PARTS_REQUEST::Schema.messageId, Fault::Twice);
    Reconnect();
    std::vector<bool> marks;
    for (const auto& part : Military().Parts()) marks.push_back(part->Read);
    // The list came twice, but three marks and not six show that the parts were not doubled. The
    // torpedo's mark outlived the connection.
    EXPECT_THAT(marks, ElementsAre(true, false, false));
    EXPECT_EQ(Military().PartTypeCount(EPartType::eWeapon), 2);
    // As a filter, eUnknown lets every type through: two weapons and the hull.
    EXPECT_EQ(Military().PartTypeCount(EPartType::eUnknown), 3);
    EXPECT_EQ(Military().PartIdCount(Gun, 0), 1);
    EXPECT_EQ(Military().PartIdCount(Gun, 2), 0);

    Military().GetPart(Torpedo)->SetLevel(2);
    Military().GetPart(Gun)->SetLevel(3);
    int progress = 0;
    EXPECT_TRUE(Military().CheckPartEnhanceCount(4, progress));
    EXPECT_EQ(progress, 4);
    // progress is filled even when the goal is missed: three parts qualify and four are wanted.
    EXPECT_FALSE(Military().CheckPartQuality(1, 4, progress));
    EXPECT_EQ(progress, 3);

    server.Spoil(Wire::MSG_CL2GS_PART_LOAD_PARTS_REQUEST::Schema.messageId, Fault::Refuse);
    Reconnect();
    StayAWhile();
    EXPECT_EQ(Military().Count(), 3) << "they were asked for again";
}

TEST_F(MilitarySystemTest, ADeletedPartLeavesOnlyItsOwnSlot) {
    LogIn();
    for (const char* const command : {"pm addpart 11", "pm addpart 12", "pm addpart 21"}) Command(command);
    ShipEquipment& equipment = Get<ShipSystem>().ShipEquipment();
    // The slots are filled on the client without a request, so it is the client that has to empty
    // them when a part goes.
    equipment.AddPart(EShipType::ESubmarine, 0, Torpedo);
    equipment.AddPart(EShipType::ESubmarine, 1, Hull);
    equipment.AddPart(EShipType::EDestroyer, 0, Gun);

    Command("pm delpart 12");
    EXPECT_EQ(Military().GetPart(Hull), nullptr);
    EXPECT_FALSE(equipment.IsPartInUse(Hull));
    EXPECT_TRUE(equipment.IsPartInUse(Torpedo) && equipment.IsPartInUse(Gun));

    Wire::MSG_GS2CL_PART_REMOVE_PART_NOTIFY notice;
    notice.partIds = {Torpedo};
    Hear(notice);
    EXPECT_EQ(Military().GetPart(Torpedo), nullptr);
    EXPECT_FALSE(equipment.IsPartInUse(Torpedo)) << "another device's command is told by a notice";
    EXPECT_TRUE(equipment.IsPartInUse(Gun));

    Command("pm delallpart");
    EXPECT_EQ(Military().Count(), 0);
    EXPECT_FALSE(equipment.IsPartInUse(Gun));
}

TEST_F(MilitarySystemTest, PartModulesFindThePartsWhileItIsReady) {
    LogIn();
    Command("pm addpart 12");
    GameLogic::PartModule module;
    module.AddPart(1, Hull);
    std::vector<int> abilities;
    Military().GetPart(Hull)->GetAbilityList(abilities);
    const auto& main = *TableManager::AbilitySettings::Get(abilities.at(0));
    EXPECT_THAT(module.GetAttribute(), ElementsAre(testing::Pair(main.Type, main.ValueQuality1)));
    EXPECT_EQ(module.GetPartAmount(GameLogic::PartType::Armor), 1);

    server.Cut(OnServer());
    ASSERT_TRUE(world.PumpUntil([] { return !Military().IsReady(); }));
    // The module was given the part's id and looks the part up when asked. The same module that
    // had an attribute above therefore has none while the system is not ready.
    EXPECT_THAT(module.GetAttribute(), IsEmpty());
    EXPECT_THAT(world.complaints, Contains(HasSubstr("MilitarySystem is null!")));
}

}  // namespace
}  // namespace Standin
