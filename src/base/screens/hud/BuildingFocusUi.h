#pragma once

#include <functional>
#include <map>
#include <memory>
#include <span>
#include <vector>

#include "base/screens/hud/BuildingButtonId.h"
#include "tutorial/hooks/IPerformWindowFunc.h"
#include "ui/switches/ColorConfig.h"
#include "ui/windows/UIRootHandler.h"

namespace Engine {
class Image;
class Slider;
class Text;
}  // namespace Engine
namespace TableManager {
class BuildingButtonSetting;
class BuildingSetting;
}  // namespace TableManager
class AmountText;
class BaseScheduleInfo;
class BuildingAbilityList;
class BuildingFocusFunctionBtn;
class BuildingFocusOptionBtn;
class BuildingSpace;
class BuildingSpaceInfo;
class LanguageSwitcher;
class OnSpaceInfoChanged;
class ScheduleListChangeEvent;
class TimeText;
enum class EScheduleType : std::int32_t;
struct FocusUiShowData;

/// The ring around a space of the home port: what can be done at its building and how far its jobs are, or what can be
/// built on it. It opens with a FocusUiShowData, takes the place of the main HUD, and comes back after the windows that
/// it leads to. For another space it must be hidden first.
class BuildingFocusUi : public Utility::UI::UIRootHandler, public Utility::Newbie::IPerformWindowFunc {
public:
    struct ButtonJob {
        BuildingButtonId button;
        EScheduleType type;
    };
    /// The buttons that stand for a timed job.
    static std::span<const ButtonJob> ButtonIdToScheduleIdList();

    struct ProgressBarView : Engine::Record {
        Engine::Field<Engine::SceneObject> root{this, "root"};
        Engine::Field<LanguageSwitcher> titleText{this, "titleText"};
        Engine::Field<Engine::Slider> slider{this, "slider"};
        Engine::Field<TimeText> timeText{this, "timeText"};
        Engine::Field<Engine::Image> sliderFillBar{this, "sliderFillBar"};
    };

    BuildingFocusUi();

    /// 0 before it was first shown.
    int SpaceId() const;

    void OnCreated() override;
    void OnShow() override;
    void OnHide() override;
    void OnEscape() override;
    void OnFrame() override { RefreshProgressBar(); }

    /// Also takes the camera back.
    void OnCloseUiClick() override;
    void OnUpgradeClick();
    // With the number of the slot.
    void OnBuildingOptionClick(int index);
    void OnBuildingFunctionClick(int index);

private:
    using OnFuctionButtonClick = std::function<void()>;

    void Refresh();
    void ShowBuilding(const TableManager::BuildingSetting& building);
    void ShowFunctions();
    void ShowEmptySpace();
    void ShowProgressBars();
    void RefreshProgressBar();
    void RefreshAbility();
    static bool IsResourceBuilding(int type);
    void CheckLessons();
    void OnScheduleListChange(const ScheduleListChangeEvent& event);
    void OnSpaceInfoChange(const OnSpaceInfoChanged& event);
    /// Null after the ring was closed, and when the scene is gone.
    BuildingSpace* FocusedSpace() const;

    // BuildingFocusUiFunctions.cpp
    void RegisterFunctions();
    void ShowBuildingScreen(int buildingId);
    void ShowFleets();
    void ShowGuildReinforcement();

    Engine::Field<LanguageSwitcher> titleText{this, "titleText"};
    Engine::Field<Engine::Text> levelText{this, "levelText"};
    Engine::Field<LanguageSwitcher> stateText{this, "stateText"};
    Engine::Field<AmountText> spaceIdText{this, "spaceIdText"};
    Engine::Field<AmountText> areaIdText{this, "areaIdText"};
    Engine::Field<Engine::SceneObject> buildingOptionRoot{this, "buildingOptionRoot"};
    Engine::FieldList<BuildingFocusOptionBtn> optionBtns{this, "optionBtns"};
    Engine::Field<Engine::SceneObject> buildingInfoRoot{this, "buildingInfoRoot"};
    Engine::Field<LanguageSwitcher> buildingInfoText{this, "buildingInfoText"};
    Engine::Field<BuildingFocusFunctionBtn> upgradeBtn{this, "upgradeBtn"};
    Engine::FieldList<BuildingFocusFunctionBtn> leftFunctionBtns{this, "leftFunctionBtns"};  ///< filled up to the last
    Engine::FieldList<ProgressBarView> progressBars{this, "progressBars"};
    // Keys of texts.
    Engine::Field<std::string> spaceTitleStr{this, "spaceTitleStr"};
    Engine::Field<std::string> constructingStr{this, "constructingStr"};
    Engine::Field<BuildingAbilityList> abilityList{this, "abilityList"};
    Engine::Field<LanguageSwitcher> storeFullNote{this, "storeFullNote"};
    Engine::Field<std::shared_ptr<ColorConfig>> progressBarColorConfig{this, "progressBarColorConfig"};
    Engine::Field<Engine::SceneObject> focusTroopListGo{this, "focusTroopListGo"};

    std::shared_ptr<BuildingSpaceInfo> _spaceInfo;
    std::shared_ptr<FocusUiShowData> _uiInitData;
    std::map<BuildingButtonId, OnFuctionButtonClick> _buttonIdToFunction;
    std::vector<const TableManager::BuildingButtonSetting*> _leftButtonSettings;
    std::vector<std::shared_ptr<BaseScheduleInfo>> _scheduleUiINfos;  ///< one for each bar that shows
};
