/*
 * Turns moments of the game, such as a finished scene change or a completed building, into lessons
 * that the PerformController plays. CheckNewbieTeach plays the first fitting lesson, or keeps the
 * moment in _cachedInfo while sequence windows wait, for Resume to check again. A lesson broken
 * off by the loss of the connection goes to _lastTeach, from which OnAllSysteManagerReady runs it
 * again. On arrival in the main scene a chapter opening goes before lessons, and due windows and
 * the rating come last. OnDataInitialize must run before the other methods, since it creates the
 * controller they dereference.
 */
#include "tutorial/NewbieManager.h"

#include "account/sdk/OrvSdkCross.h"
#include "account/sdk/TidemootCross.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "app/web/WebViewManager.h"
#include "base/model/BuildingInfo.h"
#include "base/model/BuildingSpaceInfo.h"
#include "core/log/Debug.h"
#include "core/text/ParseInteger.h"
#include "engine/device/StoredSettings.h"
#include "engine/script/Hotfix.h"
#include "engine/template/Template.h"
#include "engine/view/Camera.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/BuildingEvents.h"
#include "events/catalogue/ConnectionEvents.h"
#include "events/catalogue/CutsceneEvents.h"
#include "events/catalogue/SubsystemEvents.h"
#include "events/catalogue/TutorialEvents.h"
#include "events/properties/PropertyManager.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Store.h"
#include "resources/loading/LoadManager.h"
#include "services/input/InputManager.h"
#include "store/StoreSystem.h"
#include "tables/GameSources.h"
#include "tables/base/BuildingSettings.h"
#include "tables/base/ConditionSettings.h"
#include "tables/player/TutorialSettings.h"
#include "tutorial/NewbieRecord.h"
#include "tutorial/NewbieSystem.h"
#include "tutorial/NewbieWindowData.h"
#include "tutorial/hooks/PluginManager.h"
#include "tutorial/hooks/TargetWait.h"
#include "tutorial/perform/PerformController.h"
#include "tutorial/perform/PerformGroup.h"
#include "tutorial/perform/clip/CaptureClipController.h"
#include "ui/windows/UIManager.h"

using TableManager::ePerformType;
using TableManager::TeachSetting;
using TableManager::TeachSettings;
using Utility::Input::InputManager;
using Utility::Newbie::PerformGroup;

ENGINE_COMPONENT(NewbieManager);

namespace {

// Key of a stored text made of the player's id, an underscore and the ticks of the moment at which
// the daily lesson last started.
constexpr const char* FirstMainScenePerDay = "FirstMainScenePerDay";
constexpr const char* ClipPath = "Assets/PublicAssets/Prefabs/Newbie/CaptureClipController.prefab";
/// A lesson cannot come through the loss of the connection in these steps.
constexpr std::array DisposeOnDisconnectedType{ePerformType::WaitTeach, ePerformType::RevealBuilding,
                                               ePerformType::Timer};

// The first runnable row in the table's order wins. A sub value of 3 accepts only rows whose
// SubValue is 3, so a row with SubValue 0 does not fit it; only a 0 in the question fits all rows.
const TeachSetting* FindTeach(NewbieSourceType sourceType, int mainValue, int subValue) {
    if (const auto teaches = TeachSettings::Get(int(sourceType), mainValue))
        for (const TeachSetting* const teach : *teaches)
            if ((subValue == 0 || subValue == teach->SubValue) && NewbieManager::IsTeachRunable(*teach)) return teach;
    return nullptr;
}

// 1 January lies 0 whole days after the start of the year and gives 1; 1 February gives 32.
int DayOfYear(Core::DateTime time) {
    return 1 + (time - Core::DateTime(time.Year(), 1, 1)).Days();
}

void EnableWindowCamera(bool isEnabled) {
    if (Engine::Camera* const camera = UIManager::Instance()->UICamera()) camera->SetEnabled(isEnabled);
}

// Takes the group by value, so that the routine itself keeps it alive until its release has ended,
// even if the runner lets go of it meanwhile.
Engine::Routine ReleaseAlone(std::shared_ptr<PerformGroup> group) {
    co_await group->Release(PerformGroup::None());
}

}  // namespace

std::string NewbieManager::CachedTeachInfo::ToString() const {
    return Core::Format("SourceType: {0} MainValue: {1} SubValue: {2} HasCallBack: {3}", sourceType, mainValue,
                        subValue, bool(callback));
}

void NewbieManager::OnAwake() {
    HOTFIX(OnAwake);
    OnDataInitialize();
}

Engine::Routine NewbieManager::Initialize() {
    HOTFIX_ROUTINE(Initialize);
    OnDataInitialize();
    const auto request = LoadManager::Instance()->LoadResource<Engine::Template>(ClipPath);
    co_await request;
    const std::shared_ptr<Engine::Template> loaded = request->LoadedAsset();
    // A failed load skips the instantiation and ends in the same error branch as a missing
    // component.
    auto* const clip = loaded ? loaded->Instantiate().Get<CaptureClipController>() : nullptr;
    if (!clip) {
        Debug::LogError("找不到CaptureClipController");
        co_return;  // one from an earlier start still serves
    }
    // The old instance goes only now that its successor exists, so a failed load leaves
    // ClipController() as it was.
    if (_clipController) _clipController->GetObject().Destroy();
    _clipController = clip;
    clip->GetObject().SurviveSceneLoads();
}

// Both OnAwake and Initialize call this, whichever comes first. The existing controller makes
// later calls return at once, so no listener is registered twice.
void NewbieManager::OnDataInitialize() {
    HOTFIX(OnDataInitialize);
    if (_performController) return;
    _performController = GetObject().Add<Utility::Newbie::PerformController>();
    _changeSceneListener.OnStart = {this, [this](SceneType, SceneType to, const auto&) {
                                        if (to != SceneType::InitialScene) return;
                                        _lastTeach.reset();  // the game starts anew
                                        // Dispose returns callbacks that still wait. They are
                                        // discarded here, like those in _lastTeach, because
                                        // nothing is to be continued after the return to the
                                        // initial scene.
                                        PerformController().Dispose();
                                    }};
    _changeSceneListener.OnFinish = {this, &NewbieManager::OnSceneChanged};
    SceneManager::Instance()->AddSceneChangeListener(_changeSceneListener);
    PropertyManager::Instance().AddProperty(PropertyKey::NewbieSwitch, _newbieSwitch);
    Debug::Log("Check Rate: listen to player level");
    _playerLvListener = PropertyManager::Instance().Subscribe<int>(PropertyKey::PlayerLevel,
                                                                   &NewbieManager::OnPlayerLevelChanged, this);

    EventSystem& bus = EventSystem::Instance();
    bus.RegisterListenerWithObject<Subsystems::OnSystemInitTooLong>(&NewbieManager::OnSystemInitTooLong, this);
    bus.RegisterListenerWithObject(&NewbieManager::OnCutsceneShow, this);
    bus.RegisterListenerWithObject(&NewbieManager::OnSpaceInfoChanged, this);
    bus.RegisterListenerWithObject(&NewbieManager::OnConnectionStateChange, this);
    bus.RegisterListenerWithObject<Subsystems::OnAllSysteManagerReadyEvent>(&NewbieManager::OnAllSysteManagerReady,
                                                                            this);
    bus.RegisterListenerWithObject<OnFatigueTimeOutEvent>(&NewbieManager::OnFatigueTimeOut, this);

    // The service may be asked after this manager is gone. The Ref then tests false, so the first
    // two checks answer false and resume does nothing.
    const Engine::Ref<NewbieManager> self = this;
    Engine::Service<NewbieChecks>() = {.checkNewbieTeach =
                                           [self](NewbieSourceType sourceType, int mainValue, int subValue) {
                                               return self && self->CheckNewbieTeach(sourceType, mainValue, subValue);
                                           },
                                       .isPerforming = [self] { return self && self->PerformController().IsBusy(); },
                                       .resume =
                                           [self] {
                                               if (self) self->Resume();
                                           }};
}

void NewbieManager::OnSingletonDestroy() {
    HOTFIX(OnSingletonDestroy);
    // The scene manager may be gone first at shutdown, hence the null check. If it still exists,
    // it must forget the listener, whose handlers refer to this object.
    if (SceneManager* const scenes = SceneManager::Instance()) scenes->RemoveSceneChangeListener(_changeSceneListener);
}

// Dereferences without a check, so it may be called only after OnDataInitialize.
Utility::Newbie::PerformController& NewbieManager::PerformController() const {
    return *_performController;
}

Utility::Newbie::PluginManager& NewbieManager::PluginManager() {
    return Engine::Service<Utility::Newbie::PluginManager>();
}

CaptureClipController* NewbieManager::ClipController() const {
    return _clipController;
}

bool NewbieManager::HoldsWindowsBack() const {
    return lockShow || PerformController().IsBusy();
}

// Lessons.

bool NewbieManager::IsTeachRunable(const TeachSetting& teach) {
    HOTFIX_STATIC(NewbieManager, IsTeachRunable, teach);
    return TeachSettings::IsTeachRunable(teach.TeachID);
}

bool NewbieManager::CheckNewbieTeach(NewbieSourceType sourceType, int mainValue, int subValue,
                                     Engine::Callback<void()> callback) {
    // What is put off is the moment and not the lesson found for it, so that Resume searches again
    // under the conditions of its own time. A false answer can therefore mean no lesson, a lesson
    // put off or one already with the runner.
    HOTFIX(CheckNewbieTeach, sourceType, mainValue, subValue, callback);
    // Under the lock or with the switch off the moment is dropped, not kept for Resume.
    if (lockShow || !_newbieSwitch.Value()) return false;
    const TeachSetting* const teach = FindTeach(sourceType, mainValue, subValue);
    if (!teach) return false;

    UIManager& windows = *UIManager::Instance();
    // This comes before the question about sequence windows, so these two are closed even if the
    // lesson is then only put off.
    for (const UIName window : {UIName::PlayerLevelUpUI, UIName::VipDailyBonusUI}) {
        if (!windows.IsShow(window)) continue;
        NewbieRecord::WriteLine("因為教學[{0}]強制關閉[{1}]", teach->TeachID, window);
        windows.DestroyUI(window, false, true);
    }
    NewbieRecord::WriteLine("因為[{0}:{1}_{2}] -> 執行教學[{3}]", sourceType, mainValue, subValue, teach->TeachID);
    if (!windows.HasSequenceWindow()) {
        // The lesson that plays now replaces a moment put off earlier, which Resume would
        // otherwise still check afterwards.
        _cachedInfo.reset();
        PerformController().PlayPerform(*teach, {callback});
        return true;
    }
    // The runner already has this lesson, so the new moment is not kept. One cached before stays
    // as it is.
    if (PerformController().ContainsTeach(teach->TeachID)) return false;
    // Overwrites a moment that still waits, together with its callback.
    _cachedInfo = CachedTeachInfo{sourceType, mainValue, subValue, callback};
    NewbieRecord::WriteLine("暫緩教學[{1}]: {0}", _cachedInfo->ToString(), teach->TeachID);
    return false;
}

// An id of 0 means no lesson. Unlike CheckNewbieTeach, this does not wait for sequence windows and
// leaves the cached moment alone.
bool NewbieManager::RunTeach(int teachId, const Callbacks& callbacks) {
    HOTFIX(RunTeach, teachId, callbacks);
    const TeachSetting* const teach = teachId == 0 || lockShow ? nullptr : TeachSettings::Get(teachId);
    if (!teach || !IsTeachRunable(*teach)) return false;
    PerformController().PlayPerform(*teach, callbacks);
    return true;
}

void NewbieManager::Resume() {
    HOTFIX(Resume);
    // The moment is taken out before the check, because CheckNewbieTeach may store it again if
    // windows still wait. Clearing it afterwards would lose it.
    const std::optional<CachedTeachInfo> moment = std::exchange(_cachedInfo, std::nullopt);
    if (!moment) return;
    NewbieRecord::WriteLine("因為斷線重連而嘗試教學[{0}]", moment->ToString());
    CheckNewbieTeach(moment->sourceType, moment->mainValue, moment->subValue, moment->callback);
}

void NewbieManager::OnTeachEnd() {
    HOTFIX(OnTeachEnd);
    if (SceneManager::Instance()->CurrentSceneType() != SceneType::MainScene) return;
    // The due windows are queued before ShowNextSeqence, so that it can already find them.
    ShowDueWindows();
    EventSystem::Instance().SendEvent(OnNewbieTeachEnd::Alloc());
    UIManager::Instance()->ShowNextSeqence();
    Tidemoot::TidemootCross::Instance()->CheckNotify();
}

// Scenes.

void NewbieManager::OnSceneChanged(bool isSuccess, SceneType from, SceneType to,
                                   const Utility::Scene::SceneBundle& bundle) {
    HOTFIX(OnSceneChanged, isSuccess, from, to, bundle);
    // Nothing starts after a failed change, in the scenes before the game proper or while a
    // cutscene is marked as playing.
    if (!isSuccess || to == SceneType::InitialScene || to == SceneType::LoginScene || _isPlayingCutscene) return;
    // An opening that was queued ends the matter. So does a bundle with the entry UIName, which
    // keeps lessons and due windows away in whatever scene it leads to.
    if ((to == SceneType::MainScene && CheckNewbieChapter(true)) || (bundle && bundle->contains("UIName"))) return;
    // The scene's number is the main value of the search. Outside the main scene there is nothing
    // more to do, whether or not a lesson was found.
    if (CheckNewbieTeach(NewbieSourceType::Scene, int(to)) || to != SceneType::MainScene) return;
    // The daily lesson is tried only on the way from the login scene. The time is stored only if
    // it really started, so a try that brings no lesson does not use up the day.
    if (from != SceneType::LoginScene || !CheckShowJoinGuildTips() ||
        !CheckNewbieTeach(NewbieSourceType::FirstMainScenePerDay, 0))
        return OnMainScene();
    Engine::Service<Engine::StoredSettings>().Set(
        FirstMainScenePerDay,
        Core::Format("{0}_{1}", NeedSubsystem<PlayerSystem>().PlayerId().Value(), Core::DateTime::Now().Ticks()));
}

// Each part is left out while its subsystem does not exist, so this may be called at any stage of
// the start.
void NewbieManager::ShowDueWindows() {
    HOTFIX_STATIC(NewbieManager, ShowDueWindows);
    if (auto* const player = GetSubsystem<PlayerSystem>()) {
        player->CheckShowVip();
        player->CheckShowLevelUp();
    }
    if (auto* const store = GetSubsystem<StoreSystem>(); store && store->CheckWaitingLimitPackage())
        UIManager::Instance()->ShowSeqence(UIName::StorePopUI);
}

// Reached only when neither a chapter opening nor a lesson has taken the arrival. The rating comes
// last, after the due windows are queued.
void NewbieManager::OnMainScene() {
    HOTFIX(OnMainScene);
    ShowDueWindows();
    Tidemoot::TidemootCross::Instance()->CheckNotify();
    CheckRate();
}

bool NewbieManager::CheckShowJoinGuildTips() {
    HOTFIX_STATIC(NewbieManager, CheckShowJoinGuildTips);
    const auto* const player = GetSubsystem<PlayerSystem>();
    const auto* const tutorial = GetSubsystem<NewbieSystem>();
    if (!player || !tutorial) return false;
    const std::string shown = Engine::Service<Engine::StoredSettings>().Text(FirstMainScenePerDay);
    // The underscore belongs to the prefix, so that player 12 does not take an entry of player 123
    // for his own.
    const std::string own = std::to_string(player->PlayerId().Value()) + "_";
    // For player 42 the text 42_1000 leaves 1000. A missing entry, another player's or an
    // unreadable number becomes -1, which stands for no known time.
    const std::int64_t ticks =
        shown.starts_with(own) ? Core::ParseInteger<std::int64_t>(shown.substr(own.size())).value_or(-1) : -1;
    // The range is tested first, since a DateTime is to be built only from ticks it can hold.
    if (Core::DateTime::IsInRange(ticks) && DayOfYear(Core::DateTime(ticks)) == DayOfYear(Core::DateTime::Now()))
        return false;
    const auto* const alliance = GetSubsystem<GuildSystem>();
    // Needs the flag to be set and the player to be without a guild; a missing guild subsystem
    // counts as no guild.
    return tutorial->GetNewbieFlagState(NewbieFlag::JoinGuildGift) && !(alliance && alliance->IsJoinGuild());
}

void NewbieManager::OnCutsceneShow(const CutsceneShowEvent& event) {
    HOTFIX(OnCutsceneShow, event);
    // The value stands until the next such event, and OnSceneChanged starts nothing while it is
    // true.
    _isPlayingCutscene = event.doClose;
}

// Chapters and the rating.

bool NewbieManager::CheckNewbieChapter(bool playAfterCheck) {
    HOTFIX(CheckNewbieChapter, playAfterCheck);
    if (HoldsWindowsBack()) return false;
    auto* const tutorial = GetSubsystem<NewbieSystem>();
    if (!tutorial) {
        Debug::LogWarning("if(newbieSystem == null)");
        return false;
    }
    const auto* const chapter = TableManager::NewbieSettings::Get(tutorial->NewbieQuests().CurrentChapterId());
    // Until the flags are there, an unset one does not prove that the chapter has not been opened
    // yet.
    if (!chapter || !tutorial->HasNewbieFlags()) return false;
    // The chapters' flags follow one another: NewbieID 1 gives PlayedChapterAnim_1 itself,
    // NewbieID 3 the number two above it.
    const int flag = int(NewbieFlag::PlayedChapterAnim_1) + chapter->NewbieID - 1;
    if (tutorial->GetNewbieFlagState(flag)) return false;
    // A ConditionID of 0 means no condition, while an id without a row keeps the chapter closed.
    if (chapter->ConditionID != 0) {
        const auto* const condition = TableManager::ConditionSettings::Get(chapter->ConditionID);
        if (!condition || !TableManager::CheckCondition(condition->Type, condition->Value1, condition->Value2))
            return false;
    }
    // A mere question ends here, before the scene matters and before anything is queued or
    // requested. OnSpaceInfoChanged relies on that.
    if (!playAfterCheck) return true;
    if (SceneManager::Instance()->CurrentSceneType() != SceneType::MainScene) return false;
    UIManager::Instance()->ShowSeqence(UIName::NewbieChapterUI, Engine::MakeData(NewbieChapterInfo{chapter->NewbieID}));
    // The flag is requested on queueing and not when the window closes. Once it is set, the test
    // above stops a second opening.
    tutorial->RequestFinishNewbie(flag);
    return true;
}

void NewbieManager::OnPlayerLevelChanged() {
    HOTFIX(OnPlayerLevelChanged);
    // During a scene change the question is left to the arrival, which can reach CheckRate through
    // OnMainScene.
    if (!SceneManager::Instance()->IsChangingScene()) CheckRate();
}

void NewbieManager::CheckRate() {
    HOTFIX(CheckRate);
    if (PerformController().IsBusy()) return;  // no window would come
    const auto* const player = GetSubsystem<PlayerSystem>();
    auto* const tutorial = GetSubsystem<NewbieSystem>();
    // Level 2 stops here and level 3 passes.
    if (!player || player->Level().Value() < ASK_RATE_LEVEL) return;
    if (!tutorial || !tutorial->HasNewbieFlags() || tutorial->GetNewbieFlagState(FLAG_RATE_SHOW)) return;
    // Compared as text: only exactly "0" lets the window come, and an empty setting keeps it away.
    if (OrvSdk::OrvSdkCross::Instance()->CurrentAppConfig().CustomConfig().GooglePlayRateFlag != "0") return;
    UIManager::Instance()->ShowSeqence(UIName::RatingUI);
    // Requested together with the window, whatever the player then does with it, so that he is
    // asked only once.
    tutorial->RequestFinishNewbie(FLAG_RATE_SHOW);
}

void NewbieManager::OnSpaceInfoChanged(const ::OnSpaceInfoChanged& event) {
    HOTFIX(OnSpaceInfoChanged, event);
    if (event.Action != BuildingAction::Constructed && event.Action != BuildingAction::Upgraded) return;
    const BuildingInfo& building = *event.SpaceInfo->BuildingInfo;
    // The building's type is the main value and its level the sub value: type 7 at level 2 looks
    // for rows of 7 with SubValue 2. A lesson that starts takes precedence over the chapter.
    if (building.BuildingSetting && building.BuildingLevelUpSetting &&
        CheckNewbieTeach(NewbieSourceType::BuildingConstructed, building.BuildingSetting->Type,
                         building.BuildingLevelUpSetting->Level))
        return;
    // Only asks whether an opening is due; the routine checks again with true after its pause.
    if (CheckNewbieChapter(false)) StartRoutine(DoRevealBuilding());
}

// Keeps the window camera off and the input paused for three seconds before the chapter opening is
// queued. The state may change meanwhile, so the second check can fail; its answer is ignored, and
// the event, the input and the camera follow in either case.
Engine::Routine NewbieManager::DoRevealBuilding() {
    HOTFIX_ROUTINE(DoRevealBuilding);
    constexpr double Seconds = 3;
    EnableWindowCamera(false);
    if (WebViewManager& webView = *WebViewManager::Instance(); webView.IsOpening()) webView.CloseURL();
    InputManager::Instance()->Pause(InputManager::Control::EventSystem, true);
    co_await Engine::Seconds(Seconds);
    CheckNewbieChapter(true);
    EventSystem::Instance().SendEvent(OnNewbieRevealBuildingEvent::Allocate());
    // Undoes the Pause above with the same arguments. A return between the two would leave the
    // input paused and the camera off.
    InputManager::Instance()->Resume(InputManager::Control::EventSystem, true);
    EnableWindowCamera(true);
}

// What breaks a lesson off.

void NewbieManager::OnConnectionStateChange(const OnConnectionStateChangeEvent& event) {
    HOTFIX(OnConnectionStateChange, event);
    // Set before OnDisconnected, so that whatever runs from there already finds the connection
    // marked as lost.
    Engine::Service<TargetWait::Connection>().isLost = !event.IsConnected;
    if (!event.IsConnected) OnDisconnected();
}

void NewbieManager::OnDisconnected() {
    HOTFIX(OnDisconnected);
    Utility::Newbie::PerformController& runner = PerformController();
    const std::shared_ptr<PerformGroup> group = runner.CurPerformGroup();
    if (!runner.IsBusy() || !group) return;
    NewbieRecord::WriteLine("因為斷線而中斷教學");
    // Only a group with one of the listed steps is broken off; others play on without the
    // connection.
    if (std::ranges::none_of(DisposeOnDisconnectedType, [&](ePerformType type) { return group->HasPerformType(type); }))
        return;
    StartRoutine(ReleaseAlone(group));
    // The id and the group are fetched before Dispose, after which the runner need not know them
    // any more.
    const int teachId = runner.CurTeachId();
    Callbacks waiting = runner.Dispose();
    // A second loss may come before the first lesson has run again. Kept callbacks [a] and waiting
    // ones [b] then become [a, b], so none is lost, although only the later lesson's id is kept.
    if (_lastTeach) waiting.insert(waiting.begin(), _lastTeach->callbacks.begin(), _lastTeach->callbacks.end());
    _lastTeach = InterruptedTeach{teachId, std::move(waiting)};
}

void NewbieManager::OnAllSysteManagerReady() {
    HOTFIX(OnAllSysteManagerReady);
    // Emptied before the lesson starts, so that it is tried once and a new loss can fill the
    // member again.
    const std::optional<InterruptedTeach> teach = std::exchange(_lastTeach, std::nullopt);
    if (!teach) return;
    // If the lesson can no longer start, its callbacks are called at once, since those who wait
    // for its end would otherwise wait forever.
    if (RunTeach(teach->teachId, teach->callbacks))
        NewbieRecord::WriteLine("因為斷線重連而重跑教學[{0}]", teach->teachId);
    else
        for (const auto& callback : teach->callbacks) callback();
}

void NewbieManager::OnSystemInitTooLong() {
    HOTFIX(OnSystemInitTooLong);
    // The stored lesson is given up with its callbacks, and the running one below is not stored,
    // so a later ready event finds nothing to run.
    _lastTeach.reset();
    Utility::Newbie::PerformController& runner = PerformController();
    if (!runner.IsBusy() || !runner.CurPerformGroup()) return;
    NewbieRecord::WriteLine("系統初始化失敗");
    // The release starts while the runner still holds the group; the routine's own pointer carries
    // it past Dispose.
    StartRoutine(ReleaseAlone(runner.CurPerformGroup()));
    runner.Dispose();
}

void NewbieManager::OnFatigueTimeOut() {
    HOTFIX(OnFatigueTimeOut);
    // As the running lesson is not stored either, nothing is run again when the subsystems are
    // next ready.
    _lastTeach.reset();
    if (PerformController().IsBusy()) PerformController().Dispose();
}
