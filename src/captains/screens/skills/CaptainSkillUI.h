#pragma once

#include "captains/screens/skills/CaptainSkillIconUI.h"

class LanguageSwitcher;
class SceneObjectSwitch;

/// A skill with its name, kind and effect.
class CaptainSkillUI : public Engine::Component {
public:
    using SkillCallback = CaptainSkillIconUI::SkillCallback;
    enum class State { Normal = 0, Lock = 1, Empty = 2 };

    /// An id without a skill shows that there is none.
    void Init(int skillID, int quality, State state, SkillCallback onCaptainSkill = {});
    void OnClick();

private:
    /// Null hides the icon.
    void ShowSprite(std::shared_ptr<Engine::Sprite> sprite);

    Engine::Field<Engine::Image> SkillIcon{this, "SkillIcon", Engine::Unset::StaysEmpty};
    Engine::Field<LanguageSwitcher> SkillName{this, "SkillName"};
    Engine::Field<LanguageSwitcher> SkillTip{this, "SkillTip"};
    Engine::Field<LanguageSwitcher> SkillType{this, "SkillType"};
    Engine::Field<SceneObjectSwitch> StateSwitch{this, "StateSwitch"};

    const TableManager::CaptainSkillSetting* _skill = nullptr;
    SkillCallback _onCaptainSkill;
    LatestSprite _icon;
};
