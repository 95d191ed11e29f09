/*
 * Opens the unlock hint with two building ids and with seven, a short list and one meant to
 * overflow the window.
 */
#include "base/screens/buildings/BuildingUnlockHintUI.h"
#include "samples/Sample.h"

WINDOW_SAMPLE(BuildingUnlockHintUI, two) {
    stage.Open(UIName::BuildingUnlockHintUI, Engine::MakeData(BuildingUnlockHintUI::BuildingIds{10002, 10008}));
}

WINDOW_SAMPLE(BuildingUnlockHintUI, moreThanFit) {
    stage.Open(UIName::BuildingUnlockHintUI,
               Engine::MakeData(BuildingUnlockHintUI::BuildingIds{10002, 10003, 10004, 10005, 10008, 10009, 10011}));
}
