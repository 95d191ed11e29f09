#pragma once

namespace GameLogic {

// Sums and products that wrap around in 32 bits, as the servers' do.
constexpr int WrappingSum(int a, int b) {
    return int(unsigned(a) + unsigned(b));
}
constexpr int WrappingProduct(int a, int b) {
    return int(unsigned(a) * unsigned(b));
}

}  // namespace GameLogic
