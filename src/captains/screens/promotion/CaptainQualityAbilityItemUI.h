#pragma once

#include "engine/template/Field.h"

class LanguageSwitcher;
namespace Engine {
class Text;
}

/// What a skill is worth now and at the next quality.
class CaptainQualityAbilityItemUI : public Engine::Component {
public:
    void Init(const std::string& name, const std::string& now, const std::string& next);

private:
    Engine::Field<LanguageSwitcher> NameText{this, "NameText"};
    Engine::Field<Engine::Text> NowValue{this, "NowValue"};
    Engine::Field<Engine::Text> NextValue{this, "NextValue"};
};
