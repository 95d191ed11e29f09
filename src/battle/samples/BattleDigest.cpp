/*
 * Folds the state of a battle into one running 64-bit value. AddFrame mixes in the generator's
 * words and then the units in container order, and records the value reached; AddResult mixes in
 * the encoded outcome. The value is never reset, so the order of calls matters.
 */
#include "battle/samples/BattleDigest.h"

#include <bit>

#include "battle/module/BattleModule.h"
#include "core/types/Format.h"

namespace GameLogic {

void BattleDigest::Add(std::uint64_t bits) {
    // Each of these steps can be undone, so a single difference is never lost.
    _value = (_value ^ bits) * 0x9E37'79B9'7F4A'7C15u + 1;
    // Multiplication carries differences upwards only; the shift brings high bits back down.
    _value ^= _value >> 29;
}

void BattleDigest::AddFrame(BattleModule& module) {
    for (const std::uint32_t word : module.Random().State()) Add(word);
    for (const IUnit* const unit : module.Container()) {
        const Vector3& position = unit->unitPosition();
        Add(std::uint64_t(unit->Index()));
        for (const auto coordinate : {position.FixedX(), position.FixedY(), position.FixedZ()})
            Add(std::uint64_t(coordinate.Raw()));
        if (const IUnitHpInfo* const health = unit->UnitInfo()->HpInfo()) {
            // The exact bits are taken, so even a difference too small to print counts.
            Add(std::bit_cast<std::uint64_t>(health->NowHp));
            Add(std::bit_cast<std::uint64_t>(health->NowShield));
        }
    }
    _frames.push_back(_value);
}

void BattleDigest::AddResult(std::string_view encodedResult) {
    // Unsigned, so that a byte of 0xFF adds 255 whether or not the platform's char is signed.
    for (const unsigned char byte : encodedResult) Add(byte);
}

std::string BattleDigest::ToString() const {
    return Core::Format("{0:x16}", _value);
}

}  // namespace GameLogic
