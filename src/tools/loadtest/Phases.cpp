/*
 * Drives the robots through a round of settings. BeginPhase takes a row of the table by its
 * running number, sets the panel's toggles from it together with a fixed common set, and then
 * types game master commands that hand out resources and the row's own items. No state is kept
 * here between calls, so the caller has to count the phases up.
 */
#include "tools/loadtest/Phases.h"

#include "tools/loadtest/Panel.h"

namespace LoadTest {

namespace {

struct Phase {
    std::vector<std::string_view> toggles;
    std::vector<std::string> supplies;
};

// One row for a phase, in the order of play. Toggles are looked up by name on the panel, so a
// misspelt one throws when its phase begins.
const std::array<Phase, PhaseCount> Phases{{
    // They grow, and find each other.
    {{"needGuildToggle", "autoSingleMailToggle", "autoUseExpItemToggle", "talentToggle", "autoUseResourceItemToggle"},
     {"pm addattr exp 30000", "pm additem 10101 2", "pm additem 10201 1", "pm additem 12101 2", "pm additem 12201 2",
      "pm addattr gold 2000"}},
    // With all troops at home they can move.
    {{"needGuildToggle", "flyToLeaderToggle", "autoGuildMailToggle", "autoRecallArrivedTroopToggle", "captainToggle",
      "equipToggle"},
     {"pm additem 10601 3", "pm additem 27911 8", "pm additem 27921 8", "pm additem 27931 8"}},
    {{"needGuildToggle", "gatherResToggle", "attachAliensToggle", "autoUsePackItemToggle", "pveSweepToggle"},
     {"pm additem 40101 1", "pm additem 40201 1"}},
    {{"createRallyToggle", "joinRallyToggle", "attachCaptitleToggle", "autoGroupMailToggle",
      "autoRecallArrivedTroopToggle", "autoSpeedUpShipProduceToggle"},
     {"pm additem 20101 5"}},
    {{"transportResToggle", "autoSpeedUpTroopToggle", "attachAliensToggle", "autoRecallTroopToggle",
      "autoRecallArrivedTroopToggle", "autoSpeedUpBuildingToggle", "autoSpeedUpTechToggle"},
     {"pm additem 20102 5", "pm additem 27201 2"}},
    // They part.
    {{"tryLeaveGuildToggle", "autoTransportToggle", "autoRecallArrivedTroopToggle"}, {}},
}};

// SwitchOn turns off what it is not given, so these are added to the toggles of every phase.
constexpr std::string_view Always[] = {"autoAddShipToggle", "buildingToggle",     "techToggle",
                                       "shipToggle",        "getRewardToggle",    "newbieSpecialToggle",
                                       "sendHelpToggle",    "receieveGiftToggle", "autoChatToggle"};

}  // namespace

void BeginPhase(const Panel& panel, std::size_t number) {
    // Numbers past the table start over: 7 gives row 1.
    const Phase& phase = Phases[number % PhaseCount];
    std::vector<std::string_view> toggles = phase.toggles;
    toggles.insert(toggles.end(), std::begin(Always), std::end(Always));
    panel.SwitchOn(toggles);
    // The tutorial waits for a command centre, to which robots come late, and for a batch of destroyers.
    if (number == 0) panel.Command("pm setcitybuildinglevel 26 1");
    // PhaseCount is even, so a row gets the same target in every round: rows 0, 2 and 4 get 201,
    // the others 0.
    panel.Type("shipProduceTargetInput", number % 2 == 0 ? "201" : "0");
    for (const std::string resource : {"food", "metal", "oil", "uranium"})
        panel.Command("pm addattr " + resource + " 50000");
    for (const std::string& supply : phase.supplies) panel.Command(supply);
}

}  // namespace LoadTest
