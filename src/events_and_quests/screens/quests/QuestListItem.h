#pragma once

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "events_and_quests/screens/quests/GovermentItemData.h"

class SpriteSwitcher;
enum class EQuestType : int;

namespace TableManager {
class QuestSetting;
}

namespace Engine {
class Button;
class Text;
class Toggle;
}  // namespace Engine

/// One of the government's quests. Selecting it shows its rewards, which can be collected here once it is finished.
class QuestListItem : public BaseComponent {
public:
    /// False for a quest that the tables lack. A row that is selected announces itself inside the call.
    bool Init(int index, const GovermentItemData& itemData, bool isSelected);

    void OnSelectQuestItem();
    void OnClickReceive();

    void OnCreated() override;
    void OnStart() override;

private:
    void ShowProgress(const TableManager::QuestSetting& quest);
    static void SetQuestType(Engine::Text& titleText, EQuestType type);
    void OnToggleValueChanged(bool isOn);
    void RefreshDebugInfo(bool pre, bool now);
    int ShownQuest() const;

    static constexpr auto Optional = Engine::Unset::StaysEmpty;

    Engine::Field<Engine::Text> QuestName{this, "QuestName"};
    Engine::Field<Engine::Text> ProgressText{this, "ProgressText"};
    Engine::Field<Engine::Text> QuestTypeText{this, "QuestTypeText", Optional};
    Engine::Field<Engine::Button> ReceiveButton{this, "ReceiveButton", Optional};
    Engine::Field<Engine::Button> SelectButton{this, "SelectButton", Optional};
    Engine::Field<Engine::SceneObject> Hightlight{this, "Hightlight"};
    Engine::Field<Engine::Toggle> Toggle{this, "Toggle"};                    ///< keeps one row selected
    Engine::Field<SpriteSwitcher> QuestImage{this, "QuestImage", Optional};  ///< by the quest's type
    Engine::Field<Engine::Text> QuestId{this, "QuestId", Optional};          ///< for developers

    GovermentItemData _itemData;
    int _listIndex = 0;
    std::shared_ptr<CommonUtility::EventSystem::PropertyListener<bool>> _listener;
};
