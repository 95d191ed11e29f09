#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace GameLogic {

class BattleModule;

/// A fingerprint of a whole battle, the same wherever it is computed rightly.
///
///     BattleDigest digest;
///     runner.onFrame = [&](BattleModuleDriver& driver) { digest.AddFrame(driver.Module()); };
///     digest.AddResult(*runner.RunPVP(records).output);
class BattleDigest {
public:
    /// The state of the generator, and the position and hit points of every unit.
    void AddFrame(BattleModule& module);
    void AddResult(std::string_view encodedResult);

    std::uint64_t Value() const { return _value; }
    /// Sixteen hexadecimal digits.
    std::string ToString() const;
    /// The value after each AddFrame: the first that differs between two runs tells when they parted.
    std::span<const std::uint64_t> Frames() const { return _frames; }

private:
    void Add(std::uint64_t bits);

    std::uint64_t _value = 0;
    std::vector<std::uint64_t> _frames;
};

}  // namespace GameLogic
