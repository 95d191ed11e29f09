/*
 * Offers a beaten player ways into the home port. OnStart decides by condition groups which
 * buttons and which icon are visible, and each click loads the main scene with a bundle that names
 * the window to open there and one more value for it.
 */
#include "battle/screens/stages/PVELostPanel.h"

#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "captains/CaptainInitData.h"
#include "captains/CaptainSystem.h"
#include "engine/script/Hotfix.h"
#include "events_and_quests/conditions/ConditionCheck.h"
#include "research/tech/TechInitData.h"
#include "tables/base/ConditionSettings.h"
#include "ui/UIName.h"

ENGINE_COMPONENT(PVELostPanel);

namespace {

constexpr int MilitaryResearch = 3, StrategyResearch = 4;

/// A screen without conditions of its own stays closed.
bool IsOpenToPlayer(int conditionGroup) {
    const auto conditions = TableManager::ConditionSettings::GetConditionByOtherId(conditionGroup);
    // CheckConditions takes this as its third argument; what it may hold afterwards is not used.
    const TableManager::ConditionSetting* failed = nullptr;
    // The order matters: the list is tested for null before it is asked whether it is empty, and
    // an empty one gives false without reaching CheckConditions.
    return conditions && !conditions->empty() && ConditionCheck::CheckConditions(conditions, failed);
}

void OpenInPort(UIName window, std::string_view key, Engine::DataPtr value) {
    // The window cannot be shown directly, as it belongs to another scene, so the request travels
    // in the bundle. For the ship button it holds UIName = ShipyardEquipUI and HideUI = MainUI.
    SceneManager::Instance()->LoadScene(
        Utility::Scene::SceneType::MainScene,
        Utility::Scene::MakeSceneBundle({{"UIName", Engine::MakeData(window)}, {std::string(key), std::move(value)}}));
}

void OpenWithoutHud(UIName window) {
    OpenInPort(window, "HideUI", Engine::MakeData(UIName::MainUI));
}

void OpenResearch(int group) {
    // The research group selects what the two research buttons have in common but for this number:
    // 3 for military, 4 for strategy.
    OpenInPort(UIName::TechTreeUI, "InitData", std::make_shared<TechTreeInitData>(group, nullptr));
}

}  // namespace

void PVELostPanel::OnStart() {
    HOTFIX(OnStart);
    // The conditions are checked here and not again on a click. The officer button has no
    // condition.
    ShipButton->GetObject().SetActive(IsOpenToPlayer(500127));
    EquipmentButton->GetObject().SetActive(IsOpenToPlayer(500128));
    ResearchMilitaryButton->GetObject().SetActive(IsOpenToPlayer(500129));
    ResearchStrategyButton->GetObject().SetActive(IsOpenToPlayer(500130));
    UseSkillIcon->SetActive(IsOpenToPlayer(500131));
}

void PVELostPanel::OnClickOfficer() {
    HOTFIX(OnClickOfficer);
    // The window's data is built from the captain system's groups, so without that system the
    // click does nothing.
    if (const auto* const captains = GetSubsystem<CaptainSystem>())
        OpenInPort(UIName::HeadquarterUI, "InitData",
                   std::make_shared<HeadquarterInitData>(captains->CaptainGroupInst(), captains->MedalGroupInst()));
}

void PVELostPanel::OnClickShip() {
    HOTFIX(OnClickShip);
    OpenWithoutHud(UIName::ShipyardEquipUI);
}

void PVELostPanel::OnClickEquipment() {
    HOTFIX(OnClickEquipment);
    OpenWithoutHud(UIName::FactoryUI);
}

void PVELostPanel::OnClickResearchMilitary() {
    HOTFIX(OnClickResearchMilitary);
    OpenResearch(MilitaryResearch);
}

void PVELostPanel::OnClickResearchStrategy() {
    HOTFIX(OnClickResearchStrategy);
    OpenResearch(StrategyResearch);
}
