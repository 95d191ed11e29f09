#pragma once

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class LanguageSwitcher;

/// What the main screen's button to the alliance looks like: it shines for those who can still earn the gift for the
/// first alliance that they join.
class GuildButtonUi : public BaseComponent {
public:
    void OnStart() override;

    void SetJoinGuildGiftEffect(bool enable);
    /// Of a player who is no member any more.
    static void CloseGuildWindows();
    void RefreshGuildText(bool join);
    void SwitchEffect(bool value);

private:
    Engine::Field<Engine::SceneObject> GiftEffect{this, "GiftEffect"};
    Engine::Field<Engine::SceneObject> GuildButton{this, "GuildButton"};
    Engine::Field<LanguageSwitcher> GuildText{this, "GuildText", Engine::Unset::StaysEmpty};
};
