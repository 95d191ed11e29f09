#pragma once

#include "engine/template/Field.h"

class GoldenQuestDetail;
class ListScrollRect;

/// The page of the quests for gold, which a chapter of the tutorial opens.
class GoldenQuestPanel : public Engine::Component {
public:
    void Refresh();

    void OnEnabled() override;

private:
    Engine::Field<Engine::SceneObject> NotOpenDesc{this, "NotOpenDesc"};  ///< in place of the others
    Engine::Field<GoldenQuestDetail> GoldenQuestDtal{this, "GoldenQuestDtal"};
    Engine::Field<ListScrollRect> ListScroolRect{this, "ListScroolRect"};
};
