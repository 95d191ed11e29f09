/*
 * Lists what the captains of a fleet add to it. Refresh writes the maximum fleet size, sums up the
 * captains' abilities and own fleet sizes, and queues one row for the sizes and one for each
 * ability before it shows them all.
 */
#include "world/screens/fleets/FleetCaptainAbilityUI.h"

#include <ranges>

#include "app/subsystems/SystemManagerExtension.h"
#include "captains/Captain.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "player/abilities/AbilitySet.h"
#include "player/system/PlayerSystem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/text/UITextHandler.h"
#include "world/screens/fleets/IMaxFleetProvider.h"

ENGINE_COMPONENT(FleetCaptainAbilityItemUI);
ENGINE_COMPONENT(FleetCaptainAbilityUI);

void FleetCaptainAbilityItemUI::Init(const std::string& nameKey, const std::string& value) {
    HOTFIX(Init, nameKey, value);
    NameText->SetStringKey(nameKey);
    InitValue(value);
}

void FleetCaptainAbilityItemUI::InitValue(const std::string& value) {
    HOTFIX(InitValue, value);
    ValueText->SetText(value);
}

void FleetCaptainAbilityUI::Refresh(const std::vector<std::shared_ptr<Captain>>& captains) {
    HOTFIX(Refresh, captains);
    FleetSizeUI->InitValue(ORVUtility::ConvertIntToStringWithCommas(MaxFleetSize()));
    AbilitySet abilities;
    int addFleetSize = 0;
    for (const auto& captain : captains) {
        // Empty places in the list are allowed and add nothing.
        if (!captain) continue;
        abilities.AddAbilityIDList(captain->GetSkillAbilityList(false), captain->Quality);
        addFleetSize += captain->GetMaxFleetSize();
    }
    // This row comes first and is there even if the sum is 0.
    _rows.Add(*ItemUI, [addFleetSize](FleetCaptainAbilityItemUI& row) {
        row.Init("{UI_CommandCenter_Info_14}", ORVUtility::ConvertIntToStringWithCommas(addFleetSize));
    });
    // The abilities are captured by copy, so filling a row does not depend on the local set.
    _rows.Add(*ItemUI, std::views::iota(0, abilities.Count()), [abilities](FleetCaptainAbilityItemUI& row, int index) {
        row.Init(abilities.GetName(index), abilities.GetValueString(index));
    });
    _rows.Show();
}

// A provider, if set, takes precedence over the player's own maximum. With neither the size is 0.
int FleetCaptainAbilityUI::MaxFleetSize() const {
    HOTFIX(MaxFleetSize);
    if (_maxFleetProvider) return _maxFleetProvider->GetMaxFleetSize();
    const auto* const player = GetSubsystem<PlayerSystem>();
    return player ? player->MaxFleetSize().Value() : 0;
}
