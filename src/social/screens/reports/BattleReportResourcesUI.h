#pragma once

#include "engine/template/Field.h"

namespace Engine {
class Text;
}
namespace MailExtraData {
class BattleReportData;
}

/// What a battle brought or cost in resources: the reader's share, and that of his whole side.
class BattleReportResourcesUI : public Engine::Component {
public:
    /// The amounts are the same for a victory (`plus`) and a defeat; the captions above them tell the two apart.
    void Init(const MailExtraData::BattleReportData& data, bool plus);

private:
    Engine::Field<Engine::Text> FoodReduceText{this, "FoodReduceText"};
    Engine::Field<Engine::Text> MetalReduceText{this, "MetalReduceText"};
    Engine::Field<Engine::Text> OilReduceText{this, "OilReduceText"};
    Engine::Field<Engine::Text> UraniumReduceText{this, "UraniumReduceText"};
    Engine::Field<Engine::Text> AllFoodReduceText{this, "AllFoodReduceText"};
    Engine::Field<Engine::Text> AllMetalReduceText{this, "AllMetalReduceText"};
    Engine::Field<Engine::Text> AllOilReduceText{this, "AllOilReduceText"};
    Engine::Field<Engine::Text> AllUraniumReduceText{this, "AllUraniumReduceText"};
};
