#pragma once

#include "battle/screens/setup/StageReport.h"
#include "ships/parts/PartViewInitData.h"
#include "ui/binding/InvokeEvents.h"
#include "ui/images/LatestSprite.h"
#include "ui/images/PictureEvents.h"

class PartSettingView;
namespace Engine {
class RectTransform;
}

/// A row of the scout's report: the ships or buildings of one kind.
class StageReportItem : public Engine::Component {
public:
    void Init(const StageReport::UnitReportInfo& info);
    /// Explains one of the parts beside the place that was tapped.
    void ShowPart(int partId, Engine::RectTransform* target);

    void OnCreated() override;

private:
    // These answer the power.
    int ShowShip(const StageReport::UnitReportInfo& info);
    int ShowBuilding(const StageReport::UnitReportInfo& info);
    void RefreshView(int iconId, int level, const std::string& name, int fleetSize);

    SpriteInvokeEvent _onIconChanged{this, "_onIconChanged"};
    StringInvokeEvent _onNameChanged{this, "_onNameChanged"};  ///< a text key
    StringInvokeEvent _onLevelChanged{this, "_onLevelChanged"};
    StringInvokeEvent _onAmountChanged{this, "_onAmountChanged"};
    StringInvokeEvent _onCountChanged{this, "_onCountChanged"};
    StringInvokeEvent _onPowerChanged{this, "_onPowerChanged"};
    Engine::FieldList<PartSettingView> _partView{this, "_partView"};

    std::vector<PartViewInitData> _parts;
    LatestSprite _icon;
};
