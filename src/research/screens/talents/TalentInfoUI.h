#pragma once

#include "engine/object/Component.h"
#include "engine/template/Field.h"

class EffectAnimatorPlayer;
class LanguageSwitcher;
class TalentConditionText;
class TalentInfoButtonSwitcher;
class TalentItemUI;
namespace TableManager {
class TalentSetting;
}

/// The panel of one talent. The tree around it tells when the talents have changed.
class TalentInfoUI : public Engine::Component {
public:
    void Init(const TableManager::TalentSetting& talent);
    /// Does nothing before it has a talent.
    void Refresh();
    void ShowLevelUp();
    /// Opens the table of the levels.
    void OnClick();

private:
    Engine::Field<LanguageSwitcher> Title{this, "Title"};
    Engine::Field<TalentItemUI> ItemUI{this, "ItemUI"};
    Engine::Field<LanguageSwitcher> InfoText{this, "InfoText"};
    Engine::Field<TalentConditionText> ConditionText{this, "ConditionText"};
    Engine::Field<TalentInfoButtonSwitcher> ButtonStateSwitcher{this, "ButtonStateSwitcher"};
    Engine::Field<EffectAnimatorPlayer> VFXPlayer{this, "VFXPlayer"};

    const TableManager::TalentSetting* _talentSetting = nullptr;
};
