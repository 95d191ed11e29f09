/*
 * Stages the battle test tools from their editor templates and triggers their buttons by calling
 * the handlers directly.
 */
#include "samples/Sample.h"
#include "tables/TableLoader.h"
#include "tools/battle_tests/fixtures/FormulaTest.h"
#include "tools/battle_tests/fixtures/MessageBoxTest.h"

namespace Samples {

WINDOW_SAMPLE(FormulaTest, hit) {
    using Tavrin::Modules::CustomLoadSetting;
    // Must exist before the template opens and stay alive until the sample ends, so it is a named
    // local. It makes the tables come from the TableSetting folder in place of other sources.
    const CustomLoadSetting loader(
        GameLogic::TableLoader::ReadsFrom(stage.Service<Engine::Folders>().content / "TableSetting/"),
        CustomLoadSetting::Place::InsteadOfOthers);
    auto& test = *stage.OpenTemplate("Editors/FormulaTest").Get<FormulaTest>();
    stage.Step();
    test.OnBuildingToShipClick();
    // Switched on by hand, so all four signs show together whatever the calculation gave.
    for (const char* const sign : {"missHappenRoot", "criticalHappenRoot", "lowboundRoot", "drHappenRoot"})
        stage.Object(sign).SetActive(true);
}

WINDOW_SAMPLE(MessageBoxTest, buttons) {
    stage.OpenTemplate("Editors/MessageBoxTest");
}

WINDOW_SAMPLE(MessageBoxTest, longLine) {
    stage.OpenTemplate("Editors/MessageBoxTest").Get<MessageBoxTest>()->SendMessageBox();
}

WINDOW_SAMPLE(MessageBoxTest, manyLines) {
    stage.OpenTemplate("Editors/MessageBoxTest").Get<MessageBoxTest>()->SendMessageBoxFront();
}

WINDOW_SAMPLE(MultiContentFiller, items) {
    stage.OpenTemplate("Editors/MultiContentFiller");
}

}  // namespace Samples
