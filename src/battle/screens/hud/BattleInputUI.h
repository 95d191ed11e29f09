#pragma once

#include <optional>
#include <string_view>

#include "services/time/ITimeGroup.h"
#include "ui/binding/InvokeEvents.h"
#include "ui/windows/UIRootHandler.h"

class AerialViewController;
class BattleInputController;
class LanguageSwitcher;
class OnConnectionStateChangeEvent;
class OnStageBattleStart;
class StageReport;

/// The window in which the player fights a stage: first the aerial view of the enemy, then the battle itself. Opened
/// with a BattleInputInitData.
class BattleInputUI : public Utility::UI::UIRootHandler {
public:
    /// The device keeps the speed that the player chose.
    static constexpr std::string_view STAGE_TIME_SCALE = "STAGE_TIME_SCALE";
    /// The name of the message box that asks before the player retreats.
    static constexpr const char* RetreatBox = "EscapeStage";

    /// Between once and twice as fast.
    void SwapTimeScale();
    /// Asks whether the player wants to leave the stage or to begin it anew.
    void BackChapter();

    void OnCreated() override;
    void OnEnabled() override;
    void OnShow() override;
    void OnEscape() override;

protected:
    void OnDisableFromBase() override;

private:
    void OnStageBattleStart(const ::OnStageBattleStart& event);
    void LoadTimeScale();
    void SetTimeRate(float rate);
    void OnConnectionStateChange(const OnConnectionStateChangeEvent& event);
    void CloseRetreatBox();

    Engine::Field<LanguageSwitcher> _stageName{this, "_stageName"};
    Engine::Field<StageReport> _stageReport{this, "_stageReport"};
    Engine::Field<AerialViewController> _aerialViewController{this, "_aerialViewController"};
    Engine::Field<BattleInputController> _battleController{this, "_battleController"};
    StringInvokeEvent _timeScale{this, "_timeScale"};

    int _stageId = -1;
    bool _isOver = false;                  ///< there is nothing to retreat from
    std::optional<float> _rateBeforeRest;  ///< while the connection is lost
    Utility::Time::ITimeGroup::Ptr _timeGroup;
};
