#pragma once

#include "defences/screens/towers/PowerTowerViews.h"
#include "engine/motion/Tween.h"
#include "events/component/BaseComponent.h"

class PowerTowerLevelText;

/// A space for power towers with the tower that stands there. A tap leads to the window in which one is placed.
class PowerTowerAreaButton : public BaseComponent {
public:
    Engine::Field<int> spaceId{this, "spaceId"};
    Engine::Field<std::string> areaName{this, "areaName"};  ///< text key

    /// Null is an empty space.
    void SetTowerInfo(PowerTowerSystem::Tower tower);
    void Clear();
    void Lock();
    /// An empty space blinks, any other gets a frame.
    void ShowSelect(bool isSelected);

    void OnClick();
    void OnLockClick();
    void OnFrame() override;

private:
    enum class Content { Tower, Nothing, Lock };

    void ShowWithoutTower(Content content);
    void ShowParts(Content content);
    void RefreshFocus();

    static constexpr auto Optional = Engine::Unset::StaysEmpty;
    Engine::Field<Engine::Image> towerIcon{this, "towerIcon"};
    Engine::Field<LanguageSwitcher> towerNameText{this, "towerNameText", Optional};
    Engine::Field<LanguageSwitcher> nameText{this, "nameText"};
    Engine::Field<AmountText> effectValue{this, "effectValue"};
    Engine::Field<PowerTowerLevelText> towerLvText{this, "towerLvText"};
    PowerTowerChargeView _charge{
        {this, "barRoot"}, {this, "timeBar"}, {this, "timeText"}, {this, "fillImage"}, {this, "colorSetting"}};
    Engine::Field<Engine::SceneObject> addObj{this, "addObj"};
    Engine::Field<Engine::SceneObject> lockObj{this, "lockObj"};
    Engine::Field<Engine::SceneObject> selectObj{this, "selectObj", Optional};
    Engine::Field<Engine::Image> addSprite{this, "addSprite", Optional};
    Engine::Field<std::shared_ptr<IconIdToSpriteCollection>> powertowerIconCollection{this, "powertowerIconCollection"};

    PowerTowerSystem::Tower _towerInfo;
    bool _showArea = false;
    Engine::Tween _addTweener;
};
