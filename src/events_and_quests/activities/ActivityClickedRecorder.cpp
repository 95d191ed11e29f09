/*
 * Keeps a list of ids as JSON text under one settings key. The static calls read that text afresh
 * each time, so no list lives on between them; CheckActivity also writes it back.
 */
#include "events_and_quests/activities/ActivityClickedRecorder.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/device/StoredSettings.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"

void ActivityClickedRecorder::CheckActivity(int id) {
    HOTFIX_STATIC(ActivityClickedRecorder, CheckActivity, id);
    ActivityClickedRecorder recorder = Read();
    recorder.Check(id);
    recorder.Write();
}

bool ActivityClickedRecorder::Contains(int id) {
    HOTFIX_STATIC(ActivityClickedRecorder, Contains, id);
    return Read().IsContains(id);
}

ActivityClickedRecorder ActivityClickedRecorder::Read() {
    ActivityClickedRecorder recorder;
    // Text that does not parse gives a discarded value instead of an exception; find then answers
    // end() and the record stays empty.
    const auto stored =
        nlohmann::json::parse(Engine::Service<Engine::StoredSettings>().Text(ActivityCheckKey), nullptr, false);
    const auto list = stored.find("CheckList");
    // One entry that is no integer rejects the whole list.
    if (list != stored.end() && list->is_array() && std::ranges::all_of(*list, &nlohmann::json::is_number_integer))
        list->get_to(recorder.CheckList);
    return recorder;
}

void ActivityClickedRecorder::Write() const {
    Engine::Service<Engine::StoredSettings>().Set(ActivityCheckKey, nlohmann::json{{"CheckList", CheckList}}.dump());
}

void ActivityClickedRecorder::Check(int id) {
    HOTFIX(Check, id);
    // Keeps ids unique: with 3 and 7 stored, 7 changes nothing and 9 is appended.
    if (!IsContains(id)) CheckList.push_back(id);
}

bool ActivityClickedRecorder::IsContains(int id) const {
    HOTFIX(IsContains, id);
    return std::ranges::count(CheckList, id) > 0;
}
