#pragma once

#include "ships/scene/models/EquipTemplateInfo.h"
#include "ships/screens/shipyard/ShipyardManager.h"

/// Exchanges the parts of a ship on the shipyard's stage, and lets the new ones shine.
class TestMain : public Engine::Component {
public:
    void PauseRoateShip();
    void RoateShip();
    // Each shows the other parts of its group.
    void SwitchArmors();
    void SwitchEngines();
    void SwitchWeapons();
    void SwitchOthers();
    /// Groups: 0 armour, 1 engines, 2 weapons, 3 others. There is nothing to change in any other.
    void ChangePart(int a_type, bool isOrigin);

    /// The body and all parts that are shown.
    ShipyardManager::Pieces getCurrentFullShipList() const;

    void OnStart() override;

private:
    using Templates = Engine::FieldList<ModelTemplate>;
    using Pieces = ShipyardManager::Pieces;

    void Build(const Templates& originals, Pieces& pieces);
    void Turn(bool isTurning);
    void Switch(int group, int& changeCount);

    Engine::Field<Engine::SceneObject> shipYardObject{this, "shipYardObject"};
    Engine::Field<Engine::SceneObject> fakeavatarProcessor{this,
                                                           "fakeavatarProcessor"};  ///< the ship is built below it
    Engine::Ref<ShipyardManager> syMgr;
    Engine::Field<ModelTemplate> OriginShipTemplate{this, "OriginShipTemplate"};
    Templates OriginWeaponTemplateList{this, "OriginWeaponTemplateList"};
    Templates OriginArmorTemplateList{this, "OriginArmorTemplateList"};
    Templates OriginEngineTemplateList{this, "OriginEngineTemplateList"};
    Templates OriginOtherTemplateList{this, "OriginOtherTemplateList"};
    Templates newWeaponTemplateList{this, "newWeaponTemplateList"};
    Templates newArmorTemplateList{this, "newArmorTemplateList"};
    Templates newEngineTemplateList{this, "newEngineTemplateList"};
    Templates newOtherTemplateList{this, "newOtherTemplateList"};
    // The ship is ours alone, so its pieces last as long as it does.
    Pieces currentWeaponAvatar, currentArmorAvatar, currentEngineAvatar, currentOtherAvatar;
    Engine::Ref<Engine::SceneObject> shipBody;
    int weaponChangeCount = 0, armorChangeCount = 0, otherChangeCount = 0, engineChangeCount = 0;
};
