/*
 * Turns a rally's status number into the key of a localised text, one for each known phase.
 */
#include "world/screens/rallies/RallyStatusText.h"

#include "protocol/messages/Alliance.h"
#include "services/localisation/LanguageSwitcher.h"

void ShowRallyStatus(LanguageSwitcher& text, int status) {
    switch (EGuildRallyStatus(status)) {
        using enum EGuildRallyStatus;
        case eRALLY_PREPARE:
            return text.SetStringKey("UI_Detect_7");
        case eRALLY_TROOP:
            return text.SetStringKey("UI_Guild_BattlePanel_8");
        case eRALLY_BATTLE:
            return text.SetStringKey("Building_SuperResourceTile_12");
        case eRALLY_WAITING:
            return text.SetStringKey("UI_Guild_BattlePanel_9");
        // Listed by name and without a default case, so that a compiler can warn here when the
        // enum gains a phase.
        case eRALLY_UNKNOWN:
            return;
    }
}
