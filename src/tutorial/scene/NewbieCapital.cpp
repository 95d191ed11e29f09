/*
 * Creates the label of a tutorial port and fills it in once. On start it looks for the world map's
 * UI controller if none was set, then runs a routine that waits for the label's template before it
 * asks for the label. The camp type decides the colour, and also whether name and level come from
 * the player or from the fields here.
 */
#include "tutorial/scene/NewbieCapital.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "player/system/PlayerSystem.h"
#include "services/localisation/LocalizationManager.h"
#include "ui/text/UITextHandler.h"
#include "world/scene/labels/CampFlagColorConfig.h"
#include "world/scene/labels/WeaponBuffDisplayOnObject.h"
#include "world/scene/placing/WorldMapUiController.h"
#include "world/weapons/WeaponEffectClientInfo.h"

ENGINE_COMPONENT(NewbieCapital);

void NewbieCapital::OnStart() {
    HOTFIX(OnStart);
    if (!_uiController) _uiController = GetRuntime().GetScenes().FindFirst<WorldMapUiController>();
    // Without a controller the port merely stays without a label, and the scene goes on.
    if (!_uiController) return CommonUtility::Debug::LogError("_uiController is null.");
    StartTask(ShowLabel());
}

Engine::Routine NewbieCapital::ShowLabel() {
    HOTFIX_ROUTINE(ShowLabel);
    auto& wanted = _uiController->capitalInfoTemplate.Get();
    wanted.Load();
    co_await wanted.UntilLoaded();
    CapitalInfoUi* const label = _uiController->CreateCapitalInfoUi(*_uiPosition);
    if (!label) co_return;
    if (auto* const effects = label->buffDisplayOnObject.Get()) effects->SetBuffInfos({});
    // With no colour settings the background is left untouched.
    if (const auto& colors = _uiController->campFlagColorConfig.Get()) label->bgImage->SetColor(ColorOfCamp(*colors));
    const auto* const player = GetSubsystem<PlayerSystem>();
    // Without a player system even the player's own port takes the name and level set in the
    // fields, so the label is still filled in.
    if (_campType == CapitalCampType::Self && player) {
        // Read once: a later change of name or level doesn't reach this label.
        label->nameText->SetText(player->PlayerName().Value());
        label->levelText->SetText(std::to_string(player->Level().Value()));
    } else {
        label->nameText->SetText(Localization::LocalizationManager::GetTextValueWithCurlyBrackets(_capitalName.Get()));
        label->levelText->SetText(std::to_string(_capitalLevel));
    }
}

Engine::Color NewbieCapital::ColorOfCamp(const CampFlagColorConfig& colors) const {
    HOTFIX(ColorOfCamp, colors);
    switch (_campType) {
        case CapitalCampType::Self:
            return colors.myColor;
        case CapitalCampType::GuildMember:
            return colors.myGuildColor;
        case CapitalCampType::Friend:
            return colors.friendColor;
        case CapitalCampType::Alliance:
            return colors.allianceColor;
        case CapitalCampType::Enemy:
            return colors.enemyColor;
        // Takes Other, and also a number that the enum doesn't name.
        default:
            return colors.otherColor;
    }
}
