/*
 * Fills one captain card in a single pass: the portrait, the name from the settings table, the
 * fleet size bonus and the skill texts, the last through a formatter that prints raw numbers.
 */
#include "world/screens/fleets/FleetCaptainDetailIcon.h"

#include "captains/Captain.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/items/AbilitySettings.h"
#include "tables/ships/CaptainSettings.h"
#include "ui/text/UITextHandler.h"
#include "world/screens/fleets/FleetCaptainIcon.h"

ENGINE_COMPONENT(FleetCaptainDetailIcon);

namespace {

/// As a bare number, whatever the ability is.
std::string PlainValue(const TableManager::AbilitySetting& ability, int quality) {
    // Qualities count from 1 and the list from 0, so quality 3 reads values[2]. A quality of 0, or
    // one past the end of the list, gives an empty text.
    const auto& values = ability.ValueList();
    const bool isKnown = quality >= 1 && quality <= int(values.size());
    return isKnown ? Core::Format("{0}", values[std::size_t(quality - 1)]) : "";
}

}  // namespace

void FleetCaptainDetailIcon::Init(const std::shared_ptr<Captain>& captain) {
    HOTFIX(Init, captain);
    const auto* const row = TableManager::CaptainSettings::Get(captain->ID);
    Icon->Init(captain, FleetCaptainIcon::Type::Normal);
    NameText->SetStringKey(row ? row->Name : "");
    FleetSizeText->SetText(Core::Format("+{0:#,0}", captain->GetMaxFleetSize()));
    _skills.Show(*captain, &PlainValue);
}
