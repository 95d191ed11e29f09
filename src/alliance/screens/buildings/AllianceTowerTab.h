#pragma once

#include "events/component/BaseComponent.h"
#include "ui/lists/ListScrollRect.h"
#include "ui/lists/RecordRows.h"

class AllianceTowerItem;
class AllianceTowerRow;
class LanguageSwitcher;
namespace Engine {
class Text;
}

/// The towers of the player's alliance: how many there are and may be, and those of one kind in a list.
class AllianceTowerTab : public BaseComponent {
public:
    void Refresh();
    void RefreshList();
    /// Chooses the place of a new one.
    void OnBuildClick();
    /// Lists those of this kind, an EWorldBuildingID.
    void OnListClick(int towerId);

    void OnCreated() override;
    void OnEnabled() override;

private:
    Engine::Field<Engine::Text> builtTowerCount{this, "builtTowerCount"};
    Engine::Field<Engine::SceneObject> towerListPanel{this, "towerListPanel"};
    Engine::Field<LanguageSwitcher> towerListTitleText{this, "towerListTitleText", Engine::Unset::StaysEmpty};
    Engine::Field<ListScrollRect> towerListScrollRect{this, "towerListScrollRect"};
    Engine::Field<AllianceTowerItem> templateItem{this, "templateItem"};
    Engine::FieldList<AllianceTowerRow> rows{this, "rows"};
    Engine::Field<Engine::SceneObject> NothingObj{this, "NothingObj"};

    RecordRows _towers{towerListScrollRect};
    int _towerId = 0;
};
