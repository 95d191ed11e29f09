#pragma once

#include "engine/template/Field.h"
#include "engine/ui/Image.h"
#include "tables/ships/ShipTypes.h"

class AvatarProcessorInterface;
namespace GameLogic {
enum class UnitType;
}

/// Two places where ship models are built, each with the texture that shows it. The model on show gives way to the next
/// one on the other side.
class EquipmentModelSwitcher : public Engine::Component {
public:
    /// Builds a ship on the other side, and shows that in the image, which may be null.
    void ChangeAvatar(Engine::RawImage* image, EShipType type, int level);
    void InitModel(EShipType type, int level);
    /// Gives the model the basic parts of its type.
    void ChangeAvatarPart(EShipType type);
    // Of the side on show.
    std::shared_ptr<Engine::Texture> GetCurrentTexture() const;
    AvatarProcessorInterface* GetCurrentProcessor() const;
    /// A battleship for what is no warship.
    static GameLogic::UnitType GetUnitType(EShipType type);

private:
    Engine::Field<AvatarProcessorInterface> FirstAvatar{this, "FirstAvatar"};
    Engine::Field<AvatarProcessorInterface> SecondAvatar{this, "SecondAvatar"};
    Engine::Field<std::shared_ptr<Engine::Texture>> FirstTexture{this, "FirstTexture"};
    Engine::Field<std::shared_ptr<Engine::Texture>> SecondTexture{this, "SecondTexture"};

    bool _isFirst = true;
};
