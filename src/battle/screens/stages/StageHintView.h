#pragma once

#include "engine/ui/Toggle.h"
#include "ui/binding/InvokeEvents.h"

class FiniteStateChanger;
class LanguageSwitcher;
class UITextHandler;
namespace Engine {
class CanvasGroup;
class Image;
}  // namespace Engine
namespace TableManager {
class ConditionSetting;
class PVEStageSetting;
}  // namespace TableManager

/// The marker of a stage on the map of its chapter.
class StageHintView : public Engine::Component {
public:
    using Stage = TableManager::PVEStageSetting;

    /// The toggle was turned on.
    Engine::Callback<void(const Stage&)> onSelected;

    /// Null before the first one.
    const Stage* CurStageSetting() const { return _curStage; }
    void SetSelected(bool isSelected);
    /// A stage that the player has not reached is hidden.
    void RefreshView(const Stage& stage);

    void OnCreated() override;

private:
    void ShowOpen(const Stage& stage);
    void ShowLocked(const TableManager::ConditionSetting& condition);
    void RefreshSelect(bool instant);
    void OnValueChanged(bool value);

    Engine::Field<Engine::Toggle> _toggle{this, "_toggle", &StageHintView::OnValueChanged};
    Engine::Field<UITextHandler> _stageName{this, "_stageName"};
    Engine::FieldList<Engine::SceneObject> _starGo{this, "_starGo"};
    Engine::Field<Engine::CanvasGroup> _select{this, "_select"};
    BoolInvokeEvent _onSelected{this, "_onSelected"};
    Engine::Field<Engine::Image> _stageIcon{this, "_stageIcon"};
    Engine::Field<FiniteStateChanger> _stateChanger{this, "_stateChanger"};
    Engine::Field<LanguageSwitcher> _lockedReason{this, "_lockedReason"};

    const Stage* _curStage = nullptr;
};
