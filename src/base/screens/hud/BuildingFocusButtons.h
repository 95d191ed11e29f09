#pragma once

// The buttons of the ring around a space.

#include <memory>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "ui/images/IconIdToSpriteCollection.h"

namespace Engine {
class Button;
class Image;
class Text;
}  // namespace Engine
namespace TableManager {
class BuildingButtonSetting;
class BuildingSetting;
}  // namespace TableManager
class BaseScheduleInfo;
class BuildingFocusUi;
class LanguageSwitcher;
class SpriteSwitcher;

/// One thing that can be done at a building, with a mark while its job runs and a count of what waits there.
class BuildingFocusFunctionBtn : public BaseComponent {
public:
    /// The index is its slot in the ring.
    void SetBuildingButtonSetting(int index, const TableManager::BuildingButtonSetting& btnSetting);
    /// Null until it was set up.
    const TableManager::BuildingButtonSetting* ButtonSetting() const { return _buttonSetting; }
    /// The job that ran when it was set up, or null.
    const std::shared_ptr<BaseScheduleInfo>& ScheduleInfo() const { return _scheduleInfo; }

    void OnClick();

private:
    std::shared_ptr<BaseScheduleInfo> FindJob(int buttonId) const;
    void ShowCount(int count);

    Engine::Field<BuildingFocusUi> buildingFocusUi{this, "buildingFocusUi"};
    Engine::Field<LanguageSwitcher> functionNameText{this, "functionNameText"};
    Engine::Field<SpriteSwitcher> icon{this, "icon"};  ///< by the id of the button
    Engine::Field<Engine::SceneObject> busyIcon{this, "busyIcon"};
    Engine::Field<Engine::SceneObject> hintIcon{this, "hintIcon"};
    Engine::Field<Engine::Text> hintAmountText{this, "hintAmountText"};
    Engine::Field<Engine::SceneObject> hintPostfix{this, "hintPostfix"};

    std::shared_ptr<BaseScheduleInfo> _scheduleInfo;
    int _index = 0;
    const TableManager::BuildingButtonSetting* _buttonSetting = nullptr;
};

/// One building that an empty space can take.
class BuildingFocusOptionBtn : public BaseComponent {
public:
    void SetBuildingSetting(const TableManager::BuildingSetting& buildingSetting);
    /// Null until it was set up.
    const TableManager::BuildingSetting* BuildingSetting() const { return _buildingSetting; }

private:
    Engine::Field<LanguageSwitcher> buildingNameText{this, "buildingNameText"};
    Engine::Field<Engine::Image> buildingIcon{this, "buildingIcon"};
    Engine::Field<std::shared_ptr<IconIdToSpriteCollection>> buildingIconsCollection{this, "buildingIconsCollection"};

    const TableManager::BuildingSetting* _buildingSetting = nullptr;
};

/// A plain button with the name of an action or of a building. A press on it does nothing.
class BuildingFocusButton : public BaseComponent {
public:
    void SetBuildingButtonInfo(const TableManager::BuildingButtonSetting& btnSetting);
    void SetBuildingButtonInfo(int type, const TableManager::BuildingSetting& buildingSetting);
    void OnClick();

private:
    static constexpr auto Optional = Engine::Unset::StaysEmpty;
    Engine::Field<Engine::Image> btnImage{this, "btnImage", Optional};
    Engine::Field<Engine::Button> btn{this, "btn", Optional};
    Engine::Field<BuildingFocusUi> buildingFocusUi{this, "buildingFocusUi", Optional};
    Engine::Field<LanguageSwitcher> languageSwitcher{this, "languageSwitcher"};
    Engine::Field<Engine::SceneObject> busyIcon{this, "busyIcon", Optional};

    int _buildingButtonId = 0, _buildingType = 0, _buildingId = 0;
};
