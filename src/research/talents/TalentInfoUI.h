#pragma once

#include <string>

#include "engine/object/Component.h"
#include "engine/template/Field.h"

class EffectAnimatorPlayer;
class LanguageSwitcher;
class TalentItemUI;
namespace Engine {
class Button;
}
namespace TableManager {
class TalentSetting;
}

/// What a talent requires, or once that is met, what it gives.
class TalentConditionText : public Engine::Component {
public:
    void Init(const TableManager::TalentSetting& talent);

private:
    /// What its levels give now, and what the next one will.
    static std::string EffectString(int talentId);
    /// A line for each talent that it requires.
    static std::string LimitString(int talentId);

    Engine::Field<LanguageSwitcher> ConditionLimitText{this, "ConditionLimitText"};  ///< the heading
    Engine::Field<LanguageSwitcher> ConditionText{this, "ConditionText"};
};

/// The buttons that spend points on a talent, with a line that says why they cannot.
class TalentInfoButtonSwitcher : public Engine::Component {
public:
    void Init(const TableManager::TalentSetting& talent);

    void OnClickUnlock();
    void OnClickUpdrade();
    void OnClickUpdradeToMax();

private:
    /// The key of what forbids to unlock it with points; empty when nothing does.
    static std::string UnlockRefusal(const TableManager::TalentSetting& talent);
    void RequestLevel(int level);

    Engine::Field<LanguageSwitcher> ButtonInfoText{this, "ButtonInfoText"};
    Engine::Field<Engine::SceneObject> AchievedMaxLevelText{this, "AchievedMaxLevelText"};
    Engine::Field<Engine::Button> UnlockButton{this, "UnlockButton"};
    Engine::Field<Engine::Button> UpgradeButton{this, "UpgradeButton"};
    Engine::Field<Engine::Button> UpgradeToMaxButton{this, "UpgradeToMaxButton"};

    int _talentId = 0;
    int _currentLevel = 0;
    int _maxLevel = 0;
};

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
