#include "tools/standin/Player.h"

#include <numeric>
#include <random>

#include "services/time/WireTime.h"
#include "tools/standin/Link.h"
#include "tools/standin/Server.h"

namespace Standin {

std::int64_t& Player::Number(std::string_view name) {
    const auto found = _state.numbers.find(name);
    return found != _state.numbers.end() ? found->second : _state.numbers[std::string(name)];
}

std::int32_t Player::Now() const {
    return std::int32_t(_server.Now() / 1000 - Utility::Time::WireTimeStart);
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
    if (_link) _link->Send(notice);
}

}  // namespace Standin
