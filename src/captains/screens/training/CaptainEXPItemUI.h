#pragma once

#include "captains/screens/captain/CaptainIconUI.h"

/// A captain with his experience; the kit's part is `CaptainExpTile`. It follows the player's captain.
class CaptainEXPItemUI : public Engine::Component {
public:
    using IconType = CaptainIconUI::IconType;

    void Refresh(const std::shared_ptr<Captain>& captain, IconType iconType);
    /// Only the picture, for a captain who may be another player's.
    void Refresh(int captainID, int level, int quality, IconType iconType);
    void SetAmountText(const std::string& text);
    /// For taps.
    void OnClickEvent(Engine::Callback<void()> onClick);

    void OnStart() override;

private:
    Engine::Field<CaptainIconUI> CaptainIcon{this, "CaptainIcon"};
    Engine::Field<Engine::Image> EXPBar{this, "EXPBar"};
    Engine::Field<Engine::Text> EXPText{this, "EXPText"};
};
