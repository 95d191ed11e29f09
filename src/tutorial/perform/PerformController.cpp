/*
 * Takes lessons from the request to their callbacks, one at a time. PlayPerform joins a request to
 * a lesson it already knows, queues it, or starts Play, which pauses the input, plays the groups
 * in order and hands over to Finish. Finish calls back, resumes the input and looks for the next
 * lesson. _current marks the running lesson, and _breakCount lets code that comes back from a wait
 * or a callback notice that its lesson was broken off meanwhile.
 */
#include "tutorial/perform/PerformController.h"

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Camera.h"
#include "services/input/InputManager.h"
#include "tables/player/TutorialSettings.h"
#include "tutorial/NewbieManager.h"
#include "tutorial/NewbieRecord.h"
#include "tutorial/perform/PerformGroup.h"
#include "tutorial/perform/clip/CaptureClipController.h"
#include "ui/windows/UIManager.h"

using TableManager::TeachSetting;
using Utility::Input::InputManager;

namespace Utility::Newbie {

ENGINE_COMPONENT(PerformController);

namespace {

void Append(PerformController::Callbacks& callbacks, const PerformController::Callbacks& more) {
    callbacks.insert(callbacks.end(), more.begin(), more.end());
}

}  // namespace

bool PerformController::ContainsTeach(int teachId) const {
    HOTFIX(ContainsTeach, teachId);
    return std::ranges::count(_queue, teachId, &Request::teachId) > 0;
}

void PerformController::PlayPerform(const TeachSetting& teachSetting, Callbacks onPerformEnd) {
    HOTFIX(PlayPerform, teachSetting, onPerformEnd);
    const int id = teachSetting.TeachID;
    const auto queued = std::ranges::find(_queue, id, &Request::teachId);
    // Keeps an id at most once among the running and the waiting lessons. With 7 running and 9
    // queued, another request for 9 just adds its callbacks to the queued one.
    if (queued != _queue.end() || (_current && _current->teachId == id)) {
        NewbieRecord::WriteLine("已有重複教學[{0}]", id);
        Append((queued != _queue.end() ? *queued : *_current).onPerformEnd, onPerformEnd);
    } else if (_current) {
        _queue.push_back({id, std::move(onPerformEnd)});
        NewbieRecord::WriteLine("目前正在執行教學[{0}] 所以[{1}]延後執行", _current->teachId, id);
    } else {
        _current = Request{id, std::move(onPerformEnd)};
        NewbieRecord::WriteLine("執行教學[{0}]", id);
        StartRoutine(Play(teachSetting));
    }
}

Engine::Routine PerformController::Play(const TeachSetting& teach) {
    InputManager::Instance()->Pause(InputManager::Control::All, true);
    _curPerformGroup = nullptr;
    // Compared again after the groups: a changed count means that BreakOff has run, and _current
    // may then be empty or belong to another lesson.
    const int breaks = _breakCount;
    try {
        co_await PlayGroups(teach.PerformId);
    } catch (const std::exception& error) {
        Debug::LogErrorFormat("The lesson {0} has failed: {1}", teach.TeachID, error.what(), LogTagEx::Newbie);
        if (_breakCount == breaks) {
            // A failure also drops the queue: BreakOff returns the callbacks of the running lesson
            // and of those that waited, and all of them are called here.
            CallBack(BreakOff());
            // One of the callbacks may have started a new lesson, and then the end is not reported
            // yet.
            if (!IsBusy()) NewbieManager::Instance()->OnTeachEnd();
            co_return;
        }
    }
    // A step that has broken its own lesson off runs on to its next wait, which may never come.
    if (_breakCount == breaks) Finish(teach);
}

Engine::Routine PerformController::PlayGroups(int performId) {
    const std::vector<std::shared_ptr<PerformGroup>> groups = PerformFilter::GetListGroup(performId);
    PerformGroup* previous = nullptr;
    for (const auto& group : groups) {
        _curPerformGroup = group;
        // The previous group is released only now, when its successor is known, so that types
        // found in both keep their set-up.
        if (previous) co_await previous->Release(*group);
        const PerformGroup& neighbour = previous ? *previous : PerformGroup::None();
        co_await group->Initialize(neighbour);
        co_await group->Execute();
        previous = group.get();
    }
    if (previous) co_await previous->Release(PerformGroup::None());
}

void PerformController::Finish(const TeachSetting& teach) {
    _curPerformGroup = nullptr;
    // A callback may ask for this lesson again, or break it off and start another.
    for (const int breaks = _breakCount; !_current->onPerformEnd.empty();) {
        // The list is taken out first, so that a callback can add to it and the loop's next turn
        // calls the addition. _current stays set meanwhile, so a different lesson asked for here
        // is queued and not started.
        CallBack(std::exchange(_current->onPerformEnd, {}));
        if (_breakCount != breaks) return;
    }
    InputManager::Instance()->Resume(InputManager::Control::All, true);
    NewbieRecord::WriteLine("教學[{0}]結束", teach.TeachID);
    _current.reset();

    NewbieManager& director = *NewbieManager::Instance();
    // The follow-up from the table goes before the queue, unless it waits there already; then it
    // keeps its place.
    if (!ContainsTeach(teach.NextTeach) && director.RunTeach(teach.NextTeach)) return;
    while (!_queue.empty() && !IsBusy()) {
        const Request next = std::move(_queue.front());
        _queue.pop_front();
        if (director.RunTeach(next.teachId, next.onPerformEnd)) return;
        CallBack(next.onPerformEnd);
    }
    if (!IsBusy()) director.OnTeachEnd();
}

void PerformController::CallBack(const Callbacks& callbacks) {
    for (const auto& callback : callbacks) GetRuntime().Guard("the end of a lesson", [&] { callback(); });
}

PerformController::Callbacks PerformController::Dispose() {
    HOTFIX(Dispose);
    // Keeps a waiting Play from resuming after the break and going on with its groups.
    StopRoutines();
    return BreakOff();
}

PerformController::Callbacks PerformController::BreakOff() {
    ++_breakCount;
    Callbacks waiting;
    // Both _current and the queue are emptied before the callbacks are handed back, so a callback
    // that the caller runs can start a lesson at once.
    if (const auto current = std::exchange(_current, std::nullopt)) waiting = current->onPerformEnd;
    for (const Request& queued : std::exchange(_queue, {})) Append(waiting, queued.onPerformEnd);
    PerformBase::Dispose();
    NewbieRecord::WriteLine("中斷教學");
    if (auto* const clip = NewbieManager::Instance()->ClipController()) clip->Clear();
    InputManager::Instance()->Resume(InputManager::Control::All, false);
    // PerformRevealBuilding turns this camera off until its Release, which a lesson that is broken
    // off does not reach.
    if (Engine::Camera* const camera = UIManager::Instance()->UICamera()) camera->SetEnabled(true);
    return waiting;
}

}  // namespace Utility::Newbie
