#pragma once

namespace Standin {
class Player;
}

namespace Samples {

/// What other devices, his alliance, his enemies and the clock do to a player while he is away.
void LetTheWorldMoveOn(Standin::Player& player);

}  // namespace Samples
