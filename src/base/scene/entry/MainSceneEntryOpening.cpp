// The opening flights of the home port, and its music.

#include <algorithm>

#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "app/web/WebViewManager.h"
#include "base/model/MainUIEvents.h"
#include "base/scene/ambience/WindingSystem.h"
#include "base/scene/entry/MainSceneEntry.h"
#include "base/scene/entry/MainSceneUiController.h"
#include "core/log/Debug.h"
#include "core/text/ParseInteger.h"
#include "core/types/DateTime.h"
#include "engine/device/StoredSettings.h"
#include "engine/motion/SequencePlayer.h"
#include "engine/template/Template.h"
#include "engine/view/Camera.h"
#include "events/catalogue/CutsceneEvents.h"
#include "protocol/messages/Store.h"
#include "render/post/RenderSystem.h"
#include "services/audio/AudioPlayerSoundEngine.h"
#include "services/input/LocalPmCmdEvent.h"
#include "tutorial/NewbieManager.h"
#include "tutorial/NewbieQuestEvent.h"
#include "tutorial/NewbieSystem.h"
#include "ui/windows/UIManager.h"

namespace {

/// 1 plays the daily opening once in each run instead.
constexpr const char* StartUpCutsceneKey = "StartUpCutscene";
/// The ticks of the local time at which it last played.
constexpr const char* PreviousShowKey = "PreviousInGameShow";
/// Seconds between two looks at an opening.
constexpr float CutsceneBeat = 0.2f;

void ShowBoats(bool shown) {
    if (WindingSystem* const boats = WindingSystem::Instance()) boats->GetObject().SetActive(shown);
}

void ShowWindows(bool shown) {
    if (Engine::Camera* const camera = UIManager::Instance()->UICamera()) camera->SetEnabled(shown);
}

// Marks the opening as played first, then offers the turn in order: a chapter, a lesson for this
// scene, and the due windows if neither of them took it.
void LetTutorialFollowOpening() {
    if (auto* const tutorial = GetSubsystem<NewbieSystem>())
        tutorial->RequestFinishNewbie(int(NewbieFlag::HasPlayedNewbieStart));
    NewbieManager& lessons = *NewbieManager::Instance();
    if (!lessons.CheckNewbieChapter(true) &&
        !lessons.CheckNewbieTeach(NewbieSourceType::Scene, int(Utility::Scene::SceneType::MainScene)))
        NewbieManager::ShowDueWindows();
}

}  // namespace

// BeginCutscene does not wait for a template, so those that may be needed are loaded here. Any
// stored mode loads the daily one, even if it has already played today.
Engine::Routine MainSceneEntry::LoadCutscenes() {
    if (CheckPlayDefaultCutscene() || Engine::Service<Engine::StoredSettings>().Has(StartUpCutsceneKey)) {
        co_await defaultStartTemplate->UntilLoaded();
        ++_loadingCount;
    }
    if (!HasPlayedNewbieStart()) {
        co_await newbieStartTemplate->UntilLoaded();
        ++_loadingCount;
    }
}

bool MainSceneEntry::CheckPlayDefaultCutscene() {
    using Core::DateTime;
    if (Shared().s_firstRuning) return false;
    const auto ticks =
        Core::ParseInteger<std::int64_t>(Engine::Service<Engine::StoredSettings>().Text(PreviousShowKey));
    // A missing or unreadable time counts as not shown yet.
    if (!ticks || !DateTime::IsInRange(*ticks)) return true;
    const DateTime shown(*ticks), now = DateTime::Now();
    const auto daysOfYear = [](DateTime time) { return (time - DateTime(time.Year(), 1, 1)).Days(); };
    // Calendar days count, not hours. Shown at 23:50 on 5 March and asked at 00:10 on 6 March of a
    // common year, the days are 63 and 64, so it is due; later on 6 March, once it has played, 64
    // is not below 64.
    return shown.Year() < now.Year() || daysOfYear(shown) < daysOfYear(now);
}

// The opening for new players goes first. Otherwise mode 1 looks at this run alone and ignores the
// stored day. When nothing is due, the unlocked buildings are shown instead.
void MainSceneEntry::LoadVideoEndCheck() {
    const bool isOncePerRun = Engine::Service<Engine::StoredSettings>().Integer(StartUpCutsceneKey) == 1;
    if (!HasPlayedNewbieStart())
        PlayNewbieStart();
    else if (isOncePerRun ? !Shared().s_firstRuning : CheckPlayDefaultCutscene())
        PlayDefaultStart();
    else if (_spaceController)
        _spaceController->CheckAndShowBuildingUnlock();
}

void MainSceneEntry::PlayDefaultStart() {
    auto& settings = Engine::Service<Engine::StoredSettings>();
    // Stored before the attempt, so an opening that cannot play is not tried again on the same
    // day.
    settings.Set(PreviousShowKey, std::to_string(Core::DateTime::Now().Ticks()));
    settings.Save();
    Shared().s_firstRuning = true;
    std::optional<Cutscene> cutscene = BeginCutscene(defaultStartTemplate);
    if (!cutscene) return;
    // DoPlay waits one more beat after its loop. Taking it off here makes an opening of 10 seconds
    // run 9.8 in the loop and go at about 10.
    cutscene->duration -= CutsceneBeat;
    // Runs on the runtime and not on this entry, since it has to give the screen back even if the
    // entry goes.
    GetRuntime().StartRoutine(DoPlay(*cutscene));
}

void MainSceneEntry::PlayNewbieStart() {
    const std::optional<Cutscene> cutscene = BeginCutscene(newbieStartTemplate);
    if (!cutscene) {
        // OnTransitionCloseAfter leaves both to the opening, so they must be done here when it
        // does not play.
        LiftLoadDelay();
        return PlayBackgroundMusic(0);
    }
    // The spaces stay hidden during the flight; DoPlay shows them again at its end.
    if (_spaceController) _spaceController->GetObject().SetActive(false);
    GetRuntime().StartRoutine(DoPlay(*cutscene));
}

// Everything that can fail is checked before the screen is touched, so an empty answer leaves the
// camera and the windows as they were. After a success DoPlay has to run, because it undoes what
// is switched here.
std::optional<MainSceneEntry::Cutscene> MainSceneEntry::BeginCutscene(const Utility::TemplateObjectField& opening) {
    Engine::Camera* const cameraBefore = RenderSystem::GetTargetCamera();
    const auto loaded = opening.IsLoaded() ? opening.GetData() : nullptr;
    if (!loaded) return std::nullopt;
    Engine::SceneObject& instance = loaded->Instantiate();
    auto* const player = instance.GetInChildren<Engine::SequencePlayer>();
    auto* const camera = player ? player->GetObject().GetInChildren<Engine::Camera>() : nullptr;
    if (!camera) {
        Debug::LogErrorFormat("{0} NULL, cancel cut", player ? "Camera" : "SequencePlayer", LogTag::Designer);
        instance.DestroyNow();
        return std::nullopt;
    }
    // Held until DoPlay starts it, one frame later.
    player->Pause();
    SendEvent(MainUIActiveEvent::Allocate(false), true);
    RenderSystem::ChangeMainCamera(camera);
    SendEvent(CutsceneShowEvent::Alloc(true), true);
    ShowWindows(false);
    if (WebViewManager* const pages = WebViewManager::Instance(); pages->IsOpening()) pages->CloseURL();
    return Cutscene{this, instance, player, player->duration, cameraBefore};
}

// Plays the opening, then gives back the screen. It is static and holds tracked references, which
// it tests after each wait, because the entry, the copy or the player may have gone meanwhile.
Engine::Routine MainSceneEntry::DoPlay(Cutscene cutscene) {
    const auto isPortShown = [&entry = cutscene.entry] { return entry && entry->GetObject().IsActive(); };
    co_await Engine::NextFrame();
    ShowBoats(false);
    if (cutscene.player) cutscene.player->Play();
    // Ends when the time is up, but also when the copy is gone or switched off or the port is no
    // longer shown.
    do {
        co_await Engine::Seconds(CutsceneBeat);
        cutscene.duration -= CutsceneBeat;
    } while (cutscene.duration > 0 && cutscene.instance && cutscene.instance->IsActiveSelf() && isPortShown());
    // On a slow device the loading screen outlasts it, and no chapter opens before the player has arrived.
    while (isPortShown() && Utility::Scene::SceneManager::Instance()->IsChangingScene()) co_await Engine::NextFrame();
    ShowBoats(true);
    co_await Engine::Seconds(CutsceneBeat);

    if (cutscene.instance) cutscene.instance->Destroy();
    // In another scene only what the whole game needs is given back.
    if (isPortShown()) {
        cutscene.entry->LiftLoadDelay();
        // Asked for before the tutorial moves on; once a chapter has announced itself, the music
        // would be put off.
        cutscene.entry->PlayBackgroundMusic(0);
        RenderSystem::ChangeMainCamera(cutscene.cameraBefore);
        LetTutorialFollowOpening();
    }
    co_await Engine::Seconds(CutsceneBeat);

    // The window for which the player came home may be open by now.
    SendEvent(MainUIActiveEvent::Allocate(!MainSceneUiController::IsBuildingWindowShown()), true);
    // Sent wherever the player is by now, like the return of the windows below, since both were
    // changed for the whole game.
    SendEvent(CutsceneShowEvent::Alloc(false));
    if (isPortShown() && cutscene.entry->_spaceController)
        cutscene.entry->_spaceController->GetObject().SetActive(true);
    ShowWindows(true);
}

void MainSceneEntry::LiftLoadDelay() {
    if (_spaceController) _spaceController->SetBuildingModelLoadDelay(false);
}

// While a chapter is on, the index is noted once, however often it is asked for: 0, 0, 1 leaves 0
// and 1, in that order.
void MainSceneEntry::PlayBackgroundMusic(int index) {
    if (!audioPlayer) return;
    if (!_newbieChapterEvnet) {
        audioPlayer->PlayAudioByIndex(index);
        return;
    }
    Debug::Log("Pospone background music playing of main scene");
    if (std::ranges::count(_postponeAudioPlayerID, index) == 0) _postponeAudioPlayerID.push_back(index);
}

// Any kind but End marks a chapter as showing.
void MainSceneEntry::OnNewbieChapterUIPlay(const NewbieChapterEvent& event) {
    _newbieChapterEvnet = event.EventKind;
    if (event.EventKind != NewbieChapterEventKind::End) return;
    _newbieChapterEvnet.reset();
    // The mark is cleared before this loop, or PlayBackgroundMusic would put each index off again.
    // The list is emptied first, so nothing is played twice at the next end.
    for (const int index : std::exchange(_postponeAudioPlayerID, {})) PlayBackgroundMusic(index);
}

void MainSceneEntry::OnChangeCutscene(const LocalPmCmdEvent& command) {
    // A missing or unreadable number changes nothing in the settings.
    const auto mode = command.paramList.empty() ? std::nullopt : Core::ParseInteger<int>(command.paramList.front());
    if (!mode) return Debug::LogError("cutscene needs a number");
    auto& settings = Engine::Service<Engine::StoredSettings>();
    settings.Set(StartUpCutsceneKey, *mode);
    settings.Save();
}

// Clears the stored time and the flag of this run together, as either one alone could keep the
// daily opening from being due.
void MainSceneEntry::OnClearCutscene() {
    auto& settings = Engine::Service<Engine::StoredSettings>();
    settings.Remove(StartUpCutsceneKey);
    settings.Remove(PreviousShowKey);
    settings.Save();
    Shared().s_firstRuning = false;
}
