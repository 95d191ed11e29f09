/*
 * Shows one recommended quest on the main screen and reacts to a tap on it. UpdateView fetches the
 * quest into _outsideQuest whenever the component is enabled or quest news arrives, and sets the
 * text and icons from it. A tap works on that same stored quest: a finished one leads to its
 * reward, an unfinished one to the place or window where it is done.
 */
#include "events_and_quests/screens/quests/AchievementGuidanceItem.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/QuestEvents.h"
#include "events_and_quests/quests/AchievementEvents.h"
#include "events_and_quests/quests/AchievementSystem.h"
#include "events_and_quests/quests/QuestGuidance.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/items/RewardSettings.h"
#include "tables/player/QuestSettings.h"
#include "tutorial/NewbieQuestEvent.h"
#include "ui/effects/TraceEmission.h"
#include "ui/windows/UIManager.h"
#include "views/rewards/RewardFlight.h"
#include "views/rewards/RewardItems.h"

ENGINE_COMPONENT(AchievementGuidanceItem);

void AchievementGuidanceItem::OnStart() {
    HOTFIX(OnStart);
    RegisterListener<GetQuestInfoResponseEvent>(&AchievementGuidanceItem::UpdateView);
    RegisterListener<GetQuestRewardResponseEvent>(&AchievementGuidanceItem::UpdateView);
    RegisterListener<NotifyQuestInfoEvent>(&AchievementGuidanceItem::UpdateView);
    RegisterListener<NewbieQuestEvent>(&AchievementGuidanceItem::UpdateView);
}

void AchievementGuidanceItem::OnEnabled() {
    HOTFIX(OnEnabled);
    // Enabling refreshes the view at once, without waiting for the next quest event.
    UpdateView();
}

void AchievementGuidanceItem::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    ShowWaitingLevelUp();
}

void AchievementGuidanceItem::UpdateView() {
    HOTFIX(UpdateView);
    // The quest is stored because the click handler uses it later, so a tap acts on what was last
    // shown.
    _outsideQuest = QuestGuidance::GetOutSideQuest();
    MainObj->SetActive(_outsideQuest.has_value());
    // Without a quest the effect is switched off as well, and the stored value stays empty, which
    // makes a tap do nothing.
    if (!_outsideQuest) return VFXObj->SetActive(false);
    if (!ShowMessage()) return;
    // The two icons exclude each other: guidance for an unfinished quest, the gift for a finished
    // one. The effect goes with the gift.
    GuidanceIcon->SetActive(!_outsideQuest->Finished);
    GiftIcon->SetActive(_outsideQuest->Finished);
    VFXObj->SetActive(_outsideQuest->Finished);
}

// Needs a value in _outsideQuest, which UpdateView has checked before the call.
bool AchievementGuidanceItem::ShowMessage() {
    HOTFIX(ShowMessage);
    // A chapter reward has one fixed text, so its ID is not looked up in the quest table.
    if (_outsideQuest->QuestType == OutsideQuestType::NewbieChapterReward) {
        GuidanceMessage->SetStringKey("{Newbie_Finish}");
        return true;
    }
    const auto* const quest = TableManager::QuestSettings::Get(_outsideQuest->ID);
    if (!quest) {
        Debug::LogErrorFormat("{{Can't found QuestSetting ID:{0}, in MainUI Guidance!}}", _outsideQuest->ID);
        return false;
    }
    // GetConditionName is given the translated name rather than its key, so the message is set
    // only once a translation was found.
    if (std::string translated; LocalizationManager::GetTextValue(quest->Name, translated))
        GuidanceMessage->SetStringKey(quest->GetConditionName(translated));
    return true;
}

void AchievementGuidanceItem::OnClickGuidance() {
    HOTFIX(OnClickGuidance);
    if (!_outsideQuest) return;
    if (_outsideQuest->Finished) {
        // The rewards fly as soon as the request is sent, without waiting for the response. When a
        // window was opened instead, nothing flies from here.
        if (RequestGetReward()) ShowRewardEffect();
    } else if (_outsideQuest->QuestType == OutsideQuestType::Achievement) {
        QuestGuidance::Guidance(_outsideQuest->ID);
    } else {
        UIManager::Instance()->Show(UIName::NewbieQuestUI, false);
    }
}

// Needs a value in _outsideQuest. An achievement is requested directly; for other types the newbie
// quest window opens, and the result false keeps OnClickGuidance from playing the effect.
bool AchievementGuidanceItem::RequestGetReward() {
    HOTFIX(RequestGetReward);
    if (_outsideQuest->QuestType == OutsideQuestType::Achievement) {
        NeedSubsystem<AchievementSystem>().RequestGetReward(_outsideQuest->ID);
        return true;
    }
    UIManager::Instance()->Show(UIName::NewbieQuestUI);
    return false;
}

void AchievementGuidanceItem::ShowRewardEffect() {
    HOTFIX(ShowRewardEffect);
    const auto* const quest = TableManager::QuestSettings::Get(_outsideQuest->ID);
    // Both the quest row and its reward row must exist, since the flying items are built from the
    // reward index.
    if (quest && TableManager::RewardSettings::Get(quest->RewardIndex))
        FlyRewards(*TraceEmission, GetTransform(), TraceEmission->end->Position(), RewardItems(quest->RewardIndex));
}
