/*
 * Edits the players of a camp through the pages for captains, towers and equipment and checks what
 * is stored and what is shown. The data of two players is made first; Open starts the editor, and
 * Show brings up one page for one player. The pages are shared between the players, so a reference
 * taken for the first shows the second after a switch. Many tests therefore check that a
 * selection, a text or a value does not cross over. Lists count from 0, while captains and towers
 * count from 1.
 */
#include "tables/TestTables.h"
#include "tables/base/TowerSettings.h"
#include "tables/items/AbilitySettings.h"
#include "tables/ships/CaptainRankSettings.h"
#include "tables/ships/CaptainSettings.h"
#include "tables/ships/PartSettings.h"
#include "tools/simulator/editor/SimulatorScreen.h"
#include "tools/simulator/pages/SimulateEditorCaptainPage.h"
#include "tools/simulator/pages/SimulateEditorCaptainSetting.h"
#include "tools/simulator/pages/SimulateEditorDefenderPage.h"
#include "tools/simulator/pages/SimulateEditorEquipmentDetail.h"
#include "tools/simulator/pages/SimulateEditorEquipmentPage.h"
#include "tools/simulator/pages/SimulateEditorTowerPage.h"
#include "tools/simulator/pages/SimulateEditorTowerUI.h"

namespace SimulateEditor {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::SizeIs;
using testing::StartsWith;

constexpr int Submarine = 3, Battleship = 4, Destroyer = 5;

/// The pages of a player's window, each as it is when its tab is open.
class PlayerPages : public SimulatorScreen {
protected:
    // Takes the page as a pointer to a field of the player's window, so that one method serves the
    // different pages. Edit opens the window for the player, and activating the page stands for a
    // press on its tab.
    template <class Page>
    Page& Show(Engine::Field<Page> SimulateEditorPlayerWindow::*page, int corp) {
        Page& shown = *(Edit(CampType::Defender, corp).*page);
        shown.GetObject().SetActive(true);
        return shown;
    }
    static std::vector<std::string> OptionsOf(const Engine::Dropdown& list) {
        std::vector<std::string> texts;
        for (const auto& option : list.Options()) texts.push_back(option->text);
        return texts;
    }

    // Both players share these objects with the editor's data: what a test writes here before Open
    // is shown, and what a page stores can be read here.
    std::shared_ptr<SimulatePlayerData> first = data.Defender.CreatePlayerData(1);
    std::shared_ptr<SimulatePlayerData> second = data.Defender.CreatePlayerData(2);
};

class CaptainPage : public PlayerPages {
protected:
    SimulateEditorCaptainUI& Captains(int corp) {
        return *Show(&SimulateEditorPlayerWindow::CaptainPage, corp).CaptainUI;
    }
    // The index is that of the captain, from 1, while the rows start at 0. An index without a row
    // throws.
    SimulateEditorCaptainSetting& Row(SimulateEditorCaptainUI& captains, int index) {
        return static_cast<SimulateEditorCaptainSetting&>(*Rows(captains).at(std::size_t(index - 1)));
    }
};

TEST_F(CaptainPage, KeepsThePlayersApart) {
    first->CaptainGroup.CaptainDict[1] = {3, 12, 4, 5, 0};
    second->CaptainGroup.CaptainDict[1] = {99, 77, 1, 5, 0};  // unknown to the tables
    // A copy, because a list that lacks 99 might fall back to another choice and write it into the
    // data.
    const auto saved = second->CaptainGroup.CaptainDict;
    Open();
    // The second round returns to the first player after the other has been shown, which would
    // reveal values left over from him.
    for (int round = 0; round < 2; ++round) {
        SimulateEditorCaptainUI& captains = Captains(1);
        EXPECT_EQ(Row(captains, 1).LevelDropdown->captionText->GetText(), "12");
        SelectRow(captains, 1);
        Camp(CampType::Defender).PlayerUI->GetObject().SetActive(false);
        Captains(2);
        // The same page object now shows the second player, so selection, detail and skill list
        // have to be empty.
        EXPECT_FALSE(Row(captains, 1).IsSelect());
        EXPECT_EQ(captains.CaptainDetail->LeftText->GetText(), "");
        EXPECT_THAT(OptionsOf(*captains.RandomSkillDropdown), ElementsAre());
        // Values that the tables do not know are shown as they are and not swapped for a known
        // one.
        EXPECT_EQ(Row(captains, 1).CaptainDropdown->captionText->GetText(), "99");
        EXPECT_EQ(Row(captains, 1).LevelDropdown->captionText->GetText(), "77");
    }
    EXPECT_EQ(first->CaptainGroup.CaptainDict[1], (SimulateCaptain{3, 12, 4, 5, 0}));
    EXPECT_EQ(second->CaptainGroup.CaptainDict[1], saved.find(1)->second);

    SimulateEditorCaptainUI& captains = Captains(2);
    SelectRow(captains, 1);
    EXPECT_THAT(captains.CaptainDetail->LeftText->GetText(), HasSubstr("等級: 77"));
    captains.DefaultButton->Press();
    EXPECT_EQ(captains.CaptainDetail->LeftText->GetText(), "");
    // After the reset the list has just the captains of the tables; the extra entry for 99 is
    // gone.
    EXPECT_THAT(OptionsOf(*Row(captains, 1).CaptainDropdown), SizeIs(SimulateEditor::CaptainIDList().size()));
}

TEST_F(CaptainPage, StoresChoicesAndShowsTheSelectedCaptain) {
    Open();
    SimulateEditorCaptainUI& captains = Captains(1);
    SelectRow(captains, 2);
    // The choices are places in lists: place 9 is level 10 and place 2 is quality 3. The last two
    // values, 5 and 0, are the defaults that no choice has touched.
    Row(captains, 2).CaptainDropdown->SetValue(1);
    Row(captains, 2).LevelDropdown->SetValue(9);
    Row(captains, 2).QualityDropdown->SetValue(2);
    const SimulateCaptain& captain = first->CaptainGroup.CaptainDict[2];
    EXPECT_EQ(captain, (SimulateCaptain{1, 10, 3, 5, 0}));
    EXPECT_THAT(captains.CaptainDetail->LeftText->GetText(), StartsWith("單一能力\n\n等級: 10\n品質: 3\n"));
    EXPECT_THAT(captains.CaptainGroupDetail->LeftText->GetText(), HasSubstr(": ")) << "his abilities";
    captains.RandomSkillDropdown->SetValue(1);
    // The first skill of the table stands at place 1, behind one other entry.
    EXPECT_EQ(captain.RandomSkillID, TableManager::CaptainSkillSettings::GetAll().begin()->CaptainSkillID);
    captains.CountDropdown->SetValue(0);
    EXPECT_EQ(first->CaptainGroup.CaptainCount, 1);
    captains.DefaultButton->Press();
    EXPECT_EQ(first->CaptainGroup.CaptainDict[2].ID, 0);
}

class CaptainDetails : public CaptainPage {
protected:
    CaptainDetails() {
        // Captain 2 has a skill 99 that is in no table. Skill 1 leads to ability 11 of type 7,
        // worth 0.5 at quality 1, and skill 2 to ability 12 of type 2, worth 3. The levels give
        // 12.7 and 20 of type 11. The 9 in the last column would stand out in a sum if the wrong
        // quality were read.
        few.Load<TableManager::CaptainSettings>("CaptainID|CaptainSkill1|CaptainSkill2|CaptainSkill3|CaptainSkill4",
                                                {"1|1|2|1|2", "2|2|2|99|2"});
        few.Load<TableManager::CaptainSkillSettings>("CaptainSkillID|Name|Ability", {"1|One|11", "2|Two|12"});
        few.Load<TableManager::AbilitySettings>("AbilityID|Type|ValueQuality1|ValueQuality5",
                                                {"11|7|0.5|9", "12|2|3|9", "21|11|12.7|9", "22|11|20|9"});
        few.Load<TableManager::CaptainLevelSettings>("CaptainLevel|Ability1", {"1|21", "2|22"});
    }
    void SetUnlock(int unlock) {
        few.Load<TableManager::CaptainRankSettings>("CaptainRankID|Unlock", {"1|" + std::to_string(unlock)});
    }

    TableManager::TestTables few;
};

// Captain 1 has the skills 1, 2, 1, 2 and the random skill 1. An unlock of 3 opens 1, 2, 1, with
// 0.5 + 0.5 = 1 for type 7; 4 adds a line but nothing to that sum. With 5 the random skill counts
// too, which makes 1.5. With 6 the captain's own text has one line fewer, while the sum stays.
TEST_F(CaptainDetails, CountTheSkillsThatTheRankOpens) {
    struct Case {
        int unlock;
        std::size_t skillsOffered;
        int linesOfOne;
        const char* sumOfType7;
    };
    for (const Case& c :
         {Case{3, 1, 3, ": 1\n"}, Case{4, 1, 4, ": 1\n"}, Case{5, 3, 5, ": 1.5\n"}, Case{6, 3, 4, ": 1.5\n"}}) {
        SetUnlock(c.unlock);
        SimulateCaptainGroup group;
        group.UpdateCaptain(1, 1, 1, 5, 1);
        group.UpdateCaptainSkill(1, 1);
        Engine::SceneObject& page = editor.GetObject();
        // No window has been opened here, so the page is inactive and has to be searched for as
        // such.
        auto& captains = *page.GetInChildren<SimulateEditorCaptainUI>(Engine::Inactive::Include);
        captains.Init(std::make_shared<SimulateCaptainGroup>(group));
        captains.UpdateRandomSkill(1, 1, 1, 1, 0);
        // Below an unlock of 5 the list has a single entry; from 5 on the two skills of the table
        // join it.
        EXPECT_THAT(OptionsOf(*captains.RandomSkillDropdown), SizeIs(c.skillsOffered)) << c.unlock;
        captains.CaptainDetail->ShowCaptainDetail(1, 1, 5, 1, 1);
        const std::string one = captains.CaptainDetail->LeftText->GetText();
        // The lines for level and quality have a colon each, and each opened skill adds one more.
        EXPECT_EQ(std::ranges::count(one, ':'), 2 + c.linesOfOne) << one;
        // The 12.7 of the level's ability is shown without its fraction.
        EXPECT_EQ(captains.CaptainDetail->RightText->GetText(), "\n艦隊規模加值: 12");
        EXPECT_THAT(captains.CaptainGroupDetail->LeftText->GetText(), testing::EndsWith(c.sumOfType7)) << c.unlock;
    }
}

TEST_F(CaptainDetails, SumTheAbilitiesOfAllInUse) {
    SetUnlock(4);
    // A count of 4 leaves out the captain at place 5. Type 2 gets 3 + 3 from the first and 3 + 3 +
    // 3 from the third, 15 in all, as the unknown skill 99 adds nothing. Type 7 gets 0.5 + 0.5
    // from the first. With the fifth it would be 21 and 2.
    first->CaptainGroup.CaptainDict = {{1, {1, 1, 1, 1, 0}}, {3, {2, 2, 1, 1, 0}}, {5, {1, 1, 1, 1, 0}}};
    first->CaptainGroup.CaptainCount = 4;
    Open();
    const SimulateEditorCaptainGroupDetail& all = *Captains(1).CaptainGroupDetail;
    EXPECT_EQ(all.LeftText->GetText(), "所有能力\n\n: 15\n: 1\n");
    // The bonus to the fleet size is not summed: 12 and 20 do not become 32.
    EXPECT_EQ(all.RightText->GetText(), "\n艦隊規模加值: 20") << "that of the last one";
}

class TowerPage : public PlayerPages {
protected:
    SimulateEditorTowerSetting& Towers(int corp) {
        return *Show(&SimulateEditorPlayerWindow::TowerPage, corp).UITowerSetting;
    }
    SimulateEditorTowerUI& Row(SimulateEditorTowerSetting& towers, int index) {
        return static_cast<SimulateEditorTowerUI&>(*Rows(towers).at(std::size_t(index - 1)));
    }
    static int TableCount(int towerID) { return TableManager::TowerSettings::Get(towerID)->Count; }
};

TEST_F(TowerPage, AStageHasOneTowerWithTheCountOfTheTable) {
    first->DoorTower.TowerDict = {{1, {101, 7}}, {2, {102, 8}}};
    second->DoorTower.TowerDict = {{1, {102, 9}}};
    second->DoorTower.Mode = DoorMode::PVE;
    Open();
    SimulateEditorTowerSetting& towers = Towers(1);
    // The switch to PVE replaces the counts 7 and 8 by those of the table, even for the second
    // tower, which no longer has a row.
    towers.ModeDropdown->SetValue(int(DoorMode::PVE));
    EXPECT_THAT(Rows(towers), SizeIs(1));
    EXPECT_TRUE(Row(towers, 1).TowerCountInput->readOnly);
    EXPECT_FALSE(towers.CountDropdown->IsActiveAndEnabled() || towers.DefaultButton->IsActiveAndEnabled());
    EXPECT_EQ(first->DoorTower.TowerDict[1], (SimulateTower{101, TableCount(101)}));
    EXPECT_EQ(first->DoorTower.TowerDict[2], (SimulateTower{102, TableCount(102)}));

    Towers(2);
    EXPECT_THAT(Rows(towers), SizeIs(1)) << "the mode is that of the player before, but his rows are not";
    EXPECT_TRUE(Row(towers, 1).TowerCountInput->readOnly);
    // The last tower of the list, so that the choice is another one than before. Its count has to
    // come along from the table.
    const int other = SimulateEditor::TowerIDList().back();
    Row(towers, 1).TowerNameDropdown->SetValue(int(SimulateEditor::TowerIDList().size()) - 1);
    EXPECT_EQ(second->DoorTower.TowerDict[1], (SimulateTower{other, TableCount(other)}));

    towers.ModeDropdown->SetValue(int(DoorMode::Player));
    EXPECT_THAT(Rows(towers), SizeIs(4));
    // This row had no entry in the data. Typing a count makes one, with 0 for the tower that is
    // not chosen yet.
    Row(towers, 4).TowerCountInput->SetText("30");
    EXPECT_EQ(second->DoorTower.TowerDict[4], (SimulateTower{0, 30}));
    EXPECT_FALSE(Row(towers, 4).TowerCountInput->readOnly);
    // Nothing done on the second player's page may reach the first.
    EXPECT_EQ(first->DoorTower.TowerDict[1].TowerID, 101);
    towers.CountDropdown->SetValue(1);
    EXPECT_EQ(second->DoorTower.TowerCount, 2);
}

TEST_F(TowerPage, ShowsTheSelectedTower) {
    // The texts below show the figures of tower 101 from the real tables, so a change to that row
    // changes what is expected here.
    first->DoorTower.TowerDict = {{1, {101, 7}}};
    Open();
    SimulateEditorTowerSetting& towers = Towers(1);
    SelectRow(towers, 1);
    EXPECT_THAT(towers.SelectTowerTitle->GetText(), StartsWith("1 "));
    EXPECT_THAT(towers.TowerDetail->LeftText->GetText(), StartsWith("塔屬性\n最大耐久: 3000\n攻擊力: 60\n"));
    EXPECT_THAT(towers.TowerFormulaDetail->LeftText->GetText(), HasSubstr("\n建物攻擊力: 60\n"));
    EXPECT_THAT(towers.TowerFormulaDetail->RightText->GetText(),
                StartsWith("\n攻擊範圍: 24\n潛艦偵察力: 22\n\n\n彈藥"));
    EXPECT_THAT(towers.TowerSkillDetail->RightText->GetText(), StartsWith("塔技能\n"));
    Towers(2);
    // The two texts are joined, so that one comparison shows both to be empty after the switch.
    EXPECT_EQ(towers.SelectTowerTitle->GetText() + towers.TowerDetail->LeftText->GetText(), "");
}

TEST_F(TowerPage, TheGateIsThatOfADefender) {
    // Two corps share a code, which must be offered once, and the code of corp 6 must not be
    // offered at all.
    data.Defender.PlayerCodeDict = {{1, "Defender01"}, {2, "Defender02"}, {3, "Defender01"}, {6, "Elsewhere"}};
    first->DoorTower.TowerCount = 2;
    // Of the three towers one is listed: the second has no id, and the third lies beyond the count
    // of 2.
    first->DoorTower.TowerDict = {{1, {101, 7}}, {2, {0, 8}}, {3, {102, 9}}};
    data.DoorPlayerCode = "Defender01";
    Open();
    auto& page = *editor.GetObject().GetInChildren<SimulateEditorDefenderPage>(Engine::Inactive::Include);
    // The data is changed behind the page's back, which it notices when it is shown anew.
    const auto showAgain = [&page] {
        page.GetObject().SetActive(false);
        page.GetObject().SetActive(true);
    };
    showAgain();
    EXPECT_THAT(OptionsOf(*page.DoorPlayerDropDown), ElementsAre("", "Defender01", "Defender02"));
    EXPECT_EQ(page.DoorInformation->GetText(), SimulateEditor::TowerNameList()[1] + " 7\n");
    page.DoorPlayerDropDown->SetValue(2);
    EXPECT_EQ(data.DoorPlayerCode, "Defender02");
    // The second defender has no towers, so the text of the first one's gate must go.
    EXPECT_EQ(page.DoorInformation->GetText(), "");
    // With one corp left, "Defender02" is no longer offered. The list falls back to its empty
    // entry, and the stored code has to follow.
    data.Defender.CorpCount = 1;
    showAgain();
    EXPECT_EQ(page.DoorPlayerDropDown->Value(), 0);
    EXPECT_EQ(data.DoorPlayerCode, "") << "what is shown is what defends";
}

class EquipmentPage : public PlayerPages {
protected:
    SimulateEditorEquipmentPage& Equipment(int corp) { return Show(&SimulateEditorPlayerWindow::EquipmentPage, corp); }
    // Turns the selection of one kind of ship on or off. The toggles begin with the submarine, so
    // the battleship, 4, has index 1.
    static void Press(SimulateEditorEquipmentPage& page, int unitType) {
        page.PlayerEquipmentUI->ShipUIs[std::size_t(unitType - Submarine)]->SelectToggle->Press();
    }
    static std::string Shown(const Engine::Dropdown& list) { return list.captionText->GetText(); }
    // A reference into the first player's data, so it serves both to prepare a part and to read
    // what the page stored. Slot 0 is the weapon.
    SimulateEquipment& Slot(int unitType, std::size_t index = 0) {
        return first->ShipEquipment.EquipmentDict[unitType][index];
    }
};

TEST_F(EquipmentPage, AnEditChangesOnlyItsFieldInAllSelectedKinds) {
    Slot(Submarine) = {11, 2, 3};
    Slot(Battleship) = {41, 5, 3};
    Open();
    SimulateEditorEquipmentPage& page = Equipment(1);
    SimulateEquipmentUI& weapon = *page.EquipmentUIs[0];
    EXPECT_EQ(weapon.Title->GetText(), "武器");
    EXPECT_THAT(OptionsOf(*weapon.EquipmentDropdown), SizeIs(0)) << "nothing is selected";
    Press(page, Submarine);
    EXPECT_THAT(weapon.Detail->GetText(), HasSubstr("攻擊力: "));
    EXPECT_NE(weapon.SkillUIs[0]->SkillDetailText->GetText(), "");
    Press(page, Battleship);
    // A field in which the selected kinds differ shows "--"; here these are part and level, hence
    // four dashes. The quality is 3 for both and keeps its name.
    EXPECT_EQ(Shown(*weapon.EquipmentDropdown) + Shown(*weapon.LevelDropdown), "----");
    EXPECT_EQ(Shown(*weapon.QualityDropdown), "Rare");
    EXPECT_EQ(weapon.Detail->GetText(), "");
    // Just the level is written to both kinds. Their different parts, 11 and 41, must not be
    // replaced by the "--" that is shown for them.
    weapon.LevelDropdown->SetValue(0);
    EXPECT_EQ(Slot(Submarine), (SimulateEquipment{11, 0, 3}));
    EXPECT_EQ(Slot(Battleship), (SimulateEquipment{41, 0, 3}));
    EXPECT_EQ(Shown(*weapon.LevelDropdown), "+0");
    // The levels +0 to +15. Now that both kinds agree, there is no entry for "--" any more.
    EXPECT_THAT(OptionsOf(*weapon.LevelDropdown), SizeIs(16));
    weapon.EquipmentDropdown->SetValue(0);
    EXPECT_EQ(Slot(Submarine).ItemID + Slot(Battleship).ItemID, 0);
    // The destroyer was not selected and keeps its empty slot.
    EXPECT_EQ(Slot(Destroyer), SimulateEquipment());
}

TEST_F(EquipmentPage, OffersThePartsOfTheFirstSelectedKind) {
    Open();
    SimulateEditorEquipmentPage& page = Equipment(1);
    Press(page, Submarine);
    Press(page, Destroyer);
    // The second press takes the submarine out again, so the destroyer is the first kind selected
    // and its parts must be the ones offered.
    Press(page, Submarine);
    SimulateEquipmentUI& weapon = *page.EquipmentUIs[0];
    weapon.EquipmentDropdown->SetValue(1);
    const auto* const part = TableManager::PartBaseSettings::Get(Slot(Destroyer).ItemID);
    ASSERT_TRUE(part);
    EXPECT_EQ(part->Ship, int(EShipType::EDestroyer));
    EXPECT_EQ(Slot(Submarine).ItemID, 0);
}

TEST_F(EquipmentPage, TheTogglesFollowEachOther) {
    Open();
    SimulateEditorEquipmentPage& page = Equipment(1);
    SimulateEditorPlayerEquipment& player = *page.PlayerEquipmentUI;
    page.SelectAllToggle->Press();
    EXPECT_TRUE(player.IsSelect());
    // Place 4 in the list is quality 5, and with everything selected it goes into the fifth slot
    // of each kind.
    page.EquipmentUIs[4]->QualityDropdown->SetValue(4);
    for (const auto& [kind, slots] : first->ShipEquipment.EquipmentDict) EXPECT_EQ(slots[4].Quality, 5) << kind;
    Press(page, Battleship);
    // Taking out one kind turns off both toggles above it; the player's toggle below then brings
    // the whole selection back.
    EXPECT_FALSE(player.IsSelect() || page.SelectAllToggle->IsOn());
    player.PlayerToggle->Press();
    EXPECT_TRUE(page.SelectAllToggle->IsOn());
    // A change of player drops the selection. That must happen without writing the emptied lists
    // into the first player's data.
    Equipment(2);
    EXPECT_FALSE(player.IsSelect() || page.SelectAllToggle->IsOn() || player.ShipUIs[0]->IsSelect());
    EXPECT_THAT(OptionsOf(*page.EquipmentUIs[0]->LevelDropdown), SizeIs(0));
    EXPECT_EQ(first->ShipEquipment.EquipmentDict[Submarine][4].Quality, 5);
}

TEST_F(EquipmentPage, TheDetailListsASetOnlyWhileItIsWhole) {
    // Five parts that form a set, put into the slots in falling order so that the sorting of the
    // detail can be seen. The submarine gets one part and so has no set.
    const int parts[] = {45, 44, 43, 42, 41};
    for (std::size_t i = 0; i < 5; ++i) Slot(Battleship, i) = {parts[i], 15, 5};
    Slot(Submarine) = {11, 1, 5};
    Open();
    SimulateEditorFleetSetting& fleets = *Edit(CampType::Defender, 1).ShipPage->UIFleetSetting;
    SimulateEditorEquipmentDetail& detail = *fleets.EquipmentDetail;
    constexpr int aBattleship = 401;
    fleets.ShowDetail(aBattleship);
    EXPECT_NE(detail.PartSetDetail->GetText(), "");
    // The detail begins with the weapon, 41, although that is in the last slot. It must sort a
    // copy, as the next check on the data shows.
    EXPECT_THAT(detail.RightText->GetText(), StartsWith("武器 ")) << "by the ids of the parts";
    EXPECT_EQ(Slot(Battleship).ItemID, 45) << "the slots stay where they are";
    // The same detail is used for another kind, so the text of the battleship's set has to be
    // cleared.
    detail.ShowEquipmentDetail(Submarine, first->ShipEquipment);
    EXPECT_EQ(detail.PartSetDetail->GetText(), "");
    EXPECT_THAT(detail.LeftText->GetText(), HasSubstr("攻擊力: "));
}

}  // namespace
}  // namespace SimulateEditor
