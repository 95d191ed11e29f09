/*
 * Turns one battle record into a row of texts. SimulatorLogCollect copies what is needed out of
 * the record, and InitView later resets a row and goes through the copied pairs of key and value.
 * The table s_places tells for each key which text takes the value and which group it makes
 * visible; a key that is not in the table is not shown.
 */
#include "tools/simulator/launch/SimulatorLogView.h"

#include <algorithm>

namespace SimulateEditor {

ENGINE_COMPONENT(SimulatorLogView);

// For an attack the marks are set even if no flag is, and are then an empty string; InitView tells
// attacks from other records by that. A critical hit for the least damage gives "CL".
SimulatorLogCollect::SimulatorLogCollect(int frame, std::string name, const GameLogic::Simulator::EventLog& usedLog)
    : frameCount(frame), eventName(std::move(name)), logList(usedLog.logList) {
    if (const auto* const attack = dynamic_cast<const GameLogic::Simulator::AttackEventLog*>(&usedLog))
        marks =
            std::string(attack->isMiss ? "M" : "") + (attack->isCritical ? "C" : "") + (attack->isLowbound ? "L" : "");
}

// Holds pointers to members, so that one table serves all rows. Without a shownGroup the key makes
// nothing visible; with isAppended false the value replaces the text instead of following it.
struct SimulatorLogView::Place {
    std::string_view key;
    Text SimulatorLogView::*text;
    Group SimulatorLogView::*shownGroup = nullptr;
    bool isAppended = true;
    std::string_view before = {}, after = {};
};

// The number of entries must match the size in the header. Appended values follow the order of the
// record, not of this table: an ActiveID 12 and then an ActiveName Scout give "12:Scout".
const SimulatorLogView::Place SimulatorLogView::s_places[] = {
    {.key = "ActiveID",
     .text = &SimulatorLogView::attackerText,
     .shownGroup = &SimulatorLogView::attackerRoot,
     .after = ":"},
    {.key = "ActiveName", .text = &SimulatorLogView::attackerText},
    {.key = "ActivePosition", .text = &SimulatorLogView::attackerPosText, .isAppended = false},
    {.key = "PassiveID",
     .text = &SimulatorLogView::defenderText,
     .shownGroup = &SimulatorLogView::defenderRoot,
     .after = ":"},
    {.key = "PassiveName", .text = &SimulatorLogView::defenderText},
    {.key = "PassivePosition", .text = &SimulatorLogView::defenderPosText, .isAppended = false},
    {.key = "Damage",
     .text = &SimulatorLogView::valueText,
     .shownGroup = &SimulatorLogView::valueRoot,
     .isAppended = false},
    {.key = "AHP", .text = &SimulatorLogView::attackerOtherText, .before = "H:"},
    {.key = "AFleet", .text = &SimulatorLogView::attackerOtherText, .before = "F:"},
    {.key = "DHP", .text = &SimulatorLogView::defenderOtherText, .before = "H:"},
    {.key = "DFleet", .text = &SimulatorLogView::defenderOtherText, .before = "F:"},
};

void SimulatorLogView::InitView(const SimulatorLogCollect& entry) {
    // A row is used for one record after another. Groups that the last one showed must go, and
    // texts that get values appended must start empty, or the new values would follow the old
    // ones.
    for (Group* const group : {&attackerRoot, &defenderRoot, &valueRoot, &typeRoot}) (*group)->SetActive(false);
    for (Text* const text : {&attackerText, &defenderText, &typeText, &attackerOtherText, &defenderOtherText})
        (*text)->SetText({});
    frameText->SetText(std::to_string(entry.frameCount));
    eventText->SetText(entry.eventName);
    for (const auto& [key, value] : entry.logList) {
        const auto* const place = std::ranges::find(s_places, key, &Place::key);
        if (place == std::end(s_places)) continue;
        Engine::Text& text = *(this->*place->text);
        std::string shown = place->isAppended ? text.GetText() : std::string();
        text.SetText(shown.append(place->before).append(value).append(place->after));
        if (place->shownGroup) (this->*place->shownGroup)->SetActive(true);
    }
    // An attack shows both sides and the type group even if its marks are empty.
    if (!entry.marks) return;
    typeText->SetText(*entry.marks);
    for (Group* const group : {&attackerRoot, &defenderRoot, &typeRoot}) (*group)->SetActive(true);
}

}  // namespace SimulateEditor
