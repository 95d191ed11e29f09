/*
 * Connects records of functions, which lower areas call, to the features that can answer them.
 * FillInFeatureSources fetches each record from the engine's services and hands it to the helpers,
 * which store small functions in it. The functions that need a subsystem look it up at each call
 * and capture nothing, so they may be stored before the subsystems exist and never hold an old
 * one. Where zero is a real answer, most of them return an empty optional while the data is not
 * there.
 */
#include "startup/FeatureSources.h"

#include "account/sdk/PlayerProgress.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "app/tables/TableSystem.h"
#include "base/model/BuildingSystem.h"
#include "base/screens/buildings/BuildingWindows.h"
#include "battle/stage/BattleSystem.h"
#include "captains/CaptainSystem.h"
#include "core/config/ConstantDefine.h"
#include "engine/device/Device.h"
#include "engine/loop/Runtime.h"
#include "events_and_quests/conditions/ConditionCheck.h"
#include "items/MaterialCheck.h"
#include "player/filter/ForbiddenKeyHandler.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Store.h"
#include "ships/ShipSystem.h"
#include "ships/parts/MilitarySystem.h"
#include "social/screens/chat/EmojiIndex.h"
#include "tables/GameSources.h"
#include "tutorial/NewbieSystem.h"
#include "ui/hints/HintManager.h"
#include "ui/input/EmojiCodes.h"
#include "ui/text/LocationTextUI.h"
#include "views/language/TranslateContent.h"
#include "views/requirements/RequirementListItem.h"
#include "world/WorldSceneUtility.h"

namespace {

void FillInPlayer(TableManager::GameSources& game, OrvSdk::PlayerProgress& progress) {
    game.attributeValue = [](int attributeId) {
        const auto* const player = GetSubsystem<PlayerSystem>();
        std::int32_t value = 0;
        // Empty both without a player system and for an attribute it does not have, so the asker
        // can tell a missing value from a true 0.
        return player && player->GetAttributeValue(attributeId, value) ? std::optional(value) : std::nullopt;
    };
    game.abilityValue = [](int abilityType, int targetType) {
        const auto* const player = GetSubsystem<PlayerSystem>();
        // Here 0 also stands for a missing player system; the result has no separate sign for
        // that.
        return player ? player->GetAbilityValue(abilityType, targetType) : 0;
    };
    game.playerRoleId = [] {
        const auto* const player = GetSubsystem<PlayerSystem>();
        return player ? player->PlayerRoleId() : 0;
    };
    progress.statistics = [] {
        const auto* const player = GetSubsystem<PlayerSystem>();
        return player ? player->StatisticsInfo() : nullptr;
    };
}

void FillInItemsAndShips(TableManager::GameSources& game) {
    game.hasMaterials = [](const auto& materials) {
        // CheckMaterials needs somewhere to write the lacking type. Only the yes or no is passed
        // on, so the type is dropped.
        EItemType lacking{};
        return MaterialCheck::CheckMaterials(&materials, lacking);
    };
    game.shipPower = [] {
        const auto* const ships = GetSubsystem<ShipSystem>();
        return ships ? ships->ShipPower() : 0;
    };
}

void FillInTutorial(OrvSdk::PlayerProgress& progress) {
    progress.chapterState = [](int chapterId) -> std::optional<int> {
        const auto* const tutorial = GetSubsystem<NewbieSystem>();
        // Null without a tutorial system as well as for a chapter it does not know; both become an
        // empty optional.
        const auto chapter = tutorial ? tutorial->NewbieQuests().GetChapterState(chapterId) : nullptr;
        return chapter ? std::optional<int>(chapter->state) : std::nullopt;
    };
}

void FillInPort(OrvSdk::PlayerProgress& progress) {
    progress.headquartersLevel = []() -> std::optional<int> {
        const auto* const port = GetSubsystem<BuildingSystem>();
        // A port that is not ready gives no level at all, so that nobody takes unfinished data for
        // a low headquarters.
        if (!port || !port->IsReady()) return std::nullopt;
        return port->GetMaxBuildingLevel(ConstantDefine::HeadquarterId);
    };
}

void FillInCaptainsAndParts(OrvSdk::PlayerProgress& progress) {
    progress.captainCount = [] {
        const auto* const captains = GetSubsystem<CaptainSystem>();
        // A ready system with no captains answers 0, while one that is missing or not ready
        // answers nothing. The size is cast because the record works with int.
        return captains && captains->IsReady() ? std::optional(int(captains->CaptainGroupInst().CaptainDict.size()))
                                               : std::nullopt;
    };
    progress.partCount = [] {
        const auto* const military = GetSubsystem<MilitarySystem>();
        return military && military->IsReady() ? std::optional(military->Count()) : std::nullopt;
    };
}

void FillInConditionsAndStages(TableManager::GameSources& game, OrvSdk::PlayerProgress& progress) {
    // The count is a reference passed straight through, so what the check writes to it reaches the
    // asker. The manager is handed on too, and no process-wide one is put in its place.
    game.checkCondition = [](int type, int value1, int value2, int& count, Subsystems::ISystemManager* manager) {
        return ConditionCheck::CheckCondition(type, value1, value2, count, manager);
    };
    game.requirementText = [](int type, int value1, int value2) {
        return ConditionCheck::GetRequreConditionText(type, value1, value2);
    };
    game.fillRequirementText = [](std::string_view format, int type, int value1, int value2) {
        // The format arrives as a view that cannot be written to. It is copied into a string,
        // which the call below fills in place and which is then returned.
        std::string text(format);
        ConditionCheck::GetRequreConditionText(text, type, value1, value2);
        return text;
    };
    // Stored without a wrapper, so a change to that function's signature has to suit the record's
    // as well.
    game.progressText = &ConditionCheck::GetProgressConditionText;
    progress.stageStars = [](int stageId) {
        const auto* const stages = GetSubsystem<BattleSystem>();
        // The stars come from GetStageProgress, asked only once the stages are ready; before that
        // the answer is empty rather than 0.
        return stages && stages->IsReady() ? std::optional(stages->GetStageProgress(stageId)) : std::nullopt;
    };
}

// The emoji index is fetched inside each function, so filling the record does not touch it; the
// first question does.
void FillInEmoji(UI::EmojiCodes& codes) {
    codes.HasEmoji = [](std::string_view text) { return Engine::Service<EmojiIndex>().HasEmoji(text); };
    codes.GetEmojiStringLength = [](std::string_view text) {
        return Engine::Service<EmojiIndex>().GetEmojiStringLength(text);
    };
    codes.GetEmojiString = [](std::string_view text, int startIndex, int length) {
        return Engine::Service<EmojiIndex>().GetEmojiString(text, startIndex, length);
    };
}

}  // namespace

// Has to run before anything asks through these records. GameApp::InitOnce calls it just ahead of
// the start of the subsystems, so they can use the answers while they start. A second call would
// only assign the same functions again.
void FillInFeatureSources() {
    auto& game = Engine::Service<TableManager::GameSources>();
    auto& progress = Engine::Service<OrvSdk::PlayerProgress>();
    FillInItemsAndShips(game);
    FillInPlayer(game, progress);
    FillInConditionsAndStages(game, progress);
    FillInPort(progress);
    FillInTutorial(progress);
    FillInCaptainsAndParts(progress);
    FillInEmoji(Engine::Service<UI::EmojiCodes>());
    // Only the address is stored. The tries are built when the step is run, not here.
    Engine::Service<TablesLoadedSteps>().initForbiddenWords = &ForbiddenKeyHandler::InitTries;
    Engine::Service<WorldPlaceActions>().moveCameraToWorldScenePosition =
        &WorldSceneUtility::MoveCameraToWorldScenePosition;
    Engine::Service<BuildingWindowActions>().goToBuilding = &GoToBuildingWindow;
    // Tells the player which page was opened: the address fills the placeholder of the hint's text
    // key.
    Engine::Service<Engine::Device>().onPageOpened = [](const std::string& address) {
        HintManager::PushHintMessage("{UI_PlayerInfo_OpenPage}", {address});
    };
    Engine::Service<IllegalWords>().process = &ForbiddenKeyHandler::ProcessIllegalWord;
}
