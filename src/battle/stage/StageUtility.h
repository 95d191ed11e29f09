#pragma once

/// Leads to the menu of the stages. That is not built yet, and the log says so.
struct StageUtility {
    static void SelectStage(int stageId, bool selectInMainScene);
    static void SelectLastestStage();
};
