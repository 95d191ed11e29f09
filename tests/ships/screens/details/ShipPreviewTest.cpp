/*
 * Checks the preview that shows one ship model and swaps its parts. RefreshShipByPart takes a
 * ship, its fitted parts and a kind that says whether the whole ship or one sort of part is to
 * change. Models may arrive some frames later, so the tests call Settle before they look. They
 * then read the result from the scene: the hull's name, the height of a hint, the display
 * processes and the materials.
 */
#include "ships/screens/details/ShipPreview.h"

#include "engine/template/Template.h"
#include "engine/view/Camera.h"
#include "ships/parts/PartInfoBind.h"
#include "ships/scene/models/AvatarProcessor.h"
#include "ships/scene/models/ModelWorld.h"
#include "ships/scene/models/ShipDisplayProcess.h"
#include "tables/ContentTables.h"
#include "tables/ships/PartSettings.h"

namespace {

using testing::Contains;
using testing::Not;

class ShipPreviewTest : public ModelWorld {
protected:
    // The last digit of these ids is the level of the ship: 203 appears as Destroyer3_high.
    static constexpr int Submarine = 101, Destroyer = 203, Battleship = 405;
    static constexpr int Whole = 0, Weapon = 1, Engines = 3, Support = 5;

    // Without this the lock check could change the materials; the last test turns it on again.
    ShipPreviewTest() { preview.needCheckLock = false; }

    static ShipPreview::Parts Parts(std::initializer_list<int> ids) {
        ShipPreview::Parts parts;
        for (const int id : ids)
            parts.push_back(std::make_shared<PartInfoBind>(*TableManager::PartBaseSettings::Get(id), 1, 0));
        return parts;
    }
    std::string Hull() {
        const auto models = preview.GetObject().GetAllInChildren<AvatarProcessor>();
        // Unless there is exactly one model the answer is a count such as "2 models", so a failure
        // tells that an old hull stayed behind.
        return models.size() == 1 ? models[0]->GetObject().Name() : std::to_string(models.size()) + " models";
    }

    TableManager::ContentTables tables;
    ShipPreview& preview = *Engine::AssetAt<Engine::Template>("Assets/PublicAssets/Prefabs/Shipyard/ShipPreview.prefab")
                                ->Instantiate()
                                .Get<ShipPreview>();
};

TEST_F(ShipPreviewTest, OfSeveralRequestsTheLatestCounts) {
    preview.RefreshShipByPart(Submarine, {}, Whole);
    preview.RefreshShipByPart(Destroyer, {}, Whole);
    preview.RefreshShipByPart(Destroyer, {}, Weapon);  // before there is a model whose weapons could be replaced
    Settle();
    EXPECT_EQ(Hull(), "Destroyer3_high");
    preview.RefreshShipByPart(Battleship, {}, Whole);  // has yet to be loaded
    // The destroyer is already loaded and the battleship is not, so the older request finishes
    // last. Its late answer must not replace the newer ship.
    preview.RefreshShipByPart(Destroyer, {}, Whole);
    Settle();
    EXPECT_EQ(Hull(), "Destroyer3_high");
    preview.RefreshShipByPart(501, {}, Whole);  // a worker
    preview.RefreshShipByPart(999, {}, Whole);
    Settle();
    EXPECT_EQ(Hull(), "Destroyer3_high");
}

TEST_F(ShipPreviewTest, OnePartIsReplacedAndItsHintFollows) {
    Engine::Transform& hint = Engine::SceneObject::Create("hint").GetTransform();
    preview.weaponCenter = hint;
    preview.RefreshShipByPart(Destroyer, Parts({21, 24}), Whole);
    Settle();
    EXPECT_TRUE(hint.IsBelow(preview.GetTransform()));
    const float height = hint.Position().y;
    EXPECT_GT(height, 0.5f);

    const auto before = preview.GetObject().GetAllInChildren<ShipDisplayProcess>();
    // Put at the origin, the hint betrays a call that moves it: support and engine leave it there,
    // and the weapon brings it back to its old height.
    hint.SetPosition({});
    preview.RefreshShipByPart(Destroyer, {}, Support);
    preview.RefreshShipByPart(Destroyer, {}, Engines);
    Settle();
    EXPECT_EQ(hint.Position(), Engine::Vector3());
    preview.RefreshShipByPart(Destroyer, {}, Weapon);
    Settle();
    EXPECT_EQ(hint.Position().y, height);
    const auto after = preview.GetObject().GetAllInChildren<ShipDisplayProcess>();
    // An equal count means that the new weapon took the place of the old one and was not added to
    // it.
    EXPECT_EQ(after.size(), before.size());
    EXPECT_EQ(after.front(), before.front());  // the hull's
}

TEST_F(ShipPreviewTest, WhatThePlayerCannotBuildIsABlueprint) {
    preview.RefreshShipByPart(Battleship, {}, Whole);
    Settle();
    EXPECT_THAT(MaterialsBelow(preview.GetObject()), Not(Contains(testing::HasSubstr("XrayWithDissolve"))));
    preview.needCheckLock = true;
    // The same ship is asked for again, because the changed flag takes effect with a refresh. Each
    // material below the preview must then be the blueprint's, not just some of them.
    preview.RefreshShipByPart(Battleship, {}, Whole);
    Settle();
    EXPECT_THAT(MaterialsBelow(preview.GetObject()), testing::Each(testing::HasSubstr("XrayWithDissolve")));
}

}  // namespace
