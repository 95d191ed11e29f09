/*
 * Fills the detail view of one stack: the icon, a line for each equipped part and the totals by
 * type of part. The lines and the totals come from one pass, so a part counts in the totals only
 * if it has a line.
 */
#include "world/screens/fleets/FleetShipDetailUI.h"

#include <algorithm>
#include <map>

#include "app/subsystems/SystemManagerExtension.h"
#include "battle/units/records/PartModule.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ships/parts/MilitarySystem.h"
#include "ui/text/UITextHandler.h"
#include "world/screens/fleets/FleetShipIcon.h"

ENGINE_COMPONENT(FleetShipDetailUI);

void FleetShipDetailUI::Init(int shipId, int shipCount, int maxFleetSize,
                             const std::vector<GameLogic::EquipPartInfo>& equipmentList) {
    HOTFIX(Init, shipId, shipCount, maxFleetSize, equipmentList);
    ShipIcon->Init(shipId, shipCount, maxFleetSize, FleetShipIcon::Type::Normal);

    const auto* const military = GetSubsystem<MilitarySystem>();
    std::map<int, float> sums;
    for (std::size_t row = 0; row < std::min(AbilityTitleTexts.Size(), AbilityValueTexts.Size()); ++row) {
        // Lines beyond the equipment and parts that MilitarySystem does not find come out null
        // alike, and both texts of such a line are hidden.
        const auto part =
            military && row < equipmentList.size() ? military->GetPart(equipmentList[row].UniqueID) : nullptr;
        AbilityTitleTexts[row]->GetObject().SetActive(part != nullptr);
        AbilityValueTexts[row]->GetObject().SetActive(part != nullptr);
        if (!part) continue;
        std::string name;
        float value = 0;
        part->GetSettingAbilityData(name, value);
        AbilityTitleTexts[row]->SetStringKey(name);
        AbilityValueTexts[row]->SetText(Core::Format("{0}", value));
        sums[int(part->Type)] += value;
    }
    // Text 0 shows type 1, text 1 type 2 and so on; a type with no part reads 0, because the map
    // creates its missing sum as zero.
    for (std::size_t type = 0; type < EquipmentValueTexts.Size(); ++type)
        EquipmentValueTexts[type]->SetText(Core::Format("{0}", sums[int(type) + 1]));
}
