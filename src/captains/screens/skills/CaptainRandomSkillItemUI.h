#pragma once

#include "engine/template/Field.h"

class CaptainSkillUI;
namespace Engine {
class Text;
}
namespace TableManager {
class CaptainSkillRandomSetting;
}

/// A skill at its best that may be drawn as a captain's fifth, with its chance.
class CaptainRandomSkillItemUI : public Engine::Component {
public:
    void Init(const TableManager::CaptainSkillRandomSetting& candidate);

private:
    Engine::Field<CaptainSkillUI> SkillUI{this, "SkillUI"};
    Engine::Field<Engine::Text> WeightText{this, "WeightText"};
};
