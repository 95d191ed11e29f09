#pragma once

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "services/audio/AudioPlayerSoundEngine.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/windows/UIRootHandler.h"

/// Opens a chapter of the tutorial with its number and title. It opens with a boxed NewbieChapterInfo. The player must
/// look at it for a while before he can close it.
class NewbieChapterUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;
    void OnHide() override;
    void OnFrame() override;
    /// The back key does nothing.
    void OnEscape() override {}

    /// Leads on to the lesson that follows the opening.
    void CloseChapter();

private:
    void OnCloseClick();
    void SetCanClose(bool canClose);

    Engine::Field<LanguageSwitcher> _chapter{this, "_chapter"};
    Engine::Field<LanguageSwitcher> _chapterName{this, "_chapterName"};
    Engine::Field<Engine::CanvasGroup> _canvasGroup{this, "_canvasGroup"};
    /// Its state VFX_Teaching_am_end leads to Close_Chapter, with which the window closes.
    Engine::Field<Engine::Animator> _animator{this, "_animator"};
    Engine::Field<Engine::Button> _closeButton{this, "_closeButton", &NewbieChapterUI::OnCloseClick};
    Engine::Field<float> _minPlayTime{this, "_minPlayTime"};  ///< in seconds
    /// The first sound is for the opening, the second for the end.
    Engine::Field<Utility::Audio::AudioPlayerSoundEngine> _audioPlayer{this, "_audioPlayer"};

    int _chapterId = 0;
    bool _canClose = false;
    float _playTime = 0;
    bool _closing = false;
    Engine::Tween _canvasFadeIn;
};
