#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "app/scenes/ChangeScene.h"
#include "core/state/FiniteState.h"
#include "engine/device/VideoPlayer.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "ui/windows/UIRootHandler.h"

/// The loading view, which covers the screen while something changes behind it. The patch manager switches it on and
/// off. It shows a picture and, once the cover is complete, how far the work is.
///
/// On the way to the login scene it stays as the splash until the player goes on. When he enters his port for the first
/// time, a film takes the place of the picture.
class PatchView : public Utility::UI::UIRootHandler {
public:
    using SceneType = Utility::Scene::SceneType;
    using SceneBundle = Utility::Scene::SceneBundle;

    /// Under this key the stored settings remember that the player has seen the film.
    static constexpr std::string_view FirstVideoPrefsKey = "FirstVideo1";

    PatchView();

    /// Covers the screen.
    Engine::Routine StartBeginProcess(SceneType from, SceneType to, SceneBundle bundle);
    /// Uncovers it.
    Engine::Routine StartCloseProcess(SceneType from, SceneType to, SceneBundle bundle);
    /// Covers the screen, runs the routine to its end and uncovers the screen.
    Engine::Routine StartTaskProcess(Engine::Routine routine);

    /// The player goes on from the splash.
    void OnLoginUIClick();
    void OnHelpClick();
    /// The way back to the login scene is not offered, whatever is asked for.
    void SetBackLoginBtnVisible(bool visible);

    bool IsFading() const { return _isFadingIn || _isFadingOut; }
    /// How often it has covered the screen: a change that ends hides it only if no other has begun since.
    int Covers() const { return _covers; }
    /// The player has gone on from the splash; the login window waits for that.
    bool IsRequestLoginUI = false;

    void OnCreated() override;
    void OnFrame() override;

protected:
    void OnDisableFromBase() override;

private:
    enum class ShowType { Image = 0, Video = 1 };
    enum class VideoProcess { Preparing = 0, Playing = 1, Finished = 2 };

    // The progress.
    void ShowProgress();
    void ShowLoadingProgress();
    void ShowInitProgress();
    void ShowBar(bool visible);
    /// The text is a key in braces; what is behind it tells the same as the bar.
    void ShowLine(std::string_view text, float progress);
    void ResetBarOnce();
    /// Lets the bar grow by itself up to a certain point, and from there on with the progress. In percent.
    int Creep(float progress) const;
    /// Fills the bar up a little; true once it is full.
    bool FillUp();

    // The pictures.
    Engine::Routine Cover();
    Engine::Routine Uncover();
    Engine::Routine LoadBackground();
    void HidePictures();

    // The film.
    void RunVideo();
    Engine::Routine PlayFirstVideo();
    void StopVideo();
    void OnVideoFailed(Engine::VideoPlayer& player, const std::string& error);

    Engine::Field<Engine::CanvasGroup> bgCanvasGroup{this, "bgCanvasGroup"};
    Engine::Field<Engine::CanvasGroup> uiCanvasGroup{this, "uiCanvasGroup"};
    Engine::Field<Engine::Slider> slider{this, "slider"};
    Engine::Field<Engine::SceneObject> tipText{this, "tipText"};  ///< bears a LanguageSwitcher
    Engine::Field<Engine::RawImage> videoRawImage{this, "videoRawImage"};
    Engine::Field<Engine::VideoPlayer> videoPlayer{this, "videoPlayer"};
    Engine::Field<std::shared_ptr<Engine::VideoClip>> firstLoginVideo{this, "firstLoginVideo"};
    Engine::Field<std::shared_ptr<Engine::Texture>> blockSprite{this, "blockSprite"};  ///< before and after the film
    Engine::Field<Engine::SceneObject> backLogin{this, "backLogin"};
    Engine::Field<Engine::SceneObject> splash{this, "splash"};  ///< what the player may do before he goes on
    Engine::Field<Engine::RawImage> bgImage{this, "bgImage"};
    Engine::Field<std::shared_ptr<Engine::Texture>> defualtBg{this, "defualtBg"};
    Engine::Field<float> _fadeTime{this, "_fadeTime", 1};  ///< of every fade, in seconds
    /// Raised when a scene change begins: whether it is another one than the first.
    Engine::Event<bool> ShowLoadingEvent{this, "ShowLoadingEvent"};

    Utility::FiniteState<ShowType> _showType{ShowType::Image};
    Utility::FiniteState<VideoProcess> _videoProcess{VideoProcess::Preparing};

    // The scene change that is covered.
    SceneType _from = SceneType::None, _to = SceneType::None;
    bool _isFadingIn = false, _isFadingOut = false;
    int _covers = 0;
    int _tempTargetPercentage = 0;      ///< up to which the bar grows by itself
    bool _initSceneResetFirst = false;  ///< the bar is still to begin anew
    std::string_view _fillUpText;       ///< the work is done, and the bar fills up with this text; else empty
};
