#pragma once

#include "engine/ui/InputField.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tutorial/screens/inspection/NewbieChecker.h"

/// The page on which designers look a lesson up by its id: `workshop TeachInspector`.
class NewbieCheckerView : public NewbieChecker {
public:
    void OnTeachIdChanged(std::string text);

    void OnStart() override;

private:
    Engine::Field<Engine::InputField> teachIdInput{this, "teachIdInput"};
    Engine::Field<LanguageSwitcher> triggerView{this, "triggerView"};
    Engine::Field<LanguageSwitcher> conditionView{this, "conditionView"};
    Engine::Field<LanguageSwitcher> performView{this, "performView"};
};
