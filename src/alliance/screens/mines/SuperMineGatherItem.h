#pragma once

#include "engine/object/Component.h"
#include "engine/template/Field.h"

class AmountText;
class PlayerText;

namespace Engine {
class Image;
}

/// Somebody who gathers from a rich field. The mine's window fills it.
class SuperMineGatherItem : public Engine::Component {
public:
    Engine::Field<PlayerText> playerText{this, "playerText"};
    Engine::Field<AmountText> troopAmountText{this, "troopAmountText"};
    Engine::Field<AmountText> rssAmountText{this, "rssAmountText"};
    Engine::Field<Engine::Image> rssTypeIcon{this, "rssTypeIcon"};
};
