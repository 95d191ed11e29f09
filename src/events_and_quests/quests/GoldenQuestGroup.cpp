/*
 * Turns the server's records into GoldenQuestInfo and holds the current quest apart from the
 * offers, which are keyed by group. SetCurrentQuest and UpdateQuests each replace their own part
 * completely and leave the other alone. Titles and progress texts are looked up in the tables at
 * each call, not stored.
 */
#include "events_and_quests/quests/GoldenQuestGroup.h"

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Store.h"
#include "services/localisation/LocalizationManager.h"
#include "services/time/WireTime.h"
#include "tables/player/QuestSettings.h"

// The record gives its start as an offset from WireTimeStart; the sum is the start date that
// Equals compares.
GoldenQuestInfo::GoldenQuestInfo(const Wire::GoldQuestState& record)
    : BaseSchedule(Utility::Time::WireTimeStart + record.startTimeOffset, record.duration),
      questId(record.questId),
      state(record.state.As<EGoldQuestState>()),
      value(record.value),
      Group(record.group) {}

bool GoldenQuestInfo::Equals(const GoldenQuestInfo& other) const {
    HOTFIX(Equals, other);
    return questId == other.questId && StartDate == other.StartDate;
}

std::string GoldenQuestInfo::TitleText() const {
    HOTFIX(TitleText);
    const auto* const row = TableManager::GoldenQuestSettings::Get(questId);
    if (!row) return {};
    std::string translated;
    // A name without a translation is returned raw, without passing through GetConditionName.
    return LocalizationManager::GetTextValue(row->Name, translated) ? row->GetConditionName(translated) : row->Name;
}

std::string GoldenQuestInfo::ProgressText() const {
    HOTFIX(ProgressText);
    const auto* const row = TableManager::GoldenQuestSettings::Get(questId);
    return row ? row->GetConditionProgress(value) : "";
}

void GoldenQuestGroup::SetCurrentQuest(const Wire::GoldQuestState* record) {
    HOTFIX(SetCurrentQuest, record);
    // An id of 0 means no quest, just as null does.
    _curQuest = record && record->questId != 0 ? GoldenQuestInfo(*record) : GoldenQuestInfo::NONE();
    Debug::LogFormat("#8971 System**************{0}", record ? record->value.Value() : 0);
}

void GoldenQuestGroup::UpdateQuests(const std::vector<std::shared_ptr<Wire::GoldQuestState>>& records) {
    HOTFIX(UpdateQuests, records);
    // Emptied first, so a group that the records no longer mention loses its offer.
    _dicInfos.clear();
    for (const auto& record : records) {
        if (record->state == EGoldQuestState::eNONE) throw std::runtime_error("發生可怕的事情囉");
        // try_emplace never overwrites: it reports false when the group already has an offer,
        // which is how a duplicate is noticed.
        if (!_dicInfos.try_emplace(record->group, *record).second)
            throw std::runtime_error(Core::Format("Group {0} has two quests for gold", record->group.Value()));
    }
}

void GoldenQuestGroup::GetSortedQuest(std::vector<GoldenQuestInfo>& list) const {
    HOTFIX(GetSortedQuest, list);
    // The current quest is always at index 0, and the offers begin at index 1.
    list = {_curQuest};
    for (const auto& [group, offer] : _dicInfos) list.push_back(offer);
}

void GoldenQuestGroup::Clear() {
    HOTFIX(Clear);
    _curQuest = GoldenQuestInfo::NONE();
    _dicInfos.clear();
}
