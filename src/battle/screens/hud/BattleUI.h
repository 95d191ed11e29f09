#pragma once

#include <memory>
#include <string_view>

#include "battle/screens/hud/BattleWindowData.h"
#include "events/properties/SubscribableField.h"
#include "services/time/ITimeGroup.h"
#include "ui/switches/ColorConfig.h"
#include "ui/windows/UIRootHandler.h"

class BattleBigMap;
class BattleDefenderPoolUpdateEvent;
class BattleForce;
class BattleMiniMap;
class GuildFlagMixer;
class LanguageSwitcher;
class MapUnitClickEvent;
class PlayerPortraitIconUI;
class UITextHandler;
class WorldMapBattleInfoView;
namespace BattleField {
class FightForceChangeEvent;
}
namespace Engine {
class Graphic;
class TextGraphic;
}  // namespace Engine

/// The HUD of a battle that the player watches: both sides and what is left of them, the maps, and the switches for
/// speed, pause, close-ups and the HUD itself. Close-ups hide it for a while.
///
/// Opened with a BattleUIInitData, whose units it holds until it ends.
class BattleUI : public Utility::UI::UIRootHandler {
public:
    /// The device keeps the speed that the player chose.
    static constexpr std::string_view PVP_BATTLE_SPEED_KEY = "PVP_Battle_Speed";

    // The buttons.
    void SetSpeedUP();
    void SetPause();
    void OnSwitchCinematics();
    void OnSwitchAllUI();
    /// Between the small map and the big one.
    void OnSwitchMap();
    void OnBackBtnClick();

    void OnCreated() override;
    void OnStart() override;
    void OnEscape() override;

private:
    void Listen();
    void SetUp();
    void ColorSides();
    void UseSpeed();
    void ShowCinematics();
    void StopUI();
    void ReStartUI();
    void OnFightScoreChange(const BattleField::FightForceChangeEvent& event);
    void OnDefenderPoolUpdate(const BattleDefenderPoolUpdateEvent& event);
    void OnRecvClickMapUnitEvent(const MapUnitClickEvent& event);
    void ShowShipCount(bool show);
    void CountShips();

    Engine::Field<Engine::SceneObject> shipCountObject{this, "shipCountObject"};  ///< for developers
    Engine::Field<UITextHandler> attacker{this, "attacker"};
    Engine::Field<UITextHandler> defender{this, "defender"};
    Engine::Field<PlayerPortraitIconUI> AttackerIcon{this, "AttackerIcon"};
    Engine::Field<PlayerPortraitIconUI> DefenderIcon{this, "DefenderIcon"};
    Engine::Field<GuildFlagMixer> AttackerFlag{this, "AttackerFlag"};
    Engine::Field<GuildFlagMixer> DefenderFlag{this, "DefenderFlag"};
    Engine::Field<Engine::TextGraphic> AttackerNameText{this, "AttackerNameText"};
    Engine::Field<Engine::TextGraphic> DefenderNameText{this, "DefenderNameText"};
    // The colours of the sides, for an attacker and for a defender, and what bears them.
    Engine::FieldList<std::shared_ptr<ColorConfig>> campColors{this, "campColors"};
    Engine::FieldList<Engine::Graphic> attackerMarks{this, "attackerMarks"};
    Engine::FieldList<Engine::Graphic> defenderMarks{this, "defenderMarks"};
    Engine::Field<BattleForce> forceBar{this, "forceBar"};
    Engine::Field<WorldMapBattleInfoView> battleView{this, "battleView"};
    Engine::Field<BattleMiniMap> miniMap{this, "miniMap"};
    Engine::Field<BattleBigMap> bigMap{this, "bigMap"};
    Engine::Field<Engine::SceneObject> bigMapCanvas{this, "bigMapCanvas"};
    Engine::Field<Engine::SceneObject> bottomUI{this, "bottomUI"};
    Engine::Field<LanguageSwitcher> speedText{this, "speedText"};
    Engine::Field<Engine::SceneObject> cinematicsButton{this, "cinematicsButton"};
    Engine::Field<LanguageSwitcher> cameraText{this, "cameraText"};
    Engine::Field<LanguageSwitcher> uiswitchText{this, "uiswitchText"};
    Engine::Field<Engine::RectTransform> dynamicRoot{this, "dynamicRoot"};  ///< what the player can hide

    std::shared_ptr<const BattleUIInitData> _initData;  ///< stays when the window is shown again without any
    bool _battleUIEnable = true;
    bool _cameraEnable = false;  ///< close-ups are wanted
    bool _mapEnable = false;     ///< the big map is open
    CommonUtility::EventSystem::SubscribableField<bool> _isPause;
    Utility::Time::ITimeGroup::Ptr _timeGroup;
    float _defaultTimeScale = 1;
    int _speed = 1;
    int _preAttackerCount = -1, _preDefenderCount = -1;  ///< the ships as they are shown
};
