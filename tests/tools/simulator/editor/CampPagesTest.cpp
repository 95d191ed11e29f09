/*
 * Works the simulator's pages like a designer and compares what they show with the set-up behind
 * them. A camp links corp numbers to player codes and keeps the players separately, which is why
 * two corps can share one player and why a player can outlive his link. Tests usually fill the
 * set-up first and then open the pages, select rows and press buttons. Several of them switch
 * between players or lists on purpose, since the same window and rows are used again and must not
 * carry anything over.
 */
#include "battle/formulas/BattleFormula.h"
#include "tables/ships/ShipSettings.h"
#include "tools/simulator/editor/SimulatorScreen.h"

namespace SimulateEditor {
namespace {

using testing::ElementsAre;
using testing::Pair;
using testing::SizeIs;

std::vector<std::string> OptionsOf(const Engine::Dropdown& list) {
    std::vector<std::string> texts;
    for (const auto& option : list.Options()) texts.push_back(option->text);
    return texts;
}

TEST_F(SimulatorScreen, ACorpGetsItsOwnPlayerWhenHeIsFirstEdited) {
    // The count has to be raised before the pages are built, as Edit can only select a row that
    // exists.
    data.Defender.CorpCount = 12;
    Open();
    SimulateEditorPlayerWindow& window = Edit(CampType::Defender, 12);
    EXPECT_TRUE(window.GetObject().IsActive());
    EXPECT_EQ(window.CodeLabel->GetText(), "Defender12");
    EXPECT_THAT(data.Defender.PlayerCodeDict, ElementsAre(Pair(12, "Defender12")));
    EXPECT_TRUE(data.Defender.GetPlayerData(12));
    EXPECT_THAT(Rows(*window.ShipPage->UIFleetSetting), SizeIs(SimulatePlayerData::MAX_FLEET));
    // Rows count from 0 and corps from 1, so row 11 is corp 12.
    EXPECT_EQ(Text(*Rows(Camp(CampType::Defender))[11], "textComponent"), "")
        << "the list follows when the window closes";
    window.OnClose();
    EXPECT_EQ(Text(*Rows(Camp(CampType::Defender))[11], "textComponent"), "Defender12");
}

TEST_F(SimulatorScreen, CorpsMayShareAPlayerAndLetGoOfHim) {
    // Corp 2 is left without a player, so that it can be given one below.
    for (const int corp : {1, 3}) data.Attacker.CreatePlayerData(corp);
    Open();
    SimulateEditorCampUI& camp = Camp(CampType::Attacker);
    SelectRow(camp, 3);  // which chooses his player for the next one
    SelectRow(camp, 2);
    camp.ReplaceButton->Press();
    EXPECT_EQ(data.Attacker.GetPlayerData(2), data.Attacker.GetPlayerData(3));
    EXPECT_EQ(Text(*Rows(camp)[1], "textComponent"), "Attacker03");
    // A code is offered once, although two corps now use the second one.
    EXPECT_THAT(OptionsOf(*camp.ReplaceDropdown), ElementsAre("Attacker01", "Attacker03"));
    SelectRow(camp, 1);
    camp.ClearButton->Press();
    // The links keep the order in which they were made: corp 3 had his player from the start, corp
    // 2 got him by the button. Clearing corp 1 removes its link only, so both players are still
    // there.
    EXPECT_THAT(data.Attacker.PlayerCodeDict, ElementsAre(Pair(3, "Attacker03"), Pair(2, "Attacker03")));
    EXPECT_THAT(data.Attacker.PlayerDataDict, SizeIs(2));
    camp.DefaultButton->Press();
    EXPECT_EQ(Text(*Rows(camp)[1], "textComponent"), "");
    EXPECT_TRUE(data.Attacker.PlayerCodeDict.empty() && data.Attacker.PlayerDataDict.empty());
    // Resetting the camp removes links and players alike, which leaves nothing to offer. Pressing
    // the button on such an empty list must do nothing.
    EXPECT_THAT(OptionsOf(*camp.ReplaceDropdown), ElementsAre());
    camp.ReplaceButton->Press();
    EXPECT_TRUE(data.Attacker.PlayerCodeDict.empty()) << "there is no code to choose";
}

TEST_F(SimulatorScreen, TheListHasAsManyRowsAsAreInUse) {
    Open();
    SimulateEditorCampUI& camp = Camp(CampType::Attacker);
    EXPECT_THAT(Rows(camp), SizeIs(SimulateCamp::DefaultCorpCount));
    // This row is hidden by the shorter list and shown again by the longer one, which is how a
    // leftover selection would come to light.
    SelectRow(camp, 5);
    // The value is an index, so 2 stands for three rows, and 9 below for ten.
    camp.CountDropdown->SetValue(2);
    EXPECT_THAT(Rows(camp), SizeIs(3));
    EXPECT_EQ(data.Attacker.CorpCount, 3);
    camp.CountDropdown->SetValue(9);
    EXPECT_THAT(Rows(camp), SizeIs(10));
    EXPECT_FALSE(Rows(camp)[4]->IsSelect()) << "what is hidden is not selected";
    EXPECT_TRUE(Rows(camp)[0]->IsSelect());
    // Without a further choice the button edits the first corp, to which the selection has fallen
    // back.
    camp.EditButton->Press();
    EXPECT_EQ(camp.PlayerUI->CodeLabel->GetText(), "Attacker01");
}

/// One window edits all players.
TEST_F(SimulatorScreen, APlayerSeesOnlyHisOwnFleets) {
    const auto first = data.Defender.CreatePlayerData(1), second = data.Defender.CreatePlayerData(2);
    first->FleetCount = 7;
    // Every fleet gets a different count, 11 to 17, so mixed-up rows would be noticed.
    for (int fleet = 1; fleet <= 7; ++fleet) first->UpdateShipData(fleet, 101, 10 + fleet, 3);
    const auto third = data.Defender.CreatePlayerData(3);
    second->FleetCount = 0;  // as an old text has it
    second->Wave = 2;
    second->UpdateShipData(1, 205, 8, 1);
    second->UpdateShipData(2, 10105, 9, 1);  // an alien's ship, which designers cannot choose
    Open();
    // The second round opens the first player after the others have used the window, so his seven
    // rows must come back from a list that was empty.
    for (int round = 0; round < 2; ++round) {
        SimulateEditorShipPage& page = *Edit(CampType::Defender, 1).ShipPage;
        ASSERT_THAT(Rows(*page.UIFleetSetting), SizeIs(7));
        EXPECT_TRUE(
            static_cast<SimulateEditorShipUI*>(Rows(*page.UIFleetSetting)[6])->FleetCountInput->IsActiveAndEnabled());
        // The next players have no row 7. If this selection lived on, showing them could store a
        // seventh fleet for them, which the last check rules out.
        SelectRow(*page.UIFleetSetting, 7);
        Edit(CampType::Defender, 3);
        Edit(CampType::Defender, 2);
        EXPECT_THAT(Rows(*page.UIFleetSetting), SizeIs(0));
        EXPECT_EQ(page.WaveInput->GetText(), "2");
    }
    EXPECT_EQ(first->ShipDataDict.find(7)->second.Count, 17);
    EXPECT_EQ(second->ShipDataDict.find(1)->second.ID, 205);
    // The list does not offer this ship, yet merely showing the fleet must leave its ID alone.
    EXPECT_EQ(second->ShipDataDict.find(2)->second.ID, 10105);
    EXPECT_EQ(second->FleetCount, 0) << "only the designer changes it";
    EXPECT_FALSE(second->ShipDataDict.contains(7) || third->ShipDataDict.contains(7)) << "they have five at most";
}

TEST_F(SimulatorScreen, ACountThatTheListLacksIsShownAndGivesWayToAnyOther) {
    const auto player = data.Attacker.CreatePlayerData(1);
    Open();
    // The pairs are the stored count and the index chosen afterwards: 60 gives way to index 4,
    // thus 5, and 0 gives way to index 0, thus 1.
    for (const auto& [count, option] : {std::pair{60, 4}, {0, 0}}) {
        player->FleetCount = count;
        Engine::Dropdown& list = *Edit(CampType::Attacker, 1).ShipPage->UIFleetSetting->CountDropdown;
        EXPECT_EQ(list.Options()[std::size_t(list.Value())]->text.Get(), std::to_string(count));
        // Showing the odd count must not write anything back. Its extra option disappears as soon
        // as another is chosen.
        EXPECT_EQ(player->FleetCount, count);
        list.SetValue(option);
        EXPECT_EQ(player->FleetCount, option + 1);
        EXPECT_THAT(OptionsOf(list), ElementsAre("1", "2", "3", "4", "5"));
    }
}

TEST_F(SimulatorScreen, EditsOfAFleetAreStoredAtOnceAndShownWhileItIsSelected) {
    const auto player = data.Attacker.CreatePlayerData(1);
    player->UpdateShipData(1, 101, 10, 1);
    Open();
    SimulateEditorShipPage& page = *Edit(CampType::Attacker, 1).ShipPage;
    page.WaveInput->SetText("4");
    EXPECT_EQ(player->Wave, 4);
    SimulateEditorFleetSetting& fleets = *page.UIFleetSetting;
    auto& row = static_cast<SimulateEditorShipUI&>(*Rows(fleets)[0]);
    EXPECT_FALSE(row.FleetCountInput->IsActiveAndEnabled()) << "only the main defender has several";
    const auto write = [&](const char* text) { row.ShipCountObj->Get<Engine::InputField>()->SetText(text); };
    const auto count = [&] { return player->ShipDataDict.find(1)->second.Count; };
    write("25");
    EXPECT_EQ(count(), 25);
    // Empty and negative input is ignored, so the last good count stays.
    write("");
    EXPECT_EQ(count(), 25);
    write("-5");
    EXPECT_EQ(count(), 25);
    // Eleven nines are typed and nine are kept.
    write("99999999999");
    EXPECT_EQ(count(), 999'999'999) << "the field takes no more digits";
    // The edits above were stored without the row being selected, and without a selection no
    // details appear.
    EXPECT_EQ(fleets.SelectShipTitle->GetText(), "");
    EXPECT_EQ(fleets.ShipDetail->LeftText->GetText(), "");

    SelectRow(fleets, 1);
    EXPECT_THAT(fleets.SelectShipTitle->GetText(), testing::StartsWith("1 "));
    page.Refresh();  // the tab is opened again
    EXPECT_THAT(fleets.ShipDetail->LeftText->GetText(), testing::StartsWith("船艦屬性\n等級: 1\n最大耐久: "));
    // Attack and defence are read from the table, so the check holds when the table's numbers
    // change.
    const auto* const ship = TableManager::ShipSettings::Get(101);
    EXPECT_THAT(fleets.FormulaDetail->LeftText->GetText(),
                testing::HasSubstr(Core::Format("戰鬥防禦力: {0}\n戰鬥攻擊力: {1}\n", ship->Defense, ship->Attack)));
    // The caption tells how far a destroyer suppresses this ship, so the destroyer comes first in
    // the call and the ship's own type second.
    constexpr int submarine = 1, destroyer = 2;
    EXPECT_THAT(fleets.FormulaDetail->RightText->GetText(),
                testing::HasSubstr(Core::Format(
                    "被驅逐艦剋制率: {0}\n", GameLogic::BattleFormula::GetSuppressRate(destroyer, {}, submarine, {}))));
    // The first option means no ship: the ID becomes 0 and the details go blank, although the row
    // is still selected.
    row.ShipNameObj->Get<Engine::Dropdown>()->SetValue(0);
    EXPECT_EQ(player->ShipDataDict.find(1)->second.ID, 0);
    EXPECT_EQ(fleets.ShipDetail->LeftText->GetText() + fleets.FormulaDetail->LeftText->GetText(), "");
    fleets.DefaultButton->Press();
    // The entry stays in the dictionary with a count of 0; were it removed, this lookup would
    // follow an end iterator.
    EXPECT_EQ(count(), 0);
}

}  // namespace
}  // namespace SimulateEditor
