#pragma once

#include <optional>

#include "engine/motion/Tween.h"
#include "ui/windows/UIRootHandler.h"

class LanguageSwitcher;
class PiggyAccumulateGoldEvent;

/// A panel that slides in, counts up the gold in the piggy bank and slides back. A lesson of the tutorial holds it.
class PiggyPopUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;
    void OnHide() override;
    void OnFrame() override;

private:
    void FadeIn(int prev, int cur);
    void OnSlidIn(int prev, int cur);
    void FadeOut();
    void OnTeachEnd();
    Engine::Routine CountUp(int prev, int cur);
    void OnAccumulated(const PiggyAccumulateGoldEvent& event);

    Engine::Field<Engine::RectTransform> PopItem{this, "PopItem"};
    Engine::Field<Engine::SceneObject> EffectItem{this, "EffectItem"};  ///< seen while the bank is full
    Engine::Field<LanguageSwitcher> AccumulateGold{this, "AccumulateGold"};

    float _popDownTime = 0;  ///< counts down by frames
    Engine::Tween _popUpTween, _popDownTween;
    Engine::RoutineHandle _flipRoutine;
    std::optional<float> _collapsePos;  ///< where the template has put the panel, out of sight
    float _extendPos = 0;
    bool _isPaused = false;  ///< by a lesson
};
