/*
 * Builds a trial formation from four typed ship counts. The setters store the counts, and
 * TestSorting turns them into rows of kinds through HandleOneSide, then puts a model at the
 * matching place of a point layout. A total above the limit is logged and leaves the last
 * formation standing.
 */
#include "battle/screens/hud/BattleFormationTest.h"

#include <algorithm>
#include <charconv>
#include <numeric>

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/template/Template.h"

ENGINE_COMPONENT(BattleFormationTest);
ENGINE_OPERATION(BattleFormationTest, SetBt);
ENGINE_OPERATION(BattleFormationTest, SetDs);
ENGINE_OPERATION(BattleFormationTest, SetAr);
ENGINE_OPERATION(BattleFormationTest, SetSub);

void BattleFormationTest::SetCount(Kind kind, const std::string& count) {
    HOTFIX(SetCount, kind, count);
    int number = 0;
    // Text without a leading number, or with one too large for an int, leaves 0.
    std::from_chars(count.data(), count.data() + count.size(), number);
    // One above the limit is enough to be found too large, and keeps the sum at 196 or less.
    _counts[kind] = std::clamp(number, 0, MostShips + 1);
    IsTooLarge();
}

bool BattleFormationTest::IsTooLarge() const {
    HOTFIX(IsTooLarge);
    const bool isTooLarge = std::accumulate(_counts.begin(), _counts.end(), 0) > MostShips;
    if (isTooLarge) Debug::LogError("數量超出範圍");
    return isTooLarge;
}

void BattleFormationTest::TestSorting() {
    HOTFIX(TestSorting);
    if (IsTooLarge()) return;
    for (const auto& ship : created)
        if (ship) ship->Destroy();
    created.clear();
    if (!_points) _points = allPoint.Get()->Instantiate();
    const std::array models{bt.Get(), ds.Get(), ar.Get(), sub.Get()};
    const Rows rows = HandleOneSide();
    for (std::size_t row = 0; row < RowCount; ++row)
        for (std::size_t place = 0; place < rows[row].size(); ++place) {
            // Children run column by column: row 2, place 3 is child 3 * 5 + 2 = 17.
            const Engine::Transform& point = *_points->GetTransform().Child(int(place * RowCount + row));
            Engine::Transform& ship = models[rows[row][place]]->Instantiate().GetTransform();
            ship.SetPosition(point.Position());
            ship.SetRotation(point.Rotation());
            created.emplace_back(ship.GetObject());
        }
}

/// Each kind begins a row of its own while there are any. The last row takes the rest, whose surplus moves forward.
BattleFormationTest::Rows BattleFormationTest::HandleOneSide() const {
    HOTFIX(HandleOneSide);
    constexpr std::size_t LastRow = RowCount - 1;
    Rows rows;
    std::size_t row = 0;
    for (const Kind kind : {Battleship, Destroyer, AircraftCarrier, Submarine}) {
        if (_counts[kind] == 0) continue;
        // Only the last row can already hold another kind here. After 45 battleships it has 5, and
        // 3 destroyers go in front of them.
        bool isShared = !rows[row].empty();
        for (int i = 0; i < _counts[kind]; ++i) {
            if (rows[row].size() >= RowLength) {
                row = std::min(row + 1, LastRow);
                isShared = false;
            }
            const bool atFront = isShared || rows[row].size() >= RowLength;
            rows[row].insert(atFront ? rows[row].begin() : rows[row].end(), kind);
        }
        row = std::min(row + 1, LastRow);
    }
    // From back to front, since a row may overflow by what it receives. At most 48 ships for 50
    // places keep the front row within ten.
    for (row = LastRow; row > 0; --row)
        while (rows[row].size() > RowLength) {
            rows[row - 1].insert(rows[row - 1].begin(), rows[row].back());
            rows[row].pop_back();
        }
    return rows;
}
