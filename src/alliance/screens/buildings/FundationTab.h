/*
 * Declares the tab for basic buildings, whose slots are set up in the scene and not created as
 * needed.
 */
#pragma once

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class GuildBuildingItem;

/// The basic buildings of the player's alliance.
class FundationTab : public BaseComponent {
public:
    void Refresh();
    void OnBuildClick();

    void OnCreated() override;
    void OnEnabled() override;

private:
    Engine::FieldList<GuildBuildingItem> buildingItems{this, "buildingItems"};
};
