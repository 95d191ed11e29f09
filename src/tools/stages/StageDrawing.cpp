/*
 * Turns the designers' text into the description and the sea chart of each stage. DrawStages cuts
 * the text into lines and each line into Words; a line that begins with "stage" opens a Stage, and
 * the lines after it are read into the latest one. Units are numbered as they appear, and these
 * numbers tie together places, configurations, names and events. Only Finish looks at land and
 * water, because land may be given after the units that stand beside it. Words that are left over
 * at the end of a line are an error.
 */
#include "tools/stages/StageDrawing.h"

#include <algorithm>
#include <cmath>
#include <deque>
#include <iterator>
#include <map>
#include <sstream>
#include <stdexcept>

#include "battle/navigation/SeaChart.h"
#include "battle/navigation/StageDescription.h"
#include "core/text/ParseInteger.h"
#include "core/types/Format.h"
#include "engine/view/NearestView.h"
#include "tables/base/TowerSettings.h"
#include "tables/ships/ShipGroupSettings.h"
#include "tables/ships/SkillSettings.h"

namespace {

using BattleField::Utility::Vector3;
using GameLogic::EventAction;
using GameLogic::InvokeEvent;

// Written as "12,-4" or "12,-4,3". Without a third number the radius is 0; only land uses it.
struct Point {
    int x = 0, z = 0;
    int radius = 0;
};

Vector3 VectorOf(const Point& point) {
    return {point.x, 0, point.z};
}

/// The words of a line, taken from the front.
class Words {
public:
    explicit Words(const std::string& line) {
        // What follows a # is dropped, so a line with only a remark has no words, like an empty
        // one.
        std::istringstream text(line.substr(0, line.find('#')));
        _words.assign(std::istream_iterator<std::string>(text), {});
    }

    bool AreUsedUp() const { return _words.empty(); }
    std::string Take() {
        if (AreUsedUp()) throw std::invalid_argument("the line ends too early");
        std::string word = std::move(_words.front());
        _words.pop_front();
        return word;
    }
    // The last part removes the word in passing and is true, as words split at blanks are not
    // empty. A word that does not match stays for the next question.
    bool TakeIf(std::string_view word) { return !AreUsedUp() && _words.front() == word && !Take().empty(); }
    int TakeNumber() { return NumberOf(Take()); }
    /// Of a row.
    template <class Settings>
    int TakeId(std::string_view kind) {
        // Ids are looked up while the line is read, so that a wrong one is reported with its
        // number.
        const int id = TakeNumber();
        if (!Settings::Has(id)) throw std::invalid_argument(Core::Format("there is no {0} {1}", kind, id));
        return id;
    }
    /// At least one.
    std::vector<Point> TakePoints() {
        std::vector<Point> points{TakePoint()};
        while (!AreUsedUp() && _words.front().find(',') != std::string::npos) points.push_back(TakePoint());
        return points;
    }
    Point TakePoint() {
        std::istringstream text(Take());
        std::vector<int> numbers;
        for (std::string number; std::getline(text, number, ',');) numbers.push_back(NumberOf(number));
        if (numbers.size() != 2 && numbers.size() != 3) throw std::invalid_argument(text.str() + " is no point");
        // Fills in the radius 0 when only x and z were given.
        numbers.resize(3);
        return {numbers[0], numbers[1], numbers[2]};
    }
    // At the end of a line there is no word to name, and Take throws its own message instead.
    [[noreturn]] void Refuse() { throw std::invalid_argument(Take() + " has no meaning here"); }

private:
    static int NumberOf(const std::string& word) {
        if (const auto number = Core::ParseInteger<int>(word)) return *number;
        throw std::invalid_argument(word + " is no whole number");
    }

    std::deque<std::string> _words;
};

// Collects what the lines of one stage say. The constructor takes the opening line, Read each
// further one, and Finish must come last, when land, units and names are complete.
class Stage {
public:
    explicit Stage(Words& words) : _chapter(words.TakeNumber()), _unit(words.TakeNumber()) {
        if (_chapter < 1 || _unit < 1) throw std::invalid_argument("chapters and units count from 1");
        if (!words.TakeIf("size")) words.Refuse();
        _size = words.TakeNumber();
        if (_size != 50 && _size != 70 && _size != 100)
            throw std::invalid_argument(Core::Format("a sea is 50, 70 or 100 wide, not {0}", _size));
        _description.isPve = true;
        _description.mapSize = std::uint8_t(_size);
        if (words.TakeIf("light")) _description.lightMode = std::uint8_t(words.TakeNumber());
    }

    std::string Name() const { return Core::Format("stage {0} {1}", _chapter, _unit); }

    // The first word chooses the reader, which takes the words it knows. The caller refuses the
    // rest.
    void Read(Words& words) {
        if (words.TakeIf("spawn"))
            ReadSpawnRegion(words);
        else if (words.TakeIf("land"))
            ReadLand(words);
        else if (words.TakeIf("ships"))
            ReadShips(words);
        else if (words.TakeIf("building"))
            ReadBuildings(words);
        else
            words.Refuse();
    }

    StageFiles Finish() {
        // The views below rely on this: they take the first spawn and the nearest unit, and a unit
        // that finishes the stage is also a placed one, so neither list is empty.
        if (!_hasMainTarget || _description.spawnRegions.empty())
            throw std::invalid_argument(Name() + " needs a spawn and a unit that finishes it");
        const auto spotlight = [](const Vector3& place) { return GameLogic::StageSpotLightBundle::Point{place, 1.5f}; };
        // Bound by reference, so the assignments fill the description itself.
        auto& [start, end, between] = _description.spotlightBundle;
        start = spotlight(ViewOfEnemy());
        end = spotlight(ViewOfStart());
        // The map is sorted, so these views follow the names in the alphabet and not the lines of
        // the text.
        for (const auto& [name, sequence] : _named)
            between.push_back(spotlight(VectorOf(_places[std::size_t(sequence) - 1])));
        // Checked here and not while reading, since a later line may still add land.
        for (const Point& place : _places) RequireWater(place);
        for (const Point& place : _mustBeWater) RequireWater(place);
        return {_chapter, _unit, WriteStageDescription(_description) + "\n", DrawSea().ToBytes(),
                _description.spawnRegions};
    }

private:
    // All buildings share this slot, while each line of ships takes the next one from 1 on.
    static constexpr int FirstBuildingSlot = 100;
    // A sea of 50 thus has 100 by 100 cells, each 0.5 wide.
    static constexpr int CellsPerUnit = 2;

    struct Circle {
        double x, z, radius;
    };

    /// All units of the enemy, between the edges of the screen, the scout's report on the right and the cards below.
    Vector3 ViewOfEnemy() const {
        std::vector<Engine::Vector3> points;
        for (const Point& place : _places) points.emplace_back(float(place.x), 0.0f, float(place.z));
        return ViewOf(points, {.left = 0.56f, .right = 0.22f, .up = 0.25f, .down = 0.17f});
    }
    /// Where the player may start, with the nearest enemy, between the clock and the cards.
    Vector3 ViewOfStart() const {
        // Only the first spawn shapes this view. Its x and y are the centre, so the corners lie
        // half a width and half a height away.
        const GameLogic::Region& region = _description.spawnRegions.front();
        std::vector<Engine::Vector3> points;
        for (const float x : {region.x - region.width / 2, region.x + region.width / 2})
            for (const float z : {region.y - region.height / 2, region.y + region.height / 2})
                points.emplace_back(x, 0.0f, z);
        const Point& enemy = *std::ranges::min_element(_places, {}, [&](const Point& place) {
            return std::hypot(float(place.x) - region.x, float(place.z) - region.y);
        });
        points.emplace_back(float(enemy.x), 0.0f, float(enemy.z));
        return ViewOf(points, {.left = 0.56f, .right = 0.56f, .up = 0.22f, .down = 0.16f});
    }
    /// Where to lead the battle's camera, which looks north and 23 degrees down, for the nearest view of these points.
    static Vector3 ViewOf(const std::vector<Engine::Vector3>& points, const Engine::ViewMargins& margins) {
        constexpr float CameraHeight = 7, CameraBehind = 13.2f;  // above and south of where it is led
        // NearestView gives the camera's own position, and the offsets lead from there to the
        // place it is led to: a camera at 3, 20, -30 gives 3, 13, -17 after rounding.
        const Engine::Vector3 camera = Engine::NearestView(points, Engine::Quaternion::Euler({23, 0, 0}), margins, 14);
        return {std::round(camera.x), std::round(camera.y - CameraHeight), std::round(camera.z + CameraBehind)};
    }

    void ReadSpawnRegion(Words& words) {
        const Point centre = words.TakePoint();
        const int width = words.TakeNumber(), height = words.TakeNumber();
        if (width < 1 || height < 1) throw std::invalid_argument("no fleet fits into this spawn");
        _description.spawnRegions.push_back({float(centre.x), float(centre.z), float(width), float(height), {}});
        // Remembered for the check in Finish, when all land is known.
        _mustBeWater.push_back(centre);
    }

    /// A ridge is a close row of circles between those that are given.
    void ReadLand(Words& words) {
        constexpr int steps = 64;
        const std::vector<Point> points = words.TakePoints();
        for (std::size_t i = 0; i < points.size(); ++i)
            for (int step = 0; step < (i == 0 ? 1 : steps); ++step) {
                const Point &from = points[i], &to = points[i == 0 ? 0 : i - 1];
                // Step 32 between 10 and 0 gives 5. The cast keeps fractions that a division of
                // whole numbers would lose.
                const auto between = [step](int a, int b) { return a + double(b - a) * step / steps; };
                _land.push_back({between(from.x, to.x), between(from.z, to.z), between(from.radius, to.radius)});
            }
    }

    /// Patrol paths are looked up by team, and teams are counted in the order of the slots: so slots count from 1 too.
    void ReadShips(Words& words) {
        const int group = words.TakeId<TableManager::ShipGroupSettings>("ship group");
        // Counted up before use, so the first line of ships has slot 1. All ships of a line share
        // the slot and with it the patrol path.
        const int slot = ++_shipSlots;
        const std::vector<int> sequences = Place(words.TakePoints(), slot);
        for (const int sequence : sequences) _description.dicShipConfig[sequence] = {group};
        if (words.TakeIf("patrol"))
            for (const Point& point : words.TakePoints()) {
                _description.dicSlotPath[slot].push_back(VectorOf(point));
                _mustBeWater.push_back(point);
            }
        // Comes after the patrol, which fixes the order within a line: places, patrol, name,
        // event.
        ReadScript(words, sequences);
    }

    void ReadBuildings(Words& words) {
        const int tower = words.TakeId<TableManager::TowerSettings>("tower");
        const std::vector<int> sequences = Place(words.TakePoints(), FirstBuildingSlot);
        for (const int sequence : sequences) _description.dicBuildConfig[sequence] = {tower};
        ReadScript(words, sequences);
    }

    /// Answers the sequence numbers of the new units, which become their ids in the battle.
    std::vector<int> Place(const std::vector<Point>& points, int slot) {
        std::vector<int> sequences;
        for (const Point& point : points) {
            // Added first, so the new size is the unit's number: unit 1 is at index 0.
            _places.push_back(point);
            sequences.push_back(int(_places.size()));
            _description.unitMapping.push_back(
                {sequences.back(), GameLogic::CampType::Defender, slot, VectorOf(point), {0, 180, 0}, {}});
        }
        return sequences;
    }

    void ReadScript(Words& words, const std::vector<int>& sequences) {
        // If the line has several places, the name means the first unit. There is one, because
        // TakePoints gives at least one point.
        if (words.TakeIf("named")) _named[words.Take()] = sequences.front();
        if (!words.TakeIf("when")) return;
        const auto [trigger, value] = ReadTrigger(words);
        const auto [action, tag] = ReadAction(words);
        // Each unit of the line listens for itself, with the same trigger and action.
        for (const int sequence : sequences)
            _description.dicEventListenerConfig[sequence] = {trigger, float(value), action, tag};
        if (action == EventAction::BattleFinish) _hasMainTarget = true;
    }

    // The number beside the trigger depends on it: nothing for "destroyed", a distance for "near",
    // and for "killed" the sequence number of the named unit. Names must be known by then, so a
    // unit can only wait for one that was named before.
    std::pair<InvokeEvent, int> ReadTrigger(Words& words) const {
        if (words.TakeIf("destroyed")) return {InvokeEvent::UnitDestroy, 0};
        if (words.TakeIf("near")) return {InvokeEvent::UnitApproach, words.TakeNumber()};
        if (!words.TakeIf("killed")) words.Refuse();
        const std::string name = words.Take();
        if (!_named.contains(name)) throw std::invalid_argument("nothing above is named " + name);
        return {InvokeEvent::OnUnitKilled, _named.at(name)};
    }

    static std::pair<EventAction, int> ReadAction(Words& words) {
        if (words.TakeIf("finish")) return {EventAction::BattleFinish, 0};
        if (words.TakeIf("vanish")) return {EventAction::KillSelf, 0};
        if (!words.TakeIf("skill")) words.Refuse();
        // The tag is the skill's id here and 0 for the actions above, which need none.
        return {EventAction::UseSkill, words.TakeId<TableManager::SkillSettings>("skill")};
    }

    bool IsLand(double x, double z) const {
        return std::ranges::any_of(_land, [&](const Circle& circle) {
            // Compares squares, which saves the root. The edge itself is water, so a circle of
            // radius 0 covers nothing.
            return (x - circle.x) * (x - circle.x) + (z - circle.z) * (z - circle.z) < circle.radius * circle.radius;
        });
    }

    void RequireWater(const Point& point) const {
        // The sea reaches half its size to each side, without the edge: at size 50, 24 passes and
        // 25 does not.
        if (IsLand(point.x, point.z) || 2 * std::max(std::abs(point.x), std::abs(point.z)) >= _size)
            throw std::invalid_argument(Core::Format("{0} has no water at {1},{2}", Name(), point.x, point.z));
    }

    SeaChart DrawSea() const {
        const int cells = _size * CellsPerUnit;
        const float edge = -float(_size) / 2;
        SeaChart sea(1.0f / CellsPerUnit, edge, edge, cells, cells);
        for (int z = 0; z < cells; ++z)
            for (int x = 0; x < cells; ++x)
                if (!IsLand(edge + (x + 0.5) / CellsPerUnit, edge + (z + 0.5) / CellsPerUnit)) sea.Flood(x, z);
        return sea;
    }

    // The order matters: the constructor takes a word for each, and members are initialised as
    // declared, chapter first.
    int _chapter, _unit;
    int _size = 0;
    GameLogic::StageDataInfo _description;
    std::vector<Circle> _land;
    std::vector<Point> _places;  ///< of the units, by sequence from 1 on
    // Centres of spawns and points of patrols, which Finish checks like the units.
    std::vector<Point> _mustBeWater;
    std::map<std::string, int> _named;
    int _shipSlots = 0;
    bool _hasMainTarget = false;
};

}  // namespace

std::vector<StageFiles> DrawStages(std::string_view text) {
    std::vector<Stage> stages;
    std::istringstream lines{std::string(text)};
    int number = 0;
    // The try is the whole body of the loop, so an error from any reader gets the number of its
    // line.
    for (std::string line; std::getline(lines, line);) try {
            ++number;
            Words words(line);
            if (words.TakeIf("stage")) {
                const std::string name = stages.emplace_back(words).Name();
                // The new stage is in the list already and counts itself, so a second match is a
                // repeated one.
                if (std::ranges::count(stages, name, &Stage::Name) > 1)
                    throw std::invalid_argument(name + " is there already");
            } else if (!words.AreUsedUp() && !stages.empty())
                stages.back().Read(words);
            // Also catches words before the first stage, which nobody has read.
            if (!words.AreUsedUp()) words.Refuse();
        } catch (const std::invalid_argument& error) {
            throw std::invalid_argument(Core::Format("line {0}: {1}", number, error.what()));
        }

    std::vector<StageFiles> files;
    // Outside the try, since these errors concern a whole stage and name it instead of a line.
    for (Stage& stage : stages) files.push_back(stage.Finish());
    return files;
}
