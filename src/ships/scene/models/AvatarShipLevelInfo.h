#pragma once

#include <string_view>

#include "battle/UnitType.h"
#include "engine/render/Material.h"
#include "ships/scene/models/EquipTemplateInfo.h"

struct AvatarConfig;

/// The body and the parts that ships of one type and level can be shown with; an asset. There are two of each, for
/// battles and for a close look. Parts are found by their ids alone: all qualities have the same templates.
class AvatarShipLevelInfo : public Engine::Asset, public Engine::FieldOwner {
public:
    using Materials = std::vector<std::shared_ptr<Engine::Material>>;

    static constexpr std::string_view AssetHeader = "Assets/";
    static constexpr std::string_view ShipPath = "Assets/PublicAssets/Prefabs/Ships/";
    static constexpr std::string_view PropsPath = "Assets/PublicAssets/Prefabs/Props/";
    static std::string PathOf(GameLogic::UnitType unitType, int shipLevel, bool useHighPoly);

    Engine::Field<bool> isHigh{this, "isHigh"};
    Engine::Field<GameLogic::UnitType> UnitType{this, "UnitType"};
    Engine::Field<int> ShipLevel{this, "ShipLevel"};
    Engine::Field<ModelTemplate> BaseShip{this, "BaseShip"};
    Engine::Field<ModelTemplate> BaseShip_high{this, "BaseShip_high"};
    Engine::FieldList<EquipTemplateInfo> allEquips{this, "allEquips"};
    Engine::FieldList<EquipTemplateInfo> allEquips_high{this, "allEquips_high"};
    /// Becomes a child of every body.
    Engine::Field<ModelTemplate> OtherGO{this, "OtherGO"};
    Engine::Field<std::string> FullPath{this, "FullPath"};
    /// On screens, each takes the place of the model's material of its name.
    Engine::Field<Materials> usedMaterials{this, "usedMaterials"};

    // An entry without templates for a part that it lacks.
    const EquipTemplateInfo& GetInfo(int partID, int quality) const;
    const EquipTemplateInfo& GetInfo_high(int partID, int quality) const;

    // These add to the lists, and nothing without a configuration.
    /// The weapon is dynamic; armour, other and engine are static, in this order.
    void CollectTemplates(ModelTemplates& staticParts, ModelTemplates& dynamicParts, const AvatarConfig* config) const;
    void CollectTemplates(ModelTemplates& weapon, ModelTemplates& armor, ModelTemplates& other, ModelTemplates& engine,
                          const AvatarConfig* config) const;
    void CollectPartTemplates(ModelTemplates& templates, int partID, int quality, bool useHighPoly) const;

    /// Empties both lists of parts.
    void InitData(int length);
};
