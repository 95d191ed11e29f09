/*
 * Keeps a sorted queue of announcements and opens the marquee window for one at a time. While
 * nothing is showing, OnFrame picks the first request that may play now and gives its text to the
 * window, with OnMarqueeEnd as the callback. That call drops the request or notes its play time,
 * and a later frame can pick again. _curRequest works as the lock: as long as it is set, no other
 * text starts.
 */
#include "ui/text/MarqueeManager.h"

#include <algorithm>
#include <tuple>

#include "app/scenes/SceneManager.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/ConnectionEvents.h"
#include "services/time/TimeManager.h"
#include "services/time/WireDate.h"
#include "ui/text/MarqueeUI.h"
#include "ui/windows/UIManager.h"

using Utility::Time::TimeManager;
using Utility::UI::UIManager;

ENGINE_COMPONENT(MarqueeManager);

void MarqueeManager::Initialize() {
    HOTFIX(Initialize);
    if (std::exchange(_hasInitialized, true)) return;
    CommonUtility::EventSystem::EventSystem::Instance().RegisterListenerWithObject(
        &MarqueeManager::OnConnectionStateChange, this);
}

void MarqueeManager::Add(std::shared_ptr<MarqueeMessageRequest> request) {
    HOTFIX(Add, request);
    // An id of 0 names nothing, so such requests are appended and never replace each other.
    const auto replaced = std::ranges::find_if(
        _listRequests, [&](const auto& queued) { return queued->Id != 0 && queued->Id == request->Id; });
    if (replaced == _listRequests.end())
        _listRequests.push_back(std::move(request));
    else
        *replaced = std::move(request);
    // By priority, then by arrival: (0, 7) goes before (1, 3), and that before (1, 5).
    std::ranges::stable_sort(_listRequests, {},
                             [](const auto& queued) { return std::tuple(queued->Priority, queued->SerialId); });
}

void MarqueeManager::OnFrame() {
    HOTFIX(OnFrame);
    if (_curRequest || _listRequests.empty()) return;
    const auto* const scenes = Utility::Scene::SceneManager::Instance();
    if (!scenes || scenes->IsChangingScene() || !TimeManager::Instance()) return;
    const std::int32_t now = Now();
    const auto next =
        std::ranges::find_if(_listRequests, [now](const auto& queued) { return queued->IsPlayable(now); });
    if (next == _listRequests.end()) return;
    // The request also stays in the list while it plays, since a repeating one is needed again.
    _curRequest = *next;
    const MarqueeInitData data{_curRequest->Content, _curRequest->Parameters, {this, &MarqueeManager::OnMarqueeEnd}};
    const auto onOpened = [this](bool isOK, const std::string&, Engine::LoadScene) {
        // A window that fails to open counts as a finished play; otherwise _curRequest would stay
        // set and block the queue.
        if (!isOK) OnMarqueeEnd();
    };
    UIManager::Instance()->Show(UIName::MarqueeUI, Engine::MakeData(data), {this, onOpened});
}

void MarqueeManager::OnMarqueeEnd() {
    HOTFIX(OnMarqueeEnd);
    // Taken out first, so that a second report of the same end does nothing.
    const auto ended = std::exchange(_curRequest, nullptr);
    if (!ended) return;
    const std::int32_t now = Now();
    // If Add has replaced the request meanwhile, the erase finds no match and the replacement
    // stays queued.
    if (ended->IsRemovable(now))
        std::erase(_listRequests, ended);
    else
        ended->UpdatePlayTime(now);
}

void MarqueeManager::OnConnectionStateChange(const OnConnectionStateChangeEvent& event) {
    HOTFIX(OnConnectionStateChange, event);
    if (event.IsConnected) return;
    _listRequests.clear();
    // Cleared before the window goes, so that the end which the closing window reports finds
    // nothing to handle.
    if (std::exchange(_curRequest, nullptr)) UIManager::Instance()->DestroyUI(UIName::MarqueeUI);
}

std::int32_t MarqueeManager::Now() {
    HOTFIX_STATIC(MarqueeManager, Now);
    // Before the server's time is known this is long ago, so that only texts without a time play.
    return std::int32_t(Utility::Time::WireTimeNow());
}
