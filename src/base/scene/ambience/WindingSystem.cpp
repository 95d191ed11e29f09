/*
 * Moves the boats in two alternating halves: the worker calculates a step under `_allRootsLock`
 * and sets `_hasCalculated`, then OnFrame shows the step on the main thread and clears the flag,
 * which lets the worker go on. AddBugsOnRandomNode only queues a request; the next OnFrame turns
 * it into a routine, which calls BindTarget for one mover after another. BindTarget makes the root
 * of a path on first use. UnbindAll empties a root but keeps it, so the path can be filled again.
 */
#include "base/scene/ambience/WindingSystem.h"

#include <condition_variable>

#include "base/scene/ambience/WindingBot.h"
#include "base/scene/ambience/WindingRoot.h"
#include "core/log/Debug.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/BuildingEvents.h"

using CommonUtility::Debug;
using Engine::Transform;
using Engine::Vector3;
using Utility::Resource::LoadManager;

ENGINE_COMPONENT(WindingSystem);

namespace {

struct CurrentWindingSystem {
    Engine::Ref<WindingSystem> system;
};

// A step moves the boats on by `Frame`, which is 0.04 s, so at most 20 steps a second make 0.8 s
// of sailing in a real second.
constexpr std::chrono::milliseconds WorkerSleep{50};
constexpr double LongestWaitForRoute = 10;  ///< in seconds

}  // namespace

WindingSystem* WindingSystem::Instance() {
    return Engine::Service<CurrentWindingSystem>().system;
}

void WindingSystem::Initialize() {
    HOTFIX(Initialize);
    // Set before the event goes out, since a listener such as SendShips comes back here through
    // AddBugsOnRandomNode. That call only queues, so the templates below are registered before
    // OnFrame starts the request.
    if (std::exchange(_hasInitialized, true)) return;
    Engine::Service<CurrentWindingSystem>().system = this;
    CommonUtility::EventSystem::EventSystem::Instance().SendEvent(OnWinidingSystemInitialized::Generate());
    LoadManager* const loader = LoadManager::Instance();
    for (const auto& setting : settings)
        if (loader && setting->template_.Get())
            loader->AddPreloadedTemplate(setting->templatePath->Path(), setting->template_,
                                         Utility::Resource::KeepUntil::Unloaded);
}

void WindingSystem::OnDestroyed() {
    HOTFIX(OnDestroyed);
    // The routines run on the runtime and not on this component, so they would go on using it
    // after its end.
    for (auto& [target, adding] : _dicAddBugsRoutine) adding.Stop();
    for (auto& setting : settings) {
        setting->templatePath->Unload();
        setting->template_ = nullptr;
    }
}

// The worker.

void WindingSystem::OnEnabled() {
    HOTFIX(OnEnabled);
    Initialize();
    _updateThread = std::jthread([this](std::stop_token stop) { Work(std::move(stop)); });
}

void WindingSystem::OnDisabled() {
    HOTFIX(OnDisabled);
    // It is woken and waited for, so leaving the port stalls no frame and no step outlives the movers.
    _updateThread = {};
}

void WindingSystem::Work(std::stop_token stop) {
    // Guards no data: the condition variable needs some lock to wait with. The wait ends early
    // only for a stop request.
    std::mutex sleepLock;
    std::condition_variable_any sleep;
    while (!stop.stop_requested()) {
        // Not waiting for the lock: the main thread may hold it while a handler switches the system off.
        if (std::unique_lock guard(_allRootsLock, std::try_to_lock); guard && !_hasCalculated) {
            UpdatePerFrame();
            // Set last, so OnFrame does not show a half-made step. The lock ends with this block
            // and is not held during the sleep.
            _hasCalculated = true;
        }
        std::unique_lock guard(sleepLock);
        if (sleep.wait_for(guard, stop, WorkerSleep, [&stop] { return stop.stop_requested(); }))
            Debug::Log("Thread Interrupted when sleep");
    }
}

void WindingSystem::UpdatePerFrame() {
    HOTFIX(UpdatePerFrame);
    // The worker already holds this lock, which is recursive. It is taken before the lock of each
    // root, in the same order as in ApplyStep.
    const std::lock_guard guard(_allRootsLock);
    for (const auto& root : _allRoots) root->LogicUpdate(Frame);
}

void WindingSystem::OnFrame() {
    HOTFIX(OnFrame);
    // Reading the atomic flag first spares a frame without a finished step from waiting for a
    // worker that is still calculating.
    if (_hasCalculated) ApplyStep();
    if (!_listAddBugRequest.empty()) StartRequests();
}

void WindingSystem::ApplyStep() {
    HOTFIX(ApplyStep);
    const std::lock_guard guard(_allRootsLock);
    // Although the flag is cleared first, the lock keeps the worker from its next step until the
    // paths have been shown.
    _hasCalculated = false;
    // By index, since a handler may bind another path.
    for (std::size_t index = 0; index < _allRoots.size(); ++index) _allRoots[index]->PhysicalUpdate();
}

// Adding movers.

const WindingBugSetting* WindingSystem::GetBugSetting(const std::string& name) const {
    HOTFIX(GetBugSetting, name);
    // Requests and routines keep the returned address over many frames, so the records in
    // `settings` have to outlive them.
    for (const auto& setting : settings)
        if (setting->name.Get() == name) return &*setting;
    return nullptr;
}

Transform* WindingSystem::GetBugFromPool(const std::string& path) {
    HOTFIX(GetBugFromPool, path);
    LoadManager* const loader = LoadManager::Instance();
    Engine::SceneObject* const object = loader ? loader->InstantiateFromPreloadTemplate(path) : nullptr;
    if (!object) return nullptr;
    object->GetTransform().SetParent(&GetTransform());
    return &object->GetTransform();
}

WindingRoot* WindingSystem::RootOf(const Transform& target) const {
    HOTFIX(RootOf, target);
    const auto found = _dicRoot.find(target.GetId());
    return found == _dicRoot.end() ? nullptr : found->second.get();
}

WindingRoot& WindingSystem::FetchWindingRoot(const Transform& target) {
    HOTFIX(FetchWindingRoot, target);
    // Made on first use and then kept, so nodes added below the target later go unnoticed until
    // ClearAllData.
    auto& root = _dicTargetInfo[target.GetId()];
    if (!root) root = std::make_shared<WindingRoot>(target);
    return *root;
}

bool WindingSystem::IsBinded(const Transform& target) const {
    HOTFIX(IsBinded, target);
    // The queue counts too, so that a caller who asks before UnbindAll also withdraws boats whose
    // path has no root yet.
    return RootOf(target) || std::ranges::any_of(_listAddBugRequest, [&target](const AddBugsRequest& request) {
               return request.target == &target;
           });
}

std::shared_ptr<WindingBot> WindingSystem::BindTarget(const std::string& settingName, Vector3 beginPoint,
                                                      Transform& target) {
    HOTFIX(BindTarget, settingName, beginPoint, target);
    const WindingBugSetting* const setting = GetBugSetting(settingName);
    if (!setting) throw std::invalid_argument(settingName + " is not found");
    return BindTarget(*setting, beginPoint, target);
}

std::shared_ptr<WindingBot> WindingSystem::BindTarget(const WindingBugSetting& setting, Vector3 beginPoint,
                                                      Transform& target) {
    HOTFIX(BindTarget, setting, beginPoint, target);
    WindingRoot* root = RootOf(target);
    if (!root) {
        // The worker walks `_allRoots`, so the list grows only under its lock. `_dicRoot` is for
        // the main thread and shares the same root.
        const std::lock_guard guard(_allRootsLock);
        root = _allRoots.emplace_back(_dicRoot[target.GetId()] = std::make_shared<WindingRoot>(target)).get();
    }
    Transform* const object = GetBugFromPool(setting.templatePath->Path());
    // This and the mover's own choice cancel out: all start on the last node.
    if (beginPoint == Vector3()) root->GetSortedNode(nullptr, nullptr);
    auto mover = std::make_shared<WindingBot>(setting, *root, object);
    // A mover that has no current node either passes this test and is added. One that is turned
    // away is in no list yet, so RemoveBug could not find it and its object is disposed of
    // directly.
    if (mover->currentNode && !mover->nextNode) {
        Debug::LogWarningFormat("The path {0} leads nowhere from {1}", target.GetObject().Name(),
                                mover->currentNode->name());
        WindingRoot::DestroyWindingObject(*mover, true);
        return nullptr;
    }
    root->Add(mover);
    return mover;
}

void WindingSystem::AddBugsOnRandomNode(const std::string& settingName, Transform* target, int count, float gapTime) {
    HOTFIX(AddBugsOnRandomNode, settingName, target, count, gapTime);
    Initialize();
    // Looked up now, so an unknown name is logged at the call. A null target is accepted here and
    // dropped in StartRequests.
    if (const WindingBugSetting* const setting = GetBugSetting(settingName))
        _listAddBugRequest.push_back({target, setting, count, gapTime});
    else
        Debug::LogErrorFormat("setting [{0}] not found", settingName);
}

void WindingSystem::StartAdding(TargetId target, Engine::Routine adding) {
    // Several routines may run for one path, hence the multimap. Dropping the finished ones here
    // keeps it from growing with each request.
    std::erase_if(_dicAddBugsRoutine, [](const auto& entry) { return entry.second.IsDone(); });
    // Not a routine of this component: a cutscene that hides the boats must not cost those that are still to come.
    _dicAddBugsRoutine.emplace(target, GetRuntime().StartRoutine(std::move(adding)));
}

void WindingSystem::StartRequests() {
    HOTFIX(StartRequests);
    // The list is emptied before the loop, so a request made while a routine starts waits for the
    // next frame.
    for (const AddBugsRequest& request : std::exchange(_listAddBugRequest, {})) {
        if (!request.target) continue;
        StartAdding(request.target->GetId(),
                    DoAddBugsOnRandomNode(request.target, request.setting, request.count, request.gapTime));
    }
}

Engine::Routine WindingSystem::DoAddBugsOnRandomNode(Engine::Ref<Transform> target, const WindingBugSetting* setting,
                                                     int count, float gapTime) {
    HOTFIX_ROUTINE(DoAddBugsOnRandomNode, target, setting, count, gapTime);
    // The target may vanish during a wait, so it is tested again before each mover. A count of
    // zero or less adds nothing.
    for (int added = 0; added < count && target; ++added) {
        const auto mover = BindTarget(*setting, {}, *target);
        if (!mover) co_return;
        // BindTarget returns a mover without a next node only if it has no current node either.
        // Such a mover holds up the following ones, but for no longer than this deadline.
        const double deadline = GetRuntime().Time().now + LongestWaitForRoute;
        while (!mover->nextNode && GetRuntime().Time().now < deadline) co_await Engine::NextFrame();
        co_await Engine::RealSeconds(gapTime);
    }
}

void WindingSystem::SetTargetBugsCount(const std::string& settingName, Vector3 beginPoint, Transform& target, int count,
                                       float gapTime) {
    HOTFIX(SetTargetBugsCount, settingName, beginPoint, target, count, gapTime);
    Initialize();
    if (target.GetObject().GetAllInChildren<IWindingNode>().size() < 2)
        return Debug::LogWarningFormat("這個物件({0})底下沒有任何Winding Node", target.GetObject().Name());
    if (count == 0) return UnbindAll(&target, true);
    const WindingRoot* const root = RootOf(target);
    if (!root) return;
    // With 5 movers and a count of 3, two leave and the next line returns; with 2 movers and a
    // count of 5 none leaves and DoRunBugs adds 3. The surplus is worked out once, because
    // childCount shrinks with each Unbind.
    for (int surplus = root->childCount() - std::max(count, 0); surplus > 0; --surplus) Unbind(target, true);
    if (count <= root->childCount()) return;
    if (const WindingBugSetting* const setting = GetBugSetting(settingName))
        StartAdding(target.GetId(), DoRunBugs(beginPoint, target, setting, count - root->childCount(), gapTime));
    else
        Debug::LogErrorFormat("setting [{0}] not found", settingName);
}

Engine::Routine WindingSystem::DoRunBugs(Vector3 beginPoint, Engine::Ref<Transform> target,
                                         const WindingBugSetting* setting, int count, float gapTime) {
    HOTFIX_ROUTINE(DoRunBugs, beginPoint, target, setting, count, gapTime);
    for (int added = 0; added < count && target; ++added) {
        // The begin point is passed on, so one other than zero makes the starts alternate. Unlike
        // DoAddBugsOnRandomNode, this does not wait for a route.
        if (!BindTarget(*setting, beginPoint, *target)) break;
        co_await Engine::RealSeconds(gapTime);
    }
}

// Taking them away.

void WindingSystem::Unbind(const Transform& target, bool recycle) {
    HOTFIX(Unbind, target, recycle);
    if (WindingRoot* const root = RootOf(target)) root->RemoveBug(recycle);
}

void WindingSystem::UnbindAll(const Transform* target, bool recycle) {
    HOTFIX(UnbindAll, target, recycle);
    Initialize();
    if (!target) return;
    // Movers may be on the path, in a running routine or still in the queue. All three are
    // emptied, or more boats would appear afterwards.
    if (WindingRoot* const root = RootOf(*target)) root->Clear(recycle);
    while (auto adding = _dicAddBugsRoutine.extract(target->GetId())) adding.mapped().Stop();
    std::erase_if(_listAddBugRequest, [target](const AddBugsRequest& request) { return request.target == target; });
}

void WindingSystem::ClearAllData() {
    HOTFIX(ClearAllData);
    // Ends the references that FetchWindingRoot has handed out, since this map is the owner of
    // those roots.
    _dicTargetInfo.clear();
    for (const auto& [id, root] : std::exchange(_dicRoot, {})) root->Clear(true);
}
