/*
 * Asks for the player's abilities and power by event and writes the answers as lines into two
 * columns, one for the server's figures and one for the client's. ExecuteQuery only sends the
 * requests; the answers arrive later at the listeners that OnStart registers. Power records are
 * sorted by the same key on both sides, so that the columns can be read against each other. Fill
 * then replaces a column's lines with what a formatter makes of each record.
 */
#include "tools/console/panel/PmCmdQueryPanel.h"

#include <functional>

#include "app/CommonNames.h"
#include "core/text/ParseInteger.h"
#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"
#include "player/debug/QueryEvents.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/items/AttributeTypeSettings.h"
#include "tools/console/commands/PmMsgFiller.h"
#include "ui/text/UIConstantTable.h"

ENGINE_COMPONENT(PmCmdQueryPanel);

namespace {

using Detail = Wire::MSG_GS2CL_QUERY_POWER_DETAIL_RESPONSE;
template <class Record>
using Records = std::vector<std::shared_ptr<Record>>;

// Replaces what the column held. A formatter drops an entry by returning an empty string, and an
// empty list leaves the column empty.
template <class Entries, class Line>
void Fill(PmMsgFiller& column, const Entries& entries, const Line& lineOf) {
    column.Clear();
    column.BeginBulkMessage();
    for (const auto& entry : entries)
        if (const std::string line = lineOf(entry); !line.empty()) column.AddRawMessage(line);
    column.EndBulkMessage();
}

/// The largest first.
template <class Record, class Key>
Records<Record> Sorted(Records<Record> records, const Key& key) {
    // The list came by value, so only this copy of the pointers is reordered and the message keeps
    // its own order. No pointer may be null. Pairs compare by their first part and then by the
    // second: (7,2) comes before (7,1), and that before (3,9).
    std::ranges::sort(records, std::greater(), [&](const auto& record) { return key(*record); });
    return records;
}

// The number stands beside the name because it is what one types into queryParam to see this
// source item by item.
std::string Source(EPowerModuleType source) {
    return Core::Format("[SRC({0}){1}] ", int(source), UIConstantTable::PowerSource().GetEnumNameByValue(int(source)));
}

std::string AbilityLine(const EventQueryAbilityState::AbilityInfo& ability) {
    const int source = int(ability.source);
    // The table's key packs both parts into one number: type 12 with target 3 gives 1203. This
    // holds as long as targets stay below 100.
    const int keyId = int(unsigned(ability.type) * 100 + unsigned(ability.target));
    const auto* const attribute = TableManager::AttributeTypeSettings::Get(keyId);
    // Without a table row for the key the line still names the ability, as its type and target
    // with an arrow between them.
    const std::string name = attribute ? LocalizationManager::GetTextValue(attribute->Name)
                                       : Core::Format("{0}->{1}", ability.type, Core::EnumText(ability.target));
    return Core::Format("[SRC({0}){1}] ATTR({2}) {3},VAL({4:0.#####})", source,
                        UIConstantTable::AbilitySource().GetEnumNameByValue(source), keyId, name, ability.value);
}

// One line for each record; those without power are left out where they would only fill the list.

std::string ShowCityPowerDetail(const Detail::City& city) {
    // The empty string makes Fill leave the record out.
    if (city.power <= 0) return {};
    return Source(EPowerModuleType::ePOWER_MODULE_TYPE_CITY) + Core::Format("buildingId({0}) spaceId({1}) power({2})",
                                                                            city.buildingId.Value(),
                                                                            city.spaceId.Value(), city.power.Value());
}

// Unlike cities, ships and player levels, a part is listed even if its power is 0.
std::string ShowPartPowerDetail(const Detail::Part& part) {
    return Source(EPowerModuleType::ePOWER_MODULE_TYPE_PART) +
           Core::Format("id({0}) enhancementLv({1}) quality({2}) power({3}) ", part.id.Value(),
                        part.enhancementLv.Value(), part.quality.Value(), part.power.Value());
}

std::string ShowShipPowerDetail(const Detail::Ship& ship) {
    if (ship.power <= 0) return {};
    return Source(EPowerModuleType::ePOWER_MODULE_TYPE_SHIP) + Core::Format("id({0}) count({1}) state({2}) power({3}) ",
                                                                            ship.id.Value(), ship.count.Value(),
                                                                            ship.state.Value(), ship.power.Value());
}

// The records are player levels, whatever the name says, and the id in the line is the level
// itself.
std::string ShowTalentPowerDetail(const Detail::PlayerLevel& level) {
    if (level.power <= 0) return {};
    return Source(EPowerModuleType::ePOWER_MODULE_TYPE_PLAYER_LV) +
           Core::Format("id({0}) power({1}) ", level.lv.Value(), level.power.Value());
}

std::string ShowTechPowerDetail(const Detail::Tech& tech) {
    return Source(EPowerModuleType::ePOWER_MODULE_TYPE_TECH) +
           Core::Format("id({0}) power({1}) ", tech.id.Value(), tech.power.Value());
}

std::string ShowQuestPowerDetail(const Detail::Quest& quest) {
    return Source(EPowerModuleType::ePOWER_MODULE_TYPE_QUEST) +
           Core::Format("id({0}) power({1}) ", quest.id.Value(), quest.power.Value());
}

/// A header, and below it the skills that count.
std::string ShowCaptainPowerDetail(const Detail::Captain& captain, const Records<Detail::CaptainSkill>& skills) {
    // The header ends with a line break inside the same string, so a captain and its skills reach
    // the column as one message.
    std::string line = Source(EPowerModuleType::ePOWER_MODULE_TYPE_CAPTAIN) +
                       Core::Format("id({0}) level({1}) rank({2}) power({3})\n", captain.id.Value(),
                                    captain.level.Value(), captain.rank.Value(), captain.power.Value());
    // Skills 2, 5 and 7 with power 10, 0 and 30 give "(7:30)(2:10)". The sorting works on a copy,
    // so the captain's record stays as it is.
    for (const auto& skill : Sorted(skills, [](auto& one) { return int(one.id); }))
        if (skill->power != 0) line += Core::Format("({0}:{1})", skill->id.Value(), skill->power.Value());
    return line;
}

// Record is deduced from the list and from lineOf alike, so a formatter for another kind of record
// does not compile.
template <class Record, class Key>
void ShowPowerDetail(PmMsgFiller& column, const Records<Record>& records, const Key& key,
                     std::string (*lineOf)(const Record& record)) {
    Fill(column, Sorted(records, key), [lineOf](const auto& record) { return lineOf(*record); });
}

/// Skills that are not given apart are the captains' own.
void ShowCaptainPowerDetail(PmMsgFiller& column, const Records<Detail::Captain>& captains,
                            const std::map<int, Records<Detail::CaptainSkill>>& skillsById = {}) {
    Fill(column, Sorted(captains, [](auto& captain) { return int(captain.id); }), [&](const auto& captain) {
        // With the default empty map this finds nothing, and each captain's own list is used. An
        // id that is found with an empty list shows no skills; it does not fall back to the
        // captain's own.
        const auto found = skillsById.find(captain->id);
        return ShowCaptainPowerDetail(*captain, found == skillsById.end() ? captain->skill : found->second);
    });
}

}  // namespace

void PmCmdQueryPanel::OnStart() {
    // The requests carry no callback, so the answers reach the panel through these listeners
    // alone.
    RegisterListener(&PmCmdQueryPanel::UpdateQueryAbilityResult);
    RegisterListener(&PmCmdQueryPanel::UpdateQueryPowerResult);
    RegisterListener(&PmCmdQueryPanel::UpdateQueryPowerDetailResult);
}

// The questions.

void PmCmdQueryPanel::ExecuteQuery() {
    // Toggles count by their place in the list: the first asks for abilities, the second for
    // power. A place beyond the end counts as off, so a panel with fewer toggles still works.
    const auto isOn = [this](std::size_t index) { return index < queryToggle.Size() && queryToggle[index]->IsOn(); };
    if (isOn(0)) QueryPlayerAbility("Query Player Ability List");
    if (isOn(1)) QueryPlayerPower("Query Player Power List");
}

void PmCmdQueryPanel::QueryPlayerAbility(const std::string& requestName) {
    SendEvent(EventQueryAbilityRequest::Alloc(requestName));
}

void PmCmdQueryPanel::QueryPlayerPower(const std::string&) {
    const std::string& source = queryParam->GetText();
    // No text asks for the power of the sources, and a number asks for the details of that one
    // source. Text that does not parse as an integer sends nothing.
    if (source.empty())
        SendEvent(EventQueryPowerRequest::Alloc());
    else if (const auto type = Core::ParseInteger<int>(source))
        SendEvent(EventQueryPowerDetailRequest::Alloc(*type));
}

// The answers.

void PmCmdQueryPanel::UpdateQueryAbilityResult(const EventQueryAbilityState& state) {
    // An empty answer leaves the column as it was. The client's column is not touched here and
    // keeps the lines of an earlier query.
    if (!state.AbilityList.empty()) Fill(*messages, state.AbilityList, &AbilityLine);
}

void PmCmdQueryPanel::UpdateQueryPowerResult(const EventQueryPowerState& state) {
    const auto show = [](PmMsgFiller& column, const EventQueryPowerState::List& shares) {
        // A side without shares keeps its earlier lines, whereas an empty list of details clears
        // its column.
        if (shares.empty()) return;
        // The key is the source's number, so the lines run from the highest source down and not by
        // power.
        Fill(column, Sorted(shares, [](auto& share) { return int(share.type); }), [](const auto& share) {
            return Source(EPowerModuleType(int(share->type))) + Core::Format("power({0})", share->power.Value());
        });
    };
    show(*messages, state.PowerList);
    show(*messagesClient, state.ClientPowerList);
}

void PmCmdQueryPanel::UpdateQueryPowerDetailResult(const EventQueryPowerDetailState& state) {
    // The answer must carry a response, since it is dereferenced unchecked and its type decides
    // which lists are read.
    const Detail& server = *state.QueryResponse;
    const auto byId = [](auto& record) { return int(record.id); };
    // One key and one formatter serve both sides, which keeps order and wording equal. Both
    // columns are filled anew, so neither keeps lines of another source.
    const auto show = [this](const auto& ofServer, const auto& ofClient, const auto& key, auto* lineOf) {
        ShowPowerDetail(*messages, ofServer, key, lineOf);
        ShowPowerDetail(*messagesClient, ofClient, key, lineOf);
    };
    switch (EPowerModuleType(int(server.type))) {
        using enum EPowerModuleType;
        case ePOWER_MODULE_TYPE_CITY:
            // Buildings of one id stand together, and among them the higher space comes first.
            return show(
                server.ciyies, state.ClientCities,
                [](auto& city) { return std::pair(int(city.buildingId), int(city.spaceId)); }, &ShowCityPowerDetail);
        case ePOWER_MODULE_TYPE_PART:
            return show(server.parts, state.ClientParts, byId, &ShowPartPowerDetail);
        case ePOWER_MODULE_TYPE_SHIP:
            // The state is the second key, so the rows of one ship id stay together even if it
            // occurs in several states.
            return show(
                server.ships, state.ClientShips, [](auto& ship) { return std::pair(int(ship.id), int(ship.state)); },
                &ShowShipPowerDetail);
        case ePOWER_MODULE_TYPE_PLAYER_LV:
            return show(
                server.playerlevel, state.ClientTalent, [](auto& level) { return int(level.lv); },
                &ShowTalentPowerDetail);
        case ePOWER_MODULE_TYPE_TECH:
            return show(server.tech, state.ClientTech, byId, &ShowTechPowerDetail);
        case ePOWER_MODULE_TYPE_CAPTAIN:
            ShowCaptainPowerDetail(*messages, server.captain);
            // The client's skills come in a map apart from its captains, while the server's lie in
            // the captains' records.
            return ShowCaptainPowerDetail(*messagesClient, state.ClientCaptain, state.ClientCaptainSkill);
        case ePOWER_MODULE_TYPE_QUEST:
            ShowPowerDetail(*messages, server.quest, byId, &ShowQuestPowerDetail);
            return messagesClient->Clear();  // it works none out
        // For a source without a case here both columns keep what they show.
        default:
            return;
    }
}
