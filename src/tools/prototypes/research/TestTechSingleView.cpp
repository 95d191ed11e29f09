/*
 * Shows one research in a row and passes its buttons on to the research subsystem. InitView looks
 * up the present and the next level, sets texts and switches from them, and has ShowRequirements
 * fill the views of the materials. The next level stays in nextSetting, which OnClick uses later,
 * so InitView has to run again whenever the levels or the running research change.
 */
#include "tools/prototypes/research/TestTechSingleView.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/template/Operations.h"
#include "events_and_quests/conditions/ConditionCheck.h"
#include "items/ItemSystem.h"
#include "research/tech/TechSystem.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/base/TechLevelSettings.h"
#include "tables/growth/TechSettings.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "views/items/ItemInfoBindView.h"

ENGINE_COMPONENT(TestTechSingleView);
ENGINE_OPERATION(TestTechSingleView, OnClick);
ENGINE_OPERATION(TestTechSingleView, OnInstantClick);

void TestTechSingleView::Show() {
    GetObject().SetActive(true);
}

void TestTechSingleView::Hide() {
    GetObject().SetActive(false);
}

void TestTechSingleView::Switch(SceneObjectSwitch& button, bool isOpen) {
    button.SwitchWithNoReturn(int(isOpen ? ButtonType::Open : ButtonType::Close));
}

void TestTechSingleView::InitView(const TableManager::TechSetting& setting) {
    auto& techs = NeedSubsystem<TechSystem>();
    nowIDDisplay.Raise(setting.TechInfo);
    nowSetting = techs.GetNowTechLevel(setting.TechID);
    // Research that has not begun has no present level and shows a fixed word instead.
    nowLevelIDDisplay.Raise(nowSetting ? std::to_string(nowSetting->TechLevelID) : "NoLevel");
    nextSetting = techs.GetNextTechLevel(setting.TechID);
    // Lists use their rows again, for other research.
    if (std::exchange(_techID, setting.TechID) != setting.TechID) conditionDisplay.Raise({});

    // Zero means that nothing is running. Then the first button is open if there is a next level.
    // If that very level is running, only the second is open, and while other research runs both
    // are closed.
    const int running = techs.UpgradingTechLevelId();
    Switch(*buttonSwitch, nextSetting && running == 0);
    Switch(*instantButtonSwitch, nextSetting && running == nextSetting->TechLevelID);
    // Hides the views that were not filled. With five views and three materials, those at 3 and 4
    // go dark; with more materials than views the loop does not run at all.
    for (int index = ShowRequirements(); index < int(materials.Size()); ++index)
        materials[std::size_t(index)]->GetObject().SetActive(false);
}

int TestTechSingleView::ShowRequirements() {
    // Without a next level, or without a manufacture entry for it, nothing is needed and all
    // material views are hidden by the caller.
    const auto* const needs =
        nextSetting ? TableManager::ManufactureSettings::Get(nextSetting->ManufactureID) : nullptr;
    if (!needs) return 0;
    int count = 0;
    if (const auto* const list = needs->GetMeterialList())
        for (const auto* const material : *list)
            SetMaterial(count++, NeedSubsystem<ItemSystem>().GetItem(material->ItemID), material->ItemAmount);
    // Clears the text of an earlier call first, since nothing is raised below when all conditions
    // are met.
    conditionDisplay.Raise({});
    const TableManager::ManufactureConditionSetting* failed = nullptr;
    if (!ConditionCheck::CheckConditions(needs->GetConditionList(), failed) && failed)
        conditionDisplay.Raise(Core::Format("failID:{0}\ntype:{1}\nvalue1:{2}\nvalue2:{3}", failed->ConditionID,
                                            failed->Type, failed->Value1, failed->Value2));
    // Counts the materials in the table, including those for which SetMaterial found no view.
    return count;
}

void TestTechSingleView::SetMaterial(int index, const std::shared_ptr<ItemInfoBind>& item, int need) {
    // A material beyond the views is logged and left out, so the row still shows the others.
    if (index >= int(materials.Size())) {
        CommonUtility::Debug::LogError(
            Core::Format("SetMaterial over size => index :{0} size : {1}", index, int(materials.Size())));
        return;
    }
    ItemInfoBindView& view = *materials[std::size_t(index)];
    // An earlier InitView may have hidden this view, when fewer materials were needed.
    view.GetObject().SetActive(true);
    view.InitView(item, need, false);
}

void TestTechSingleView::OnClick() {
    // At the highest level there is nothing to begin, and the click is ignored.
    if (nextSetting) NeedSubsystem<TechSystem>().UpgradeTechByTechLevelID(nextSetting->TechLevelID);
}

void TestTechSingleView::OnInstantClick() {
    NeedSubsystem<TechSystem>().InstantFinish();
}
