#pragma once

#include <string>

#include "engine/maths/Geometry.h"
#include "views/tiles/TargetTileWindow.h"
#include "world/map/GuildBuildingTileInfo.h"

class LanguageSwitcher;
class UITextHandler;
class WorldBuildingAbilityList;
class WorldBuildingReinforcePanel;

namespace Engine {
class Image;
class Slider;
class Text;
}  // namespace Engine

/// A building of an alliance on the world map, or a strategic base on which one can stand. What it offers depends on
/// the building's state and on what its owner is to the player.
class WorldBuildingTapUI : public TargetTileWindow {
public:
    /// What the countdown counts to.
    struct StateText : Engine::Record {
        Engine::Field<GuildBuildingState> state{this, "state"};
        Engine::Field<std::string> stateTimeStrKey{this, "stateTimeStrKey"};
    };

    void OnShow() override;
    void OnHide() override;

    void OnBookmarkClick();
    void OnShareClick();
    /// Says that there is no help yet.
    void OnHintClick();
    void OnGuildInfoClick();

    // Of the player's own alliance. Only repairing and extinguishing for gold are open to every member.
    void OnDemolishClick();
    void OnOpenRepairPanelClick();
    void OnRepairByGoldClick();
    void OnRepairClick();
    void OnOpenExtinguishPanelClick();
    void OnExtinguishByGoldClick();
    void OnExtinguishClick();
    void OnCheckReinforceClick();
    void OnReinforceClick();
    void OnBuildClick();

    // Of others.
    void ShowScoutPanel();
    void OnScoutClick();
    void OnAttackClick();
    void OnAttackDirectlyClick();
    void OnRallyAttackClick();

protected:
    void OnTileInfoUpdated(TileInfo& tile) override;

private:
    // The buttons, which can be added.
    static constexpr unsigned Build = 1, CheckReinforce = 2, Reinforce = 4, Demolish = 8, Repair = 16, Scout = 32;
    static constexpr unsigned Attack = 64, RallyAttack = 128, Extinguish = 256, GuildInfo = 512;
    using Building = GuildBuildingTileInfo;

    void ShowStrategicBase(const TileInfo& tile, const Building& base);
    void ShowGuildBuilding(const Building& building);
    void ShowState(const Building& building);
    /// All others are hidden.
    void ShowButtons(unsigned buttons);
    static unsigned ButtonsForOwners(GuildBuildingState state);
    /// Without a key there is none.
    void ShowNote(const std::string& key);

    /// What follows the clock. Only a change of the hit points is written, unless it is forced.
    void RefreshValues(const Building& building, bool force);
    void OnHpTimer();
    void ShowRepairCost(const Building& building);
    void ShowExtinguishCost(const Building& building);

    /// Towers and basic buildings can only be attacked from a territory beside theirs. A hint says so.
    bool CheckNeighbourhood(const Building& building) const;
    bool HasGroundBeside(const Building& building) const;
    std::string NameOf(const Building& building) const;

    Engine::Field<LanguageSwitcher> titleText{this, "titleText"};
    Engine::Field<UITextHandler> positionText{this, "positionText"};
    Engine::Field<Engine::Text> areaObjectIdText{this, "areaObjectIdText"};
    Engine::Field<LanguageSwitcher> buildingContent{this, "buildingContent"};
    Engine::Field<Engine::Slider> hpSlider{this, "hpSlider"};
    Engine::Field<Engine::Image> hpFill{this, "hpFill"};
    Engine::Field<UITextHandler> hpText{this, "hpText"};
    Engine::Field<LanguageSwitcher> stateText{this, "stateText"};
    Engine::Field<TimeText> timeText{this, "timeText"};
    // Shown for buildings of up to two tiles a side, and of one.
    Engine::Field<Engine::SceneObject> frame2X2{this, "frame2X2"};
    Engine::Field<Engine::SceneObject> frame1X1{this, "frame1X1"};
    Engine::Field<Engine::Text> speedText{this, "speedText"};
    Engine::Field<Engine::SceneObject> abilityListRoot{this, "abilityListRoot"};
    Engine::Field<WorldBuildingAbilityList> abilityList{this, "abilityList"};
    Engine::Field<Engine::SceneObject> hpTextRoot{this, "hpTextRoot"};
    Engine::Field<Engine::SceneObject> timeTextRoot{this, "timeTextRoot"};
    Engine::Field<LanguageSwitcher> stateInfoText{this, "stateInfoText"};

    Engine::Field<Engine::SceneObject> buildBtn{this, "buildBtn"};
    Engine::Field<Engine::SceneObject> checkReinforceBtn{this, "checkReinforceBtn"};
    Engine::Field<Engine::SceneObject> reinforceBtn{this, "reinforceBtn"};
    Engine::Field<Engine::SceneObject> demolishBtn{this, "demolishBtn"};
    Engine::Field<Engine::SceneObject> repairBtn{this, "repairBtn"};
    Engine::Field<Engine::SceneObject> scoutBtn{this, "scoutBtn"};
    Engine::Field<Engine::SceneObject> attackBtn{this, "attackBtn"};
    Engine::Field<Engine::SceneObject> rallyAttackBtn{this, "rallyAttackBtn"};
    Engine::Field<Engine::SceneObject> extinguishBtn{this, "extinguishBtn"};
    Engine::Field<Engine::SceneObject> guildInfoBtn{this, "guildInfoBtn"};

    Engine::Field<Engine::SceneObject> repairPanel{this, "repairPanel"};
    Engine::Field<AmountText> repairGoldAmountText{this, "repairGoldAmountText"};
    Engine::Field<AmountText> repairGuildPointAmountText{this, "repairGuildPointAmountText"};
    Engine::Field<Engine::SceneObject> extinguishPanel{this, "extinguishPanel"};
    Engine::Field<AmountText> extinguishGoldAmountText{this, "extinguishGoldAmountText"};
    Engine::Field<AmountText> extinguishGuildPointAmountText{this, "extinguishGuildPointAmountText"};
    Engine::Field<WorldBuildingReinforcePanel> reinforcePanelPanel{this, "reinforcePanelPanel"};

    Engine::Field<float> hpUpdateInterval{this, "hpUpdateInterval", 0.5f};  ///< in seconds
    Engine::Field<Engine::Color> fixingColor{this, "fixingColor"};
    Engine::Field<Engine::Color> burningColor{this, "burningColor"};
    Engine::FieldList<StateText> stateTexts{this, "stateTexts"};
    Engine::Field<std::string> notOurStrategicBaseString{this, "notOurStrategicBaseString"};
    Engine::Field<std::string> isAllianceBuildingString{this, "isAllianceBuildingString"};

    int _lastHp = -1;
};
