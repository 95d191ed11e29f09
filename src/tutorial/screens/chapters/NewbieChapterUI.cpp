/*
 * Plays a chapter's opening in a window that stays locked until _minPlayTime has passed. OnShow
 * fills in the texts, starts the fade and announces the start; OnFrame counts the time and unlocks
 * the button. A click starts the closing animation, and OnFrame calls CloseChapter once the
 * animator reaches Close_Chapter.
 */
#include "tutorial/screens/chapters/NewbieChapterUI.h"

#include "app/CommonNames.h"
#include "app/scenes/SceneType.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "tables/player/TutorialSettings.h"
#include "tutorial/NewbieManager.h"
#include "tutorial/NewbieQuestEvent.h"
#include "tutorial/NewbieWindowData.h"
#include "ui/windows/UIManager.h"
#include "views/rewards/PowerUpPauseEvent.h"

ENGINE_COMPONENT(NewbieChapterUI);

namespace {

constexpr float ChapterFadeDelay = 2, ChapterFadeSeconds = 1;
constexpr int ChapterOpeningSound = 0, ChapterClosingSound = 1;

}  // namespace

void NewbieChapterUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    const auto* const info = Engine::DataAs<NewbieChapterInfo>(InitData());
    // Without a NewbieChapterInfo the window falls back to chapter 1.
    _chapterId = info ? info->ChapterId : 1;
    const auto* const chapter = TableManager::NewbieSettings::Get(_chapterId);
    _chapter->SetStringKey("{CH_Title}", {_chapterId});
    _chapterName->SetStringKey(chapter ? chapter->TitleText : "");
    _playTime = 0;
    // OnCloseClick sets this and nothing else clears it, so a window shown again would ignore its
    // button.
    _closing = false;
    SetCanClose(_minPlayTime <= 0);
    _animator->Restart();
    // A fade still running would go on changing the alpha beside the new one, which holds 0 for 2
    // seconds and reaches 1 after 3.
    _canvasFadeIn.Stop();
    _canvasGroup->SetAlpha(0);
    _canvasFadeIn = Engine::FadeTo(*_canvasGroup, 1, ChapterFadeSeconds).After(ChapterFadeDelay);
    SendEvent(NewbieChapterEvent::Allocate(NewbieChapterEventKind::Start), true);
    UIManager::Instance()->DestroyAllBacktrack();
    _audioPlayer->PlayAudioByIndex(ChapterOpeningSound);
    SendEvent(PowerUpPauseEvent::Allocate(true), true);
}

void NewbieChapterUI::OnHide() {
    HOTFIX(OnHide);
    SendEvent(PowerUpPauseEvent::Allocate(false));
}

void NewbieChapterUI::SetCanClose(bool canClose) {
    HOTFIX(SetCanClose, canClose);
    _canClose = canClose;
    _closeButton->SetInteractable(canClose);
}

void NewbieChapterUI::OnFrame() {
    HOTFIX(OnFrame);
    if (_canClose) {
        if (_animator->IsIn("Base Layer.Close_Chapter")) CloseChapter();
        return;
    }
    // Tested before this frame's delta is added: with a minimum of 1 and deltas of 0.5, the third
    // frame unlocks the button.
    if (_playTime >= _minPlayTime) SetCanClose(true);
    _playTime += GetRuntime().Time().delta;
}

void NewbieChapterUI::OnCloseClick() {
    HOTFIX(OnCloseClick);
    // Only the first click counts; another would restart the fade and the sound.
    if (std::exchange(_closing, true)) return;
    _canvasFadeIn.Stop();
    _canvasGroup->SetAlpha(1);
    _canvasFadeIn = Engine::FadeTo(*_canvasGroup, 0, ChapterFadeSeconds);
    _animator->Play("VFX_Teaching_am_end");
    _audioPlayer->PlayAudioByIndex(ChapterClosingSound);
}

void NewbieChapterUI::CloseChapter() {
    HOTFIX(CloseChapter);
    // Runs the check for entering the main scene, so that lessons with that trigger get their
    // turn.
    NewbieManager::Instance()->CheckNewbieTeach(NewbieSourceType::Scene, int(Utility::Scene::SceneType::MainScene));
    UIManager& windows = *UIManager::Instance();
    for (const UIName name : {UIName::NewbieChapterUI, UIName::NewbieQuestUI})
        if (windows.IsSettingExist(name)) windows.DestroyUI(name);
    SendEvent(NewbieChapterEvent::Allocate(NewbieChapterEventKind::End));
}
