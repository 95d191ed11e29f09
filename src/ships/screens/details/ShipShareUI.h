#pragma once

#include <array>
#include <memory>
#include <vector>

#include "engine/template/Template.h"
#include "ships/screens/details/ShipHintConfigs.h"
#include "ships/screens/details/ShipPreviewStage.h"
#include "ui/binding/InvokeEvents.h"

class PartInfoBind;
class ShipAttrView;
class ShipSharePartDisplay;
class TransitionController;
namespace TableManager {
class ShipSetting;
}
namespace Utility::UI {
class UIRootHandler;
}

/// Shows a ship that somebody shares: its model, with a label for each part that comes into sight as the camera turns,
/// and what the parts give. It opens with a ShipShareInitData; without one it shows the last ship again.
class ShipShareUI : public Engine::Component {
public:
    void OnShow();
    void OnHide();
    void OnBackButton();
    /// Turns between the model and the sheet.
    void OnClickDetail();

private:
    using Parts = std::vector<std::shared_ptr<PartInfoBind>>;
    struct Label;

    /// Those that the tables know, and no more than a ship carries.
    static Parts KnownParts(const Parts& parts);
    static const std::array<Label, 5>& Labels();

    void OnShipPreview(const TableManager::ShipSetting& ship);
    void ImportShipHintConfig(int shipType);
    void OnRotateChange(float yaw);

    Engine::Field<Utility::UI::UIRootHandler> root{this, "root"};
    Engine::Field<std::shared_ptr<ShipHintConfigs>> _configs{this, "_configs"};
    StringInvokeEvent displayTitle{this, "displayTitle"};
    Engine::Field<TransitionController> _transitionController{this, "_transitionController"};
    Engine::Field<std::shared_ptr<Engine::Template>> _shipPreviewTemplate{this, "_shipPreviewTemplate"};
    Engine::Field<Engine::Vector3> _shipPreviewLocation{this, "_shipPreviewLocation"};
    Engine::Field<ShipAttrView> _shipAttrView{this, "_shipAttrView"};
    Engine::Field<ShipSharePartDisplay> weapon{this, "weapon"}, armor{this, "armor"}, engine{this, "engine"};
    Engine::Field<ShipSharePartDisplay> bridge{this, "bridge"}, support{this, "support"};

    ShipPreviewStage _stage;
    int _usedShipID = 0;
    Parts _usedPartData;
};
