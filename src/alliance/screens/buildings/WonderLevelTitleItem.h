/*
 * Declares a title that looks up its text by building type in a configured list and reports clicks
 * through a configured event, so it needs to know no particular tab.
 */
#pragma once

#include <string>

#include "alliance/screens/buildings/FoldingTitle.h"
#include "protocol/messages/Alliance.h"
#include "ui/binding/InvokeEvents.h"

/// The title of the buildings of one type.
class WonderLevelTitleItem : public FoldingTitle {
public:
    struct TitleText : Engine::Record {
        Engine::Field<EWorldBuildingType> buildingType{this, "buildingType"};
        Engine::Field<std::string> titleText{this, "titleText"};
    };

    void SetBuildingType(EWorldBuildingType type, bool isShown);

private:
    void OnSwitch() override;

    Engine::FieldList<TitleText> titleTexts{this, "titleTexts"};
    // Carries the building type as an int.
    IntInvokeEvent switchInvokeEvent{this, "switchInvokeEvent"};

    EWorldBuildingType _buildingType{};
};
