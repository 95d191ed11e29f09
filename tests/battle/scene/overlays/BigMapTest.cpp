/*
 * The big map is tested in two parts: a dot that mirrors a battle unit, and the database of map
 * templates. The dot is refreshed by hand with a map scale, and its refresh reports when it is
 * finished. The database is searched by index, template and name, then written to a file and read
 * back into a second one.
 */
#include "battle/scene/overlays/BigMapDatabase.h"
#include "battle/scene/overlays/BigMapUnit.h"
#include "battle/scene/views/ViewedSkirmish.h"
#include "engine/TestFolder.h"
#include "engine/template/Template.h"
#include "engine/ui/RectTransform.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/BattleSceneEvents.h"

namespace {

using BigMapUnitTest = ViewedSkirmish;

TEST_F(BigMapUnitTest, FollowsItsUnitLeadsTheCameraThereAndEndsASecondAfterIt) {
    const auto unit = Make(Fleet(Escort, GameLogic::CampType::Attacker, {12.5f, 0, -3}));
    StepBattle();
    auto& object = Engine::SceneObject::Create("Dot");
    auto& rect = object.UseTransform<Engine::RectTransform>();
    // A Ref turns false once its component is destroyed, which is how the end of the test sees
    // that the dot is gone.
    Engine::Ref<BigMapUnit> dot = object.Add<BigMapUnit>();
    dot->Init(*unit);
    EXPECT_FALSE(dot->DoUpdateUnit(10));
    const Engine::Vector3 place = dot->RealPosition();
    // The scale of 10 applies to both axes, and the world's z becomes the map's y: a z of -3 would
    // land at -30.
    EXPECT_EQ(rect.AnchoredPosition(), Engine::Vector2(place.x * 10, place.z * 10));

    std::vector<Engine::Vector3> goals;
    CommonUtility::EventSystem::EventSystem::Instance().RegisterListenerWithObject<MapUnitClickEvent>(
        [&](const MapUnitClickEvent& event) { goals.push_back(event.CameraPosition); }, dot.Get());
    dot->OnClick();
    StepEngine(3);
    EXPECT_THAT(goals, testing::ElementsAre(place + Engine::Vector3{-4, 4, -5.9f}));

    unit->SetIsDead(true);
    float seconds = 0;
    // The loop counts the time until a refresh returns true, and gives up at 5 seconds. With steps
    // of 0.3 the tolerance accepts 1.5, 1.8 or 2.1, that is five to seven skips.
    for (constexpr float refresh = 0.3f; !dot->DoUpdateUnit(10) && seconds < 5; seconds += refresh) Skip(refresh);
    EXPECT_NEAR(seconds, 1.8f, 0.31f);
    StepEngine(2);
    EXPECT_FALSE(dot);
}

TEST(BigMapDatabase, FindsTemplatesAndComesBackFromItsFile) {
    Engine::TestWorld world;
    const Engine::TestFolder folder;
    BigMapDatabase database;
    for (const char* const path : {"Models/Show/Fleet", "Editors/StageEditor", "Models/Show/Fleet"}) {
        BigMapData& entry = *database.data.Add();
        entry.name = "Entry";
        entry.templatePath = path;
    }
    // Entries 0 and 2 have the same path and so yield the same template. That is why the search
    // for entry 2's template answers 0.
    const auto fleet = database.GetDataTemplate(2);
    EXPECT_EQ(database.GetIndex(*fleet), 0) << "the first of two";
    EXPECT_EQ(database.GetTemplate(fleet->Prototype().Name()), fleet);
    EXPECT_EQ(database.GetTemplate("Nobody"), nullptr);

    database.Export(folder.path / "map.xml");
    BigMapDatabase other;
    other.Import(folder.path / "map.xml");
    EXPECT_EQ(other.Count(), 3);
    EXPECT_EQ(other.GetDataCaption(1), "Entry");
    EXPECT_EQ(other.GetDataTemplate(1), database.GetDataTemplate(1));
    // A file that can't be found leaves the database empty; the three entries from the earlier
    // import don't survive.
    other.Import(folder.path / "nowhere.xml");
    EXPECT_EQ(other.Count(), 0);
}

}  // namespace
