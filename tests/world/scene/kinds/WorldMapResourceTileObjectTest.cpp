/*
 * Checks how a resource field answers to the troops that gather on it: its busy model and sound,
 * the colour and content of its flag, and the time until an exhausted rich field is restored. The
 * tests send notices with different numbers of miners through Hear and read the model, the sounds
 * heard and the labels. The sound belongs to the step from no troop to one, and only if that news
 * comes alone and the field is in view.
 */
#include "world/scene/kinds/WorldMapResourceTileObject.h"

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/text/UITextHandler.h"
#include "ui/time/TimeText.h"
#include "world/scene/entry/WorldMapCameraController.h"
#include "world/scene/kinds/TileScene.h"
#include "world/scene/tiles/WorldMapTouchEventHandler.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class FieldOnMap : public TileScene {
protected:
    // The base class has already made the scene and the camera, so the rig can be put on that same
    // camera and handed to the touch handler before a test moves it.
    FieldOnMap() {
        auto& rig = camera.GetObject().Add<WorldMapCameraController>();
        rig.mainCamera = &camera;
        rig.cameraTranslateTransform = &camera.GetTransform();
        entry->touchEventHandler->cameraController = &rig;
        world.StartSound();
    }
    static ResourceTileInfo::Notice Field(int miners, bool isRich = false) {
        auto field = MapNotices::Field(1, 100, 100, isRich);
        field.minerCount = miners;
        // The names count from 0, so "Miner 1" is among the miners only from the second troop on.
        for (int i = 0; i < miners; ++i) {
            Wire::MinerInfo miner;
            miner.name = "Miner " + std::to_string(i);
            MapNotices::AddTo(field.miners, miner);
        }
        return field;
    }
};

TEST_F(FieldOnMap, LooksAndSoundsBusyWhenTheFirstTroopArrives) {
    const WorldMapObject* const shown = Hear(Field(0));
    const auto& kind = *shown->GetObject().Get<WorldMapResourceTileObject>();
    Play(0.5);
    const std::string idle = ModelOf(shown);
    EXPECT_NE(idle, "");
    EXPECT_THAT(world.Heard(), IsEmpty());

    Hear(Field(1));
    Play(0.5);
    EXPECT_EQ(ModelOf(shown), idle + "Busy");
    EXPECT_THAT(world.Heard(), ElementsAre(std::to_string(kind.foodAudioId->AudioId())));
    Hear(Field(2));
    Play(0.5);
    EXPECT_THAT(world.Heard(), IsEmpty());

    // The field has to be idle again before each of the next two arrivals, or their silence would
    // prove nothing.
    Hear(Field(0));
    Play(0.5);
    EXPECT_EQ(ModelOf(shown), idle);
    Hear(Field(1), false);
    EXPECT_THAT(world.Heard(), IsEmpty()) << "a whole view came";
    Hear(Field(0));
    camera.GetTransform().SetPosition({0, 30, 0});
    Hear(Field(1));
    EXPECT_THAT(world.Heard(), IsEmpty()) << "nobody sees it";
}

TEST_F(FieldOnMap, HasThePlayersColourWhileHeIsAmongThoseWhoGather) {
    Enter("Miner 1");
    const auto& colors = *entry->uiController->campFlagColorConfig.Get();
    for (const int miners : {1, 2}) {
        Hear(Field(miners, true));
        Play(0.5);
        EXPECT_EQ(LabelOf<CampFlag>()->flagImage->GetColor(), miners == 1 ? colors.otherColor : colors.myColor);
    }
}

TEST_F(FieldOnMap, TheFlagCountsTheTroopsOnARichOne) {
    Hear(Field(0));
    Play(0.5);
    EXPECT_EQ(LabelOf<CampFlag>(), nullptr);
    Hear(Field(1));
    Play(0.5);
    const CampFlag* const flag = LabelOf<CampFlag>();
    ASSERT_NE(flag, nullptr);
    // An ordinary field has an icon on its flag and no number; on a rich one it is the other way
    // round.
    EXPECT_TRUE(flag->icon->IsActive());
    EXPECT_FALSE(flag->numText->GetObject().IsActive());
    EXPECT_EQ(flag->flagImage->GetColor(), LabelOf<ResourceInfoUi>()->bgImage->GetColor());

    Remove(1);
    Hear(Field(3, true));
    Play(0.5);
    EXPECT_EQ(LabelOf<ResourceInfoUi>(), nullptr);
    EXPECT_FALSE(LabelOf<SuperResourceInfoUi>()->timeRoot->IsActive());
    EXPECT_EQ(LabelOf<CampFlag>()->numText->Text(), "3");
    EXPECT_FALSE(LabelOf<CampFlag>()->icon->IsActive());

    auto exhausted = Field(0, true);
    exhausted.restoreStartTimeOffset = MapNotices::Now();
    exhausted.restoreDuration = 90;
    Hear(exhausted);
    Play(10);
    EXPECT_TRUE(LabelOf<SuperResourceInfoUi>()->timeRoot->IsActive());
    // The restoring takes 90 seconds from now and 10 have passed, so 80 are left, give or take
    // one.
    EXPECT_NEAR(double(LabelOf<SuperResourceInfoUi>()->timeText->Seconds()), 80, 1);
    EXPECT_THAT(world.complaints, IsEmpty());
}

}  // namespace
