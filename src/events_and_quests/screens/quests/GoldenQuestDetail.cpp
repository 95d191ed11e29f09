/*
 * Presents one golden quest through events that a template binds to texts, icon and state.
 * InitView stores the quest, and RefreshView raises its fixed values and works out one state name
 * from the quest, the VIP level and the current quest. OnFrame keeps the remaining time running.
 * Changes of the VIP level or of the debug switch refresh the view while it is enabled.
 */
#include "events_and_quests/screens/quests/GoldenQuestDetail.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "events/properties/PropertyKey.h"
#include "events_and_quests/quests/AchievementSystem.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Store.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/growth/PlayerLevelSettings.h"
#include "tables/player/QuestSettings.h"

ENGINE_COMPONENT(GoldenQuestDetail);

void GoldenQuestDetail::OnEnabled() {
    HOTFIX(OnEnabled);
    if (const auto* const player = GetSubsystem<PlayerSystem>())
        _listener = player->Vip().AddValueChangeListener(&GoldenQuestDetail::RefreshView, this);
    _debugListener = SubscribeProperty<bool>(PropertyKey::DebugInfoSwitch, &GoldenQuestDetail::RefreshDebugInfo);
    // The VIP level or the quest may have changed while the view was disabled and had no
    // listeners.
    RefreshView();
}

void GoldenQuestDetail::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    // The listener holds a pointer to this view, so it is taken off here; OnEnabled adds a new
    // one.
    if (_listener) _listener->Unregister();
    _listener = nullptr;
    UnsubstribeAllPropertyListener();
    _debugListener = nullptr;
}

void GoldenQuestDetail::InitView(const GoldenQuestInfo& quest) {
    HOTFIX(InitView, quest);
    _curQuestInfo = quest;
    RefreshView();
}

void GoldenQuestDetail::RefreshView() {
    HOTFIX(RefreshView);
    auto state = DetailState(_curQuestInfo.state);
    // Only the values 2 to 5 fill in the quest's texts. For other states just the state name is
    // raised below, and the texts keep their last content.
    if (state >= DetailState::eIdle && state <= DetailState::eFinished) ShowQuest();
    // The VIP effect concerns the values 3 to 5 and so leaves out an idle offer.
    if (state >= DetailState::eUnfinished && state <= DetailState::eFinished) state = ShowVipEffect(state);
    const auto* const government = GetSubsystem<AchievementSystem>();
    const GoldenQuestInfo current = government ? government->GoldQuestGroup().CurrentQuest() : GoldenQuestInfo::NONE();
    // This comes after the VIP effect and overrides it. While quest A is in progress, looking at
    // the idle offer B gives eDeleteOnly, since the two are not equal; looking at A itself keeps
    // its own state.
    if (current.state != EGoldQuestState::eNONE && !current.Equals(_curQuestInfo) && state != DetailState::eNone)
        state = DetailState::eDeleteOnly;
    _onStateChanged.Raise(Core::EnumText(state));
}

void GoldenQuestDetail::ShowQuest() {
    HOTFIX(ShowQuest);
    const auto* const row = TableManager::GoldenQuestSettings::Get(_curQuestInfo.questId);
    // A GetGold of 1500 is shown as "+1,500", and a quest without a table row as "+0".
    _onGoldChanged.Raise(Core::Format("+{0:#,0}", row ? row->GetGold : 0));
    _condition->SetStringKey(_curQuestInfo.TitleText());
    _onDurationChanged.Raise(ORVUtility::SecondsToFullRemainingString(row ? row->Duration : 0));
    const auto* const icon = row ? TableManager::IconResourcesSettings::Get(row->IconIndex) : nullptr;
    _icon.Load(icon ? icon->Path : "", {this, [this](const std::shared_ptr<Engine::Sprite>& sprite) {
                                            // The sprite arrives through a callback, and a null
                                            // one raises nothing.
                                            if (sprite) _onIconChanged.Raise(sprite);
                                        }});
    // A finished quest shows no progress text.
    _onQuestValueChanged.Raise(_curQuestInfo.state == EGoldQuestState::eFinished ? "" : _curQuestInfo.ProgressText());
    // The ID belongs to the quest, so it is written again with each new one. Without a listener
    // the switch counts as off.
    RefreshDebugInfo(false, _debugListener && _debugListener->Value());
}

GoldenQuestDetail::DetailState GoldenQuestDetail::ShowVipEffect(DetailState state) {
    HOTFIX(ShowVipEffect, state);
    constexpr int GoldenQuestPrivilege = 10;
    const auto* const player = GetSubsystem<PlayerSystem>();
    // Without a player system the level counts as 0.
    const int level = player ? player->Vip().Value() : 0;
    const auto* const privilege = TableManager::VIPDataSettings::Find(GoldenQuestPrivilege, level);
    if (!privilege) {
        Debug::LogErrorFormat("Find VIPDataSettings Fail! Type:{0}, Level:{1}", GoldenQuestPrivilege, level);
        // A missing table row leaves the state unchanged and raises no effect text.
        return state;
    }
    std::string text;
    // Value2 is tested first and wins over Value1. For a timed-out quest, Value2 == 1 gives
    // eVipAutoComplete with an empty text, while Value1 == 1 alone keeps eTimeOut, and the
    // time-out message replaces the privilege text.
    if (privilege->Value2 == 1)
        state = DetailState::eVipAutoComplete;
    else if (privilege->Value1 == 1)
        text = LocalizationManager::GetTextValue("UI_GoldenQuest_10004");
    _onVipEffectChanged.Raise(state == DetailState::eTimeOut ? "Message_100097" : text);
    return state;
}

void GoldenQuestDetail::RefreshDebugInfo(bool pre, bool now) {
    HOTFIX(RefreshDebugInfo, pre, now);
    // With the switch off, both texts are emptied, which also removes an ID shown earlier. For
    // quest 12 with the switch on, the postfix is "[12]".
    const std::string id = now ? std::to_string(_curQuestInfo.questId) : "";
    _condition->SetPostfix(now ? Core::Format("[{0}]", id) : "");
    QuestId->SetText(id);
}

// Runs on the stored quest, so the countdown moves on without new events.
void GoldenQuestDetail::OnFrame() {
    HOTFIX(OnFrame);
    switch (_curQuestInfo.state) {
        case EGoldQuestState::eUnfinished:
        case EGoldQuestState::eFinished:
            _onRemainTimeChanged.Raise(
                ORVUtility::SecondsToRemainingTimeString(std::max<std::int64_t>(0, _curQuestInfo.RemainingTime())));
            return _onRemainTimeRateChanged.Raise(_curQuestInfo.PassedTimeFinalPercantage());
        case EGoldQuestState::eTimeOut:
            // A timed-out quest gets fixed values: no time left and a full rate.
            _onRemainTimeChanged.Raise("00:00:00");
            return _onRemainTimeRateChanged.Raise(1);
        default:
            // In other states no time is raised, and the last values stay.
            return;
    }
}
