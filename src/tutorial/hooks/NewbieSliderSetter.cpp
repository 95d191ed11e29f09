/*
 * Carries out its step in one go: the row's main value, converted to float, is set on the slider
 * without any wait.
 */
#include "tutorial/hooks/NewbieSliderSetter.h"

#include "engine/script/Hotfix.h"
#include "engine/ui/Slider.h"
#include "tables/player/TutorialSettings.h"

ENGINE_COMPONENT(NewbieSliderSetter);

Engine::Routine NewbieSliderSetter::Execute(const TableManager::PerformSetting& setting) {
    HOTFIX_ROUTINE(Execute, setting);
    _slider->SetValue(float(setting.MainValue));
}
