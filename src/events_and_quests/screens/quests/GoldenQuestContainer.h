#pragma once

#include "events/component/BaseComponent.h"
#include "ui/lists/RecordRows.h"

class GoldenQuestController;
class GoldenQuestView;
class TraceEmission;

/// The list of the quests for gold: first the one that the player works on, or its empty place, then the offers.
class GoldenQuestContainer : public BaseComponent {
public:
    void Refresh();

    void OnEnabled() override;

protected:
    void OnDisableFromBase() override;
    void OnDestroyFromBase() override;

private:
    void OnReward();

    Engine::Field<ListScrollRect> _scrollRect{this, "_scrollRect"};
    Engine::Field<GoldenQuestView> _rowGo{this, "_rowGo"};
    Engine::Field<GoldenQuestController> _controller{this, "_controller"};
    Engine::Field<TraceEmission> _traceEmission{this, "_traceEmission"};
    Engine::Field<Engine::Transform> _rewardEffectRootFrom{this, "_rewardEffectRootFrom"};
    Engine::Field<Engine::Transform> _rewardEffectRootTo{this, "_rewardEffectRootTo"};
    Engine::Field<int> _perItemTraceNum{this, "_perItemTraceNum", 3};

    RecordRows _rows{_scrollRect};
};
