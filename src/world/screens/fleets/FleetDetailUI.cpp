/*
 * Walks the captain ids of a fleet, fills a card for each captain found and gathers their skill
 * abilities in one AbilitySet, which then becomes the rows of the ability list. Headings and
 * parents without content are hidden. The fleet is only read during Init and not kept, so a later
 * change to it needs another call.
 */
#include "world/screens/fleets/FleetDetailUI.h"

#include <algorithm>
#include <ranges>

#include "app/subsystems/SystemManagerExtension.h"
#include "captains/CaptainSystem.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/ScrollRect.h"
#include "player/abilities/AbilitySet.h"
#include "world/fleets/Fleet.h"
#include "world/screens/fleets/FleetCaptainAbilityUI.h"
#include "world/screens/fleets/FleetCaptainDetailIcon.h"

ENGINE_COMPONENT(FleetDetailUI);

void FleetDetailUI::Init(const Fleet& fleet) {
    HOTFIX(Init, fleet);
    AbilitySet abilities(false);
    bool hasCaptain = false;
    // Stops at the shorter list, so captains beyond the last card add no abilities either.
    for (std::size_t i = 0; i < std::min(CaptainUIs.Size(), fleet.CaptainList.size()); ++i) {
        const auto captain = GetCaptain(fleet.CaptainList[i]);
        CaptainUIs[i]->GetObject().SetActive(captain != nullptr);
        if (!captain) continue;
        hasCaptain = true;
        CaptainUIs[i]->Init(captain);
        abilities.AddAbilityIDList(captain->GetSkillAbilityList(false), captain->Quality);
    }
    CaptainTitleObj->SetActive(hasCaptain);
    CaptainUIParent->SetActive(hasCaptain);

    AbilityParent->SetActive(abilities.Count() > 0);
    // The set is local to Init, so the row filler holds its own copy.
    _abilities.Show(*AbilityObj, std::views::iota(0, abilities.Count()),
                    [abilities](FleetCaptainAbilityItemUI& row, int index) {
                        row.Init(abilities.GetName(index), abilities.GetValueString(index));
                    });
    // Comes last, as the rows decide how long the content is.
    Scroll->SetNormalizedPosition({0, 1});
}

std::shared_ptr<Captain> FleetDetailUI::GetCaptain(int id) {
    HOTFIX_STATIC(FleetDetailUI, GetCaptain, id);
    const auto* const captains = GetSubsystem<CaptainSystem>();
    return captains ? captains->GetCaptain(id) : nullptr;
}
