#pragma once

#include <string>

#include "alliance/screens/buildings/FoldingTitle.h"

class SpaceListPanel;

/// The title of the strategic bases of one size.
class SpaceTitleItem : public FoldingTitle {
public:
    void SetTitleSetting(int size, const std::string& titleTxt, bool isShown);

private:
    void OnSwitch() override;

    Engine::Field<SpaceListPanel> spaceListPanel{this, "spaceListPanel"};

    int _size = 0;
};
