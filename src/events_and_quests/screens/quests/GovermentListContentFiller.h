#pragma once

#include <vector>

#include "events/component/BaseComponent.h"
#include "events_and_quests/screens/quests/GovermentItemData.h"
#include "ui/lists/RecordRows.h"

class LanguageSwitcher;
class QuestItemClickEvent;
enum class EQuestState : std::int32_t;

/// The list of the government's quests: the recommended ones, then a titled group for each state. It follows the
/// quests by itself, and one of them is always selected.
class GovermentListContentFiller : public BaseComponent {
public:
    /// From the top.
    void Show();
    /// The list keeps its place.
    void Refresh();

    void OnCreated() override;
    void OnStart() override;
    void OnFrame() override;

private:
    using Quest = std::shared_ptr<Wire::QuestState>;

    void UpdateData();
    /// Below 0 when the left one comes first, 0 when it does not matter.
    static int SortMethod(const Quest& left, const Quest& right);
    static int SpecialSort(const Quest& left, const Quest& right);
    void InsertTitleItem(const std::vector<Quest>& questList);
    void ShowRow(Engine::SceneObject& row, const GovermentItemData& data, int index);
    static void SetTitleItem(LanguageSwitcher& titleText, EQuestState state);
    void OnRecvItemClick(const QuestItemClickEvent& event);
    /// The server knows quests that the tables lack.
    void RenewTables();

    Engine::FieldList<Engine::SceneObject> ItemTemplate{this, "ItemTemplate", 3};  ///< by GovermentListItemType
    Engine::Field<::ListScrollRect> ListScrollRect{this, "ListScrollRect"};
    Engine::Field<Engine::SceneObject> allDoneNotice{this, "allDoneNotice"};

    RecordRows _rows{ListScrollRect};
    std::vector<GovermentItemData> _itemListData;
    int _listSelectedIndex = 0;
    bool _lacksQuest = false;  ///< found while the rows were filled
};
