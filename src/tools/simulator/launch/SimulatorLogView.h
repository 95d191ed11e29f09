#pragma once

#include <optional>
#include <string>

#include "battle/units/records/Simulator.h"
#include "engine/template/Field.h"
#include "engine/ui/Text.h"

namespace SimulateEditor {

/// What the log view keeps of a record, which the battle uses again once it is over.
struct SimulatorLogCollect {
    SimulatorLogCollect(int frame, std::string name, const GameLogic::Simulator::EventLog& usedLog);

    int frameCount;
    std::string eventName;
    GameLogic::Simulator::LogList logList;
    /// Only of an attack: M for a miss, C for a critical hit, L for the least damage that any hit does.
    std::optional<std::string> marks;
};

/// A row of the log view.
class SimulatorLogView : public Engine::Component {
public:
    void InitView(const SimulatorLogCollect& entry);

private:
    using Group = Engine::Field<Engine::SceneObject>;
    using Text = Engine::Field<Engine::Text>;

    /// How the row shows what stands under one key of a record.
    struct Place;
    static const Place s_places[11];

    Text frameText{this, "frameText"}, eventText{this, "eventText"};
    Group attackerRoot{this, "attackerRoot"}, defenderRoot{this, "defenderRoot"};
    Text attackerText{this, "attackerText"}, defenderText{this, "defenderText"};
    Text attackerPosText{this, "attackerPosText"}, defenderPosText{this, "defenderPosText"};
    Text attackerOtherText{this, "attackerOtherText"}, defenderOtherText{this, "defenderOtherText"};
    Group valueRoot{this, "valueRoot"}, typeRoot{this, "typeRoot"};
    Text valueText{this, "valueText"}, typeText{this, "typeText"};
};

}  // namespace SimulateEditor
