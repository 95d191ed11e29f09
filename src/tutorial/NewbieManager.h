#pragma once

#include <optional>
#include <vector>

#include "app/scenes/ChangeScene.h"
#include "core/singleton/Singleton.h"
#include "events/properties/SubscribableField.h"
#include "ui/windows/NewbieChecks.h"

class CaptureClipController;
class CutsceneShowEvent;
class OnConnectionStateChangeEvent;
class OnSpaceInfoChanged;

namespace CommonUtility::EventSystem {
class IPropertyListener;
}

namespace TableManager {
class TeachSetting;
}

namespace Utility::Newbie {
class PerformController;
class PluginManager;
}  // namespace Utility::Newbie

/// Directs the tutorial. The game tells it of moments that may start a lesson; it finds the first lesson for the moment
/// whose conditions hold and has it played. Lessons start only while its property NewbieSwitch is true.
class NewbieManager : public Singleton<NewbieManager> {
public:
    using Callbacks = std::vector<Engine::Callback<void()>>;

    /// The store's rating is asked for from this level on, once.
    static constexpr int ASK_RATE_LEVEL = 3;
    static constexpr int FLAG_RATE_SHOW = 104;

    /// No lesson starts and no chapter opens, and other windows that open by themselves stay away too. For robots.
    bool lockShow = false;

    /// Ends when lessons can begin.
    Engine::Routine Initialize();

    /// Whether a lesson plays or is queued now; the callback is then called at its end. A sub value of 0 fits all.
    /// While windows of a sequence wait, the answer is false and the last such moment is checked again after them.
    bool CheckNewbieTeach(NewbieSourceType sourceType, int mainValue, int subValue = 0,
                          Engine::Callback<void()> callback = {});
    /// The same for a lesson by its id.
    bool RunTeach(int teachId, const Callbacks& callbacks = {});
    static bool IsTeachRunable(const TableManager::TeachSetting& teach);
    /// For the window manager, when its sequence is over.
    void Resume();
    /// For the runner, when no lesson follows.
    void OnTeachEnd();

    /// Whether the current chapter's opening is due; with `playAfterCheck`, whether it was queued. Never during a
    /// lesson.
    bool CheckNewbieChapter(bool playAfterCheck);
    void CheckRate();
    /// Queues the notices of VIP and level, and the store's offer, as far as they wait.
    static void ShowDueWindows();

    /// A lesson is under way, or windows that open by themselves are locked.
    bool HoldsWindowsBack() const;
    Utility::Newbie::PerformController& PerformController() const;
    static Utility::Newbie::PluginManager& PluginManager();
    /// Null before Initialize has ended, and when its template is missing.
    CaptureClipController* ClipController() const;

protected:
    void OnAwake() override;
    void OnSingletonDestroy() override;

private:
    using SceneType = Utility::Scene::SceneType;

    struct CachedTeachInfo {
        NewbieSourceType sourceType;
        int mainValue, subValue;
        Engine::Callback<void()> callback;

        std::string ToString() const;
    };
    struct InterruptedTeach {
        int teachId;
        Callbacks callbacks;
    };

    void OnDataInitialize();
    void OnSceneChanged(bool isSuccess, SceneType from, SceneType to, const Utility::Scene::SceneBundle& bundle);
    void OnMainScene();
    static bool CheckShowJoinGuildTips();
    void OnCutsceneShow(const CutsceneShowEvent& event);
    void OnPlayerLevelChanged();
    void OnSpaceInfoChanged(const ::OnSpaceInfoChanged& event);
    Engine::Routine DoRevealBuilding();

    void OnConnectionStateChange(const OnConnectionStateChangeEvent& event);
    void OnDisconnected();
    void OnAllSysteManagerReady();
    void OnSystemInitTooLong();
    void OnFatigueTimeOut();

    Engine::Ref<Utility::Newbie::PerformController> _performController;
    Engine::Ref<CaptureClipController> _clipController;
    Utility::Scene::ChangeSceneListener _changeSceneListener;
    std::shared_ptr<CommonUtility::EventSystem::IPropertyListener> _playerLvListener;
    CommonUtility::EventSystem::SubscribableField<bool> _newbieSwitch{true};
    bool _isPlayingCutscene = false;
    std::optional<CachedTeachInfo> _cachedInfo;
    std::optional<InterruptedTeach> _lastTeach;  ///< by the loss of the connection
};
