/*
 * Checks how ship models are asked for and handed over, first with a small made-up destroyer and
 * then with the game's own content. Ask turns what a callback receives into one line of names,
 * requests go in, Settle lets frames pass, and `answers` shows what came and when. The content
 * tests do without that fixture: they walk the tables and asset files in a bare TestWorld and
 * demand that nothing was complained about.
 */
#include "ships/scene/models/AvatarResourceManager.h"

#include "battle/BattleTypes.h"
#include "engine/models/ModelFile.h"
#include "engine/view/DetailGroup.h"
#include "ships/scene/models/AvatarPreloadTool.h"
#include "ships/scene/models/AvatarProcessor.h"
#include "ships/scene/models/AvatarShipLevelInfo.h"
#include "ships/scene/models/ModelWorld.h"
#include "tables/ContentTables.h"
#include "tables/ships/PartSettings.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class AvatarResourceManagerTest : public ModelWorld {
protected:
    /// Each answer is the names of the body, the static parts, "|", and the dynamic ones.
    void Ask(int level, AvatarConfig* config) {
        const auto note = [this](const ModelTemplate& body, const auto& fixed, const auto& moving, const auto&) {
            std::string& answer = answers.emplace_back(body ? body->name : "none");
            for (const std::string& name : NamesOf(fixed)) answer += " " + name;
            answer += " |";
            for (const std::string& name : NamesOf(moving)) answer += " " + name;
        };
        Resources().GetAvatarData(UnitType::Destroyer, level, AvatarResourceManager::DataCallback::Unowned(note),
                                  config);
    }

    Names answers;
};

TEST_F(AvatarResourceManagerTest, AnswersLaterAtFirstThenAtOnceUntilTheSceneChanges) {
    ModelTemplates parts;
    // Nothing is loaded yet, so the question for a part gets false. The Ask after it has to wait
    // as well, but its config is filled in before it returns, with parts 21, 23 and 24 and quality
    // 1.
    EXPECT_FALSE(Resources().GetAvatarPartData(UnitType::Destroyer, TestLevel, 22, 1, parts, false));
    Ask(TestLevel, &normal);
    EXPECT_EQ(std::tuple(normal.weaponPartID, normal.otherPartID, normal.enginePartID, normal.armorPartQuality),
              std::tuple(21, 23, 24, 1));
    EXPECT_THAT(answers, ElementsAre());
    Settle();
    Ask(TestLevel, nullptr);
    // The EmptyPart between Gun and Tubes stays in the list, because a dynamic part's place in it
    // counts. The second Ask comes after loading and is answered with no further frame; having no
    // config, it gets the body alone.
    EXPECT_THAT(std::exchange(answers, {}), ElementsAre("Hull Plates Tower Screws | Gun EmptyPart Tubes", "Hull |"));
    // Part 999 is not in the asset, yet the answer is true: it tells that the level is loaded, not
    // that the part was found. Templates are appended to `parts`, so after three calls it holds
    // two.
    for (const int part : {22, 999, 24})
        EXPECT_TRUE(Resources().GetAvatarPartData(UnitType::Destroyer, TestLevel, part, 5, parts, false));
    EXPECT_THAT(NamesOf(parts), ElementsAre("Plates", "Screws"));

    // Changing scenes drops the loaded level, so the same request must wait for frames again.
    world.manager->StartFromSceneType(Utility::Scene::SceneType::InitialScene);
    world.FinishChange();
    world.GoTo(Utility::Scene::SceneType::LoginScene);
    Ask(TestLevel, nullptr);
    EXPECT_THAT(answers, ElementsAre());
    Settle();
    EXPECT_THAT(answers, ElementsAre("Hull |"));
}

TEST_F(AvatarResourceManagerTest, AMissingModelAnswersWithoutABodySoThatLoadingEnds) {
    // No asset exists for level 8. The callback still has to run, with an empty body, or whoever
    // waits for it would wait for good.
    Ask(8, &normal);
    Settle();
    EXPECT_THAT(answers, ElementsAre("none |"));
    EXPECT_THAT(world.complaints,
                testing::Contains(HasSubstr("== null) Assets/PublicAssets/Prefabs/Ships/Destroyer8.asset")));

    // With the first ship that it asks for at hand, and levels that do not exist.
    Resources().GetAvatarData(UnitType::Battleship, 1, {});
    Settle();
    AvatarPreloadTool tool;
    int completions = 0;
    tool.Load({&tool, [&] { ++completions; }});
    // The first ship is at hand by now, but completion must not be reported from inside Load; it
    // takes at least one step. The frames after that show that it is reported only once.
    EXPECT_EQ(completions, 0);
    EXPECT_GT(world.StepsUntil([&] { return completions > 0; }), 0);
    Settle();
    EXPECT_EQ(completions, 1);
}

TEST_F(AvatarResourceManagerTest, ACallbackThatThrowsHarmsNobody) {
    const auto fail = AvatarResourceManager::DataCallback::Unowned([](auto&&...) { throw std::runtime_error("lost"); });
    // Round 0 has both callbacks waiting for the load, while round 1 finds the level loaded. In
    // each the throwing one is asked first and must not keep the other from its answer.
    for (int round = 0; round < 2; ++round) {
        Resources().GetAvatarData(UnitType::Destroyer, TestLevel, fail);
        Ask(TestLevel, nullptr);
        Settle();
    }
    EXPECT_EQ(answers.size(), 2u);
    EXPECT_THAT(world.complaints, ElementsAre());
}

TEST(ShipContentTest, EveryLevelOfEveryTypeHasABodyAndAllPartsOfTheTables) {
    using GameLogic::PartType, GameLogic::UnitType;
    Engine::TestWorld world;
    const TableManager::ContentTables tables;
    const std::pair<UnitType, EShipType> types[] = {{UnitType::Submarine, EShipType::ESubmarine},
                                                    {UnitType::Destroyer, EShipType::EDestroyer},
                                                    {UnitType::AircraftCarrier, EShipType::EAircraftCarrier},
                                                    {UnitType::Battleship, EShipType::EBattleShip}};
    for (const auto& [type, tableType] : types) {
        for (const PartType kind : {PartType::Weapon, PartType::Armor, PartType::Engine, PartType::Other})
            EXPECT_EQ(int(TableManager::PartBaseSettings::Get(AvatarConfig::DefaultPartID(type, kind))->Type),
                      int(kind));
        for (const bool high : {false, true}) {
            float radiusBefore = 0;
            for (int level = 1; level <= 5; ++level) {
                const std::string path = AvatarShipLevelInfo::PathOf(type, level, high);
                SCOPED_TRACE(path);
                const auto info = Engine::AssetAt<AvatarShipLevelInfo>(path);
                EXPECT_EQ(
                    std::tuple(info->UnitType.Get(), info->ShipLevel.Get(), info->isHigh.Get(), info->FullPath.Get()),
                    std::tuple(type, level, high, path));
                auto& body = *(high ? info->BaseShip_high : info->BaseShip).Get()->Instantiate().Get<AvatarProcessor>();
                EXPECT_EQ(body.Get<Engine::DetailGroup>()->levels.Size(), 3u);
                body.UpdateBoundRadius();
                // The exchange hands back the radius of the level below and stores this one, so
                // each level must be larger than the last. The count starts again at 0 for each
                // type, and for high and plain models separately.
                EXPECT_GT(body.BoundRadius(), std::exchange(radiusBefore, body.BoundRadius()));

                for (const auto* part : TableManager::PartBaseSettings::GetShipPartSettings(tableType)) {
                    if (int(part->Type) == int(PartType::Support)) continue;
                    ModelTemplates templates;
                    info->CollectPartTemplates(templates, part->PartID, 1, high);
                    // Stops here if nothing was collected, since templates[0] is read below.
                    ASSERT_FALSE(templates.empty()) << part->PartID;
                    if (int(part->Type) != int(PartType::Weapon)) continue;
                    // Weapons go on the hull one after the other in the same slot, and with each
                    // there must be a place to fire from.
                    body.ChangeDynamicPart("d0", templates[0]);
                    std::vector<Engine::Transform*> firePoints;
                    body.FindSlotTransforms("attack", firePoints);
                    EXPECT_FALSE(firePoints.empty()) << part->PartID;
                }
            }
        }
    }
    EXPECT_THAT(world.complaints, ElementsAre());
}

TEST(ShipContentTest, EveryModelAndEveryPartLoads) {
    Engine::TestWorld world;
    auto& assets = world.Service<Engine::Assets>();
    for (const std::string& path : assets.Files()) {
        if (path.starts_with("Assets/PublicAssets/Models/Part/")) assets.LoadNow<Engine::Template>(path);
        if (!path.ends_with(".model")) continue;
        const auto file =
            std::dynamic_pointer_cast<Engine::Models::ModelFile>(assets.LoadNow<Engine::AssetCollection>(path));
        // The cast gives null both for a failed load and for a collection of another kind, so the
        // complaints are printed to help tell which it was.
        ASSERT_TRUE(file) << testing::PrintToString(world.complaints);
        for (const auto& model : file->Models()) EXPECT_TRUE(file->Find(model.name));
    }
    EXPECT_THAT(world.complaints, ElementsAre());
}

}  // namespace
