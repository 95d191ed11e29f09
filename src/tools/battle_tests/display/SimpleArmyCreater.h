#pragma once

#include "battle/samples/BattleArmyCreater.h"

struct SimpleShipInfo;

/// Makes armies of one fleet each for testers, from ships that are described by hand.
class SimpleArmyCreater : public BattleArmyCreater {
public:
    enum class Fleets {
        Fighting,  ///< of 10000 ships
        Moored,    ///< one ship that neither moves nor sees
    };
    explicit SimpleArmyCreater(Fleets fleets) : BattleArmyCreater(0), _fleets(fleets) {}

    /// The battle of these armies, without any yet.
    std::shared_ptr<Wire::AllArmy> CreateBattle() const;
    std::shared_ptr<Wire::Army> CreateArmy(GameLogic::CampType type, const SimpleShipInfo& info);
    /// By chance, and not twice the same.
    std::shared_ptr<Wire::Army> CreateRangomArmy(GameLogic::CampType type);

private:
    std::shared_ptr<Wire::Fleet> CreateFleet(int shipID);

    Fleets _fleets;
};
