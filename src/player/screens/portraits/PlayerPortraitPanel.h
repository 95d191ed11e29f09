#pragma once

#include "player/screens/portraits/PortraitStrip.h"

class PlayerPortraitPanel;

namespace Engine {
class Image;
}

/// One head of the strip below.
class PortraitBtn : public PortraitStripEntry {
public:
    void SetPortraitSetting(const TableManager::PortraitSetting* setting) override;
    void OnClick();
    void OnSnap() override;

private:
    Engine::Field<Engine::Image> portraitImage{this, "portraitImage"};
    Engine::Field<PlayerPortraitPanel> playerPortraitPanel{this, "playerPortraitPanel", Engine::Unset::StaysEmpty};
};

/// The strip of the heads that a player can choose.
class PlayerPortraitPanel : public PortraitStrip {
public:
    void RefreshAllPortraitBtn();
    void OnPortraitBtnClick(const TableManager::PortraitSetting* setting);
    int GetPortraitId() const;

    void OnEnabled() override;

private:
    int OwnId(const PlayerSystem& player) const override;

    /// Stays hidden: pictures cannot be uploaded.
    Engine::Field<Engine::SceneObject> uploadBtn{this, "uploadBtn", Engine::Unset::StaysEmpty};
    Engine::Field<PortraitBtn> buildinBtn{this, "buildinBtn"};
};
