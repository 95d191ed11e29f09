/*
 * Checks how a player's port looks on the map: its rise and its vanishing, its label and colours,
 * its power towers, its shields and its burning gate. The tests send a notice through Hear, change
 * some of its fields and send it again, so that the same port has to be brought up to date.
 * Whether a notice comes alone or with a whole view decides if the port rises with an effect or is
 * simply there.
 */
#include "world/scene/kinds/WorldMapCapitalTileObject.h"

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "protocol/messages/WorldMap.h"
#include "ui/text/UITextHandler.h"
#include "world/scene/kinds/TileScene.h"
#include "world/scene/labels/CapitalInfoUi.h"
#include "world/scene/labels/WeaponBuffDisplayOnObject.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class PortOnMap : public TileScene {
protected:
    static CapitalTileInfo::Notice Port(int level = 1) {
        auto port = MapNotices::Capital(1, 100, 100);
        port.playerName = "Ada";
        port.guildName = "SALT";
        port.level = level;
        return port;
    }
};

TEST_F(PortOnMap, OneThatComesBeforeThePlayersEyesRisesFromTheSeaOnce) {
    const WorldMapObject* const shown = Hear(Port());
    // The order in time matters: after 0.5 seconds there is only the splash, after 1.1 seconds the
    // model stands in it, and after 5.1 seconds the splash is over.
    Play(0.5);
    EXPECT_THAT(Effects(), ElementsAre("Birth"));
    EXPECT_EQ(ModelOf(shown), "") << "the splash comes first";
    Play(0.6);
    EXPECT_EQ(ModelOf(shown), "Port1");
    Play(4);
    EXPECT_THAT(Effects(), IsEmpty());

    // Its waters are claimed: the tile has news, and still says that the port has just come.
    map.GetTileInfoAt(100, 100)->SetGuildTerritoryInfo(7, 2, true);
    Play(0.5);
    EXPECT_THAT(Effects(), IsEmpty());

    Remove(1);
    Play(0.5);
    EXPECT_THAT(Effects(), ElementsAre("Vanish"));
    // The model goes at once, while the effect of its vanishing still plays.
    EXPECT_EQ(ModelOf(shown), "");
    EXPECT_THAT(world.complaints, IsEmpty());
}

TEST_F(PortOnMap, OneThatWasThereBeforeIsSimplyShown) {
    const WorldMapObject* const shown = Hear(Port(), false);
    Play(0.3);
    EXPECT_EQ(ModelOf(shown), "Port1");
    EXPECT_THAT(Effects(), IsEmpty());
}

TEST_F(PortOnMap, ItsLabelShowsWhatAWeaponHasLeft) {
    Hear(Port(), false);
    Play(0.5);
    // This pointer is used again after the second notice, so the label has to be updated in place
    // and not exchanged for another.
    const auto* const label = LabelOf<CapitalInfoUi>();
    ASSERT_TRUE(label && label->buffDisplayOnObject);
    EXPECT_FALSE(label->buffDisplayOnObject->GetObject().IsActive());
    auto port = Port();
    port.weaponEffects = std::make_shared<Wire::WeaponEffectList>();
    const auto& dome = port.weaponEffects->items.emplace_back(std::make_shared<Wire::WeaponEffectInfo>());
    dome->effectId = 2;
    dome->endTimeOffset = MapNotices::Now() + 60;
    Hear(port);
    Play(0.5);
    EXPECT_TRUE(label->buffDisplayOnObject->GetObject().IsActive());
}

TEST_F(PortOnMap, OnlyThePlayersOwnHasHisColour) {
    Hear(Port(), false);
    // Both the name and the home tile of the player are those of the first port; the second has
    // another tile.
    Enter("Ada", map.GetTileInfoAt(100, 100)->Position());
    auto other = MapNotices::Capital(2, 104, 100);
    other.level = 1;
    Hear(other, false);
    Play(0.5);
    const auto& colors = *entry->uiController->campFlagColorConfig.Get();
    const auto labels = world.GetScenes().FindAll<CapitalInfoUi>();
    ASSERT_EQ(labels.size(), 2u);
    // The order of the labels is not relied on: each is told by its text, which joins the
    // alliance's and the player's name.
    for (const auto* const label : labels)
        EXPECT_EQ(label->bgImage->GetColor(),
                  label->nameText->GetText() == "[SALT]Ada" ? colors.myColor : colors.otherColor);
}

TEST_F(PortOnMap, ThePowerTowersMoveToTheNextModel) {
    // Lists the name of the first child at each of the four places, in the order north, west,
    // east, south, with an empty string where no tower stands.
    const auto towers = [&](const WorldMapObject* shown) {
        std::vector<std::string> found;
        for (const char* const place : {"N", "W", "E", "S"}) {
            const auto children = shown->CurrentObject()->GetTransform().Find(place)->Children();
            found.push_back(children.empty() ? "" : children.front()->GetObject().Name());
        }
        return found;
    };
    auto port = Port();
    port.powerTowerState = 101'000'201;  // in the west none
    const WorldMapObject* const shown = Hear(port, false);
    Play(0.5);
    const auto before = towers(shown);
    EXPECT_THAT(before, ElementsAre(testing::Ne(""), "", testing::Ne(""), ""));
    // The two towers differ, so the comparison after the change of model would also notice if they
    // had swapped places.
    EXPECT_NE(before[0], before[2]);

    port.level = 5;
    Hear(port);
    Play(0.5);
    EXPECT_NE(ModelOf(shown), "Port1");
    // The places are now looked up in another model, so the list can only be the same if the
    // towers came along.
    EXPECT_EQ(towers(shown), before);

    port.powerTowerState = 0;
    Hear(port);
    Play(0.5);
    EXPECT_THAT(towers(shown), testing::Each(""));
}

TEST_F(PortOnMap, AShieldEndsWithItsTimeAndAnotherTakesItsPlace) {
    auto port = Port();
    port.state = EPlayerCapitalState::ePLAYER_CAPITAL_STATE_SHIELD;
    port.dueTimeOffset = MapNotices::Now() + 30;
    Hear(port, false);
    Play(1);
    EXPECT_THAT(Effects(), ElementsAre("Shield"));
    port.state = EPlayerCapitalState::ePLAYER_CAPITAL_STATE_ANTI_SCOUT;
    // The anti-scout state has 5 seconds left. After 1 second its veil has replaced the shield,
    // whose own 30 seconds were not over, and after 6 seconds it has ended without any further
    // notice.
    port.dueTimeOffset = MapNotices::Now() + 5;
    Hear(port);
    Play(1);
    EXPECT_THAT(Effects(), ElementsAre("Veil"));
    Play(5);
    EXPECT_THAT(Effects(), IsEmpty());
}

TEST_F(PortOnMap, AGateBurnsAlsoWhileItsMiddleIsBesideThePicture) {
    auto& elsewhere = Engine::SceneObject::Create("Elsewhere").Add<Engine::Camera>();
    elsewhere.GetTransform().SetPosition({-500, 0, 0});
    // The effects now take their planes from a camera far away, while the fixture's own camera
    // still looks at the port. Burning must be shown all the same.
    world.effects.UpdateCameraPlanes(&elsewhere);
    auto port = Port();
    port.gateState = EGateState::eBurning;
    Hear(port, false);
    Play(1);
    EXPECT_THAT(Effects(), ElementsAre("Burning"));
    port.gateState = EGateState::eRecovering;
    Hear(port);
    Play(0.5);
    EXPECT_THAT(Effects(), IsEmpty());
}

TEST_F(PortOnMap, TheLabelIsThereWhileThePortIsSeen) {
    WorldMapObject* const shown = Hear(Port(12), false);
    Play(1);
    const auto* const label = LabelOf<CapitalInfoUi>();
    EXPECT_EQ(label->nameText->GetText(), "[SALT]Ada");
    EXPECT_EQ(label->levelText->Text(), "12");
    // No player has entered in this test, so even Ada's port has the colour of a stranger.
    EXPECT_EQ(label->bgImage->GetColor(), entry->uiController->campFlagColorConfig.Get()->otherColor);

    shown->capitalObject->HideShortCutUi();
    EXPECT_EQ(LabelOf<CapitalInfoUi>(), nullptr);
    shown->capitalObject->ShowShortCutUi();
    // Hiding must keep the label, since the very same object is expected back.
    EXPECT_EQ(LabelOf<CapitalInfoUi>(), label);
    // No notice is sent here: moving the camera off the port must be enough to take the label
    // away.
    camera.GetTransform().SetPosition({0, 30, 0});
    Play(1);
    EXPECT_EQ(LabelOf<CapitalInfoUi>(), nullptr);
}

}  // namespace
