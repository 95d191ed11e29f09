#pragma once

#include "engine/template/Field.h"

class GovermentListContentFiller;
class GovermentRewardPanel;

/// The page of the government's quests.
class QuestPanel : public Engine::Component {
public:
    /// The list keeps its place.
    void Refresh();

    void OnEnabled() override;

private:
    Engine::Field<GovermentRewardPanel> RewardPanel{this, "RewardPanel"};
    Engine::Field<GovermentListContentFiller> ListContentFiller{this, "ListContentFiller"};
};
