#pragma once

/// The way to the menu of the stages.
class StageUtility {
public:
    /// A window that shows one stage at a time.
    class IStageController {
    public:
        virtual void SetStage(int stageId) = 0;

    protected:
        ~IStageController() = default;
    };

    StageUtility() = delete;

    /// The menu opens over the present scene, or in the home port.
    static void SelectStage(int stageId, bool selectInMainScene);
    static void SelectLastestStage();
};
