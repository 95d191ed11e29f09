/*
 * Exercises the factory window, where parts are crafted, upgraded and enhanced, from the click in
 * the list to the record on the server. A test stocks materials or parts, opens the window in one
 * of its modes, picks a part through the list's callback and works the panel that this opens.
 * Results are read both from the texts shown and from the server's stock and part list, since a
 * panel can lag behind the server while an effect plays. Time has to be advanced by hand for
 * answers and effects to come through.
 */
#include "ships/screens/parts/FactoryUI.h"

#include "captains/PartClient.h"
#include "captains/screens/medals/MedalLinkUI.h"
#include "captains/screens/medals/MedalStageItemUI.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Text.h"
#include "items/screens/storage/MaterialComposeView.h"
#include "ships/ShipSystem.h"
#include "ships/screens/parts/PartCraftOrUpgradeView.h"
#include "ships/screens/parts/PartEnhanceView.h"
#include "ships/screens/parts/PartInfoView.h"
#include "ships/screens/parts/PartListView.h"
#include "tables/player/TutorialSettings.h"
#include "tutorial/hooks/PluginManager.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/toggles/CommonToggleView.h"

namespace Standin {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

class FactoryUITest : public PartClient {
protected:
    Engine::SceneObject& OpenFactory(EFactoryType type = EFactoryType::CraftOrUpgrade) {
        return Open(UIName::FactoryUI, std::make_shared<FactoryInitData>(type));
    }
    static PartListView& List(const Engine::SceneObject& window) { return Find<PartListView>(window, "partList"); }
    // Reads the list's input, not its visible rows, so parts that are scrolled out of sight count
    // too and the order is the sorted one.
    static std::vector<int> Ids(const Engine::SceneObject& window) {
        std::vector<int> ids;
        for (const auto& part : List(window).input) ids.push_back(part->Id);
        return ids;
    }
    // Calls the list's click handler directly, so the part need not be on screen. Panel must be
    // the view that belongs to the window's mode. The search includes inactive objects, so getting
    // a panel back does not prove that it has opened.
    template <class Panel>
    Panel& Choose(const Engine::SceneObject& window, int partId) {
        List(window).onItemClick(partId);
        return *window.GetInChildren<Panel>(Engine::Inactive::Include);
    }
    static void ChooseTab(const Engine::SceneObject& window, std::string_view row, std::size_t index) {
        Find<CommonToggleView>(window, row).usedToggles[index]->SetOn(true);
    }
    static bool IsShown(const Engine::SceneObject& window, std::string_view name) {
        return Find<Engine::Transform>(window, name).GetObject().IsActive();
    }
    // Returns 0 for a part the server does not have, which lets the tests treat "not crafted" as
    // the quality below 1.
    int QualityOnServer(int partId) {
        const auto* const part = FindById(OnServer().Kept<Wire::MSG_GS2CL_PART_LOAD_PARTS_RESPONSE>().parts, partId);
        return part ? part->quality : 0;
    }
};

TEST_F(FactoryUITest, WhatCanBeRaisedInThisModeStandsFirst) {
    GivePart(TorpedoTubes, 1);
    GivePart(MainBattery, 1);
    Own(FineAlloy, 5);  // raises one of the two, or crafts the first four weapons
    Engine::SceneObject& window = OpenFactory();
    EXPECT_EQ(Text(window, "title"), "Military Factory");
    EXPECT_THAT(Ids(window),
                ElementsAre(TorpedoTubes, DeckGuns, BomberWing, MainBattery, 111, 121, 131, TripleTurrets));
    EXPECT_FALSE(IsShown(window, "enhancements"));

    // The open window takes in the new stock by itself: one kit is enough for either of the two
    // owned parts, so the count is 2 and both move to the front once the mode changes.
    Own(TuningKit, 1);
    EXPECT_EQ(Text(window, "enhanceCount"), "2");
    ChooseTab(window, "factoryTypeToggle", 1);
    EXPECT_THAT(Ids(window),
                ElementsAre(TorpedoTubes, MainBattery, DeckGuns, BomberWing, 111, 121, 131, TripleTurrets));
    EXPECT_EQ(Text(window, "count1"), "2");

    // With one part in use, the filter for equipped parts has to leave exactly that one, and
    // choosing it folds the filter away again.
    Get<ShipSystem>().RequestEquipmentEquip(EShipType::EBattleShip, 0, MainBattery);
    Tap(window, "filter");
    ChooseTab(window, "sortTypeToggle", FactoryUI::sortType_Equiped);
    EXPECT_FALSE(IsShown(window, "sortTypeToggle"));
    EXPECT_THAT(Ids(window), ElementsAre(MainBattery));
}

TEST_F(FactoryUITest, ARowMarksTheMaterialThatIsMissing) {
    const Engine::SceneObject& window = OpenFactory();
    // Collects the colours afresh at each call, because the row repaints when the stock changes.
    // Two texts named "needed" are expected, one for each material.
    const auto needs = [&] {
        std::vector<Engine::Color> colors;
        for (const auto* const text :
             window.GetInChildren<PartInfoView>()->GetObject().GetAllInChildren<Engine::Text>())
            if (text->GetObject().Name() == "needed") colors.push_back(text->GetColor());
        return colors;
    };
    ASSERT_EQ(needs().size(), 2);
    EXPECT_NE(needs()[0], needs()[1]) << "there is metal, but no alloy";
    Own(Alloy, 100);
    EXPECT_EQ(needs()[0], needs()[1]);
}

TEST_F(FactoryUITest, ACraftedPartClosesThePanelOnceItsEffectHasEnded) {
    Own(Alloy, 10);
    Engine::SceneObject& window = OpenFactory();
    auto& panel = Choose<PartCraftOrUpgradeView>(window, TorpedoTubes);
    EXPECT_EQ(Text(panel.GetObject(), "caption"), "Craft");
    // The tab of a later step does nothing, whatever there is.
    ChooseTab(panel.GetObject(), "qualityToggle", 1);
    // Tab 1 stands for a step beyond crafting, so the click only brings a hint and the 10 Alloy
    // stay available for the attempts below.
    Tap(panel.GetObject(), "act");
    EXPECT_THAT(LastHint(), HasSubstr("enough materials"));
    ChooseTab(panel.GetObject(), "qualityToggle", 0);

    // A refusal leaves everything as it was.
    Spoil<Wire::MSG_CL2GS_PART_CRAFT_PART_REQUEST>(Fault::Refuse);
    Tap(panel.GetObject(), "act");
    Pass(2, 0.1);
    EXPECT_TRUE(panel.GetObject().IsActive());
    EXPECT_EQ(QualityOnServer(TorpedoTubes), 0);

    // The second click comes before the first has finished. It must not start another step, so the
    // quality ends at 1.
    panel.OnClick();
    panel.OnClick();
    world.Step(0.1);
    EXPECT_TRUE(panel.GetObject().IsActive()) << "the effect plays";
    Pass(2, 0.1);
    EXPECT_FALSE(panel.GetObject().IsActive());
    EXPECT_EQ(QualityOnServer(TorpedoTubes), 1);
}

// As after a request whose answer was lost with the connection.
TEST_F(FactoryUITest, APartThatArrivesUnderThePanelIsNotRaisedInsteadOfCrafted) {
    Own(Alloy, 10);
    Own(FineAlloy, 5);
    Engine::SceneObject& window = OpenFactory();
    auto& panel = Choose<PartCraftOrUpgradeView>(window, TorpedoTubes);
    // The panel was opened for crafting, and the part turns up only now. The 5 FineAlloy would pay
    // for quality 2, so a quality that stays at 1 shows that the click was not turned into an
    // upgrade.
    GivePart(TorpedoTubes, 1);
    panel.OnClick();
    Pass(2, 0.1);
    EXPECT_EQ(QualityOnServer(TorpedoTubes), 1);
    EXPECT_THAT(LastHint(), HasSubstr("enough materials"));
}

TEST_F(FactoryUITest, EnhancingGoesOnFromTheLevelThatANewConnectionBrings) {
    GivePart(TorpedoTubes, 1, 1);
    Own(TuningKit, 9);
    Engine::SceneObject& window = OpenFactory(EFactoryType::EnHance);
    const auto& panel = Choose<PartEnhanceView>(window, TorpedoTubes);
    // Changes the server's record behind the client's back. The client learns of level 3 only
    // through Reconnect, and the open panel must then offer 3 + 1 = 4.
    FindById(OnServer().Kept<Wire::MSG_GS2CL_PART_LOAD_PARTS_RESPONSE>().parts, TorpedoTubes)->enhancementLevel = 3;
    Reconnect();
    EXPECT_EQ(Text(panel.GetObject(), "nextLevel"), "4");
}

TEST_F(FactoryUITest, MissingMaterialsAreMadeFromOthersFirst) {
    GivePart(TorpedoTubes, 1);
    // The upgrade takes 5 FineAlloy and each is fused from 4 Alloy, so 20 of the 21 are used and 1
    // is left over.
    Own(Alloy, 21);
    Engine::SceneObject& window = OpenFactory();
    auto& panel = Choose<PartCraftOrUpgradeView>(window, TorpedoTubes);
    EXPECT_EQ(Text(panel.GetObject(), "caption"), "Fuse first");
    // While the caption says "Fuse first", a click asks before it spends anything, and declining
    // leaves the stock whole.
    panel.OnClick();
    Decline();
    EXPECT_EQ(StockOf(OnServer(), Alloy), 21);

    panel.OnClick();
    Agree();
    EXPECT_EQ(StockOf(OnServer(), Alloy), 1);
    EXPECT_EQ(StockOf(OnServer(), FineAlloy), 5);
    EXPECT_EQ(Text(panel.GetObject(), "caption"), "Upgrade");
    panel.OnClick();
    // Cuts the effect short, so the panel closes after a shorter wait than in the crafting tests.
    panel.OnInterruptVFX();
    Pass(1, 0.1);
    EXPECT_FALSE(panel.GetObject().IsActive());
    EXPECT_EQ(QualityOnServer(TorpedoTubes), 2);
}

TEST_F(FactoryUITest, FusingIsOfferedOnlyWhereItIsEnough) {
    Own(Alloy, 10);
    // Own sets the stock instead of adding to it. With 999 Metal the part is one short of the 1000
    // that suffice below, and since fusing could not close that gap, no question appears.
    Own(Metal, 999);
    Engine::SceneObject& window = OpenFactory();
    auto& panel = Choose<PartCraftOrUpgradeView>(window, TorpedoTubes);
    panel.OnClick();
    EXPECT_FALSE(Utility::MessageBoxManager::Instance()->IsShowing());
    EXPECT_THAT(LastHint(), HasSubstr("enough materials"));
    Own(Metal, 1000);
    panel.OnClick();
    Pass(2, 0.1);
    EXPECT_EQ(QualityOnServer(TorpedoTubes), 1);
}

// The window knows of materials alone, so the tables must not ask for a larger factory.
TEST_F(FactoryUITest, ANewFactoryMakesWhateverIsReady) {
    Own(Alloy, 20);
    Engine::SceneObject& window = OpenFactory();
    Choose<PartCraftOrUpgradeView>(window, TripleTurrets).OnClick();
    Pass(2, 0.1);
    EXPECT_EQ(QualityOnServer(TripleTurrets), 1);
}

TEST_F(FactoryUITest, EnhancingGoesOnLevelByLevelUpToTheHighest) {
    GivePart(TorpedoTubes, 1, 3);
    Own(TuningKit, 9);
    Engine::SceneObject& window = OpenFactory(EFactoryType::EnHance);
    EXPECT_EQ(Text(window, "title"), "Enhance parts");
    auto& panel = Choose<PartEnhanceView>(window, TorpedoTubes);
    EXPECT_EQ(Text(panel.GetObject(), "nextLevel"), "4");
    // Two quick clicks must count as one: the second is dropped without a hint, and 9 - 4 = 5 kits
    // remain, the price of a single level.
    panel.OnClick();
    panel.OnClick();
    Settle();
    EXPECT_EQ(LastHint(), "");
    EXPECT_EQ(Text(panel.GetObject(), "nextLevel"), "4") << "the effect plays";
    Pass(1, 0.1);
    EXPECT_EQ(Text(panel.GetObject(), "nextLevel"), "5");
    EXPECT_EQ(StockOf(OnServer(), TuningKit), 5);
    panel.OnClick();
    Pass(1, 0.1);
    // Level 5 is the highest, so the panel has nothing further to offer and closes, whereas after
    // level 4 it stayed open.
    EXPECT_EQ(Parts().GetPart(TorpedoTubes)->Level(), 5);
    EXPECT_FALSE(panel.GetObject().IsActive());
}

TEST_F(FactoryUITest, AMaterialForEnhancingLeadsToTheStagesThatDropIt) {
    GivePart(TorpedoTubes, 1);
    const Engine::SceneObject& window = OpenFactory(EFactoryType::EnHance);
    auto& panel = Choose<PartEnhanceView>(window, TorpedoTubes);
    // Both kinds of need are tried at level 0: one kit and 500 Metal. The amount has to reach the
    // link window along with the material, so that it can tell how much is missing.
    for (const auto& [material, stage, needed] : {std::tuple(TuningKit, "1-5", 1), {Metal, "1-1", 500}}) {
        panel.OnMaterialClick(material, nullptr);
        Tap(panel.GetObject(), "info");
        const auto* const row = Await(UIName::MedalLinkUI).GetInChildren<MedalStageItemUI>();
        ASSERT_TRUE(row);
        EXPECT_EQ(Text(row->GetObject(), "StageText"), stage);
        EXPECT_EQ(Engine::TakeData<MedalLinkUI::MedalLinkInitData>(AllWindows().GetUI(UIName::MedalLinkUI)->InitData())
                      .NeedAmount,
                  needed);
        // Without this the next round's Await could find the window of the previous material.
        AllWindows().DestroyUI(UIName::MedalLinkUI);
    }
}

TEST_F(FactoryUITest, AMaterialOpensItsQualitiesAndAResourceItsHint) {
    Own(FineAlloy, 2);
    Engine::SceneObject& window = OpenFactory();
    auto& panel = Choose<PartCraftOrUpgradeView>(window, TorpedoTubes);
    // Index 1 is the resource, which only gets a hint window, and index 0 is the alloy, which
    // opens the view of its qualities.
    panel.onMaterialClick(*panel.GetNeedMaterials()->at(1), nullptr);
    EXPECT_EQ(Text(Await(UIName::ItemHintUI), "NameText"), "Metal");
    AllWindows().DestroyUI(UIName::ItemHintUI);

    panel.onMaterialClick(*panel.GetNeedMaterials()->at(0), nullptr);
    auto& materials = Find<MaterialComposeView>(window, "materialView");
    // Taking one FineAlloy apart gives 4 Alloy. The repeated click falls within the pause between
    // two requests and is ignored, so the stock reads 4 and not 8.
    materials.onDeomposeClick(FineAlloy, 1);
    materials.onDeomposeClick(FineAlloy, 1);
    Settle();
    EXPECT_EQ(StockOf(OnServer(), Alloy), 4) << "the second one came too soon";
    Pass(0.6, 0.1);
    materials.onDeomposeClick(FineAlloy, 1);
    Settle();
    EXPECT_EQ(StockOf(OnServer(), Alloy), 8);
}

TEST_F(FactoryUITest, BackClosesThePanelFirstAndThenForgetsTheTabs) {
    Engine::SceneObject& window = OpenFactory();
    // The toggles are indexed by the value of the part type, so the enum serves as the tab number.
    ChooseTab(window, "partTypeToggle", std::size_t(EPartType::eEngine));
    EXPECT_THAT(Ids(window), Not(Contains(TorpedoTubes)));
    const auto& panel = Choose<PartCraftOrUpgradeView>(window, 14);
    AllWindows().OnEscape();
    EXPECT_FALSE(panel.GetObject().IsActive());
    EXPECT_TRUE(AllWindows().IsShow(UIName::FactoryUI));
    AllWindows().OnEscape();
    EXPECT_FALSE(AllWindows().IsShow(UIName::FactoryUI));
    // The engine tab was still chosen when the window closed. Finding a weapon in the reopened
    // list shows that the filter was reset.
    EXPECT_THAT(Ids(OpenFactory()), Contains(TorpedoTubes));
}

TEST_F(FactoryUITest, ALessonFindsAPartThatIsOutOfSight) {
    const Engine::SceneObject& window = OpenFactory();
    Utility::Newbie::IPlugin* hook = nullptr;
    const std::vector<int> ids = Ids(window);
    for (const int id : ids)
        if (auto* const last = world.Service<Utility::Newbie::PluginManager>().GetPlugin(
                Core::Format("CraftOrUpgrade_Part_{0:00}", id)))
            hook = last;
    ASSERT_TRUE(hook);
    world.StartRoutine(hook->Execute(TableManager::PerformSetting()));
    const auto& scroll = *List(window).GetObject().GetInChildren<Engine::ScrollRect>();
    EXPECT_GT(scroll.content->AnchoredPosition().y, 0);
}

TEST_F(FactoryUITest, ADeveloperGetsTheMaterialsOfTheOpenPanel) {
    Choose<PartCraftOrUpgradeView>(OpenFactory(), TorpedoTubes);
    Command("addmaterial");
    // The command gives what the open panel asks for, here the 10 Alloy that crafting this part
    // takes.
    EXPECT_EQ(StockOf(OnServer(), Alloy), 10);
}

}  // namespace
}  // namespace Standin
