#pragma once

#include "engine/template/Field.h"

class CaptainSkillIconUI;
class LanguageSwitcher;
namespace Engine {
class Text;
class Toggle;
}  // namespace Engine
namespace TableManager {
class CaptainSkillSetting;
}

/// A skill with what it is worth at each quality; the kit's part is `SkillRow`.
class CaptainAbilityItemUI : public Engine::Component {
public:
    /// Without a skill it says that there is none.
    void Init(const TableManager::CaptainSkillSetting* captainSkillSetting, int quality, bool isLock);
    void SetName(const std::string& name);
    /// A line that the next Init hides. The parameter may be a key, and may be empty.
    void SetTip(const std::string& tip, const std::string& tipParam);

private:
    Engine::Field<CaptainSkillIconUI> SkillIcon{this, "SkillIcon"};
    Engine::Field<LanguageSwitcher> NameText{this, "NameText"};
    Engine::Field<LanguageSwitcher> SkillTypeText{this, "SkillTypeText"};
    Engine::Field<LanguageSwitcher> UnlockTipText{this, "UnlockTipText"};
    Engine::Field<Engine::SceneObject> AbilityObj{this, "AbilityObj"};
    // One of each for a quality.
    Engine::FieldList<Engine::Toggle> AbilityToggles{this, "AbilityToggles"};
    Engine::FieldList<Engine::Text> AbilityValueTexts{this, "AbilityValueTexts"};
    /// Moves to the toggle of the captain's quality.
    Engine::Field<Engine::SceneObject> VFXObj{this, "VFXObj", Engine::Unset::StaysEmpty};
};
