/*
 * Feeds a developers' page from the running tutorial. OnFrame polls the clip controller and the
 * hooks and refreshes the history on a countdown, while the remaining texts and switches wait for
 * a control to call their method. The page stores itself in a service slot when it is created, and
 * the static WriteMessage reaches it through that slot. RefreshAllPlugin caches the list of hooks
 * as one string, which OnFrame merely copies to the screen.
 */
#include "tutorial/screens/inspection/NewbieDebug.h"

#include "app/scenes/SceneType.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "app/web/MovieViewUI.h"
#include "core/config/ConstantDefine.h"
#include "core/text/ParseInteger.h"
#include "core/types/Format.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Canvas.h"
#include "resources/patch/PatchManager.h"
#include "services/time/TimeManager.h"
#include "tutorial/NewbieManager.h"
#include "tutorial/NewbieRecord.h"
#include "tutorial/NewbieSystem.h"
#include "tutorial/hooks/PluginManager.h"
#include "tutorial/perform/PerformController.h"
#include "tutorial/perform/clip/CaptureClipController.h"
#include "ui/lists/ListScrollRect.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(NewbieDebug);

namespace {

struct PresentDebugPage {
    Engine::Ref<NewbieDebug> page;
};

// A null target, or an object that is not a component, gives an empty text, because dynamic_cast
// then yields null.
std::string NameOfTarget(const Engine::Object* target) {
    const auto* const component = dynamic_cast<const Engine::Component*>(target);
    return component ? component->GetObject().Name() : "";
}

}  // namespace

NewbieDebug* NewbieDebug::Instance() {
    return Engine::Service<PresentDebugPage>().page;
}

void NewbieDebug::WriteMessage(int index, const std::string& message) {
    HOTFIX_STATIC(NewbieDebug, WriteMessage, index, message);
    NewbieDebug* const page = Instance();
    // With three places, indices 0 to 2 are written, while -1 and 3 are dropped silently.
    if (page && index >= 0 && std::size_t(index) < page->_textArray.Size())
        page->_textArray[std::size_t(index)]->SetText(message);
}

void NewbieDebug::OnCreated() {
    HOTFIX(OnCreated);
    // There is one slot, so a page created later takes the place of the former one.
    Engine::Service<PresentDebugPage>().page = this;
    _movieId->SetText(std::to_string(NewbieConstant::NEW_PLAYER_VIDEO));
}

void NewbieDebug::OnFrame() {
    HOTFIX(OnFrame);
    const CaptureClipController* const clip = NewbieManager::Instance()->ClipController();
    _touchTarget->SetText(clip ? NameOfTarget(clip->TouchTarget()) : "");
    _clipTarget->SetText(clip ? NameOfTarget(clip->ClipTarget()) : "");
    _nextPlugin->SetText(NewbieManager::PluginManager().NextPlugin());
    _allPlugin->SetText(_allPluginList);
    // The countdown starts at 0, so the first frame with a visible list refreshes it at once.
    // While the list is hidden the time goes on falling below zero, and the history is therefore
    // fresh on the frame that shows it again.
    _updateHistoryTime -= Engine::FrameTime::FixedDelta;
    if (_updateHistoryTime > 0 || !_historyScroll->GetObject().IsActive()) return;
    RefreshHistory();
    _updateHistoryTime = HistoryInterval;
}

// The history.

void NewbieDebug::RefreshHistory() {
    HOTFIX(RefreshHistory);
    _history->SetText(std::to_string(GetItemCount()));
    _historyScroll->RefreshContent();
}

int NewbieDebug::GetItemCount() {
    HOTFIX(GetItemCount);
    return NewbieRecord::GetHistoryCount();
}

Engine::SceneObject* NewbieDebug::GetListItem(int index, int, Engine::SceneObject* obj) {
    // A null obj means that there is no line to reuse, so one is cloned from _textGo under
    // _contentTrans. A line passed in only gets its new text.
    if (!obj) obj = &_textGo->Clone(&_contentTrans->GetObject());
    obj->Get<Engine::Text>()->SetText(NewbieRecord::GetHistory(index));
    return obj;
}

// Hooks and the clip.

void NewbieDebug::RefreshAllPlugin() {
    HOTFIX(RefreshAllPlugin);
    // Without this, each press would append the whole list once more.
    _allPluginList.clear();
    for (const auto& [name, plugins] : NewbieManager::PluginManager().All()) {
        // A name X with plugins A and B gives the lines "-->> X", "A", "B" and "<<--". Null
        // plugins are skipped, but the two lines around them remain.
        _allPluginList += Core::Format("-->> {0}\n", name);
        for (const auto& plugin : plugins)
            if (plugin) _allPluginList += plugin->transform().GetObject().Name() + "\n";
        _allPluginList += "<<--\n";
    }
}

void NewbieDebug::RefreshClipInfo() {
    HOTFIX(RefreshClipInfo);
    const CaptureClipController* const clip = NewbieManager::Instance()->ClipController();
    _maskLayer->SetText(clip ? clip->ClipCanvas().sortingLayerName.Get() : "");
    _clipCamera->SetText(clip ? NameOfTarget(clip->ClipCanvas().WorldCamera()) : "");
}

// Switches.

void NewbieDebug::SetBattleSpeed(float scale) {
    // Only the time group of the battlefield is scaled, and it is made here if it does not exist
    // yet.
    Utility::Time::TimeManager::Instance()
        ->GetOrCreateTimeGroup(ConstantDefine::BattleFieldTimeGroup)
        ->SetTimeScale(scale);
}

void NewbieDebug::SpeedUp() {
    HOTFIX(SpeedUp);
    SetBattleSpeed(10);
}

void NewbieDebug::SpeedDown() {
    HOTFIX(SpeedDown);
    SetBattleSpeed(1);
}

int NewbieDebug::ReadFlagId() {
    HOTFIX(ReadFlagId);
    const auto id = Core::ParseInteger<int>(_flagId->GetText());
    // The field is rewritten so that it shows the id that is really used.
    if (!id) _flagId->SetText("0");
    return id.value_or(0);
}

void NewbieDebug::RefreshFlagState() {
    HOTFIX(RefreshFlagState);
    const int id = ReadFlagId();
    const auto* const tutorial = GetSubsystem<NewbieSystem>();
    // "False" also appears when there is no tutorial system to ask.
    _flagState->SetText(tutorial && tutorial->GetNewbieFlagState(id) ? "True" : "False");
}

void NewbieDebug::ResetFlagState() {
    HOTFIX(ResetFlagState);
    if (auto* const tutorial = GetSubsystem<NewbieSystem>()) tutorial->RequestResetFlag(ReadFlagId());
    // The state is read straight after the request, so it shows what the tutorial system holds at
    // that moment.
    RefreshFlagState();
}

// Dispose() returns the callbacks of those who waited, and it has finished before the first of
// them runs.
void NewbieDebug::DisposePerform() {
    HOTFIX(DisposePerform);
    // Those who waited for the lesson, such as a battle, go on.
    for (const auto& goOn : NewbieManager::Instance()->PerformController().Dispose()) goOn();
}

void NewbieDebug::PlayMovie() {
    HOTFIX(PlayMovie);
    const auto id = Core::ParseInteger<int>(_movieId->GetText());
    // Unlike the flag's id, a film id that is no number is left in the field and plays nothing.
    if (!id) return;
    const auto film = std::make_shared<MovieViewInitData>();
    film->movieFileId = *id;
    Utility::UI::UIManager::Instance()->ShowSeqence(UIName::MovieViewUI, film);
}

void NewbieDebug::PlayLoginAnimation() {
    HOTFIX(PlayLoginAnimation);
    using Utility::Scene::SceneType;
    StartRoutine(Utility::Resource::PatchManager::Instance()->ShowPatchView(SceneType::InitialScene,
                                                                            SceneType::LoginScene, nullptr));
}
