#pragma once

#include "captains/screens/captain/CaptainAbilityItemUI.h"
#include "ui/lists/RecordRows.h"

/// All skills that may be drawn as a captain's fifth, with their chances.
class CaptainRandomSkillListUI : public Engine::Component {
public:
    /// Without candidates it stays as it is.
    void Init(int captainID, int quality);

private:
    Engine::Field<CaptainAbilityItemUI> SkillUI{this, "SkillUI"};

    RecordRows _skillList;
};
