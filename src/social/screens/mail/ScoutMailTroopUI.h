#pragma once

#include "engine/template/Field.h"
#include "protocol/messages/Forward.h"
#include "ui/lists/RecordRows.h"

class ScoutMailText;
namespace Engine {
class Text;
}

/// A player's ships at a place that was scouted.
class ScoutMailTroopUI : public Engine::Component {
public:
    void Init(const Wire::ArmyReport& army);

    /// As a line of its own: the ship's kind, unless it stayed hidden, and how many there are.
    static void ShowShips(ScoutMailText& row, const Wire::FleetReport& ships);

private:
    Engine::Field<Engine::Text> NameText{this, "NameText"};
    Engine::Field<ScoutMailText> ContentText{this, "ContentText"};

    RecordRows _contentList;
};
