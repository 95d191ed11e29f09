/*
 * Shows the factory, the part panels and the equipment screen for a player who owns a handful of
 * parts and materials. LogInWithParts prepares that player, and the samples then open a full
 * window, a one-line layout around a single panel, or a scene template. Where a view depends on a
 * choice, the sample makes it through the window's own callbacks after opening. Requests to the
 * ship system are followed by Settle before anything reads their result.
 */
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/ui/Button.h"
#include "protocol/messages/Battles.h"
#include "samples/Sample.h"
#include "ships/ShipSetInfo.h"
#include "ships/ShipSystem.h"
#include "ships/parts/MilitarySystem.h"
#include "ships/screens/equipment/EquipmentSlotButton.h"
#include "ships/screens/parts/FactoryUI.h"
#include "ships/screens/parts/PartCraftOrUpgradeView.h"
#include "ships/screens/parts/PartEnhanceView.h"
#include "ships/screens/parts/PartInfoDetail.h"
#include "ships/screens/parts/PartListView.h"
#include "ships/screens/parts/PartSetSelector.h"
#include "ships/screens/parts/PartSkillGroup.h"
#include "tables/base/ManufactureSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/rules/items/Stock.h"

namespace {

// AddTo appends an entry to the player's kept load response and returns a reference to it, so the
// fields are written in place. Nothing checks for a part id that was already given.
void GivePart(Standin::Player& player, int id, int quality, int level) {
    auto& part = Standin::AddTo(player.Kept<Wire::MSG_GS2CL_PART_LOAD_PARTS_RESPONSE>().parts);
    part.id = id;
    part.quality = quality;
    part.enhancementLevel = level;
}

void LogInWithParts(Samples::Stage& stage) {
    stage.LogIn([](Standin::Player& player) {
        Standin::Give(player, {{27911, 90}, {27912, 12}, {27913, 3}, {27921, 14}, {27931, 20}, {22, 50000}});
        // The ids matter to the samples: 11 is shown in the detail panel, 21 is upgraded and
        // enhanced, and 41 is fitted to a ship. Part 111 must stay out, as the craft sample needs
        // one the player lacks.
        GivePart(player, 11, 5, 4);
        GivePart(player, 21, 3, 2);
        GivePart(player, 41, 2, 0);
        GivePart(player, 42, 1, 1);
        GivePart(player, 141, 1, 0);
    });
}

FactoryUI& OpenFactory(Samples::Stage& stage, EFactoryType type) {
    LogInWithParts(stage);
    return stage.Open<FactoryUI>(UIName::FactoryUI, std::make_shared<FactoryInitData>(type));
}

// Invokes the list's click callback with the id, so the part need not be scrolled into view. The
// factory must be open, since the list is found by its name.
void Choose(Samples::Stage& stage, int partId) {
    stage.Object("partList").Get<PartListView>()->onItemClick(partId);
}

}  // namespace

WINDOW_SAMPLE(FactoryUI, crafting) {
    OpenFactory(stage, EFactoryType::CraftOrUpgrade);
}

WINDOW_SAMPLE(FactoryUI, enhancing) {
    OpenFactory(stage, EFactoryType::EnHance);
}

WINDOW_SAMPLE(FactoryUI, filter) {
    OpenFactory(stage, EFactoryType::CraftOrUpgrade);
    stage.Object("filter").Get<Engine::Button>()->Press();
}

WINDOW_SAMPLE(FactoryUI, craft) {
    OpenFactory(stage, EFactoryType::CraftOrUpgrade);
    // Part 111 is not among those given at login, so the same click that leads to an upgrade for
    // part 21 leads to crafting here.
    Choose(stage, 111);
}

WINDOW_SAMPLE(FactoryUI, upgrade) {
    OpenFactory(stage, EFactoryType::CraftOrUpgrade);
    Choose(stage, 21);
}

WINDOW_SAMPLE(FactoryUI, enhance) {
    OpenFactory(stage, EFactoryType::EnHance);
    Choose(stage, 21);
    auto& panel = *stage.Object("enhanceView").Get<PartEnhanceView>();
    // The needed materials are known only once a part is chosen, so Choose has to come first. The
    // list must not be empty, because front() is taken unchecked.
    panel.OnMaterialClick(panel.GetNeedMaterials()->front()->ItemID, nullptr);
}

WINDOW_SAMPLE(FactoryUI, craftHelp) {
    OpenFactory(stage, EFactoryType::CraftOrUpgrade).ShowCraftOrUpgradeHint();
}

WINDOW_SAMPLE(FactoryUI, enhanceHelp) {
    // The method is the same as in craftHelp; only the factory type the window was opened with
    // differs.
    OpenFactory(stage, EFactoryType::EnHance).ShowCraftOrUpgradeHint();
}

WINDOW_SAMPLE(PartDetail, fitted) {
    LogInWithParts(stage);
    // The line break and the two spaces put the panel inside the screen. Its name is what the next
    // line finds it by.
    stage.OpenLines("Screen\n  PartDetail name=panel at=center");
    stage.Object("panel").Get<PartInfoDetail>()->Show(GetSubsystem<MilitarySystem>()->GetPart(11));
}

WINDOW_SAMPLE(PartSkills, ofAShip) {
    LogInWithParts(stage);
    stage.OpenLines("Screen\n  PartSkills name=panel at=center width=wide");
    stage.Object("panel").Get<PartSkillGroup>()->RefreshView("{UI_Factory_Craft}",
                                                             GetSubsystem<MilitarySystem>()->Parts());
}

WINDOW_SAMPLE(PartSelector, options) {
    LogInWithParts(stage);
    stage.OpenLines("Screen\n  PartSelector eWeapon name=panel at=center");
    auto& selector = *stage.Object("panel").Get<PartSetSelector>();
    // The part is fitted and the answer awaited before the selector gets its ship, so that it
    // reads the finished state. The ship is set before expanding for the same reason.
    GetSubsystem<ShipSystem>()->RequestEquipmentEquip(EShipType::EBattleShip, 0, 41);
    stage.Settle();
    selector.SetShipInfo(std::make_shared<ShipSetInfo>(401, 1));
    selector.OnExpand();
}

WINDOW_SAMPLE(EquipmentUI, ships) {
    LogInWithParts(stage);
    stage.OpenTemplate("UISceneTemplates/EquipmentUI.template");
}

WINDOW_SAMPLE(EquipmentUI, parts) {
    LogInWithParts(stage);
    // Fitted before the template opens, so the screen starts with part 41 already in slot 0.
    GetSubsystem<ShipSystem>()->RequestEquipmentEquip(EShipType::EBattleShip, 0, 41);
    stage.Settle();
    stage.OpenTemplate("UISceneTemplates/EquipmentUI.template");
    stage.Window().GetInChildren<EquipmentSlotButton>()->OnClick();
}
