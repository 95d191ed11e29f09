#pragma once

#include "alliance/screens/members/ItemListProducer.h"
#include "engine/template/Event.h"
#include "engine/ui/Button.h"

class ColorSwitcher;
class GuildMemberView;
class LanguageSwitcher;
class PlayerPortraitIconUI;
class SpriteSwitcher;
class UITextHandler;

namespace Engine {
class Text;
}

/// A member in a list, with a button for what the list was opened for.
class MemberListItem : public Engine::Component {
public:
    void SetData(const MemberItemData& data);
    /// Does nothing while the row is inactive; it catches up on that later.
    void UpdateView();

    void OnClickProfile();
    void OnClickManagerButton();

    void OnEnabled() override;

private:
    void SetOnlineState();
    void ShowButton();
    GuildMemberView* View() const;

    Engine::Field<PlayerPortraitIconUI> PlayerPortraitIcon{this, "PlayerPortraitIcon"};
    Engine::Field<SpriteSwitcher> SubTitleIcon{this, "SubTitleIcon"};
    Engine::Field<Engine::Text> MemberName{this, "MemberName"};
    Engine::Field<UITextHandler> Might{this, "Might"};
    Engine::Field<UITextHandler> Kill{this, "Kill"};
    Engine::Field<LanguageSwitcher> OnlineText{this, "OnlineText"};
    Engine::Field<ColorSwitcher> OnlineColor{this, "OnlineColor"};  ///< 0 online, 1 seen within a day, 2 longer ago
    Engine::Field<Engine::Button> Button{this, "Button", &MemberListItem::OnClickManagerButton};
    Engine::Field<LanguageSwitcher> ButtonText{this, "ButtonText"};
    Engine::Event<bool> RecycleEvent{this, "RecycleEvent"};  ///< whether his port is missing on the map

    MemberItemData _itemData;
    bool _isInit = true;  ///< the row shows its data
};
