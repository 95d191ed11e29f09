#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "engine/template/Field.h"
#include "engine/template/Template.h"

namespace Engine {
class Template;
}

/// For developers: lays out a mix of ships in rows of ten and shows how that looks. Battles place their fleets by rules
/// of their own.
class BattleFormationTest : public Engine::Component {
public:
    static constexpr int MostShips = 48;

    // How many ships of each kind there are, as the panel's fields say it.
    void SetBt(const std::string& count) { SetCount(Battleship, count); }
    void SetDs(const std::string& count) { SetCount(Destroyer, count); }
    void SetAr(const std::string& count) { SetCount(AircraftCarrier, count); }
    void SetSub(const std::string& count) { SetCount(Submarine, count); }
    /// Shows the formation in place of the last one.
    void TestSorting();

private:
    /// In the order in which they take their places.
    enum Kind : std::size_t { Battleship, Destroyer, AircraftCarrier, Submarine };
    static constexpr std::size_t KindCount = 4, RowCount = 5, RowLength = 10;
    /// From the front to the back, with the ships of each row from its first place on.
    using Rows = std::array<std::vector<Kind>, RowCount>;

    void SetCount(Kind kind, const std::string& count);
    /// Logs a formation that is too large.
    bool IsTooLarge() const;
    Rows HandleOneSide() const;

    // The models.
    Engine::Field<std::shared_ptr<Engine::Template>> bt{this, "bt"};
    Engine::Field<std::shared_ptr<Engine::Template>> ds{this, "ds"};
    Engine::Field<std::shared_ptr<Engine::Template>> ar{this, "ar"};
    Engine::Field<std::shared_ptr<Engine::Template>> sub{this, "sub"};
    /// Has a child for each place: five to a column, from the front to the back, and column after column.
    Engine::Field<std::shared_ptr<Engine::Template>> allPoint{this, "allPoint"};

    Engine::Ref<Engine::SceneObject> _points;
    std::array<int, KindCount> _counts{};
    std::vector<Engine::Ref<Engine::SceneObject>> created;
};
