// The duel of a quest: the server fights it, and the player watches.

#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ORVUtility.h"
#include "core/types/Saturate.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/Records.h"
#include "services/input/InputManager.h"
#include "services/localisation/LocalizationManager.h"
#include "ships/ShipSystem.h"
#include "social/mail/MailSystem.h"
#include "tables/player/QuestSettings.h"
#include "tables/world/StageSettings.h"
#include "tutorial/NewbieManager.h"
#include "tutorial/NewbieSystem.h"
#include "tutorial/screens/quests/NewbieQuestView.h"
#include "ui/hints/HintManager.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/UIManager.h"

using Utility::Input::InputManager;

namespace {

/// Less than the power that the quest counts while ships are in the shelter or being upgraded.
int PowerThatSails() {
    // The sum is kept in 64 bits and cut to the range of an int only at the end, so a huge fleet
    // cannot wrap around to a negative power. Without a ship system the power is 0.
    std::int64_t power = 0;
    if (const auto* const ships = GetSubsystem<ShipSystem>())
        for (const auto& [shipId, stack] : ships->ShipSet())
            if (stack->Type != EShipType::EWorker) power += stack->Power();
    return Core::Saturate(power);
}

}  // namespace

// Only asks. A yes leads to OnGoPVP, and from there by way of a possible lesson to BeginBattle,
// WaitForBattle and ShowBattle.
void NewbieQuestView::OnClickPVP() {
    HOTFIX(OnClickPVP);
    using ORVUtility::ConvertIntToStringWithCommas;
    Utility::Question question{.title = "{NewbieUI_Challenge_Title}",
                               .content = "{NewbieUI_Challenge_Ask}",
                               .onYes = {this, &NewbieQuestView::OnGoPVP}};
    // A fleet below BasePower gets a warning that names both numbers: 900 against 1200 warns,
    // while 1200 against 1200 keeps the plain question.
    if (const int power = PowerThatSails(); power < _questSetting->BasePower) {
        question.content = "{NewbieUI_Challenge_AskWeak}";
        question.parameters = {ConvertIntToStringWithCommas(power),
                               ConvertIntToStringWithCommas(_questSetting->BasePower)};
    }
    Utility::MessageBoxManager::Ask(std::move(question));
}

void NewbieQuestView::OnGoPVP() {
    HOTFIX(OnGoPVP);
    auto* const tutorial = GetSubsystem<NewbieSystem>();
    // Checked before the window hides, so that nothing changes when no battle can be asked for.
    // While one battle is awaited, no second request goes to the server.
    if (!tutorial || _isWaitingForBattle) return;
    UIManager::Instance()->Hide(UIName::NewbieQuestUI);
    tutorial->RequestNewbieQuestPVP(_questId);
    // A lesson that is put off answers like one that does not exist, and calls back all the same.
    const auto begin = [this, quest = _questSetting, hasBegun = std::make_shared<bool>(false)] {
        // The copy that the lesson keeps and the one called below share this flag, so the battle
        // begins once, whichever of them runs first. The quest is captured as it is now, whatever
        // the view shows by then.
        if (!std::exchange(*hasBegun, true)) BeginBattle(*quest);
    };
    if (!NewbieManager::Instance()->CheckNewbieTeach(NewbieSourceType::Quest, _questId, 0, {this, begin})) begin();
}

void NewbieQuestView::BeginBattle(const TableManager::QuestSetting& quest) {
    HOTFIX(BeginBattle, quest);
    // Asked again here, because a lesson may call back long after OnGoPVP made its own check.
    if (_isWaitingForBattle) return;
    // EndWaiting undoes the pause and the mask only while this is set, so it is set along with
    // them.
    _isWaitingForBattle = true;
    InputManager::Instance()->Pause(InputManager::Control::All, true);
    _loadingRequest = Utility::LoadingMaskManager::Instance()->Show("NPCBattle");
    StartRoutine(WaitForBattle(quest));
}

// Waits in two stages, first for the server's battle ID and then for the replay of that battle.
// Each stage has the whole BattleTimeOut, so the wait can last about twice that long.
Engine::Routine NewbieQuestView::WaitForBattle(const TableManager::QuestSetting& quest) {
    HOTFIX_ROUTINE(WaitForBattle, quest);
    // A replay that comes too late still finds this place, but nobody who looks there.
    const auto playback = std::make_shared<std::shared_ptr<Wire::PlaybackPacket>>();
    bool isAskedFor = false;
    for (float timeLeft = BattleTimeOut; !*playback && timeLeft > 0; timeLeft -= GetRuntime().Time().delta) {
        const auto* const tutorial = GetSubsystem<NewbieSystem>();
        auto* const mail = GetSubsystem<MailSystem>();
        // The replay is requested once, in the first frame that has both systems and an ID. The
        // systems are looked up anew in every frame instead of being held across the wait.
        if (!isAskedFor && mail && tutorial && tutorial->QuestBattleID()) {
            isAskedFor = true;
            timeLeft = BattleTimeOut;
            // Only the mask goes here; input stays paused until EndWaiting.
            _loadingRequest.Dismiss();
            const auto keep = [playback](const Wire::MSG_GS2CL_BATTLE_PLAYBACK_RESPONSE& response) {
                *playback = response.playback;
            };
            mail->BattlePlayBack(*tutorial->QuestBattleID(), {this, keep});
        }
        co_await Engine::NextFrame();
    }
    // Input returns before either outcome, so a timeout cannot leave the player locked out. A
    // response without a playback counts as none, and the loop then runs into the timeout.
    EndWaiting();
    if (*playback)
        ShowBattle(quest, **playback);
    else
        HintManager::PushHintMessage(HintType::System, "{Message_100046}");
}

void NewbieQuestView::EndWaiting() {
    HOTFIX(EndWaiting);
    // Both the end of the routine and the disabling of the view come here. The exchange lets only
    // the first through, so one Pause is matched by one Resume.
    if (!std::exchange(_isWaitingForBattle, false)) return;
    _loadingRequest.Dismiss();
    // The application may be ending.
    if (InputManager* const input = InputManager::Instance()) input->Resume(InputManager::Control::All, true);
}

void NewbieQuestView::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    // A view that is disabled in the middle of the wait must still give the input back.
    EndWaiting();
}

void NewbieQuestView::ShowBattle(const TableManager::QuestSetting& quest, const Wire::PlaybackPacket& playback) {
    HOTFIX(ShowBattle, quest, playback);
    // The battle scene receives its data under these names, so they must match what it reads. The
    // advice for a defeat names the quest's BasePower.
    Utility::Scene::SceneValues values{
        {"AllArmyList", Engine::MakeData(playback.allArmy)},
        {"IsNPC", Engine::MakeData(true)},
        {"DefeatAdvice",
         Engine::MakeData(Localization::LocalizationManager::GetTextValue(
             "{NewbieUI_Challenge_Lost}", {ORVUtility::ConvertIntToStringWithCommas(quest.BasePower)}))}};
    // The quest's opponent is the attacker and the player the defender. When either is not found,
    // its name and icon are left out of the bundle.
    if (const auto* const opponent = quest.GetPVPStageSetting()) {
        const auto photo = std::make_shared<Wire::PlayerPhoto>();
        photo->nHeadId = opponent->CommanderIcon;
        values["AttackerName"] = Engine::MakeData(opponent->CommanderName);
        values["AttackerIcon"] = photo;
    }
    if (auto* const player = GetSubsystem<PlayerSystem>()) {
        values["DefenderName"] = Engine::MakeData(player->PlayerName().Value());
        values["DefenderIcon"] = player->Photo();
    }
    Utility::Scene::SceneManager::Instance()->LoadScene(Utility::Scene::SceneType::BattleScene,
                                                        Utility::Scene::MakeSceneBundle(std::move(values)));
}
