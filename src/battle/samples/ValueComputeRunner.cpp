/*
 * Pushes seeded random numbers through float, double, vector and quaternion arithmetic and logs
 * the results as text, many of them also as reinterpreted bits. The tests append to one log, and
 * the numbers come from one generator, so a reference matches only if it was made with the same
 * seed, the same count and the same order of tests. CompareWithValue then checks the log line by
 * line against such a reference, and WriteLogToFile produces one.
 */
#include "battle/samples/ValueComputeRunner.h"

#include <cmath>
#include <optional>

#include "battle/maths/Mathf.h"
#include "battle/maths/Quaternion.h"
#include "battle/samples/FileWriter.h"
#include "core/collections/Reinterpreter.h"
#include "core/log/Debug.h"

using CommonUtility::Debug;
using Core::Format;

namespace {

namespace Maths = BattleField::Utility;

constexpr std::string_view VectorForm = "({0},{1},{2})";
// The line break makes a quaternion's entry span two lines, which CompareWithValue has to split
// again.
constexpr std::string_view RotationForm = "({0},{1},\n{2},{3})";

// The pattern is a parameter and thus no constant expression, so it is wrapped to be read at run
// time.
std::string AsNumbers(std::string_view format, auto... values) {
    return Format(Core::RuntimeFormat{format}, values...);
}
// Reinterprets each value by itself before formatting, so that a difference in the last bit shows
// even where decimal text would round it away.
std::string AsBits(std::string_view format, auto... values) {
    return AsNumbers(format, Reinterpreter::Cast(values)...);
}
// The pattern refers to the number as {0} and to its bits as {1}.
std::string AsBoth(std::string_view format, auto value) {
    return AsNumbers(format, value, Reinterpreter::Cast(value));
}
std::string AsNumbers(const Maths::Vector3& v) {
    return AsNumbers(VectorForm, v.x(), v.y(), v.z());
}
std::string AsBits(const Maths::Vector3& v) {
    return AsBits(VectorForm, v.x(), v.y(), v.z());
}
std::string AsNumbers(const Maths::Quaternion& q) {
    return AsNumbers(RotationForm, q.x(), q.y(), q.z(), q.w());
}
std::string AsBits(const Maths::Quaternion& q) {
    return AsBits(RotationForm, q.x(), q.y(), q.z(), q.w());
}

/// Takes the next line off the text, whichever way it ends. Nothing after the last one.
std::optional<std::string_view> TakeLine(std::string_view& text) {
    // Only used-up text gives nothing. A blank line gives an empty view, so "a\n\nb" yields "a",
    // "" and "b".
    if (text.empty()) return {};
    const std::string_view line = text.substr(0, text.find_first_of("\r\n"));
    text.remove_prefix(line.size());
    // Takes "\r\n" off as one ending, so a reference with such endings still lines up with a log
    // that has "\n".
    if (text.starts_with('\r')) text.remove_prefix(1);
    if (text.starts_with('\n')) text.remove_prefix(1);
    return line;
}

}  // namespace

// The two random tests come first and are the only ones to draw from the generator; the others
// reuse their numbers. Swapping the two would change the values in nearly every later entry. A
// second call goes on with the generator where the first stopped and appends to the same log.
void ValueComputeRunner::TestComputation(int count) {
    const std::vector<float> floats = TestRandomFloats(count);
    const std::vector<double> doubles = TestRandomDoubles(count);
    TestTimeAccumulation(count);
    TestDivision(count);
    TestFloatFunctions(floats);
    TestDoubleFunctions(floats, doubles);
    TestVectors(floats);
}

std::vector<float> ValueComputeRunner::TestRandomFloats(int count) {
    Debug::Log("Test Random Number Generation\n");
    std::vector<float> floats;
    for (int i = 0; i < count; ++i) {
        floats.push_back(_usedRandom.NextFloatNonZero() * 100);
        OnLogEvent(Format("Test Random float {0}", i), AsBoth("{0} / {1}", floats.back()));
    }
    return floats;
}

std::vector<double> ValueComputeRunner::TestRandomDoubles(int count) {
    Debug::Log("Test Random Double Number Generation\n");
    std::vector<double> doubles;
    for (int i = 0; i < count; ++i) {
        doubles.push_back(_usedRandom.NextDouble() * 100);
        OnLogEvent(Format("Test Random double {0}", i), AsBoth("{0} / {1}", doubles.back()));
    }
    return doubles;
}

void ValueComputeRunner::TestTimeAccumulation(int count) {
    Debug::Log("Test Float Point Time Accumulation\n");
    float time = 0;
    // Adds the frame time again and again instead of multiplying it by i, so that rounding errors
    // build up. The addition follows the logging: the first entry holds 0, the second 0.033333335.
    for (int i = 0; i < count; ++i, time += secondsPerFrame)
        OnLogEvent(Format("Test Time Frame {0}", i), AsBoth("{0} / {1}", time));
}

void ValueComputeRunner::TestDivision(int count) {
    Debug::Log("Test Float Point Division Rounding Error\n");
    // Divides in double and narrows afterwards, so the entry shows the rounding to float. The
    // divisor starts at 1 and is never zero.
    for (int i = 0; i < count; ++i)
        OnLogEvent(Format("Test Division 1/{0}", i), AsBoth("F: {0}, I: {1}", float(1.0 / (i + 1))));
}

void ValueComputeRunner::TestFloatFunctions(std::span<const float> floats) {
    namespace Mathf = Maths::Mathf;
    Debug::Log("Test Trigonometric Function Implementation\n");
    for (std::size_t i = 0; i < floats.size(); ++i) {
        const float x = floats[i];
        // Brings the degrees within one turn before they become radians: 370 would give 10
        // degrees, about 0.1745.
        const float angle = std::fmod(x, 360.0f) * Mathf::Deg2Rad;
        const float sin = Mathf::Sin(angle), cos = Mathf::Cos(angle), tan = Mathf::Tan(angle);
        const float t2 = sin * cos, t3 = t2 * tan;
        // This sum and the next are formed in double and narrowed once, so rounding to float does
        // not happen after each operation.
        const auto t4 = float(double(sin) + cos + tan);
        const auto t5 = float(double(sin) * sin + double(cos) * cos + double(tan) * tan);

        // Passes the same values to both entries, so the text and the bits cannot drift apart.
        const auto logFunctions = [&](auto... values) {
            constexpr std::string_view form =
                "(sin {0}, \ncos {1}, \ntan {2}, \npow {3}, \nlog {4}, \nlog10 {5}, \nsqrt {6}, \nAxSqrt {7}, "
                "\natan {8}, \natan2 {9}, \natan2WithZero {10})";
            OnLogEvent(Format("Trigonometric Test {0}", i), AsNumbers(form, values...));
            OnLogEvent(Format("Trigonometric Test {0} [I]", i), AsBits(form, values...));
        };
        // Adding 1 moves the base of the power from -1..1 to 0..2, since a negative base has no
        // real power for a fractional exponent. Atan2(0, 0) covers the point that has no
        // direction.
        logFunctions(sin, cos, tan, Mathf::Pow(sin + 1, angle), Mathf::Log(x), Mathf::Log10(x), Mathf::Sqrt(x),
                     Mathf::Sqrt(t5), Mathf::Atan(x), Mathf::Atan2(x, angle), Mathf::Atan2(0, 0));
        OnLogEvent(Format("Trigonometric Times Test {0}", i),
                   AsNumbers("(T2 {0}, \nT3 {1}, \n*T4 {2},\n *T5 {3})", t2, t3, t4, t5));
        // The space before *T5 stands on the other side of the line break than in the pattern
        // above. Lines are compared as a whole, so evening the two out would make existing
        // references differ.
        OnLogEvent(Format("Trigonometric Times Test {0} [I]", i),
                   AsBits("(T2 {0}, \nT3 {1}, \n*T4 {2}, \n*T5 {3})", t2, t3, t4, t5));
    }
}

void ValueComputeRunner::TestDoubleFunctions(std::span<const float> floats, std::span<const double> doubles) {
    namespace Math = Maths::PortableMath;
    Debug::Log("Test Trigonometric Function Implementation (Double)\n");
    // Runs over the doubles but also reads floats[i], so there must be at least as many floats.
    // TestComputation makes both with the same count.
    for (std::size_t i = 0; i < doubles.size(); ++i) {
        const double x = floats[i];
        const double angle = std::fmod(doubles[i], 360.0) * double(Maths::Mathf::Deg2Rad);
        const double sin = Math::Sin(angle), cos = Math::Cos(angle);
        // Rounds to seven decimals before the sums use it, so that tiny deviations of Tan usually
        // drop out: 0.123456789 becomes 0.1234568.
        const double tan = std::nearbyint(Math::Tan(angle) * 1e7) / 1e7;
        const double t4 = sin + cos + tan, t5 = sin * sin + cos * cos + tan * tan;

        const auto logFunctions = [&](auto... values) {
            constexpr std::string_view form =
                "(sin {0}, \ncos {1}, \n*tan {2}, \npow {3}, \nlog {4}, \nlog10 {5}, \nsqrt {6}, \nsqrt2 {7})";
            // The angle is part of the key, so a deviating angle shows even where the results
            // agree.
            OnLogEvent(Format("Double Trigonometric Test {0} ({1})", i, angle), AsNumbers(form, values...));
            OnLogEvent(Format("Double Trigonometric Test {0} [I] ({1})", i, Reinterpreter::Cast(angle)),
                       AsBits(form, values...));
        };
        logFunctions(sin, cos, tan, Math::Pow(sin + 1, angle), Math::Log(x), Math::Log10(x), std::sqrt(x),
                     std::sqrt(t5));
        const auto logProducts = [&](auto... values) {
            constexpr std::string_view form = "(T2 {0}, \nT3 {1}, \nT4 {2}, \nT5 {3}, \nAxT4 {4}, \nAxT5 {5})";
            OnLogEvent(Format("Double Trigonometric Times Test {0}", i), AsNumbers(form, values...));
            OnLogEvent(Format("Double Trigonometric Times Test {0} [I]", i), AsBits(form, values...));
        };
        // The way through float drops the low bits of t4 and t5, so the AxT entries can agree
        // where T4 and T5 differ.
        logProducts(sin * cos, sin * cos * tan, t4, t5, double(float(t4)), double(float(t5)));
    }
}

void ValueComputeRunner::TestVectors(std::span<const float> floats) {
    using Maths::Quaternion, Maths::Vector3;
    namespace Mathf = Maths::Mathf;
    Debug::Log("Test Quaterion Operations\n");
    // Both vectors carry over from pass to pass, and each pass changes one component in turn. With
    // 5 and 7 as the first values, a becomes (5,1,1) and then (5,7,1), while b becomes (-5,0,0)
    // and then (-5,-7,0).
    Vector3 a = Vector3::one(), b = Vector3::zero();
    for (int i = 0; i < std::ssize(floats); ++i) {
        const float value = floats[std::size_t(i)];
        a.SetAt(i % 3, value);
        b.SetAt(i % 3, b[i % 3] - value);

        OnLogEvent(Format("Vector {0}", i), AsNumbers(a));
        OnLogEvent(Format("Vector [I]{0}", i), AsBits(a));
        constexpr std::string_view measures = "({0},{1},{2}), \ndot = {3} \ndist = {4} \nmag = {5}";
        const float dot = Vector3::Dot(a, a), distance = Vector3::Distance(a, b), magnitude = b.magnitude();
        OnLogEvent(Format("Test Vector {0}", i), AsNumbers(measures, b.x(), b.y(), b.z(), dot, distance, magnitude));
        OnLogEvent(Format("Vector [I]{0}", i), AsBits(measures, a.x(), a.y(), a.z(), dot, distance, magnitude));
        const Vector3 direction = a.normalized();
        OnLogEvent(Format("Appr. Normalized Vector {0}", i), AsNumbers(direction));
        OnLogEvent(Format("Appr. Normalized Vector [I]{0}", i), AsBits(direction));

        const Vector3 step = Mathf::Approximate(secondsPerFrame) * a;
        OnLogEvent("Test velocity", AsNumbers(step));
        OnLogEvent("Test add Vector3", AsNumbers(b + step));
        // Equal positive x and z give 135 degrees from Atan2 and so a bearing of 45.
        const auto bearing = float(double(Mathf::Atan2(a.z(), -a.x())) * Mathf::Rad2Deg - 90);
        OnLogEvent("Test Atan2", AsBoth("{0} / {1}", bearing));
        // Depends on the pass alone and not on the seed: 0, 30, 60 degrees and so on.
        const Vector3 turned = RotateAround(2, float(30 * i));
        OnLogEvent("Test Rotate Angle", AsNumbers(turned));
        OnLogEvent("Test Rotate Add", AsNumbers(b + turned));
        OnLogEvent("Test sqrMagnatiute", AsBoth("({0} / {1})", b.sqrMagnitude()));

        OnLogEvent("Test lerp", AsNumbers(Vector3::Lerp(a, b, 0.5f)));
        OnLogEvent("Test lerpUn", AsNumbers(Vector3::LerpUnclamped(a, b, 0.5f)));
        OnLogEvent("Test moveTo", AsNumbers(Vector3::MoveTowards(a, b, 0.5f)));
        // A new one in each pass, since SmoothDamp updates it and would otherwise carry its speed
        // into the next entry.
        Vector3 velocity;
        OnLogEvent("Test smooth", AsNumbers(Vector3::SmoothDamp(a, b, velocity, 0.5f, 0.5f, 0.5f)));
        OnLogEvent("Test scale", AsNumbers(Vector3::Scale(a, b)));
        OnLogEvent("Test cross", AsNumbers(Vector3::Cross(a, b)));

        const Quaternion around = Quaternion::AngleAxis(std::fmod(value, 360.0f), direction);
        OnLogEvent(Format("Appr. Quaterion AA {0}", i), AsNumbers(around));
        OnLogEvent(Format("Appr. Quaterion AA [I]{0}", i), AsBits(around));
        const Quaternion looking = Quaternion::LookRotation(direction);
        OnLogEvent(Format("Appr. Quaterion LR {0}", i), AsNumbers(looking));
        OnLogEvent(Format("Appr. Quaterion LR [I]{0}", i), AsBits(looking));
    }
}

// Turns the point (distance, 0, 0) about the up axis by an angle in degrees, so the height stays
// 0. An angle of 0 leaves the point where it is.
Maths::Vector3 ValueComputeRunner::RotateAround(float distance, float angle) {
    return Maths::Quaternion::AngleAxis(angle, Maths::Vector3::up()) * Maths::Vector3(distance, 0, 0);
}

// Both texts advance in step, with the position in the reference kept across entries. One line too
// many or too few therefore shifts all that follow, and each of them that differs is reported.
// Once the reference has run out, every further line of the log counts as different, even a blank
// one. Lines that the reference has beyond the log are not looked at.
void ValueComputeRunner::CompareWithValue(std::string_view input) const {
    for (const std::string& entry : _log) {
        // Ends the last line of the entry, so that a blank line at its end is compared as well.
        // The views taken below point into this string, which has to outlive the loop.
        const std::string lines = entry + '\n';
        for (std::string_view rest = lines; const auto expected = TakeLine(rest);)
            if (const auto line = TakeLine(input); line != expected)
                Debug::LogErrorFormat("compare Fail {0} :: {1}", line.value_or(""), *expected);
    }
}

void ValueComputeRunner::WriteLogToFile(const std::string& logDirectory) const {
    // Without a directory the name stays relative to the working directory; a leading slash would
    // lead to the root instead.
    const std::string name = Format("ValueComputeRunner_{0}.txt", _randomSeed);
    FileWriter::WriteFile(logDirectory.empty() ? name : logDirectory + "/" + name, _log);
}
