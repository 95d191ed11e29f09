#pragma once

#include <string>

#include "core/types/EnumNames.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class LanguageSwitcher;
class PackageBuyButton;
class PiggyInfo;
class SceneObjectSwitch;

namespace Engine {
class Image;
}

/// The piggy bank with what it holds and how to get it out: the first one is free.
class SignInPiggyItem : public BaseComponent {
public:
    NESTED_NAMED_ENUM(PiggyButtonState, Disable = 0, Free = 1, Enable = 2);

    void OnStart() override;
    void OnEnabled() override;

    void OnClickFree();
    /// Leads to the piggy bank's tab from elsewhere.
    void OnClickGoto();

private:
    void UpdateView();
    void SetButtonState(const PiggyInfo& piggy);
    std::string GetAccumulateString(const PiggyInfo& piggy) const;
    void PlayLevelUpEffect();

    static constexpr auto Optional = Engine::Unset::StaysEmpty;
    Engine::Field<Engine::Image> IconImage{this, "IconImage"};
    Engine::Field<LanguageSwitcher> AccumulateGold{this, "AccumulateGold"};
    Engine::Field<SceneObjectSwitch> ButtonSwitcher{this, "ButtonSwitcher", Optional};
    Engine::Field<PackageBuyButton> PriceItem{this, "PriceItem", Optional};
    Engine::Field<Engine::SceneObject> LevelUpEffect{this, "LevelUpEffect"};
    Engine::Field<LanguageSwitcher> PiggyLevel{this, "PiggyLevel"};
    Engine::Field<Engine::SceneObject> FullState{this, "FullState"};
    Engine::Field<LanguageSwitcher> BonusText{this, "BonusText"};
    Engine::Field<std::string> AccumulateKey{this, "AccumulateKey", "{0}<color=yellow>+{1}</color>"};

    int _currentPiggyLevel = 0;  ///< as it is shown
};
