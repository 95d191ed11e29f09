#pragma once

#include <span>

#include "engine/object/Transform.h"
#include "render/environment/LODs_Data.h"
#include "ships/scene/models/EquipTemplateInfo.h"
#include "ships/scene/models/authoring/ShipModelNames.h"

/// How the templates of a model source take part in shadows.
struct ShipSourceSetting : Engine::Record {
    Engine::Field<ModelTemplate> fbxModel{this, "fbxModel"};
    Engine::Field<std::string> fbxGuid{this, "fbxGuid"};
    Engine::Field<bool> receiceShadow_Battle{this, "receiceShadow_Battle"};
    Engine::Field<Engine::ShadowCasting> shadowModeBattle{this, "shadowModeBattle", Engine::ShadowCasting::Off};
    Engine::Field<bool> receiceShadow_shipyard{this, "receiceShadow_shipyard", true};
    Engine::Field<Engine::ShadowCasting> shadowModeShipyard{this, "shadowModeShipyard", Engine::ShadowCasting::On};
};

struct ShipBodySetting : ShipSourceSetting {
    Engine::Field<ModelSourceType> sourceType{this, "sourceType", ModelSourceType::ShipBody};
    Engine::Field<ModelTemplate> battleUsedTemplate{this, "battleUsedTemplate"};
    Engine::Field<ModelTemplate> shipyardUsedTemplate{this, "shipyardUsedTemplate"};
    Engine::Field<bool> animateCrossFading{this, "animateCrossFading"};
    Engine::Field<LODs_Data> shipLodData{this, "shipLodData"};
};

/// Its lists are by ShipAvatarType.
struct ShipPropSetting : ShipSourceSetting {
    Engine::Field<std::string> PropName{this, "PropName"};
    Engine::Field<ModelSourceType> sourceType{this, "sourceType", ModelSourceType::ShipAvatar};
    Engine::Field<std::string> level{this, "level"};
    Engine::FieldList<ModelTemplate> battleUsedTemplate{this, "battleUsedTemplate"};
    Engine::FieldList<ModelTemplate> shipyardUsedTemplate{this, "shipyardUsedTemplate"};
    Engine::FieldList<LODs_Data> equipLODData{this, "equipLODData"};
};

/// What the artists' tool makes the templates of one ship from; an asset. The game itself never reads it.
class ShipTemplateGenSetting : public Engine::Asset, public Engine::FieldOwner {
public:
    // Their components are copied into the templates that are made.
    Engine::Field<ModelTemplate> shipBodyBattleTemplate{this, "shipBodyBattleTemplate"};
    Engine::Field<ModelTemplate> shipPropsBattleTemplate{this, "shipPropsBattleTemplate"};
    Engine::Field<ModelTemplate> shipBodyShipyardTemplate{this, "shipBodyShipyardTemplate"};
    Engine::Field<ModelTemplate> shipPropsShipyardTemplate{this, "shipPropsShipyardTemplate"};
    Engine::Field<ShipBodySetting> body{this, "body"};
    Engine::FieldList<ShipPropSetting> props{this, "props"};

    /// Takes the body's source, and adds the part settings of five levels.
    void InitializeSetting(ModelTemplate bodySource);

    // The folders of the templates.
    static std::string ParseShipBodyModelNameToTemplatePath(const Engine::SceneObject& bodySource);
    static std::string ParseAvatarModelNameToTemplatePath(const Engine::SceneObject& partModel);
    /// Whether all children are named like part models.
    static bool IsAvatarPropsFBXNamingOK(const Engine::SceneObject& partSource);
    /// A ShipAvatarType, or -1.
    static int GetPropsTypeIDByPropName(std::string_view propName);

    /// Files each template under the kind that its name tells.
    static void UpdatePropsTemplateInfoSetting(ShipPropSetting& setting, const ModelTemplate& shipyardTemplate,
                                               const ModelTemplate& battleTemplate);
    /// Sets up the group's level 0 or 1 as the setting says for this kind of part.
    static void ApplyPropsLODsData(Engine::DetailGroup& group, int levelIndex, int partType,
                                   const ShipPropSetting& setting, Engine::Renderer& renderer,
                                   Engine::SceneObject& levelModel);
    static bool AttachChildernToObject(Engine::SceneObject& parent, std::span<Engine::SceneObject* const> objects,
                                       Engine::Keep keep);

    // Only the tool writes templates: these do nothing here.
    void BuildTemplate() {}
    void BuildShipBodyTemplate(ExportPart) {}
    void BuildPropsTemplate_New(ShipPropSetting&, ExportPart) {}
    void CopyTemplateComonents(const ModelTemplate&, Engine::SceneObject&) {}
    ModelTemplate CreateOrReplaceTemplate(std::string_view, const Engine::SceneObject&) { return nullptr; }
};
