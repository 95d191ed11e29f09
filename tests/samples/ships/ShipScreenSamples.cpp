/*
 * Stages ship windows in ready-made states. Each sample logs in first, because the table rows,
 * commands and requests come after that, then opens a window by its UIName and lets some time
 * pass. The share samples hand one prepared object to the window, while the equipment samples act
 * on the player's own ships.
 */
#include "app/subsystems/SystemManagerExtension.h"
#include "core/types/Format.h"
#include "engine/ui/Button.h"
#include "samples/Sample.h"
#include "ships/ShipShareInitData.h"
#include "ships/ShipSystem.h"
#include "ships/parts/PartInfoBind.h"
#include "ships/screens/details/ShipShareUI.h"
#include "ships/screens/equipment/ShipyardEquipUI.h"
#include "ships/screens/shipyard/ShipTypeToggle.h"
#include "tables/ships/PartSettings.h"

namespace Samples {

namespace {

/// A destroyer whose parts differ in level and quality.
std::shared_ptr<ShipShareInitData> SharedShip() {
    constexpr int Destroyer = 204, FirstPart = 21;
    std::vector<std::shared_ptr<PartInfoBind>> parts;
    // The loop index drives all three values: part 21 gets level 1 and quality 1, part 25 gets 5
    // and 5. The table rows are dereferenced unchecked, so ids 21 to 25 must all exist.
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

WINDOW_SAMPLE(ShipyardEquipUI, parts) {
    stage.LogIn();
    for (int part = 11; part <= 15; ++part) stage.Command(Core::Format("pm addpart {0}", part));
    // Slots 0, 1 and 2 get parts 11, 12 and 14. The parts have to be added by the commands above
    // first; 13 and 15 stay unequipped.
    for (int slot = 0; slot < 3; ++slot)
        GetSubsystem<ShipSystem>()->RequestEquipmentEquip(EShipType::ESubmarine, slot, slot == 2 ? 14 : 11 + slot);
    stage.Settle();
    stage.Open(UIName::ShipyardEquipUI, Engine::MakeData(21));
    stage.Window().GetAllInChildren<ShipTypeToggle>().at(2)->Select();
    stage.Skip(2.5);
}

WINDOW_SAMPLE(ShipyardEquipUI, sheet) {
    // Calls the function that the parts sample defines, which also logs in, so renaming that
    // sample breaks this one.
    ShowShipyardEquipUI_parts(stage);
    stage.Object("_detailButton").Get<Engine::Button>()->Press();
    stage.Skip(1);
}

WINDOW_SAMPLE(ShipyardEquipUI, locked) {
    stage.LogIn();
    stage.Open<ShipyardEquipUI>(UIName::ShipyardEquipUI, Engine::MakeData(21)).SwitchLevel(2);
    stage.Skip(2.5);
}

}  // namespace Samples
