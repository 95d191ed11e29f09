/*
 * Keeps one tower together with the space it would be placed on, and groups such cards into rows.
 * PowerTowerListUI fills the cards of a row through SetPowerTowerInfo. That call has to come
 * before a click can do anything.
 */
#pragma once

#include "defences/screens/towers/PowerTowerViews.h"
#include "events/component/BaseComponent.h"
#include "services/audio/AudioEventData.h"

namespace Engine {
class Button;
}
class PowerTowerLevelText;
class PowerTowerSubPanel;

/// A finished power tower in a list. A tap places it on a space, if the list is for one.
class PowerTowerInfoItem : public BaseComponent {
public:
    // Must stay at 0 or below, because OnItemClick takes just positive ids for real spaces.
    static constexpr int NoSpace = -1;

    void SetPowerTowerInfo(PowerTowerSystem::Tower tower, int spaceId);

    void OnItemClick();
    void OnDemolishClick();

private:
    // Used for subPanel alone, which OnDemolishClick therefore tests before use.
    static constexpr auto Optional = Engine::Unset::StaysEmpty;
    Engine::Field<PowerTowerLevelText> levelText{this, "levelText"};
    Engine::Field<Engine::Image> towerIcon{this, "towerIcon"};
    Engine::Field<LanguageSwitcher> buffName{this, "buffName"};
    Engine::Field<AmountText> buffValue{this, "buffValue"};
    Engine::Field<LanguageSwitcher> towerNameText{this, "towerNameText"};
    Engine::Field<AmountText> powerText{this, "powerText"};
    Engine::Field<Engine::SceneObject> newText{this, "newText"};
    Engine::Field<Engine::Image> placedIcon{this, "placedIcon"};
    Engine::Field<Engine::Button> demolishBtn{this, "demolishBtn"};
    Engine::Field<Engine::SceneObject> buffUpEffect{this, "buffUpEffect"};
    Engine::Field<PowerTowerSubPanel> subPanel{this, "subPanel", Optional};
    Engine::Field<std::shared_ptr<IconIdToSpriteCollection>> powertowerIconCollection{this, "powertowerIconCollection"};
    Engine::Field<Utility::Audio::AudioEventData> placeAudio{this, "placeAudio"};

    PowerTowerSystem::Tower _powerTowerInfo;
    int _spaceId = NoSpace;
};

/// One row of such a list.
class PowerTowerInfoRow : public Engine::Component {
public:
    // Needs at least one card: ShowTowers divides by the size of this list to get the number of
    // rows.
    Engine::FieldList<PowerTowerInfoItem> items{this, "items", 1};
};
