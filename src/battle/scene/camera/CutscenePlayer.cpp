/*
 * Runs one cutscene at a time on a rig made from its template. AddCutsceneSource stores the
 * template, Init makes the rig and starts the countdown to its end, SwitchBattleUnit puts units
 * into it, and Play starts the sequence. At the end the battle's camera returns, figures and rig
 * are destroyed, and the handler is called; Stop does the same without calling it. The maps of
 * templates and rigs share the cutscene's name as their key.
 */
#include "battle/scene/camera/CutscenePlayer.h"

#include <utility>

#include "battle/scene/camera/CutsceneBattleData.h"
#include "battle/scene/views/units/BaseVisibleUnit.h"
#include "battle/scene/views/units/WaterImpulser.h"
#include "core/log/Debug.h"
#include "engine/loop/Runtime.h"
#include "engine/motion/SequencePlayer.h"
#include "engine/script/Hotfix.h"
#include "engine/template/Template.h"
#include "engine/view/Cameras.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "render/post/RenderSystem.h"

ENGINE_COMPONENT(CutscenePlayer);

using CommonUtility::Debug;

namespace {

constexpr double SecondsOnCalmSea = 0.5;

// A rig may lack the group, and then there is nothing to hide.
void HideChildren(const Engine::Transform& stage, std::string_view group) {
    const Engine::Transform* const places = stage.Find(group);
    if (!places) return;
    for (const Engine::Transform* const place : places->Children()) place->GetObject().SetActive(false);
}

}  // namespace

void CutscenePlayer::OnStart() {
    HOTFIX(OnStart);
    // Hands itself out as an interface by event, so that the receiver needs no reference to this
    // component beforehand.
    SendEvent(CutscenePlayerEvent::Allocate(Engine::Ref<ICutsceneInterface>(this)));
}

void CutscenePlayer::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    // The figures were built on a rig, so they go before the rigs do, as in DestroyCutscene.
    for (const auto& unit : _recycleList) unit->Dispose();
    _recycleList.clear();
    for (const auto& [name, cutscene] : _cutsceneList)
        if (cutscene) cutscene->Destroy();
}

// Setting up.

void CutscenePlayer::AddCutsceneSource(const std::string& cutsceneName, std::shared_ptr<Engine::Template> source) {
    HOTFIX(AddCutsceneSource, cutsceneName, source);
    Debug::LogFormat("AddCutsceneSource: {0}", cutsceneName);
    // The second part of the answer is true for a new name. For a known one the template has been
    // replaced, and what was made from the former must not be used further.
    const bool isNew = _cutsceneTemplateList.insert_or_assign(cutsceneName, std::move(source)).second;
    if (isNew) return;
    if (_timer.IsRunning() && cutsceneName == _playingCutscene) Stop(cutsceneName);
    // Instantiate refuses a name that still has an entry here, so the new template could not be
    // used without this.
    _cutsceneList.erase(cutsceneName);
}

Engine::SequencePlayer* CutscenePlayer::Instantiate(const std::string& cutsceneName) {
    HOTFIX(Instantiate, cutsceneName);
    const auto source = _cutsceneTemplateList.find(cutsceneName);
    // Answers null without a template, when a rig of this name exists, or when the template holds
    // no sequence. The prototype is asked first, so that no rig is made in vain.
    if (source == _cutsceneTemplateList.end() || !source->second || _cutsceneList.contains(cutsceneName) ||
        !source->second->Prototype().GetInChildren<Engine::SequencePlayer>(Engine::Inactive::Include))
        return nullptr;
    Engine::SceneObject& cutscene = source->second->Instantiate();
    _cutsceneList[cutsceneName] = cutscene;
    return cutscene.GetInChildren<Engine::SequencePlayer>();
}

void CutscenePlayer::Init(const std::string& cutsceneName, CutscenePlayerHandler onComplete) {
    HOTFIX(Init, cutsceneName, onComplete);
    // Ends a cutscene that is playing, or another one that is merely set up, and drops its handler
    // uncalled. This comes before the new handler is stored, because Stop clears CompleteHandle.
    if (_timer.IsRunning() && (_isPlayingCutscene || cutsceneName != _playingCutscene)) Stop(_playingCutscene);
    Engine::SequencePlayer* const director = Instantiate(cutsceneName);
    if (!director) {
        Debug::LogWarningFormat("cutscene {0} does not exist!!", cutsceneName);
        // Whoever waits for the end is told at once and can go on.
        return onComplete();
    }
    director->Pause();
    const Engine::Transform& stage = _cutsceneList[cutsceneName]->GetTransform();
    HideChildren(stage, "Attacker");
    HideChildren(stage, "Defender");
    _playingCutscene = cutsceneName;
    CompleteHandle = std::move(onComplete);
    // Without a camera of its own the battle's shows what it can.
    if (auto* const camera = director->GetObject().GetInChildren<Engine::Camera>()) {
        // Comes before the change of camera, as it also looks up and remembers the battle's
        // camera, which ReturnToBattle needs.
        SwitchMainCamera(false);
        camera->cullingMask = cutsceneUseLayers.Get();
        RenderSystem::ChangeMainCamera(camera);
    }
    // The time runs from here and not from Play, so Play should follow at once. A sequence of 3
    // seconds reports its end 3.5 seconds after Init.
    _timer = StartTask(CompleteAfter(director->duration));
}

void CutscenePlayer::SwitchBattleUnit(const std::string& cutsceneName, const std::string& targetName,
                                      GameLogic::IUnit& unit, GameLogic::CampType activeCamp) {
    HOTFIX(SwitchBattleUnit, cutsceneName, targetName, unit, activeCamp);
    using BattleField::CutsceneReplaceType;
    const auto cutscene = _cutsceneList.find(cutsceneName);
    // The rig is made in Init, so a unit that comes before that is passed over.
    if (cutscene == _cutsceneList.end() || !cutscene->second) return;
    const auto* const view = dynamic_cast<const BaseVisibleUnit*>(unit.VisibleUnit());
    if (!view) {
        const std::string name =
            Core::Format("{0} id: {1}", Core::EnumName(unit.UnitInfo()->UnitType), unit.UnitInfo()->Id);
        Debug::LogError("if (baseVisibleUnit == null || baseVisibleUnit.gameObject == null) " + name);
        if (!unit.IsDestroyed()) Debug::LogError("baseVisibleUnit null? : " + name);
        return;
    }
    Engine::SceneObject& rig = *cutscene->second;
    std::unique_ptr<BaseCutsceneUnit> figure;
    // The two child places take a part of the unit, by index 0 or 1. Any other name takes the unit
    // as a whole.
    if (targetName == Core::EnumName(CutsceneReplaceType::ActiveTargetChild1))
        figure = std::make_unique<SubCutsceneUnit>(rig, targetName, unit, 0, activeCamp);
    else if (targetName == Core::EnumName(CutsceneReplaceType::ActiveTargetChild2))
        figure = std::make_unique<SubCutsceneUnit>(rig, targetName, unit, 1, activeCamp);
    else
        figure = std::make_unique<BaseCutsceneUnit>(rig, targetName, unit, activeCamp);
    // A figure that could not be created is freed on return. The others are kept, because they
    // must be disposed of before their rig is destroyed.
    if (figure->Create(view->GetObject())) _recycleList.push_back(std::move(figure));
}

// Playing.

Engine::SequencePlayer* CutscenePlayer::FindDirector(const std::string& cutsceneName) const {
    HOTFIX(FindDirector, cutsceneName);
    const auto cutscene = _cutsceneList.find(cutsceneName);
    if (cutscene != _cutsceneList.end() && cutscene->second)
        if (auto* const director = cutscene->second->GetInChildren<Engine::SequencePlayer>()) return director;
    Debug::LogWarningFormat("cutscene {0} does not exist!!", cutsceneName);
    return nullptr;
}

bool CutscenePlayer::Play(const std::string& cutsceneName) {
    HOTFIX(Play, cutsceneName);
    Engine::SequencePlayer* const director = FindDirector(cutsceneName);
    if (!director) return false;
    director->Play();
    // From now on Init stops this cutscene even when the same name is asked for again.
    return _isPlayingCutscene = true;
}

void CutscenePlayer::Pause(const std::string& cutsceneName) {
    HOTFIX(Pause, cutsceneName);
    if (Engine::SequencePlayer* const director = FindDirector(cutsceneName)) director->Pause();
}

void CutscenePlayer::Stop(const std::string& cutsceneName) {
    HOTFIX(Stop, cutsceneName);
    Engine::SequencePlayer* const director = FindDirector(cutsceneName);
    if (!director) return;
    director->Stop();
    // Otherwise the countdown would run on and complete a cutscene that is gone.
    _timer.Stop();
    ReturnToBattle();
    DestroyCutscene(cutsceneName);
    CompleteHandle = nullptr;
}

Engine::Routine CutscenePlayer::CompleteAfter(float duration) {
    HOTFIX_ROUTINE(CompleteAfter, duration);
    co_await Engine::Seconds(duration);
    WaterImpulserSystem::ClearRippleContent();
    // The rig is still shown during this pause, so the cleared ripples are not seen to vanish in
    // the cut back to the battle.
    co_await Engine::Seconds(SecondsOnCalmSea);
    OnComplete();
}

void CutscenePlayer::OnComplete() {
    HOTFIX(OnComplete);
    ReturnToBattle();
    DestroyCutscene(_playingCutscene);
    // Taken out before the call, since the handler may call Init for the next cutscene and so
    // store a new one. The old rig is gone by then, which lets the same name be set up again.
    const auto completeHandle = std::exchange(CompleteHandle, nullptr);
    completeHandle();
}

void CutscenePlayer::DestroyCutscene(const std::string& cutsceneName) {
    HOTFIX(DestroyCutscene, cutsceneName);
    // The list does not tell cutscenes apart: all figures go, whichever name is given.
    for (const auto& unit : _recycleList) unit->Dispose();
    _recycleList.clear();
    const auto cutscene = _cutsceneList.find(cutsceneName);
    if (cutscene == _cutsceneList.end()) return;
    if (cutscene->second) {
        // It ends with the frame, and its camera must not draw over the battle's until then.
        cutscene->second->SetActive(false);
        cutscene->second->Destroy();
    }
    _cutsceneList.erase(cutscene);
}

void CutscenePlayer::SwitchMainCamera(bool isOn) {
    HOTFIX(SwitchMainCamera, isOn);
    // Looked up once and then remembered, so that the camera turned off for a cutscene is the one
    // turned on again.
    if (!_mainCamera) _mainCamera = GetRuntime().Service<Engine::Cameras>().Main();
    if (_mainCamera) _mainCamera->GetObject().SetActive(isOn);
}

void CutscenePlayer::ReturnToBattle() {
    HOTFIX(ReturnToBattle);
    _isPlayingCutscene = false;
    // Also finds the battle's camera if no cutscene has needed it yet, so the check below comes
    // after it.
    SwitchMainCamera(true);
    if (!_mainCamera) return Debug::LogWarning("MainCamera does not exist!!");
    RenderSystem::ChangeMainCamera(_mainCamera.Get());
}
