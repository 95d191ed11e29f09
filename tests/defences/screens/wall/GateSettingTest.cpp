/*
 * Checks where the gate's doors and wall parts are placed, and how intact doors give way to
 * destroyed ones. Make writes a template as JSON, instantiates it and steps the world once, after
 * which the parts lie under Root. The tests read positions and layers in the order of the
 * children, so the order of creation matters too.
 */
#include "defences/screens/wall/GateSetting.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/types/Format.h"
#include "engine/TestWorld.h"
#include "engine/motion/Animator.h"
#include "engine/object/Transform.h"
#include "engine/template/Template.h"
#include "engine/view/Layers.h"
#include "engine/view/MeshRenderer.h"

namespace {

using testing::ElementsAreArray;
using testing::FloatNear;
using testing::Pointwise;

class GateSettingTest : public testing::Test {
protected:
    /// With the usual widths; the door serves for all parts.
    GateSetting& Make(int doors, int left, int right, const std::string& more = "") {
        // Doubled braces become single ones in the result. The text in more goes in as it is, so
        // it has to end with its own comma.
        const std::string json = Core::Format(
            R"({{"components": {{"GateSetting": {{"gateCount": {0}, "leftWallCount": {1}, "rightWallCount": {2}, {3}
                "templateGate": "{4}", "templatePillar": "{4}", "templateWall": "{4}", "templateWallPilar": "{4}"}}}}}})",
            doors, left, right, more, Door);
        auto& gate = *world.Service<Engine::Templates>().Read(json, "test")->Instantiate().Get<GateSetting>();
        world.Step();
        return gate;
    }
    static std::vector<float> PlacesBelow(const GateSetting& gate, const char* root) {
        std::vector<float> places;
        for (const auto* const part : gate.GetTransform().Find(std::string("Root/") + root)->Children())
            places.push_back(part->LocalPosition().x);
        return places;
    }

    static constexpr const char* Door = "Models/Port/SeaWall.model#Door";
    Engine::TestWorld world;
};

TEST_F(GateSettingTest, PartsStandSideBySideFromTheMiddleOut) {
    struct Case {
        int doors, left, right;
        std::vector<float> gate, wall;
    };
    // Doors are 2.2 apart, placed at 0, -2.2 and 2.2 in turn. The wall starts 1.92 beyond the
    // outermost door, as in 2.2 + 1.92 = 4.12. Each unit of left or right adds two parts, and left
    // runs towards positive x: 2 and 1 give four parts above 0 and two below.
    for (const auto& [doors, left, right, gate, wall] :
         {Case{3, 1, 1, {0, -2.2f, 2.2f}, {4.12f, -4.12f, 5.9f, 7.12f, -5.9f, -7.12f}},
          Case{1, 0, 0, {0}, {1.92f, -1.92f}}, Case{2, 0, 0, {0, -2.2f}, {1.92f, -4.12f}},
          Case{0, 2, 1, {}, {0, 1.22f, 2.44f, 3.66f, 4.88f, -1.22f, -2.44f}}}) {
        SCOPED_TRACE(doors);
        GateSetting& built = Make(doors, left, right);
        EXPECT_THAT(PlacesBelow(built, "GateRoot"), Pointwise(FloatNear(0.001f), gate));
        EXPECT_THAT(PlacesBelow(built, "CityWallRoot"), Pointwise(FloatNear(0.001f), wall));
        built.ResetAllCreated();
        built.CreateAllData();
        // Building again after a reset must leave one Root and the same number of parts, not a
        // second set.
        EXPECT_EQ(built.GetTransform().ChildCount(), 1);
        EXPECT_EQ(PlacesBelow(built, "CityWallRoot").size(), wall.size());
    }
}

TEST_F(GateSettingTest, DestroyingDoorsTakeThePlaceOfTheOthers) {
    GateSetting& gate = Make(2, 0, 0, Core::Format(R"("templateDestroyingGate": "{0}",)", Door));
    const int invisible = world.Service<Engine::Layers>().Number("Invisible");
    const auto hidden = [&] {
        std::vector<bool> hides;
        for (const auto* const part : gate.GetTransform().Find("Root/GateRoot")->Children())
            hides.push_back(part->GetObject().GetInChildren<Engine::MeshRenderer>()->GetObject().layer == invisible);
        return hides;
    };
    // Each door has two children, the intact one followed by the destroyed one, and the one not
    // wanted is put on the Invisible layer.
    EXPECT_THAT(hidden(), ElementsAreArray({false, true, false, true}));
    gate.CloseGate();
    EXPECT_TRUE(gate.GetObject().GetInChildren<Engine::Animator>()->IsIn("CloseState"));
    gate.DestroyGate();
    // The second call must change nothing; a mere swap would bring the intact doors back.
    gate.DestroyGate();
    EXPECT_THAT(hidden(), ElementsAreArray({true, false, true, false}));
}

}  // namespace
