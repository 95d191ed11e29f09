#pragma once

#include <deque>
#include <memory>
#include <string>

#include "core/singleton/Singleton.h"
#include "core/types/OrderedMap.h"
#include "engine/loop/Routine.h"
#include "engine/object/Callback.h"
#include "engine/object/Scene.h"
#include "ui/windows/UIBacktrackModule.h"
#include "ui/windows/UIRootHandler.h"

namespace Engine {
class Camera;
}

namespace Utility::UI {

class UIManager;

/// How the window manager keeps its windows; UIManager is what others use.
class UIRootHandler::BaseUIManager : public Singleton<UIManager> {
public:
    /// Called when a window has opened, or could not: then it is for the caller to tell the player. The path and the
    /// mode tell of a window that came as a scene.
    using Completed = Engine::Callback<void(bool isOK, const std::string& path, Engine::LoadScene mode)>;

    /// Shows a window, which is loaded first if need be. During a scene change only forced ones open.
    void Show(UIName name, Engine::DataPtr initData = nullptr, Completed onCompleted = {},
              bool isShowLoadingMask = true, bool force = false);
    /// The same without data.
    void Show(UIName name, bool isShowLoadingMask) { Show(name, nullptr, {}, isShowLoadingMask); }

    bool IsSettingExist(UIName name) const { return _settingList.contains(name); }
    /// Whether the window comes back once those above it are closed.
    bool IsToComeBack(UIName name) const { return _backtrackModule.IsInBackTrackList(name); }
    /// Null for a window that is not loaded.
    UISetting* GetSetting(UIName name) const;

    // The state of the screen.
    /// Whether a full-screen window is shown.
    bool IsFullScreen() const { return _isFullScreen; }
    /// Whether nothing lies over the main HUD.
    bool IsMainUIOnly() const { return _isMainUIOnly; }
    bool IsAnyExclusiveUI() const;
    /// Tells those who listen what covers the screen now.
    void CheckFullScreen();

    /// The device's back key: the uppermost window that takes touches answers it.
    void OnEscape();
    UIRootHandler* GetLastEscapeUI() const;

    // Windows that follow each other: the next one opens when the one before is gone. During a scene change they wait.
    /// Does nothing during a lesson of the tutorial, or when the window waits already.
    void ShowSeqence(UIName name, Engine::DataPtr data = nullptr);
    void ShowNextSeqence();
    /// The present window stays until the next one is on the screen.
    void ShowNextSeqenceSeamless();
    bool HasSequenceWindow() const { return !_waitQueue.empty(); }

    /// Null when its template is missing.
    Engine::Camera* UICamera() const { return _uiCamera; }

    /// Starts anew without any windows but the ignored ones.
    virtual void Initialize();

protected:
    using Settings = Core::OrderedMap<UIName, std::shared_ptr<UISetting>>;

    void OnAwake() override;

    /// Hides it whether it is shown or not.
    void Hide(UISetting& setting, bool backgroundActive);
    void HideAndAddToBacktrack(UISetting& setting, bool backgroundActive);
    void Close(UIName name, bool includeDontDestroy, bool justHide);

    void EndSceneChange();
    /// Tells the windows that the player sees or comes back to.
    void AnnounceReload();

    Settings _settingList;
    UIBacktrackModule _backtrackModule;
    bool _isChangingScene = false;
    bool _holdsSequence = false;  ///< since before that: a window that opened now would soon close with the others

private:
    friend class UIRootHandler;

    /// Where the templates lie that are built into the application.
    static constexpr const char* PRELOAD_TEMPLATE_PATH = "PreloadTemplates/";

    void InitCamera();
    void CreateUI(UIName name, Engine::DataPtr initData, Completed onCompleted, bool isShowLoadingMask);
    void LoadTemplate(const std::string& window, const Completed& onCompleted);
    /// The window could not be loaded; it may be asked for again.
    void GiveUp(UIName name, bool tellsPlayer);
    void SetUIRootHandle(UIRootHandler& window);
    void RemoveUISetting(UIName name);
    void Destroy(UIRootHandler& window);

    /// For a new window: above the others on its layer.
    int GetNextSortOrder(UISortingLayer layer) const;
    /// Of the windows that are shown or will come back; 0 when there are none.
    int GetMaxSortOrder(UISortingLayer layer) const;
    void CloseExclusiveUi(UIName exceptUIName);
    void ShowBacktrackUI();
    void ShowBacktrackAfter(const UISetting& gone);
    void SendFullScreenUIOrderEvent();
    void SendFullScreenEvent(bool isFullScreen, bool with3D);
    void MainUIOnlyCheck();
    void ShowInSequence(const UIData& window);
    Engine::Routine ReplaceInSequence(UIName present);

    Engine::Ref<Engine::Camera> _uiCamera;
    Core::OrderedMap<UIName, Engine::DataPtr> _initUIDataList;  ///< windows that are being loaded
    std::deque<UIData> _waitQueue;
    bool _isSequenceHeld = false;  ///< the first in the queue opens when the scene change is over
    bool _isFullScreen = false;
    bool _isMainUIOnly = false;
    bool _isInitialized = false;
};

}  // namespace Utility::UI
