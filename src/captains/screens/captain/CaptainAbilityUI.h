#pragma once

#include <memory>

#include "ui/windows/UIRootHandler.h"

class Captain;
class CaptainAbilityItemUI;
class ColorSwitcher;
class LanguageSwitcher;

/// All skills of a captain with their values. Of those that are locked it names the rank that unlocks them.
class CaptainAbilityUI : public Utility::UI::UIRootHandler {
public:
    struct UIInitData : Engine::Data {
        explicit UIInitData(std::shared_ptr<::Captain> captain) : Captain(std::move(captain)) {}

        std::shared_ptr<::Captain> Captain;
    };

    void OnCreated() override;
    void OnShow() override;

    /// Leads to the fifth skill.
    void OnRandomSkill();

private:
    /// The player's own captain as he is now: a new connection has brought a new record of him.
    void ShowCurrent();
    void Refresh(const std::shared_ptr<Captain>& captain);
    void ShowSkill(CaptainAbilityItemUI& row, int skillId, int skillIndex) const;
    /// Skills count from 1.
    static bool IsSkillActive(int rank, int skillIndex);
    static std::string SkillUnlockRankName(int skillIndex);
    void OnRecordsChanged();

    Engine::Field<LanguageSwitcher> QualityText{this, "QualityText"};
    Engine::Field<ColorSwitcher> QualityColorSwitch{this, "QualityColorSwitch"};
    Engine::FieldList<CaptainAbilityItemUI> AbilityItemUIs{this, "AbilityItemUIs"};
    Engine::Field<CaptainAbilityItemUI> RandomSkillItemUI{this, "RandomSkillItemUI"};
    Engine::Field<Engine::SceneObject> RandomSkillButton{this, "RandomSkillButton"};

    std::shared_ptr<Captain> _captain;
};
