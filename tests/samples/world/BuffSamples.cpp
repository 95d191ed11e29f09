/*
 * Shows the buff menu, the war fever window and the buff icon. Where a sample needs buffs, they
 * are started during login, so they are already running when the window opens.
 */
#include "engine/ui/Toggle.h"
#include "samples/Sample.h"
#include "tools/standin/rules/world/Buffs.h"

namespace Samples {

namespace {

// The column named fever starts hidden and is listed under the second state through @fever, so its
// name and countdown belong to that state and not to the first.
constexpr const char* BuffIcon = R"(Screen
  Row at=center gap=normal +CapitalBuffIcon
    Box _stateChanger size=thumbnail FiniteStateChanger._infos.1.state="IconOnly" \
        FiniteStateChanger._infos.2.state="NameAndCountdown" FiniteStateChanger._infos.2.sceneObjects=@fever
      Image _targetIcon icon=shield
    Column name=fever hidden
      Label "{CapitalBuffType_4_1}" style=name
      Text _targetCountdown style=number)";

void LogInWithBuffs(Stage& stage, std::initializer_list<int> buffs) {
    stage.LogIn([buffs](Standin::Player& player) {
        // An empty list starts nothing, which is what the peace sample relies on.
        for (const int buff : buffs) Standin::StartBuff(player, buff, 5'400);
    });
}

constexpr int RoyalConstruction = 1001, WarFever = 4001, Gathering = 11001, Attack = 14001;

}  // namespace

WINDOW_SAMPLE(CapitalBuffMenuUI, fever) {
    LogInWithBuffs(stage, {WarFever, RoyalConstruction});
    stage.Open(UIName::CapitalBuffMenuUI);
}

WINDOW_SAMPLE(CapitalBuffMenuUI, economy) {
    LogInWithBuffs(stage, {Gathering, Attack});
    // Switches to the second toggle, counting from zero; the index isn't checked.
    stage.Open(UIName::CapitalBuffMenuUI).GetAllInChildren<Engine::Toggle>()[1]->SetOn(true);
}

WINDOW_SAMPLE(WarFeverDetailUI, usual) {
    stage.Open(UIName::WarFeverDetailUI);
}

// Nothing in the game shows it yet.
WINDOW_SAMPLE(CapitalBuffIcon, fever) {
    LogInWithBuffs(stage, {WarFever});
    stage.OpenLines(BuffIcon);
}

WINDOW_SAMPLE(CapitalBuffIcon, peace) {
    LogInWithBuffs(stage, {});
    stage.OpenLines(BuffIcon);
}

}  // namespace Samples
