/*
 * Shows one gold quest slot by raising events for its state, icon, acceptance and countdown, and
 * by setting two texts. InitView stores a copy of the quest in _curQuest, which CanSelect,
 * ShowQuest and OnFrame read, so it has to run before they have a quest to work on. While the slot
 * waits for a refresh, OnFrame keeps the countdown going.
 */
#include "events_and_quests/screens/quests/GoldenQuestView.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "events/properties/PropertyKey.h"
#include "protocol/messages/Store.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/player/QuestSettings.h"

ENGINE_COMPONENT(GoldenQuestView);

void GoldenQuestView::OnCreated() {
    HOTFIX(OnCreated);
    _listener = SubscribeProperty<bool>(PropertyKey::DebugInfoSwitch, &GoldenQuestView::RefreshDebugInfo);
}

void GoldenQuestView::InitView(const GoldenQuestInfo& quest) {
    HOTFIX(InitView, quest);
    _curQuest = quest;
    _onStateChanged.Raise(Core::EnumText(quest.state));
    // CanSelect reads _curQuest, so the quest must be stored before this. A slot that turns empty
    // or starts to wait loses its selection.
    if (!CanSelect()) SetIsOn(false);
    constexpr int LongestRefresh = 7200;
    if (quest.state == EGoldQuestState::eRefresh && quest.RemainingTime() > LongestRefresh)
        Debug::LogErrorFormat("金幣任務[{0}]刷新時間過長囉囉囉囉囉囉", quest.questId);
    // In the other states the texts and the icon stay as the last shown quest left them.
    if (quest.state == EGoldQuestState::eIdle || IsAcceptQuest(quest.state)) ShowQuest();
    _acceptState.Raise(IsAcceptQuest(quest.state));
}

bool GoldenQuestView::IsAcceptQuest(EGoldQuestState state) {
    HOTFIX_STATIC(GoldenQuestView, IsAcceptQuest, state);
    // Counts on the order of the enum: a state placed between eUnfinished and eFinished is
    // accepted too.
    return state >= EGoldQuestState::eUnfinished && state <= EGoldQuestState::eFinished;
}

bool GoldenQuestView::CanSelect() const {
    HOTFIX(CanSelect);
    return _curQuest.state != EGoldQuestState::eNONE && _curQuest.state != EGoldQuestState::eRefresh;
}

void GoldenQuestView::ShowQuest() {
    HOTFIX(ShowQuest);
    const auto* const row = TableManager::GoldenQuestSettings::Get(_curQuest.questId);
    _gainGold->SetStringKey("{UI_CommandCenter_Info_49}", {row ? row->GetGold : 0});
    _condition->SetStringKey(_curQuest.TitleText());
    const auto* const icon = row ? TableManager::IconResourcesSettings::Get(row->IconIndex) : nullptr;
    _icon.Load(icon ? icon->Path : "", {this, [this](const std::shared_ptr<Engine::Sprite>& sprite) {
                                            if (sprite) _onIconChanged.Raise(sprite);
                                        }});
    RefreshDebugInfo(false, _listener && _listener->Value());
}

void GoldenQuestView::RefreshDebugInfo(bool pre, bool now) {
    HOTFIX(RefreshDebugInfo, pre, now);
    _condition->SetPostfix(now ? Core::Format("[{0}:{1}]", _curQuest.Group, _curQuest.questId) : "");
}

void GoldenQuestView::OnFrame() {
    HOTFIX(OnFrame);
    // The time is held at 0 or above because it may run out before another InitView changes the
    // state.
    if (_curQuest.state == EGoldQuestState::eRefresh)
        _onRefreshTimeChanged.Raise(
            ORVUtility::SecondsToRemainingTimeString(std::max<std::int64_t>(0, _curQuest.RemainingTime())));
}
