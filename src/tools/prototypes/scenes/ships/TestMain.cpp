/*
 * Builds a ship from a body and four groups of parts, and swaps a group between its first and its
 * replacement templates. The body has to exist first, as each part is instantiated below it. The
 * current lists hold exactly the parts that are shown, and from them the stage is told what to
 * light up, after being flattened to the objects that draw. A swap destroys the old parts, empties
 * their list, builds the new ones and only then lights them.
 */
#include "tools/prototypes/scenes/ships/TestMain.h"

#include <array>

#include "engine/object/Transform.h"
#include "engine/template/Operations.h"
#include "engine/view/Renderer.h"
#include "ships/scene/models/AvatarResourceManager.h"
#include "tools/battle_tests/fixtures/Rotate.h"

ENGINE_COMPONENT(TestMain);
ENGINE_OPERATION(TestMain, PauseRoateShip);
ENGINE_OPERATION(TestMain, RoateShip);
ENGINE_OPERATION(TestMain, SwitchArmors);
ENGINE_OPERATION(TestMain, SwitchEngines);
ENGINE_OPERATION(TestMain, SwitchWeapons);
ENGINE_OPERATION(TestMain, SwitchOthers);

namespace {

/// The stage looks only at what its objects themselves draw, but models draw with their children.
ShipyardManager::Pieces DrawnBelow(const ShipyardManager::Pieces& pieces) {
    ShipyardManager::Pieces drawn;
    // Each piece is used without a test, so the lists must hold only living objects. An object
    // with two renderers would be listed twice.
    for (const Engine::SceneObject* const piece : pieces)
        for (auto* const renderer : piece->GetAllInChildren<Engine::Renderer>())
            drawn.push_back(&renderer->GetObject());
    return drawn;
}

}  // namespace

void TestMain::OnStart() {
    AvatarResourceManager::Instance()->Initialize();
    syMgr = shipYardObject->Get<ShipyardManager>();
    if (!OriginShipTemplate.Get()) return;
    // Built below the object that Turn() rotates, so the ship turns with it.
    shipBody = OriginShipTemplate.Get()->Instantiate(fakeavatarProcessor);
    Engine::Transform& place = shipBody->GetTransform();
    place.SetLocalScale(Engine::Vector3::One());
    place.SetLocalPosition({});
    place.SetLocalRotation({});
    // Each Build instantiates below shipBody, so none of these may move above its creation.
    Build(OriginWeaponTemplateList, currentWeaponAvatar);
    Build(OriginEngineTemplateList, currentEngineAvatar);
    Build(OriginArmorTemplateList, currentArmorAvatar);
    Build(OriginOtherTemplateList, currentOtherAvatar);
    // Without a ShipyardManager the ship is still complete and its parts can be swapped; only the
    // highlights are missing.
    if (!syMgr) return;
    // The order is armour, weapons, engines, others, unlike the group numbers of ChangePart. All
    // four lists have the same type, so the compiler won't notice a mix-up.
    syMgr->InitializeShipAndProps(*shipBody, DrawnBelow(currentArmorAvatar), DrawnBelow(currentWeaponAvatar),
                                  DrawnBelow(currentEngineAvatar), DrawnBelow(currentOtherAvatar));
    syMgr->CloseHighlightOjects(DrawnBelow(getCurrentFullShipList()));
}

void TestMain::Build(const Templates& originals, Pieces& pieces) {
    for (const ModelTemplate& original : originals) {
        // An empty entry in a list is passed over, so a group can have fewer pieces than
        // templates.
        if (!original) continue;
        Engine::SceneObject& piece = original->Instantiate(shipBody);
        piece.GetTransform().SetLocalScale(Engine::Vector3::One());
        piece.GetTransform().SetLocalPosition({});
        piece.GetTransform().SetLocalRotation({});
        // All parts share one material, and only some of them are to shine.
        for (auto* const renderer : piece.GetAllInChildren<Engine::Renderer>()) renderer->OwnMaterial();
        // Adds to the list without clearing it; ChangePart empties it before it builds anew.
        pieces.push_back(&piece);
    }
}

ShipyardManager::Pieces TestMain::getCurrentFullShipList() const {
    Pieces all;
    if (shipBody) all.push_back(shipBody);
    for (const Pieces* const parts :
         {&currentArmorAvatar, &currentEngineAvatar, &currentOtherAvatar, &currentWeaponAvatar})
        all.insert(all.end(), parts->begin(), parts->end());
    return all;
}

void TestMain::ChangePart(int a_type, bool isOrigin) {
    struct Group {
        const Templates &origin, &replacement;
        Pieces& current;
    };
    // The position in this array is the group number that the Switch methods pass. The entries
    // refer to the members themselves, so clearing and filling group.current changes the ship's
    // own list, even through a const Group.
    const std::array groups{Group{OriginArmorTemplateList, newArmorTemplateList, currentArmorAvatar},
                            Group{OriginEngineTemplateList, newEngineTemplateList, currentEngineAvatar},
                            Group{OriginWeaponTemplateList, newWeaponTemplateList, currentWeaponAvatar},
                            Group{OriginOtherTemplateList, newOtherTemplateList, currentOtherAvatar}};
    // The cast turns a negative number into a huge one, so this single comparison refuses -1 as
    // well as 4.
    if (std::size_t(a_type) >= groups.size() || !shipBody) return;
    const Group& group = groups[std::size_t(a_type)];
    // The old pieces go at once, and their pointers are cleared right after. Otherwise
    // getCurrentFullShipList() would hand dead objects to DrawnBelow further down.
    for (Engine::SceneObject* const piece : group.current) piece->DestroyNow();
    group.current.clear();
    Build(isOrigin ? group.origin : group.replacement, group.current);
    // Gets everything that draws first, then the new pieces alone, which are lit in opaque red.
    if (syMgr) syMgr->HighLightShipPart(DrawnBelow(getCurrentFullShipList()), DrawnBelow(group.current), {1, 0, 0, 1});
}

void TestMain::Switch(int group, int& changeCount) {
    // The count starts at 0, so the first call shows the replacements, the second (1 % 2 == 1) the
    // originals, the third the replacements again. A direct call of ChangePart leaves the count
    // alone, so the next switch may then show what is already there.
    ChangePart(group, changeCount % 2 == 1);
    ++changeCount;
}

void TestMain::SwitchArmors() {
    // The numbers passed here and below must match the order of the groups in ChangePart, and each
    // group has its own count, so they alternate independently.
    Switch(0, armorChangeCount);
}

void TestMain::SwitchEngines() {
    Switch(1, engineChangeCount);
}

void TestMain::SwitchWeapons() {
    Switch(2, weaponChangeCount);
}

void TestMain::SwitchOthers() {
    Switch(3, otherChangeCount);
}

void TestMain::Turn(bool isTurning) {
    // An object without a Rotate component is left as it is.
    if (auto* const rotate = fakeavatarProcessor->Get<Rotate>()) rotate->IsRotate = isTurning;
}

void TestMain::PauseRoateShip() {
    Turn(false);
}

void TestMain::RoateShip() {
    Turn(true);
}
