#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "battle/maths/Vector3.h"
#include "battle/maths/XorShiftRandom.h"

/// Shows whether the arithmetic below the battle gives the same bits here as on another device. It pushes seeded
/// numbers through it and logs every result, to be compared with the other device's log.
class ValueComputeRunner {
public:
    static constexpr float secondsPerFrame = 0.033333335f;

    explicit ValueComputeRunner(int randomSeed) : _usedRandom(randomSeed), _randomSeed(randomSeed) {}

    /// Adds so many passes of each kind of computation to the log.
    void TestComputation(int count);
    void OnLogEvent(const std::string& key, const std::string& value) { _log.push_back(key + ":" + value); }
    /// An entry may span several lines.
    const std::vector<std::string>& Log() const { return _log; }

    /// Logs an error for each line of the log that the reference does not have in the same place.
    void CompareWithValue(std::string_view input) const;
    /// Writes a reference, ValueComputeRunner_<seed>.txt.
    void WriteLogToFile(const std::string& logDirectory) const;

    static BattleField::Utility::Vector3 RotateAround(float distance, float angle);

private:
    std::vector<float> TestRandomFloats(int count);
    std::vector<double> TestRandomDoubles(int count);
    void TestTimeAccumulation(int count);
    void TestDivision(int count);
    void TestFloatFunctions(std::span<const float> floats);
    void TestDoubleFunctions(std::span<const float> floats, std::span<const double> doubles);
    void TestVectors(std::span<const float> floats);

    std::vector<std::string> _log;
    XorShiftRandom _usedRandom;
    int _randomSeed;
};
