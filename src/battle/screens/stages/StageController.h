#pragma once

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "ui/binding/ViewContainer.h"

class ChapterRewardView;
class ChapterView;
class ItemDisplayer;
class StageHintController;
class StageView;
namespace Engine {
class Canvas;
class Image;
}  // namespace Engine
namespace TableManager {
class ChapterSetting;
class PVEStageSetting;
}  // namespace TableManager
namespace Utility::Audio {
class AudioPlayerSoundEngine;
}

/// Shows the stages one chapter at a time, and turns the buttons of the selected one into requests.
class StageController : public BaseComponent {
public:
    using Stage = TableManager::PVEStageSetting;
    using Chapter = TableManager::ChapterSetting;

    /// Views that follow the selected stage register here. Its callback runs after them.
    ViewContainer<const Stage*>& StageViewContainer() { return _stageViewContainer; }

    /// In place of a locked stage the latest one is selected.
    void SetStage(int stageId);
    /// Shows the present chapter and stage as they are now.
    void Refresh();
    /// So many chapters on or back, to the first stage there.
    void ChangeChapter(int value);
    /// The way into the battle.
    void Scount();
    /// Once, or as often as plays and stamina allow, up to ten times.
    void Sweep(bool useMaxTime);
    void AddStamina();

    void OnCreated() override;

private:
    Engine::Routine LoadStageMap(const Chapter& chapter);
    void OnStageMapLoaded(const Chapter& chapter);
    void OnStageClick(const Stage& stage);
    void RefreshStageView(const Stage& stage);
    void Select(const Stage& stage);
    /// Why there are no plays left.
    void ExplainNoPlays();

    Engine::Field<ItemDisplayer> _itemDisplayer{this, "_itemDisplayer"};
    Engine::Field<ChapterView> _chapterView{this, "_chapterView"};
    Engine::Field<StageHintController> _hintController{this, "_hintController"};
    Engine::FieldList<ChapterRewardView> _chapterRewardViews{this, "_chapterRewardViews"};
    Engine::Field<StageView> _stageView{this, "_stageView"};
    Engine::Field<Engine::Canvas> _canvas{this, "_canvas"};
    Engine::Field<Engine::Image> _background{this, "_background"};
    /// Sounds on the way from battle to battle, and at the choice of a stage.
    Engine::Field<Utility::Audio::AudioPlayerSoundEngine> _audioPlayer{this, "_audioPlayer"};

    bool _isInitFinish = false;  ///< a chapter was loaded, so what is selected now is the player's choice
    const Stage* _curStage = nullptr;
    const Stage* _targetStage = nullptr;  ///< selected once its chapter is loaded
    Engine::RoutineHandle _chapterLoad;
    ViewContainer<const Stage*> _stageViewContainer{false};
};
