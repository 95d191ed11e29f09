#pragma once

#include <functional>

#include "engine/ui/Image.h"
#include "ui/numbers/AmountText.h"
#include "ui/text/LocationTextUI.h"
#include "ui/windows/UIRootHandler.h"

/// Says how many ships can still be sent somewhere as a reinforcement, before the player puts a fleet together.
class ReinforcementAmountUI : public Utility::UI::UIRootHandler {
public:
    enum class ReinforceUpdateType { GuildSystem = 0, Function = 1 };

    struct ReinforceInitData : Engine::Data {
        /// To a member of the player's alliance, whose record tells how many there are and can be.
        ReinforceInitData(std::uint64_t areaObjID, WorldMapPosition position, int size, std::string name)
            : UpdateType(ReinforceUpdateType::GuildSystem),
              TargetName(std::move(name)),
              WorldPos(position),
              DestinationObjID(areaObjID),
              DestinationSize(size) {}
        /// To a building, with the most that it takes in and a function for how many are there.
        ReinforceInitData(std::uint64_t areaObjID, WorldMapPosition position, int size, int maxReinforce,
                          std::function<int()> onGetAmount)
            : UpdateType(ReinforceUpdateType::Function),
              MaxReinforce(maxReinforce),
              OnGetAmount(std::move(onGetAmount)),
              WorldPos(position),
              DestinationObjID(areaObjID),
              DestinationSize(size) {}

        ReinforceUpdateType UpdateType;
        std::string TargetName;
        int MaxReinforce = 0;
        std::function<int()> OnGetAmount;  ///< empty for a member
        WorldMapPosition WorldPos;
        std::uint64_t DestinationObjID;
        int DestinationSize;  ///< in tiles
    };

    void OnShow() override;
    void OnHide() override;
    void OnFrame() override;

    void OnClickReinforce();

private:
    void Forget();
    void UpdateAmount();
    void ShowFill(int amount, int most);

    Engine::Field<LocationTextUI> Coordinate{this, "Coordinate"};
    Engine::Field<Engine::Image> Bar{this, "Bar"};
    Engine::Field<::AmountText> AmountText{this, "AmountText"};
    Engine::Field<::AmountText> MaxAmountText{this, "MaxAmountText"};

    std::string _targetName;            ///< of a member
    std::function<int()> _onGetAmount;  ///< of a building
    int _maxAmount = 1;
    int _amount = -1;  ///< shown last for a building
    WorldMapPosition _pos;
    std::uint64_t _destinationAreaObjID = 0;
    int _destinationSize = 0;
};
