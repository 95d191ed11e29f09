#pragma once

#include <cstdint>
#include <memory>

#include "core/state/AsyncState.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class ActivityListInfo;
class ActivityStatusChangeEvent;
class ActivityUpdateScoreEvent;
class Countdown;
class LanguageSwitcher;
class LevelProgressBar;
class SimpleLevelProgressBar;
namespace Engine {
class Image;
class Text;
}  // namespace Engine

/// One activity with its phase and the player's score. It follows both from SetData to Hide.
class ActivityListItem : public BaseComponent {
public:
    void SetData(std::shared_ptr<ActivityListInfo> info);
    void Hide();
    /// Opens the window of its kind and phase.
    void OnClick();

private:
    enum class SyncType { MiniInfo = 0, StatisticsInfo = 1 };

    void Register();
    void Unregister();
    void ShowPhase();
    void ShowDistance(bool isShown);
    bool IsPromotion() const;
    void DoUpdateScore(int score);
    void ShowScore();
    void SetRedHint();
    void OnSchedule();
    void OnRecvUpdateStatus(const ActivityStatusChangeEvent& event);
    void OnRecvUpdateScore(const ActivityUpdateScoreEvent& event);
    /// The window needs the player's own record and statistics.
    void ShowSevenDaysUI();
    void FinishSync(SyncType type);

    Engine::Field<Engine::Image> ActivityIcon{this, "ActivityIcon"};
    Engine::Field<LanguageSwitcher> TitleName{this, "TitleName"};
    Engine::Field<LanguageSwitcher> ActivityStateText{this, "ActivityStateText"};
    Engine::Field<Countdown> DarkButton{this, "DarkButton"};    ///< until a running activity ends
    Engine::Field<Countdown> LightButton{this, "LightButton"};  ///< until another phase ends
    Engine::Field<::LevelProgressBar> LevelProgressBar{this, "LevelProgressBar"};
    Engine::Field<SimpleLevelProgressBar> SimpleProgressBar{this, "SimpleProgressBar"};
    Engine::Field<LanguageSwitcher> DistanceToNextLevelScoreText{this, "DistanceToNextLevelScoreText"};
    Engine::Field<Engine::SceneObject> RedHint{this, "RedHint"};
    Engine::Field<Engine::Text> RedCount{this, "RedCount"};

    std::shared_ptr<ActivityListInfo> _itemInfo;
    std::int32_t _scheduleId = 0;
    bool _isRegister = false;
    Utility::AsyncState<SyncType> _asyncState;
};
