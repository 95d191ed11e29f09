#include "tools/standin/Player.h"

#include <numeric>
#include <random>

#include "tools/standin/Link.h"
#include "tools/standin/Server.h"

namespace Standin {

std::int32_t Player::Now() const {
    return _server.WireTime();
}

int Player::Roll(int sides) {
    std::mt19937_64 generator(Id() << 32 | std::uint64_t(++Number("rolls")));
    return sides > 1 ? int(generator() % std::uint64_t(sides)) : 0;
}

std::size_t Player::RollAmong(const std::vector<int>& weights) {
    int roll = Roll(std::accumulate(weights.begin(), weights.end(), 0));
    std::size_t index = 0;
    while (index + 1 < weights.size() && roll >= weights[index]) roll -= weights[index++];
    return index;
}

void Player::Notify(const Protocol::Object& notice) {
    if (_link && (!_server.mayNotify || _server.mayNotify(notice))) _link->Send(notice);
}

}  // namespace Standin
