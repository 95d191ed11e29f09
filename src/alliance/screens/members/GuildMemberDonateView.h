#pragma once

#include "alliance/screens/members/GuildMemberInfoView.h"
#include "engine/ui/Button.h"

class SceneObjectSwitch;
class UITextHandler;

/// A member with his place among those who have contributed most; the kit's part is `GuildMemberDonateView`.
class GuildMemberDonateView : public GuildMemberInfoView {
public:
    void Refresh(int rank, std::uint64_t memberId, int amount);
    void OnPlayerInfoClick();

protected:
    void Initialize() override;

private:
    Engine::Field<SceneObjectSwitch> _colorSwitcher{this, "_colorSwitcher"};  ///< the first three places
    Engine::Field<UITextHandler> _rankPlace{this, "_rankPlace"};
    Engine::Field<UITextHandler> _donateAmount{this, "_donateAmount"};
    Engine::Field<Engine::Button> _playerInfo{this, "_playerInfo"};
};
