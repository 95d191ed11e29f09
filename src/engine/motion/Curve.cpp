/*
 * Reads curves from data, writes them back and works out their value at a time. At brings a time
 * beyond the ends back between them with Fold, finds the two keys around it by binary search and
 * blends them with a cubic. That search needs the keys in rising time: KeysFrom refuses a list
 * that breaks the order, and Add inserts at the right place.
 */
#include "engine/motion/Curve.h"

namespace Engine {

namespace {

// In the order of Curve::Beyond, since a position in this table is cast to that type and back.
constexpr std::array<std::string_view, 3> BeyondNames{"Hold", "Repeat", "BackAndForth"};

/// The time between the first and the last key that stands for a time beyond them.
float Fold(float time, float first, float last, Curve::Beyond beyond) {
    const float length = last - first;
    // A single key gives a length of 0, by which the turns could not be divided; the clamp then
    // yields that key's time.
    if (beyond == Curve::Beyond::Hold || length <= 0) return std::clamp(time, first, last);
    const float turns = (time - first) / length;
    // Floor rather than truncation keeps the part positive before the first key too. With keys
    // from 0 to 2, a time of -0.5 is -0.25 turns: whole is -1 and part 1.5, so Repeat gives 1.5
    // and BackAndForth, on an odd turn, 0.5.
    const float whole = std::floor(turns);
    const float part = (turns - whole) * length;
    const bool back = beyond == Curve::Beyond::BackAndForth && std::fmod(std::abs(whole), 2.0f) == 1;
    return back ? last - part : first + part;
}

Curve::Beyond BeyondFrom(const Value& value) {
    const auto found = std::ranges::find(BeyondNames, FromValue<std::string>(value));
    if (found == BeyondNames.end()) throw WrongValue(value, "\"Hold\", \"Repeat\" or \"BackAndForth\"");
    return Curve::Beyond(found - BeyondNames.begin());
}

std::vector<CurveKey> KeysFrom(const Value& value) {
    const auto* list = value.As<Value::List>();
    if (!list) throw WrongValue(value, "a list of keys");
    std::vector<CurveKey> keys;
    std::vector<bool> straight;
    for (const Value& entry : *list) {
        const auto* numbers = entry.As<Value::List>();
        straight.push_back(numbers && numbers->size() == 2);
        const std::vector<float> key = FloatsFrom(entry, straight.back() ? 2 : 4);
        // Equal times are refused as well, so the slopes below never divide by 0.
        if (!keys.empty() && key[0] <= keys.back().time) throw WrongValue(entry, "a key later than the one before it");
        keys.push_back({key[0], key[1], straight.back() ? 0 : key[2], straight.back() ? 0 : key[3]});
    }
    // A second pass, because the slope after a key needs the key that follows. [0, 0], [2, 1], [3,
    // 5] give the middle key 0.5 before and 4 after. Only sides of keys written without slopes are
    // filled in; the outermost two stay 0, and At does not read them.
    for (std::size_t i = 1; i < keys.size(); ++i) {
        CurveKey &left = keys[i - 1], &right = keys[i];
        const float slope = (right.value - left.value) / (right.time - left.time);
        if (straight[i - 1]) left.slopeAfter = slope;
        if (straight[i]) right.slopeBefore = slope;
    }
    return keys;
}

}  // namespace

Curve Curve::Straight(Vector2 from, Vector2 to) {
    // The points must differ in x, with the first one to the left. Keys whose slopes equal that of
    // the line between them make the cubic in At a straight line.
    const float slope = (to.y - from.y) / (to.x - from.x);
    return {{{from.x, from.y, slope, slope}, {to.x, to.y, slope, slope}}};
}

void Curve::Add(const CurveKey& key) {
    // A key at a time that is already taken goes behind the others there, and At gives its value
    // at that very time.
    keys.insert(std::ranges::upper_bound(keys, key.time, {}, &CurveKey::time), key);
}

float Curve::At(float time) const {
    if (keys.empty()) return 0;
    const float first = keys.front().time, last = keys.back().time;
    // The last key's own time is not folded, so a repeating curve still reaches its last value
    // there.
    if (time < first || time > last) time = Fold(time, first, last, time < first ? before : after);

    const auto next = std::ranges::upper_bound(keys, time, {}, &CurveKey::time);
    if (next == keys.begin()) return keys.front().value;
    // Taken at exactly the last key's time, which is also where Hold puts all later times.
    if (next == keys.end()) return keys.back().value;
    const CurveKey &left = *(next - 1), &right = *next;
    // The cubic that has both keys' values and slopes.
    const float width = right.time - left.time;
    // The search leaves left.time <= time < right.time, so the width is above 0. Slopes are per
    // unit of time and t runs from 0 to 1, hence their factor width.
    const float t = (time - left.time) / width, s = 1 - t;
    return s * s * ((1 + 2 * t) * left.value + t * width * left.slopeAfter) +
           t * t * ((1 + 2 * s) * right.value - s * width * right.slopeBefore);
}

Value Convert<Curve>::To(const Curve& curve) {
    Value::List keys;
    for (const CurveKey& key : curve.keys)
        keys.push_back(ToValue(std::vector{key.time, key.value, key.slopeBefore, key.slopeAfter}));
    const auto name = [](Curve::Beyond beyond) { return ToValue(BeyondNames[std::size_t(beyond)]); };
    return Value(
        Value::Map{{"keys", Value(std::move(keys))}, {"before", name(curve.before)}, {"after", name(curve.after)}});
}

Curve Convert<Curve>::From(const Value& value) {
    const auto* map = value.As<Value::Map>();
    // A plain list holds its end values on both sides; in a map, what is left out keeps its
    // default.
    if (!map) return {KeysFrom(value)};
    Curve curve;
    for (const auto& [name, content] : *map) {
        if (name == "keys")
            curve.keys = KeysFrom(content);
        else if (name == "before")
            curve.before = BeyondFrom(content);
        else if (name == "after")
            curve.after = BeyondFrom(content);
        else
            throw WrongValue("a curve has no \"" + name + "\"");
    }
    return curve;
}

}  // namespace Engine
