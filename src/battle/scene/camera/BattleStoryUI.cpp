/*
 * Tells a story from a queue of lines: OnShow fills it by the story's id, ShowStory takes the
 * front line, and an empty queue closes the window and calls back whoever opened it. A line with a
 * CameraEvent also uses up the next spotlight and sends the camera there.
 */
#include "battle/scene/camera/BattleStoryUI.h"

#include <utility>

#include "battle/scene/BattleMapOffsets.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "tables/world/StorySettings.h"
#include "ui/animation/AnimaRolePivot.h"

ENGINE_COMPONENT(BattleStoryUI);

using CommonUtility::Debug;

void BattleStoryUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    const auto& data = Engine::TakeData<BattleStoryData>(InitData());
    _onEnd = data.onFinished;
    _spotlights = {};
    for (const auto& spotlight : data.spotlights) _spotlights.push(spotlight);
    _currentStory = {};
    TableManager::StoryLogSettings::GetLogByGroupId(data.id, _currentStory);
    // An unknown id leaves the queue empty, so ShowStory ends the story at once and the opener
    // still hears of it.
    if (_currentStory.empty()) Debug::LogErrorFormat("錯誤的故事索引({0})", data.id);
    ShowStory();
}

void BattleStoryUI::ShowStory() {
    HOTFIX(ShowStory);
    if (_currentStory.empty()) return StoryEnd();
    const auto& line = *_currentStory.front();
    // The line lives in the table and the queue holds pointers, so it outlasts the pop. Popping
    // first lets Show pass on to the next line.
    _currentStory.pop();
    Show(line);
}

void BattleStoryUI::Show(const TableManager::StoryLogSetting& line) {
    HOTFIX(Show, line);
    const auto* const speaker = TableManager::StoryRoleSettings::Get(line.SpeakerId);
    if (!speaker) {
        Debug::LogErrorFormat("故事(0)中有錯誤的腳色索引({1})", line.StoryId, line.SpeakerId);
        return ShowStory();
    }
    _name->SetStringKey(speaker->RoleName);
    _content->SetStringKey(line.Content);
    if (line.Side == 0) ShowSpeaker(*_roleLeftPivot, *_roleRightPivot, speaker->RolePic);
    if (line.Side == 1) ShowSpeaker(*_roleRightPivot, *_roleLeftPivot, speaker->RolePic);
    if (line.CameraEvent != 0) MoveToSpotLight();
}

void BattleStoryUI::ShowSpeaker(AnimaRolePivot& speaker, AnimaRolePivot& listener, const std::string& model) {
    HOTFIX(ShowSpeaker, speaker, listener, model);
    _speaker = speaker;
    // The listener loses the focus at once, the speaker gains it when its model is there.
    listener.SetFocus(false);
    // The model may come when somebody else speaks.
    speaker.Load(model, {&speaker, [this, &speaker] { speaker.SetFocus(_speaker == &speaker); }});
}

void BattleStoryUI::MoveToSpotLight() {
    HOTFIX(MoveToSpotLight);
    if (_spotlights.empty()) return;
    const Engine::Vector3 place(_spotlights.front().position);
    _spotlights.pop();
    SendEvent(
        CameraFocusEvent::Allocate(place + BattleMapOffsets::Turned(BattleMapOffsets::SStageCameraOffset), false));
}

void BattleStoryUI::Skip() {
    HOTFIX(Skip);
    _currentStory = {};
    StoryEnd();
}

void BattleStoryUI::StoryEnd() {
    HOTFIX(StoryEnd);
    DestroyUI();
    // Emptied before the call, so a handler that the callback stores here is kept.
    std::exchange(_onEnd, {})();
}
