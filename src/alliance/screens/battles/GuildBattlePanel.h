#pragma once

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "world/rallies/RallyItemInfo.h"

class LanguageSwitcher;
class RallyListContentFiller;

namespace Engine {
class Toggle;
}

/// The battles of the player's alliance: the attacks that members lead, or those on them. It keeps its tab unless only
/// the other one has something to show.
class GuildBattlePanel : public BaseComponent {
public:
    void RefreshList();

    void OnCreated() override;
    void OnEnabled() override;

private:
    void Choose(GuildBattleMode mode);

    Engine::Field<RallyListContentFiller> ContentFiller{this, "ContentFiller"};
    Engine::Field<Engine::Toggle> AttackToggle{this, "AttackToggle"};
    Engine::Field<Engine::Toggle> DefenseToggle{this, "DefenseToggle"};
    Engine::Field<LanguageSwitcher> TitleText{this, "TitleText", Engine::Unset::StaysEmpty};  ///< of the window around

    GuildBattleMode _battleMode = GuildBattleMode::Attack;
};
