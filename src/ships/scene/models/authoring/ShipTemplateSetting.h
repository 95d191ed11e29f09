#pragma once

#include "ships/scene/models/EquipTemplateInfo.h"
#include "ships/scene/models/authoring/ShipModelNames.h"

class ShipTemplateSetting;

/// The children of a model source that are its three levels of detail, and the templates that were made from them.
struct ShipSourceModels : Engine::Record {
    Engine::Field<std::string> shipLevel{this, "shipLevel"};
    Engine::Field<bool> hasData{this, "hasData"};
    Engine::Field<Engine::SceneObject> model_LOD0{this, "model_LOD0", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::SceneObject> model_LOD1{this, "model_LOD1", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::SceneObject> model_LOD2{this, "model_LOD2", Engine::Unset::StaysEmpty};
    Engine::Field<ModelTemplate> shipYardTemplate{this, "shipYardTemplate"};
    Engine::Field<std::string> shipYardTemplateGUID{this, "shipYardTemplateGUID"};
    Engine::Field<ModelTemplate> generalTemplate{this, "generalTemplate"};
    Engine::Field<std::string> generalTemplateGUID{this, "generalTemplateGUID"};
};

struct ShipMainBody : ShipSourceModels {
    /// Fills the setting's body from children whose names contain lod0, lod1 and lod2.
    static void ParseBody(ShipTemplateSetting* setting, const ModelTemplate& bodySource);
};

struct ShipPropPart : ShipSourceModels {
    Engine::Field<std::string> partName{this, "partName"};
    Engine::Field<int> partNum{this, "partNum"};
    Engine::Field<ShipAvatarType> partType{this, "partType"};

    /// Fills the setting's lists from children that are named like bt001_w05_lod1: entry 5 of the weapons. A number
    /// that no entry has is logged and left out.
    static void ParseParts(ShipTemplateSetting* setting, const ModelTemplate& partSource);
};

/// What the artists' older tool makes the templates of one ship from; an asset. The game itself never reads it.
class ShipTemplateSetting : public Engine::Asset, public Engine::FieldOwner {
public:
    Engine::Field<ModelTemplate> shipBodyBattleTemplate{this, "shipBodyBattleTemplate"};
    Engine::Field<ModelTemplate> shipPropsGeneralTemplate{this, "shipPropsGeneralTemplate"};
    Engine::Field<ModelTemplate> shipBodyShipyardTemplate{this, "shipBodyShipyardTemplate"};
    Engine::Field<ModelTemplate> shipPropsShipyardTemplate{this, "shipPropsShipyardTemplate"};
    Engine::Field<ModelTemplate> shipBodyFBX{this, "shipBodyFBX"};
    Engine::Field<ModelTemplate> shipPropsFBX{this, "shipPropsFBX"};
    Engine::Field<ShipMainBody> shipBody{this, "shipBody"};
    Engine::FieldList<ShipPropPart> armor_Parts{this, "armor_Parts"};
    Engine::FieldList<ShipPropPart> engine_Parts{this, "engine_Parts"};
    Engine::FieldList<ShipPropPart> other_Parts{this, "other_Parts"};
    Engine::FieldList<ShipPropPart> weapon_Parts{this, "weapon_Parts"};

    /// Either source may be missing.
    void Init(const ModelTemplate& bodySource, const ModelTemplate& partSource);
    Engine::FieldList<ShipPropPart>& PartsOf(ShipAvatarType kind);
};
