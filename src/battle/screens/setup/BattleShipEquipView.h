#pragma once

#include <map>
#include <memory>

#include "battle/screens/setup/BaseUnitInfoView.h"

class PartInfoBind;
class PartInfoDetail;
class PartSettingView;
namespace Engine {
class RectTransform;
}

/// The parts of a tapped ship. It is hidden for a unit without any.
class BattleShipEquipView : public BaseUnitInfoView {
public:
    void OnEquipClick(int partId, Engine::RectTransform* target);

    void OnCreated() override;

protected:
    void ShowShip(const GameLogic::ShipInfo& ship) override;
    void ShowBuilding(const GameLogic::BaseBuildingInfo& building) override;
    void ShowOther() override;

private:
    Engine::Field<PartInfoDetail> _partInfoDetail{this, "_partInfoDetail"};
    Engine::FieldList<PartSettingView> _partViewArray{this, "_partViewArray"};

    std::map<int, std::shared_ptr<PartInfoBind>> _dicPartInfo;  ///< by part id
};
