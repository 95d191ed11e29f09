#pragma once

#include "ui/windows/UIRootHandler.h"

class AmountText;
class BuildingAbilityList;
class BuildingInfo;
class BuildingRequirementList;
class BuildingSpaceInfo;
class BuildingWorkingInfo;
struct CurrentFocusSpace;
class LanguageSwitcher;
class OnSpaceInfoChanged;
class ScheduleInfoBind;
class ScheduleListChangeEvent;
class TimeText;
struct CommonBuildingUiData;
namespace Engine {
class Button;
class Image;
class RectTransform;
class Slider;
class Text;
}  // namespace Engine
namespace TableManager {
class BuildingLevelUpSetting;
class BuildingSetting;
class ManufactureSetting;
}  // namespace TableManager

/// The window of one space of the port: it builds there, upgrades or demolishes what stands there, and follows the
/// builders' job while that is on this space. It opens with a CommonBuildingUiData.
class CommonBuildingUi : public Utility::UI::UIRootHandler {
public:
    /// Null before it has had its data.
    std::shared_ptr<CurrentFocusSpace> CurrentBuildingSpace() const;
    /// Turns the open window to another space.
    void RefreshByInitData(std::shared_ptr<CommonBuildingUiData> data);

    // CommonBuildingUiActions.cpp: the buttons.
    void OnBuildOrUpgrade();
    /// For gold.
    void OnRightNowClick();
    /// Work that takes no longer than the player's free time needs no job.
    void OnFreeFinish();
    void OnSpeedUpClick();
    /// Ends the running job within the free time.
    void OnFreeClick();
    void OnHelpClick();
    void OnCancelClick();
    void OnDemolishClick();
    void OnDemolishUseGoldClick();
    void OnDemolishUseTimeClick();
    /// Opens the table of the levels.
    void OnHintClick();
    void OnGoBackMainScene();

    void OnShow() override;
    void OnHide() override;
    void OnEscape() override;
    void OnStart() override;
    void OnFrame() override { RefreshPerFrame(false); }

private:
    static constexpr float RefreshSeconds = 0.5f;
    static constexpr const char* CancelQuestion = "CancelBuildingWork";

    enum class Mode { Build, Upgrade, HighestLevel, Working, Demolishing };

    // All that follows needs a space, unless it says otherwise.

    /// There is a space, and a building on it or one to build.
    bool HasSubject() const;
    bool IsEmpty() const;
    const BuildingInfo& Building() const;
    /// The building on the space, or the one to build.
    const TableManager::BuildingSetting* Subject() const;
    bool IsAtHighestLevel() const;
    bool IsWorkingHere() const;
    /// Of building here or of the next level; null when there is none.
    const TableManager::ManufactureSetting* PendingRequirement() const;
    static const BuildingWorkingInfo& WorkingInfo();
    /// The builders' job wherever it is, as the schedules have it now; null without one.
    static std::shared_ptr<ScheduleInfoBind> RunningJob();
    static int FreeTime();
    static bool AreConditionsMet(const TableManager::ManufactureSetting& requirement);
    /// The price of finishing at once.
    static int GoldFor(const TableManager::ManufactureSetting& requirement);

    void Refresh();
    void ShowMode(Mode mode);
    void RefreshJob();
    void RefreshPerFrame(bool force);
    void RefreshProgress();
    void RefreshOffer(const TableManager::ManufactureSetting& requirement);
    void RefreshAbility();
    void RefreshRequirement();
    void WithdrawCancelQuestion();
    /// To the ring from which the player came, else to the port.
    void Leave();
    void ReturnCamera();

    void OnSpacesLoaded();
    void OnSpaceEvent(const OnSpaceInfoChanged& event);
    void OnSpaceInfoChange(std::shared_ptr<BuildingSpaceInfo> spaceInfo);
    void OnScheduleListChanged(const ScheduleListChangeEvent& event);

    void OnBuild();
    void OnUpgradeClick();
    void FinishAtOnce(bool isVipFree);
    void DoCancel();

    Engine::Field<LanguageSwitcher> titleText{this, "titleText"};
    Engine::Field<Engine::Image> buildingImage{this, "buildingImage"};
    Engine::Field<LanguageSwitcher> infoText{this, "infoText"};
    Engine::Field<Engine::Text> levelText{this, "levelText", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::SceneObject> progressBarRoot{this, "progressBarRoot"};
    Engine::Field<Engine::Slider> progress{this, "progress"};
    Engine::Field<TimeText> workingTimeText{this, "workingTimeText"};
    Engine::Field<LanguageSwitcher> workingTitleText{this, "workingTitleText"};
    Engine::Field<Engine::SceneObject> demolishBg{this, "demolishBg"};
    Engine::Field<LanguageSwitcher> demolishText{this, "demolishText"};
    Engine::Field<Engine::Button> demolishButton{this, "demolishButton"};
    Engine::Field<Engine::Button> speedUpButton{this, "speedUpButton"};
    Engine::Field<Engine::Button> cancelButton{this, "cancelButton"};
    Engine::Field<Engine::Button> helpButton{this, "helpButton"};
    Engine::Field<Engine::Button> freeButton{this, "freeButton"};
    Engine::Field<Engine::Button> upgradeButton{this, "upgradeButton"};
    Engine::Field<Engine::Button> instantButton{this, "instantButton"};
    Engine::Field<Engine::Button> freeFinishButton{this, "freeFinishButton"};
    Engine::Field<TimeText> upgradTimeRequireText{this, "upgradTimeRequireText"};
    Engine::Field<TimeText> freeFinishTimeText{this, "freeFinishTimeText"};
    Engine::Field<AmountText> instantGoldAmountText{this, "instantGoldAmountText"};
    Engine::Field<Engine::SceneObject> levelMaxText{this, "levelMaxText"};
    Engine::Field<LanguageSwitcher> upgradeText{this, "upgradeText"};
    Engine::Field<Engine::SceneObject> abilityListRoot{this, "abilityListRoot"};
    Engine::Field<BuildingAbilityList> abilityList{this, "abilityList"};
    Engine::Field<Engine::RectTransform> requirementParent{this, "requirementParent"};
    Engine::Field<BuildingRequirementList> requirementList{this, "requirementList"};
    Engine::Field<Engine::SceneObject> demolishPanel{this, "demolishPanel"};
    Engine::Field<AmountText> demolishGoldAmountText{this, "demolishGoldAmountText"};
    Engine::Field<TimeText> demolishTimeText{this, "demolishTimeText"};
    // Text keys.
    Engine::Field<std::string> cancelMsgBoxTitle{this, "cancelMsgBoxTitle"};
    Engine::Field<std::string> cancelMsgBoxContent{this, "cancelMsgBoxContent"};
    Engine::Field<std::string> demolishCancelMsgBoxTitle{this, "demolishCancelMsgBoxTitle"};
    Engine::Field<std::string> demolishCancelMsgBoxContent{this, "demolishCancelMsgBoxContent"};
    Engine::Field<std::string> upgradeBtnStr{this, "upgradeBtnStr"};
    Engine::Field<std::string> buildBtnStr{this, "buildBtnStr"};
    /// A building on any space has reached a level while the window was shown.
    Engine::Event<> onBuildingCompleted{this, "onBuildingCompleted"};

    std::shared_ptr<CommonBuildingUiData> _initData;
    std::shared_ptr<BuildingSpaceInfo> _spaceInfo;
    const TableManager::BuildingSetting* _buildTargetSetting = nullptr;
    const TableManager::BuildingLevelUpSetting* _buildTargetLevelSetting = nullptr;
    int _demolishGold = 0;      ///< the price of demolishing at once, as it is shown
    float _updateDuration = 0;  ///< seconds since the timed refresh
};
