/*
 * Declares the reward panel, which is driven by events alone: a selected quest fills the views,
 * and a collected reward sends its resources from them to elfDest.
 */
#pragma once

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class GetQuestRewardResponseEvent;
class ItemInfoBindView;
class QuestItemClickEvent;
class TraceEmission;

namespace Engine {
class Text;
}

/// What the selected quest of the government gives. Resources that were collected fly away from here.
class GovermentRewardPanel : public BaseComponent {
public:
    void OnCreated() override;

protected:
    void OnDestroyFromBase() override;

private:
    void OnRecvQuestItemClickEvent(const QuestItemClickEvent& event);
    void OnGetQuestReward(const GetQuestRewardResponseEvent& event);
    // Does nothing while quests remain, so it can be called after every quest event.
    void ClearWhenDone();

    Engine::Field<Engine::Text> QuestPowerCount{this, "QuestPowerCount"};
    Engine::Field<Engine::SceneObject> BigItemRoot{this, "BigItemRoot"};  ///< holds the first view
    Engine::Field<Engine::SceneObject> SmailItemRoot{this, "SmailItemRoot"};
    // The first view is for a big item; without one, filling starts at the second.
    Engine::FieldList<ItemInfoBindView> SimpleItemViewList{this, "SimpleItemViewList", 1};
    Engine::Field<Engine::Transform> elfDest{this, "elfDest"};
    Engine::Field<TraceEmission> traceEmission{this, "traceEmission"};
    // Handed to SwarmOf for each view whose resource flies.
    Engine::Field<int> perItemTraceNum{this, "perItemTraceNum", 3};
};
