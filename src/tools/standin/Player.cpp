#include "tools/standin/Player.h"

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

void Player::Notify(const Protocol::Object& notice) {
    if (_link) _link->Send(notice);
}

}  // namespace Standin
