// The windows that show the kit itself.

#include "engine/artwork/Artwork.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "samples/Sample.h"
#include "ui/lists/GridViewContentFiller.h"
#include "ui/lists/ListScrollRect.h"
#include "ui/lists/RecordRows.h"
#include "ui/numbers/CommonNumberInput.h"
#include "ui/numbers/NumberSwitcher.h"

namespace Samples {

using Engine::Field;
using Engine::SceneObject;

// The quality picks one of the three grounds of SampleShipyard, so it must be from 0 to 2.
struct SampleShip {
    const char *shape, *name, *note;
    int quality;
    int count;  ///< 0 while it is locked
};

class SampleShipRow : public Engine::Component {
public:
    // Sets both outcomes of every state, colour, count, lock and toggle alike, so a row that is
    // shown again for another ship keeps nothing of the one before.
    void Show(const SampleShip& ship, std::shared_ptr<Engine::Sprite> ground, const Engine::Color& locked,
              bool isChosen) {
        frame->SetSprite(std::move(ground));
        picture->SetSprite(Engine::Service<Engine::Artwork>().Find(std::string("Shapes/") + ship.shape));
        // White leaves the sprites as they are; a locked ship has both of them tinted.
        for (Engine::Image* const image : {frame.Get(), picture.Get()})
            image->SetColor(ship.count > 0 ? Engine::Color::White() : locked);
        nameText->SetText(ship.name);
        noteText->SetText(ship.note);
        countText->SetText("x" + std::to_string(ship.count));
        // The text of a locked ship is "x0", but it is hidden and the lock shows in its place.
        countText->GetObject().SetActive(ship.count > 0);
        lock->SetActive(ship.count == 0);
        Get<Engine::Toggle>()->SetOn(isChosen);
    }

private:
    Field<Engine::Image> frame{this, "frame"}, picture{this, "picture"};
    Field<Engine::Text> nameText{this, "nameText"}, noteText{this, "noteText"}, countText{this, "countText"};
    Field<SceneObject> lock{this, "lock"};
};

class SampleShipyard : public Engine::Component {
public:
    void OnStart() override {
        stars->SetNumber(3);
        // For the cruiser at index 2, with quality 1 and count 48, the callback passes the second
        // ground; the row becomes white, reads "x48" and is chosen.
        ships.Show(*shipRow, Ships, [this](SampleShipRow& row, const SampleShip& ship, int index) {
            row.Show(ship, grounds[std::size_t(ship.quality)], locked, index == Chosen);
        });
    }

private:
    // An index into Ships, so moving the entries changes which ship is chosen.
    static constexpr int Chosen = 2;
    // The last four have a count of 0 and so appear locked, with the note telling what they need.
    static constexpr SampleShip Ships[] = {{"corvette", "Corvette", "Tier I · Escort", 0, 320},
                                           {"destroyer", "Destroyer", "Tier II · Torpedoes", 0, 185},
                                           {"cruiser", "Heavy Cruiser", "Tier III · Guns", 1, 48},
                                           {"submarine", "Submarine", "Tier III · Stealth", 1, 26},
                                           {"carrier", "Carrier", "Needs Shipyard 18", 2, 0},
                                           {"battleship", "Battleship", "Needs Shipyard 22", 2, 0},
                                           {"freighter", "Fleet Tender", "Needs Shipyard 25", 2, 0},
                                           {"destroyer", "Missile Frigate", "Needs Shipyard 28", 2, 0}};

    Field<ListScrollRect> shipList{this, "shipList"};
    Field<SampleShipRow> shipRow{this, "shipRow"};
    Field<NumberSwitcher> stars{this, "stars"};
    Engine::FieldList<std::shared_ptr<Engine::Sprite>> grounds{this, "grounds", 3};  ///< by quality
    Field<Engine::Color> locked{this, "locked"};
    // Must stay below shipList, since members are built in the order in which they are declared
    // and this one is built from it.
    RecordRows ships{shipList};
};

/// Fills a list with copies of its kinds of row: the first kind once, then the last.
class SampleRows : public Engine::Component {
public:
    void OnStart() override {
        // The list is on the same object, so it is looked up here. The rows were built from this
        // field while it was still empty, so it must be set before the first Add.
        list = Get<ListScrollRect>();
        const auto asItIs = [](SceneObject&) {};
        rows.Add(*kinds[0], asItIs);
        // Makes eleven rows, twelve with the one above. If there is only one kind, first and last
        // are the same and all twelve are copies of it.
        for (int row = 1; row < 12; ++row) rows.Add(*kinds[kinds.Size() - 1], asItIs);
        rows.Show();
    }

private:
    Field<ListScrollRect> list{this, "list", Engine::Unset::StaysEmpty};
    RecordRows rows{list};
    Engine::FieldList<SceneObject> kinds{this, "kinds", 1};
};

// Is itself the source of the grid's cells, through the interface it implements, and sets up the
// number input beside it.
class SampleParts : public Engine::Component, public GridViewContentFiller::IGridViewContentFiller {
public:
    void OnStart() override {
        count->Init(3, 10);
        grid->Rebuild();
    }

    int GetItemCount() override { return 14; }
    Engine::Vector2 GetMinWidthAndHeight(int) override { return {78, 78}; }
    Engine::RectTransform* GetListItem(int, Engine::RectTransform* cell) override {
        // A cell that the grid hands over is used again as it is; only without one is the model
        // cloned. The index can be ignored because all 14 cells look alike.
        return cell ? cell : gridCell->Clone().GetTransform().AsRect();
    }

    // Public because the keypad sample presses its button from outside.
    Field<CommonNumberInput> count{this, "count"};

private:
    Field<GridViewContentFiller> grid{this, "grid"};
    Field<SceneObject> gridCell{this, "gridCell"};
};

ENGINE_COMPONENT(SampleShipRow);
ENGINE_COMPONENT(SampleShipyard);
ENGINE_COMPONENT(SampleRows);
ENGINE_COMPONENT(SampleParts);

WINDOW_SAMPLE(Kit, shipyard) {
    stage.OpenTemplate("Samples/Shipyard");
}

WINDOW_SAMPLE(Kit, parts) {
    stage.OpenTemplate("Samples/Parts");
}

WINDOW_SAMPLE(Kit, keypad) {
    SampleParts& parts = *stage.OpenTemplate("Samples/Parts").Get<SampleParts>();
    // Gives OnStart its turn to set up the number input before the keypad is opened from it.
    stage.Step();
    parts.count->OnClickKeyboard();
}

}  // namespace Samples
