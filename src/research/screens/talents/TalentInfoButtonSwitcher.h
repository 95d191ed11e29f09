#pragma once

#include <string>

#include "engine/object/Component.h"
#include "engine/template/Field.h"

class LanguageSwitcher;
namespace Engine {
class Button;
}
namespace TableManager {
class TalentSetting;
}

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
