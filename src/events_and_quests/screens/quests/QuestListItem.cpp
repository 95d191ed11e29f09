/*
 * Fills one quest row and reports its selection to the list and the reward panel. Init stores the
 * record and draws from it; after that, clicks send a QuestItemClickEvent or ask AchievementSystem
 * for the reward. The same class serves different row templates, so the optional fields are tested
 * before use.
 */
#include "events_and_quests/screens/quests/QuestListItem.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "events/catalogue/QuestEvents.h"
#include "events/properties/PropertyKey.h"
#include "events_and_quests/quests/AchievementSystem.h"
#include "events_and_quests/quests/QuestTypes.h"
#include "events_and_quests/screens/quests/QuestTexts.h"
#include "protocol/messages/Store.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/player/QuestSettings.h"
#include "ui/images/SpriteSwitcher.h"

ENGINE_COMPONENT(QuestListItem);

void QuestListItem::OnCreated() {
    HOTFIX(OnCreated);
    _listener = SubscribeProperty<bool>(PropertyKey::DebugInfoSwitch, &QuestListItem::RefreshDebugInfo);
}

void QuestListItem::OnStart() {
    HOTFIX(OnStart);
    if (ReceiveButton) ReceiveButton->onClick.Add(this, &QuestListItem::OnClickReceive);
    if (SelectButton) SelectButton->onClick.Add(this, &QuestListItem::OnSelectQuestItem);
    Toggle->onValueChanged.Add(this, &QuestListItem::OnToggleValueChanged);
}

// Gives 0 until Init has stored a quest.
int QuestListItem::ShownQuest() const {
    return _itemData.Quest ? _itemData.Quest->questId.Value() : 0;
}

// Runs when the debug switch changes and again from Init, since a row that gets another quest must
// show the new id.
void QuestListItem::RefreshDebugInfo(bool pre, bool now) {
    HOTFIX(RefreshDebugInfo, pre, now);
    if (!QuestId || !_itemData.Quest) return;
    QuestId->GetObject().SetActive(now);
    if (now) QuestId->SetText(std::to_string(ShownQuest()));
}

bool QuestListItem::Init(int index, const GovermentItemData& itemData, bool isSelected) {
    HOTFIX(Init, index, itemData, isSelected);
    // Stored first, because ShownQuest, RefreshDebugInfo and ShowProgress all read it.
    _itemData = itemData;
    _listIndex = index;
    RefreshDebugInfo(false, _listener && _listener->Value());
    const auto* const quest = TableManager::QuestSettings::Get(ShownQuest());
    // The caller takes false as a sign that the tables are out of date. Apart from the debug id,
    // the row keeps what it showed before.
    if (!quest) return false;

    Toggle->SetOn(isSelected);
    // Set here as well, since OnToggleValueChanged is attached only in OnStart and cannot be
    // relied on for a row that has not started.
    Hightlight->SetActive(isSelected);
    // Without this the reward panel would not learn of a selection that the list made by itself,
    // for instance when the window opens.
    if (isSelected) SendEvent(QuestItemClickEvent::Allocate(_listIndex, ShownQuest()), true);
    QuestName->SetText(QuestTitle(*quest));
    ShowProgress(*quest);
    if (QuestImage) QuestImage->Switch(quest->Type);
    if (QuestTypeText) SetQuestType(*QuestTypeText, EQuestType(quest->Type));
    return true;
}

// Three cases: a finished quest shows the receive button and no progress, an unfinished growth
// quest shows its progress, and any other unfinished quest shows neither.
void QuestListItem::ShowProgress(const TableManager::QuestSetting& quest) {
    HOTFIX(ShowProgress, quest);
    const bool isFinished = _itemData.Quest->state == EQuestState::eFinished;
    const bool isCounted = EQuestType(quest.Type) == EQuestType::eGrowth && !isFinished;
    ProgressText->GetObject().SetActive(isCounted);
    if (isCounted) ProgressText->SetText(quest.GetConditionProgress(_itemData.Quest->value));
    if (ReceiveButton) ReceiveButton->GetObject().SetActive(isFinished);
}

void QuestListItem::SetQuestType(Engine::Text& titleText, EQuestType type) {
    HOTFIX_STATIC(QuestListItem, SetQuestType, titleText, type);
    const char* const key = type == EQuestType::eCity        ? "UI_Administration_100005"
                            : type == EQuestType::eArmy      ? "UI_Administration_100006"
                            : type == EQuestType::eTech      ? "UI_Administration_100008"
                            : type == EQuestType::eChallenge ? "UI_Administration_100007"
                            : type == EQuestType::eGrowth    ? "UI_Administration_100009"
                                                             : nullptr;
    if (key) titleText.SetText(LocalizationManager::GetTextValue(key));
}

// Also takes the highlight away when the toggle goes off because another row was chosen.
void QuestListItem::OnToggleValueChanged(bool isOn) {
    HOTFIX(OnToggleValueChanged, isOn);
    Hightlight->SetActive(isOn);
}

void QuestListItem::OnSelectQuestItem() {
    HOTFIX(OnSelectQuestItem);
    Toggle->SetOn(true);
    // Sent even if the row was already selected, so a click brings back its rewards in any case.
    SendEvent(QuestItemClickEvent::Allocate(_listIndex, ShownQuest()));
}

void QuestListItem::OnClickReceive() {
    HOTFIX(OnClickReceive);
    OnSelectQuestItem();  // the rewards that are shown are those that will fly
    if (auto* const government = GetSubsystem<AchievementSystem>()) government->RequestGetReward(ShownQuest());
}
