/*
 * Checks what the player is shown about a unit: the text panel, the rings around it, the box of a
 * fleet and an effect on a bar. The fixture is at once the battle, the UI world and the root that
 * the panel's parts ask for the stage and the player's ship. A test builds units, taps one and
 * reads the result back as a single string. Tap steps the world itself; a later change to a unit
 * needs another step before it is read.
 */
#include "battle/ai/BaseShipAI.h"
#include "battle/screens/setup/BattleShipStatus.h"
#include "battle/screens/setup/BattleVFX.h"
#include "battle/screens/setup/IVisibleUnitView.h"
#include "battle/units/Skirmish.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiWorld.h"
#include "ships/FullShipViewInfo.h"
#include "tables/world/StageSettings.h"
#include "ui/TestWidget.h"

namespace {

using namespace GameLogic;

/// The panel about a tapped unit. The player has submarines in stage 1, and enemies must come 4 closer to find them.
struct UnitScout : testing::Test, Skirmish, Engine::UiWorld, IVisibleUnitViewRoot {
    UnitScout() : Skirmish(TableManager::ConstantValues{{"PVEFormulaAntidetectRate", "0.5"}}) {
        LoadParameters(tables);
        tables.Load<TableManager::PVEStageSettings>("StageId|UseSubmarineShip", {"1|1", "2|0"});
        tables.Load<TableManager::ShipSettings>("ShipID|Type|Level|Name|Antidetect|SearchRange",
                                                {"101|1|1|Sub|4|60", "201|2|1|Escort|0|60"});
        tables.Load<TableManager::TowerSettings>(
            "TowerID|Name|Level|Suppress|TowerBasicInfo|SearchRange|Detect",
            {"1|Turret|2|7|about|30|9", "2|Fort|1|0|Thick walls|0|3", "3|Depot|1|9|about|0|0", "4|Wall|1|5|about|0|0"});
    }

    // Looks the row up on each call, so a test can change stageId between two taps.
    const TableManager::PVEStageSetting* StageSetting() const override {
        return TableManager::PVEStageSettings::Get(stageId);
    }
    // Whatever type is asked for, the answer is the Sub at level 1, whose Antidetect of 4 shortens
    // the detection rings.
    FullShipViewInfo GetShipViewInfo(EShipType) const override { return FullShipViewInfo::Create(Sub, 1); }

    void Tap(IUnit& unit) {
        Lookout view(unit);
        // Hidden parts are told as well, or one that an earlier tap had switched off could not
        // come back for this unit.
        for (auto* const part : panel->GetAllInChildren<IVisibleUnitView>(Engine::Inactive::Include))
            part->SetVisibleUnit(*this, view);
        UiWorld::Step();
    }
    /// The texts on the panel.
    std::string Seen() {
        std::string seen;
        // Empty texts are left out and the others joined by one blank, so expected strings need no
        // gaps for unused labels.
        for (const auto* const text : panel->GetAllInChildren<Engine::Text>())
            if (!text->GetText().empty()) seen += (seen.empty() ? "" : " ") + text->GetText();
        return seen;
    }
    /// The radii of the rings, and where they lie.
    std::string Rings() {
        std::string rings;
        for (const char* const name : {"SearchRing", "DetectRing"})
            if (const auto* const ring = GetScenes().FindObject(name))
                rings += Core::Format("{0} {1} at {2}; ", name, ring->GetTransform().LocalScale().x,
                                      ring->GetTransform().Position().x);
        return rings;
    }

    int stageId = 1;
    // Members are built after the base classes and before the constructor's body, so the UI world
    // stands by now but the tables are not loaded yet.
    Engine::Ref<Engine::SceneObject> panel =
        Engine::Service<Engine::Templates>().Read("Screen\n  UnitScout", "test")->Instantiate();
};

TEST_F(UnitScout, TellsWhatWasTapped) {
    struct Case {
        Handle<IUnit> unit;
        std::string head, foot;
    };
    // The foot depends on the unit: ships tell what they are weak against, while for towers the
    // Suppress column decides. Here 7 names a ship type, 0 falls back on TowerBasicInfo, 9 gives
    // no line and 5 gives the sentence about all ships. Each foot starts with the blank that Seen
    // puts between texts.
    for (const Case& c :
         {Case{Ship(Escort, CampType::Defender), "1 Escort x10", " WEAK AGAINST Battleship"},
          Case{Ship(Sub, CampType::Defender), "1 Sub x10", " WEAK AGAINST No type of ship"},
          Case{Build<IUnit>(Turret, UnitType::BattleBuilding), "2 Turret", " STRONG AGAINST Carrier"},
          Case{Build<IUnit>(Fort, UnitType::TargetableBuilding), "1 Fort", " Thick walls"},
          Case{Build<IUnit>(Depot, UnitType::TargetableBuilding), "1 Depot", ""},
          Case{Build<IUnit>(Wall, UnitType::TargetableBuilding), "1 Wall", " Equally strong against all ships."}}) {
        Tap(*c.unit);
        EXPECT_EQ(Seen(), c.head + " 0 Hit points 100 Attack 29 Defence 0 Detection 0" + c.foot);
    }
}

TEST_F(UnitScout, DrawsHowFarAUnitSees) {
    const auto escort = Ship(Escort, CampType::Defender, {5, 0, 0});
    // The ship table has no Detect column, so the value is set by hand, before the call that works
    // with it.
    escort->UnitInfo()->ShipBattleAbility->Detect = 10;
    escort->HandleBattleEffectWithDetect();
    const auto turret = Build<IUnit>(Turret, UnitType::BattleBuilding, {7, 0, 0});
    const auto blind = Build<IUnit>(Fort, UnitType::BattleBuilding);
    const auto depot = Build<IUnit>(Depot, UnitType::TargetableBuilding);
    Tap(*escort);
    // The 8 fits 10 less half of the submarine's 4, by the rate of 0.5. The turret's 5 below fits
    // 9 less the full 4.
    EXPECT_EQ(Rings(), "SearchRing 60 at 5; DetectRing 8 at 5; ");
    escort->Transform().SetPosition({6, 0, 0});
    // No new tap: the rings have to follow the unit by themselves.
    UiWorld::Step();
    EXPECT_EQ(Rings(), "SearchRing 60 at 6; DetectRing 8 at 6; ");
    Tap(*turret);
    EXPECT_EQ(Rings(), "SearchRing 30 at 7; DetectRing 5 at 7; ");
    // The Fort has no search range, and its Detect of 3 is less than the 4 that submarines take
    // off, so no ring is left.
    Tap(*blind);
    EXPECT_EQ(Rings(), "");
    // The turret brings the rings back first, so that the depot has something to remove.
    Tap(*turret);
    Tap(*depot);
    EXPECT_EQ(Rings(), "");

    stageId = 2;
    Tap(*escort);
    EXPECT_EQ(Rings(), "SearchRing 60 at 6; ") << "the player has no submarines";
    escort->Destroy(false);
    UiWorld::Step();
    EXPECT_EQ(Rings(), "");
}

TEST_F(UnitScout, TheBoxOfAShipTellsWhatIsLeftOfItsFleet) {
    auto& box = Engine::Service<Engine::Templates>()
                    .Read(
                        "Screen\n  Row +BattleShipStatus\n    Text _name\n    Text _amount\n    Text _hp\n"
                        "    Text _atk\n    Text _def\n    Text _anti",
                        "test")
                    ->Instantiate();
    const auto escort = Ship(Escort, CampType::Defender);
    // Changed after the ship was made, so the box must read the present state and not the 10 ships
    // it began with.
    escort->UnitInfo()->FleetSize = 7;
    escort->UnitInfo()->ShipBattleAbility->Antidetect = 2.5f;
    box.GetInChildren<BattleShipStatus>()->RefreshView(box.GetTransform(), *escort);
    std::string seen;
    for (const auto* const text : box.GetAllInChildren<Engine::Text>()) seen += text->GetText() + " ";
    // The values come in the order of the template's texts: name, 7 for the amount, then _hp,
    // _atk, _def and _anti.
    EXPECT_EQ(seen, "Escort 7 10 29 0 2.5 ");
}

TEST_F(UnitScout, AnEffectStaysOnTheFrontOfItsBar) {
    auto& screen = Engine::Service<Engine::Templates>()
                       .Read("Screen\n  Box +BattleVFX\n    Box MainObj free", "test")
                       ->Instantiate();
    UiWorld::Step();
    auto& bar = *screen.GetInChildren<BattleVFX>();
    const auto& effect = dynamic_cast<Engine::RectTransform&>(*bar.GetTransform().Find("MainObj"));
    const float width = effect.Size().x;
    // With no width every expected shift would be 0 and the comparisons below would prove nothing.
    ASSERT_GT(width, 0);
    // The shift is (0.5 - value) times the width: a full bar moves the effect half a width to the
    // left, an empty one half a width to the right. Each shift counts from the middle, not from
    // the value before.
    for (const auto& [value, shift] : {std::pair(0.5f, 0.0f), std::pair(1.0f, -0.5f), std::pair(0.0f, 0.5f)}) {
        bar.OnDefnederValueChanged(value);
        EXPECT_EQ(effect.AnchoredPosition(), Engine::Vector2(shift * width, 0)) << value;
    }
}

}  // namespace
