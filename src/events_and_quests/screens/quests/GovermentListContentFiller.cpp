/*
 * Builds the list of government quests and keeps track of which row is selected. UpdateData sorts
 * a local list of the quests, InsertTitleItem turns it into row records with titles between the
 * groups, and _rows calls ShowRow to fill each row from its record. Quest events lead back to
 * Refresh, and a click on a row only moves _listSelectedIndex. A quest that the tables lack sets a
 * flag, on which OnFrame acts later.
 */
#include "events_and_quests/screens/quests/GovermentListContentFiller.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "app/tables/TableSystem.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/QuestEvents.h"
#include "events_and_quests/conditions/ConditionTypes.h"
#include "events_and_quests/quests/AchievementEvents.h"
#include "events_and_quests/quests/AchievementSystem.h"
#include "events_and_quests/quests/QuestGroup.h"
#include "events_and_quests/screens/quests/QuestListItem.h"
#include "protocol/messages/Store.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/base/ConditionSettings.h"
#include "tables/player/QuestSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/lists/ListScrollRect.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(GovermentListContentFiller);

void GovermentListContentFiller::OnCreated() {
    HOTFIX(OnCreated);
    // The templates are only patterns for _rows, so they must not show up as rows themselves.
    for (Engine::SceneObject* const row : ItemTemplate) row->SetActive(false);
}

void GovermentListContentFiller::OnStart() {
    HOTFIX(OnStart);
    RegisterListener<GetQuestRewardResponseEvent>(&GovermentListContentFiller::Refresh);
    RegisterListener<NotifyQuestInfoEvent>(&GovermentListContentFiller::Refresh);
    RegisterListener<GetQuestInfoResponseEvent>(&GovermentListContentFiller::Refresh);
    RegisterListener(&GovermentListContentFiller::OnRecvItemClick);
}

void GovermentListContentFiller::Show() {
    HOTFIX(Show);
    UpdateData();
    _rows.Show();
}

void GovermentListContentFiller::Refresh() {
    HOTFIX(Refresh);
    UpdateData();
    _rows.Update();
}

void GovermentListContentFiller::UpdateData() {
    HOTFIX(UpdateData);
    const auto* const government = GetSubsystem<AchievementSystem>();
    std::vector<Quest> quests;
    // The sort below works on this local list, so the order inside the quest group is not touched.
    if (government && government->QuestGroup()) quests = government->QuestGroup()->Get();
    // The sort is stable, so quests that compare as 0 keep the order in which the group gave them.
    std::ranges::stable_sort(quests, [](const Quest& left, const Quest& right) { return SortMethod(left, right) < 0; });
    InsertTitleItem(quests);
    // Needs a group that exists and is empty; while there is no group yet, an empty list does not
    // mean that all is done.
    allDoneNotice->SetActive(government && government->QuestGroup() && quests.empty());
    // The template is picked by the enum's value: 0 for recommended, 1 for general, 2 for title.
    // The callback holds its own copy of the record and its own index, since the next UpdateData
    // clears _itemListData.
    for (int index = 0; const GovermentItemData& data : _itemListData)
        _rows.Add(*ItemTemplate[std::size_t(data.ItemType)],
                  [this, data, index = index++](Engine::SceneObject& row) { ShowRow(row, data, index); });
}

// Recommended quests (eInside) come first and are equal among themselves. The others go by the
// value of their state, which keeps a state's quests together as InsertTitleItem needs, and
// SpecialSort decides within one state.
int GovermentListContentFiller::SortMethod(const Quest& left, const Quest& right) {
    HOTFIX_STATIC(GovermentListContentFiller, SortMethod, left, right);
    const bool isLeftInside = left->state == EQuestState::eInside, isRightInside = right->state == EQuestState::eInside;
    if (isLeftInside != isRightInside) return isLeftInside ? -1 : 1;
    if (isLeftInside) return 0;
    if (left->state != right->state) return left->state < right->state ? -1 : 1;
    return SpecialSort(left, right);
}

// Puts quests whose first condition is eQuest_Progress ahead of the others: if only the left one
// is such a quest, the result is 0 - 1 = -1. Only the first condition counts, and a quest without
// a table row or conditions is treated as an ordinary one.
int GovermentListContentFiller::SpecialSort(const Quest& left, const Quest& right) {
    HOTFIX_STATIC(GovermentListContentFiller, SpecialSort, left, right);
    const auto isAboutQuests = [](const Quest& quest) {
        const auto* const row = TableManager::QuestSettings::Get(quest->questId);
        const auto conditions = row ? TableManager::ConditionSettings::GetConditionByOtherId(row->Condition) : nullptr;
        return conditions && !conditions->empty() &&
               EConditionType(conditions->front()->Type) == EConditionType::eQuest_Progress;
    };
    return int(isAboutQuests(right)) - int(isAboutQuests(left));
}

// Expects a sorted list, as a title is added wherever the state changes. The states eInside,
// eFinished, eFinished, eCity give six rows: quest, title, quest, quest, title, quest. Starting
// from eInside gives the first group after the recommended quests its title, even when there are
// no recommended ones.
void GovermentListContentFiller::InsertTitleItem(const std::vector<Quest>& questList) {
    HOTFIX(InsertTitleItem, questList);
    _itemListData.clear();
    int previous = int(EQuestState::eInside);
    for (const Quest& quest : questList) {
        const bool isRecommended = quest->state == EQuestState::eInside;
        if (!isRecommended && quest->state != previous) _itemListData.push_back({quest, GovermentListItemType::Title});
        _itemListData.push_back(
            {quest, isRecommended ? GovermentListItemType::RecommendQuest : GovermentListItemType::GeneralQuest});
        previous = quest->state;
    }
    // The clamp below needs at least one row, or its upper bound would be -1 and lie under the
    // lower one.
    if (_itemListData.empty()) return;
    // A title is never the last row.
    _listSelectedIndex = std::clamp(_listSelectedIndex, 0, int(_itemListData.size()) - 1);
    if (_itemListData[std::size_t(_listSelectedIndex)].ItemType == GovermentListItemType::Title) ++_listSelectedIndex;
}

// The index is compared when the row is filled, not when it was added, so a row filled later
// follows a click made in between. A missing quest is only noted here, because RenewTables
// destroys the window whose rows are being filled.
void GovermentListContentFiller::ShowRow(Engine::SceneObject& row, const GovermentItemData& data, int index) {
    HOTFIX(ShowRow, row, data, index);
    if (data.ItemType == GovermentListItemType::Title)
        SetTitleItem(*row.GetInChildren<LanguageSwitcher>(Engine::Inactive::Include),
                     data.Quest->state.As<EQuestState>());
    else if (!row.Get<QuestListItem>()->Init(index, data, index == _listSelectedIndex))
        _lacksQuest = true;
}

void GovermentListContentFiller::SetTitleItem(LanguageSwitcher& titleText, EQuestState state) {
    HOTFIX_STATIC(GovermentListContentFiller, SetTitleItem, titleText, state);
    switch (state) {
        case EQuestState::eFinished:
            return titleText.SetStringKey("{UI_Administration_100004}");
        case EQuestState::eCity:
            return titleText.SetStringKey("{UI_Administration_100005}");
        case EQuestState::eArmy:
            return titleText.SetStringKey("{UI_Administration_100006}");
        case EQuestState::eTech:
            return titleText.SetStringKey("{UI_Administration_100007}");
        case EQuestState::eChallenge:
            return titleText.SetStringKey("{UI_Administration_100008}");
        case EQuestState::eGrowth:
            return titleText.SetStringKey("{UI_Administration_100009}");
        // Other states leave the text as it is; eInside does not get here, since recommended
        // quests have no title.
        default:
            return;
    }
}

void GovermentListContentFiller::OnRecvItemClick(const QuestItemClickEvent& event) {
    HOTFIX(OnRecvItemClick, event);
    // The row's place may be that of an older list.
    const auto quest = std::ranges::find_if(_itemListData, [&event](const GovermentItemData& data) {
        // A title carries the same quest as the row below it and would be found first, so titles
        // are skipped. If the quest is no longer listed, the selection stays.
        return data.ItemType != GovermentListItemType::Title && data.Quest->questId == event.QuestId();
    });
    if (quest != _itemListData.end()) _listSelectedIndex = int(quest - _itemListData.begin());
}

// The flag is cleared before the window is looked at, so one find leads to one renewal at most,
// and a find in a hidden window is dropped.
void GovermentListContentFiller::OnFrame() {
    HOTFIX(OnFrame);
    // A hidden window fills its rows again when it is shown.
    if (std::exchange(_lacksQuest, false) && UIManager::Instance()->IsShow(UIName::GovermentUI)) RenewTables();
}

void GovermentListContentFiller::RenewTables() {
    HOTFIX(RenewTables);
    if (auto* const tables = GetSubsystem<TableSystem>()) tables->LoadRemoteSetting();
    UIManager::Instance()->DestroyUI(UIName::GovermentUI);
    HintManager::PushHintMessage("Message_100104");
}
