#pragma once

#include "ships/scene/models/AvatarProcessorInterface.h"
#include "tables/ships/ShipTypes.h"

/// For developers: builds the model that its fields describe, with the builder on or below its object.
class AvatarCreator : public Engine::Component {
public:
    Engine::Field<GameLogic::UnitType> shipType{this, "shipType"};
    Engine::Field<int> shipLevel{this, "shipLevel", 3};
    Engine::Field<int> weaponPartID{this, "weaponPartID"};
    Engine::Field<ItemQualityLevel> weaponQuality{this, "weaponQuality"};
    Engine::Field<int> armorPartID{this, "armorPartID"};
    Engine::Field<ItemQualityLevel> armorQuality{this, "armorQuality"};
    Engine::Field<int> otherPartID{this, "otherPartID"};
    Engine::Field<ItemQualityLevel> otherQuality{this, "otherQuality"};
    Engine::Field<int> enginePartID{this, "enginePartID"};
    Engine::Field<ItemQualityLevel> engineQuality{this, "engineQuality"};
    Engine::Field<bool> bakeAllPart{this, "bakeAllPart"};
    Engine::Field<bool> useHighPoly{this, "useHighPoly"};
    Engine::Field<bool> refreshShip{this, "refreshShip"};  ///< set it to have the model built anew
    Engine::Field<bool> updateShip{this, "updateShip"};    ///< set it to have the parts swapped
    Engine::Field<bool> setBlack{this, "setBlack"};

    void OnFieldsLoaded() override { Validate(); }
    void OnFieldSet(std::string_view) override { Validate(); }
    void OnStart() override;
    void OnFrame() override;

private:
    void Validate();
    AvatarConfig Config() const;
    void Build(AvatarConfig config);
    void SwapParts();
    AvatarProcessorInterface::PartsCallback ShowingQuality(ItemQualityLevel quality);

    Engine::Ref<AvatarProcessorInterface> _builder;
};
