/*
 * Follows which duration toggle is on and shows the time it stands for. OnStart labels the toggles
 * and takes over the one already on; after that OnValueChange keeps the index, from which GetTime
 * works out the seconds.
 */
#include "defences/screens/shelter/ShelterTimeGroup.h"

#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Toggle.h"
#include "services/localisation/LocalizationManager.h"
#include "ui/text/UITextHandler.h"

ENGINE_COMPONENT(ShelterTimeToggle);
ENGINE_COMPONENT(ShelterTimeGroup);

void ShelterTimeGroup::OnStart() {
    HOTFIX(OnStart);
    for (int index = 0; index < int(TimeGroups.Size()); ++index) {
        ShelterTimeToggle& choice = *TimeGroups[std::size_t(index)];
        // A toggle also reports when it goes off. Only the one that goes on may set the index, or
        // the old choice could take it back.
        choice.Toggle->onValueChanged.Add(this, [this, index](bool isOn) {
            if (isOn) OnValueChange(index);
        });
        if (choice.Toggle->IsOn()) _currentIndex = index;
        choice.Text->SetText(Localization::LocalizationManager::GetTextValue(
            "{Shelter_Toggle}", {std::to_string(choice.ShelterTime.Get())}));
    }
    OnValueChange(_currentIndex);
}

void ShelterTimeGroup::OnValueChange(int index) {
    HOTFIX(OnValueChange, index);
    _currentIndex = index;
    EstimateTimeText->SetText(ORVUtility::SecondsToRemainingTimeString(GetTime()));
}

int ShelterTimeGroup::GetTime() const {
    HOTFIX(GetTime);
    // Without toggles, index 0 is already out of range and the result is 3,600. Otherwise a toggle
    // of 8 hours gives 28,800.
    if (_currentIndex >= int(TimeGroups.Size())) return BaseCount;
    return TimeGroups[std::size_t(_currentIndex)]->ShelterTime * BaseCount;
}
