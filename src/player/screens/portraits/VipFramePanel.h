#pragma once

#include "player/screens/portraits/PortraitStrip.h"

class VipFramePanel;

namespace Engine {
class Image;
class Text;
}  // namespace Engine

/// One frame of the strip below, with a lock that names the VIP level which it needs.
class VipFrameBtn : public PortraitStripEntry {
public:
    /// Whether a privilege of the player's VIP level names it.
    static bool IsUnlocked(const TableManager::PortraitSetting& frame);

    void SetPortraitSetting(const TableManager::PortraitSetting* setting) override;
    void OnClick();
    void OnSnap() override;

private:
    Engine::Field<Engine::Image> frame{this, "frame"};
    Engine::Field<Engine::SceneObject> lockRoot{this, "lockRoot"};
    Engine::Field<Engine::Text> lockText{this, "lockText"};
    Engine::Field<VipFramePanel> vipFramePanel{this, "vipFramePanel", Engine::Unset::StaysEmpty};
};

/// The strip of the frames.
class VipFramePanel : public PortraitStrip {
public:
    void RefreshAllVipFrameBtn();
    void OnVipFrameBtnClick(const TableManager::PortraitSetting* setting);
    int GetFrameId() const;

    void OnEnabled() override;

private:
    int OwnId(const PlayerSystem& player) const override;

    Engine::Field<VipFrameBtn> vipFrameBtn{this, "vipFrameBtn"};
};
