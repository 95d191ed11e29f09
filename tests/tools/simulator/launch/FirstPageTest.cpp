/*
 * Works the first page of the simulator as a designer would, through its inputs, lists and
 * buttons, and compares what it writes to disk, what it keeps in the shared data and what its
 * message says. The fixture moves the content folder into the temporary folder of the world, so
 * that saving and deleting cannot touch the real set-ups. Open has to come before the page is
 * used, while files may be laid out earlier. Pressing the log button computes battles at once and
 * leaves their result in the message.
 */
#include <filesystem>
#include <set>

#include "engine/device/Files.h"
#include "tools/simulator/editor/SimulatorScreen.h"
#include "tools/workshop/LinkAllBut.h"

namespace SimulateEditor {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class FirstPage : public SimulatorScreen {
protected:
    // Builds a content folder in which just Config and TableSetting lead to the real files, by
    // links. The folder of the set-ups does not exist at first.
    FirstPage() {
        // A reference, so that the assignment at the end changes the service itself. The old value
        // must be used for the links before that.
        auto& content = world.Service<Engine::Folders>().content;
        const std::filesystem::path assets = content / "Assets/PublicAssets", copy = world.folder.path / "content";
        std::filesystem::create_directories(copy / "Assets/PublicAssets");
        // The targets are made canonical because a relative link would be resolved from the place
        // of the link, not from the working folder.
        for (const char* const name : {"Config", "TableSetting"})
            std::filesystem::create_symlink(std::filesystem::canonical(assets / name),
                                            copy / "Assets/PublicAssets" / name);
        content = copy;
    }
    std::vector<std::string> Files() const {
        std::vector<std::string> names;
        for (const auto& file : std::filesystem::directory_iterator(folder)) names.push_back(file.path().filename());
        // A directory_iterator gives the names in no fixed order.
        std::ranges::sort(names);
        return names;
    }
    std::vector<std::string> Sources() const {
        std::vector<std::string> names;
        for (const auto& source : page.SourceDropDown->Options()) names.push_back(source->text);
        return names;
    }
    void SaveAs(const std::string& name) {
        page.SaveInput->SetText(name);
        page.SaveButton->Press();
    }
    std::string Message() const { return page.messageText->GetText(); }

    // Members are initialised before the body of the constructor runs, when the service still
    // names the real content. The path is therefore put together from the world's folder.
    const std::filesystem::path folder = world.folder.path / "content" / SimulateEditor::MainDataPath;
    SimulateEditorFirstPage& page = *editor.GetObject().GetInChildren<SimulateEditorFirstPage>();
};

TEST_F(FirstPage, SavesLoadsAndDeletesSetUps) {
    Open();
    EXPECT_THAT(Sources(), ElementsAre("預設值")) << "there is no folder yet";
    EXPECT_EQ(page.SaveInput->GetText(), "1");
    page.BattleTimeInput->SetText("77");
    page.BattleCountInput->SetText("8");
    // Two empty inputs with different meanings: no wave time is stored as 0, no fleet count as 50,
    // as checked after loading.
    page.BattleWaveTime->SetText("");
    page.DefenderFleetCount->SetText("");
    data.Attacker.UpdateShipData(1, 1, 401, 20, 1);
    SaveAs("Mine");
    // Saving twice under one name leaves one file and one entry, which is then the selected one.
    SaveAs("Mine");
    EXPECT_THAT(Files(), ElementsAre("Mine.txt"));
    EXPECT_EQ(Engine::ReadFile(folder / "Mine.txt"), data.Save());
    EXPECT_THAT(Sources(), ElementsAre("預設值", "Mine"));
    EXPECT_EQ(page.SourceDropDown->Value(), 1);

    // The first entry brings back the defaults: no player, 600 for the time, one battle and waves
    // of 30.
    page.SourceDropDown->SetValue(0);
    EXPECT_FALSE(data.Attacker.GetPlayerData(1));
    EXPECT_EQ(page.BattleTimeInput->GetText(), "600");
    EXPECT_EQ(page.BattleCountInput->GetText(), "1");
    EXPECT_EQ(data.WaveTime, 30);
    page.SourceDropDown->SetValue(1);
    EXPECT_TRUE(data.Attacker.GetPlayerData(1));
    EXPECT_EQ(page.BattleTimeInput->GetText(), "77") << "not the usual time";
    EXPECT_EQ(data.WaveTime, 0);
    EXPECT_EQ(data.DefenderCount, 50);

    // Neither an ending in capitals nor a file in a folder below counts as a set-up.
    Engine::ReplaceFile(folder / "Other.TXT", "{}");
    Engine::ReplaceFile(folder / "Below/Third.txt", "{}");
    page.Init();
    EXPECT_THAT(Sources(), ElementsAre("預設值", "Mine"));
    EXPECT_EQ(page.SaveInput->GetText(), "2");
    Engine::ReplaceFile(folder / "3.txt", "{}");
    Engine::ReplaceFile(folder / "A..copy.txt", "{}");  // no name that designers may type
    Engine::ReplaceFile(folder / "4.txt", "{}");
    page.Init();
    // The number offered fits one more than the count of set-ups, moved past names in use. Mine,
    // 3, 4 and "A..copy" are four, so 5 is offered. Once Mine is gone and 5 is there, four would
    // give 5 again, which is taken, so it becomes 6.
    EXPECT_EQ(page.SaveInput->GetText(), "5");
    SaveAs("5");
    page.Init();
    EXPECT_EQ(page.SaveInput->GetText(), "6");
    std::filesystem::remove(folder / "Mine.txt");
    page.Init();
    EXPECT_EQ(page.SaveInput->GetText(), "6") << "5 would replace another set-up";
    // With the defaults selected, "5" is no longer the set-up being edited. Writing over it now
    // takes two presses in a row.
    page.SourceDropDown->SetValue(0);
    const std::string other = Engine::ReadFile(folder / "5.txt");
    data.BattleTime = 1234;
    SaveAs("5");
    EXPECT_EQ(Engine::ReadFile(folder / "5.txt"), other) << Message();
    // Another button in between ends the wait for the second press, so the next save is a first
    // press again. That save also ends the wait of the clear button, which has to ask anew below.
    page.ClearButton->Press();
    SaveAs("5");
    EXPECT_EQ(Engine::ReadFile(folder / "5.txt"), other) << "another press came between";
    SaveAs("5");
    EXPECT_NE(Engine::ReadFile(folder / "5.txt"), other);
    page.ClearButton->Press();
    // The four are 3, 4, 5 and "A..copy"; what is not a set-up survives the deletion.
    EXPECT_THAT(Message(), HasSubstr("delete all 4"));
    page.ClearButton->Press();
    EXPECT_THAT(Files(), ElementsAre("Below", "Other.TXT"));
    EXPECT_THAT(Sources(), ElementsAre("預設值"));
}

TEST_F(FirstPage, RefusesNamesThatLeadElsewhereAndBrokenTexts) {
    // The attacker can be read and the defender cannot. If loading took over the first half before
    // it met the second, the comparison with the earlier save at the end would fail.
    Engine::ReplaceFile(folder / "Broken.txt", R"({"Attacker": {"CorpCount": 3}, "Defender": 5})");
    Open();
    data.Attacker.UpdateShipData(1, 1, 401, 20, 1);
    const std::string before = data.Save();
    // Besides names that lead to another folder, the name of the default entry is refused, since
    // it is no file.
    for (const char* const name : {"../Up", "..", "Below/It", "Below\\It", "預設值"}) {
        SaveAs(name);
        EXPECT_THAT(Message(), HasSubstr(name));
    }
    EXPECT_THAT(Files(), ElementsAre("Broken.txt"));
    page.SourceDropDown->SetValue(1);
    EXPECT_THAT(Message(), HasSubstr("the save text"));
    EXPECT_EQ(data.Save(), before);
}

TEST_F(FirstPage, TellsHowTheBattlesEnd) {
    Open();
    const auto compute = [this](const char* count) {
        page.BattleCountInput->SetText(count);
        page.LogButton->Press();
        return Message();
    };
    EXPECT_THAT(compute("1"), HasSubstr("no player for its first corp"));
    data.Attacker.UpdateShipData(1, 1, 401, 2, 1);
    data.Defender.UpdateShipData(1, 1, 401, 90, 1);
    // No battles are no mistake: an empty count and 0 both leave an empty message.
    EXPECT_EQ(compute(""), "");
    EXPECT_EQ(compute("0"), "");
    EXPECT_THAT(compute("3"), testing::StartsWith("3 × DefenderWin, "));
    EXPECT_THAT(compute("5000"), HasSubstr("At most"));
    // The smallest int, with ten digits and a sign. An input that cut it short or a parser that
    // read the digits without the sign would fail on it.
    page.RandomSeedInput->SetText("-2147483648");
    EXPECT_THAT(compute("1"), testing::StartsWith("1 × DefenderWin, "));
    EXPECT_EQ(page.RandomSeedInput->GetText(), "-2147483648") << "seeds may have ten digits";
    page.RandomSeedInput->SetText("-");
    EXPECT_THAT(compute("1"), HasSubstr("no whole number"));

    // With equal sides the ending is close enough for the seed to show; three seeds must give
    // three different messages.
    data.Attacker.UpdateShipData(1, 1, 201, 90, 1);
    data.Defender.UpdateShipData(1, 1, 201, 90, 1);
    std::set<std::string> endings;
    for (const char* const seed : {"1", "2", "3"}) {
        page.RandomSeedInput->SetText(seed);
        endings.insert(compute("1"));
    }
    EXPECT_EQ(endings.size(), 3u) << "between equals the seed decides";
}

TEST_F(FirstPage, ChangedTablesCountForTheWholeBattleAtOnce) {
    Open();
    data.Attacker.UpdateShipData(1, 1, 401, 20, 1);
    data.Defender.UpdateShipData(1, 1, 401, 90, 1);
    // The comma makes the press come first, so that the message returned is the new one.
    const auto compute = [this] { return page.LogButton->Press(), Message(); };
    const std::string before = compute();

    const std::filesystem::path tables = world.folder.path / "content/Assets/PublicAssets/TableSetting";
    const std::filesystem::path original = std::filesystem::canonical(tables);
    // This removes the link and not the folder behind it, whose path had to be resolved before.
    // The tables are then linked one by one, which leaves the place of Ship.bytes free for a
    // changed copy.
    std::filesystem::remove(tables);
    LinkAllBut("Ship.bytes", original, tables);
    std::string ships = Engine::ReadFile(original / "Ship.bytes");
    const std::string row = "{Ship_401}\t4\t1\t";
    // A 9 before the figure raises it without a need to know it: 500 would become 9500.
    ships.insert(ships.find(row) + row.size(), "9");  // in front of its hit points
    Engine::ReplaceFile(tables / "Ship.bytes", ships);
    const std::string after = compute();
    EXPECT_NE(after, before);
    // The same tables and seed must give the same message again, so the difference above comes
    // from the change alone.
    EXPECT_EQ(compute(), after);
    std::filesystem::remove(tables / "Ship.bytes");
    EXPECT_THAT(compute(), testing::HasSubstr("Ship.bytes")) << "old figures would be no result";
}

}  // namespace
}  // namespace SimulateEditor
