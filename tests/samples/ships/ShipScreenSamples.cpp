#include "captains/PartInfoBind.h"
#include "samples/Sample.h"
#include "ships/screens/ShipShareInitData.h"
#include "ships/screens/ShipShareUI.h"
#include "tables/ships/PartSettings.h"

namespace Samples {

namespace {

/// A destroyer whose parts differ in level and quality.
std::shared_ptr<ShipShareInitData> SharedShip() {
    constexpr int Destroyer = 204, FirstPart = 21;
    std::vector<std::shared_ptr<PartInfoBind>> parts;
    for (int i = 0; i < 5; ++i)
        parts.push_back(
            std::make_shared<PartInfoBind>(*TableManager::PartBaseSettings::Get(FirstPart + i), i + 1, i + 1));
    return std::make_shared<ShipShareInitData>(Destroyer, parts);
}

}  // namespace

WINDOW_SAMPLE(ShipShareUI, labels) {
    stage.LogIn();
    stage.Open(UIName::ShipShareUI, SharedShip());
    stage.Skip(1.5);
}

WINDOW_SAMPLE(ShipShareUI, sheet) {
    stage.LogIn();
    stage.Open<ShipShareUI>(UIName::ShipShareUI, SharedShip()).OnClickDetail();
    stage.Skip(1);
}

}  // namespace Samples
