// Loads a folder of data tables as the game does and tells what is wrong with them. Or prints the game's items, ships
// or research, with what they do, cost and need.

#include <cstdio>
#include <filesystem>
#include <map>
#include <stdexcept>
#include <string>
#include <string_view>

#include "core/config/ConstantDefine.h"
#include "core/program/CommandLine.h"
#include "engine/device/Folders.h"
#include "engine/loop/Log.h"
#include "engine/loop/Runtime.h"
#include "tables/ReadFile.h"
#include "tables/SettingModule.h"
#include "tables/SettingsManager.h"
#include "tables/Table.h"
#include "tables/TableFile.h"
#include "tables/player/LanguageSettings.h"
#include "tables/player/TutorialSettings.h"
#include "tools/tables/Mistakes.h"
#include "tools/tables/Show.h"
#include "tools/tables/Texts.h"

namespace {

using std::filesystem::path;
using TableManager::TableBase;

// Whatever goes wrong in Show or Run ends in Complain, whose count decides the exit code: 0 for
// none, otherwise 1. The count is never set back, so an object serves one run.
class Check {
public:
    Check() {
        _runtime.GetLog().SetEcho(false);
        // Warnings and errors that the loading code logs count as mistakes too. The listener holds
        // this object's address, so the object must stay in place while its runtime can log.
        _runtime.GetLog().AddListener([this](Engine::LogLevel level, std::string_view text) {
            if (level != Engine::LogLevel::Info) Complain(text);
        });
    }

    int Show(const std::vector<std::string>& kinds) {
        const path content = _runtime.Service<Engine::Folders>().content;
        Load(content / "TableSetting");
        // This counts as an error but does not return: the texts are still loaded, the loop below
        // has nothing to do, and the result is 1.
        if (kinds.empty()) Complain("Show what? items, ships or research");
        try {
            const Texts texts = LoadTexts(content / "Assets/PublicAssets/Localization/English/English.txt");
            // An unknown kind is counted and the kinds after it are still printed. An exception
            // ends the list.
            for (const std::string& kind : kinds)
                if (!ShowRows(kind, texts)) Complain("There is no list of " + kind);
        } catch (const std::exception& error) {
            Complain(error.what());
        }
        return _errors == 0 ? 0 : 1;
    }

    // Checks in the order tables, constants, sources, texts. Loading comes first because the later
    // steps look at the tables in memory, and CheckTexts also needs the list of languages from
    // them.
    int Run(path folder) {
        if (folder.empty()) folder = _runtime.Service<Engine::Folders>().content / "TableSetting";
        if (!is_directory(folder)) throw std::invalid_argument("There is no folder " + folder.string());
        folder = std::filesystem::absolute(folder).lexically_normal();
        // A trailing slash leaves an empty last part: "/content/TableSetting/" becomes
        // "/content/TableSetting". Otherwise the parent_path() below would give the table folder
        // itself instead of "/content", beside whose tables the texts lie.
        if (!folder.has_filename()) folder = folder.parent_path();
        Load(folder);
        for (const TableBase* table : TableManager::SettingsManager::SettingsList()) {
            std::printf("%6d  %s\n", table->Count(), table->FileName().c_str());
            // The raw text of the file is compared with the table made from it. For a file that
            // was never read, the map adds an empty text here.
            for (const std::string& mistake : MistakesIn(*table, _texts[table->FileName()])) Complain(mistake);
            for (const auto& [key, column, id] : table->BrokenReferences())
                Complain(table->FileName() + ", row " + std::to_string(key) + ": " + std::string(column) + " names " +
                         std::to_string(id) + ", which does not exist");
        }
        for (const std::string& mistake : MistakesInConstants()) Complain(mistake);
        for (const std::string& mistake : MistakesInSources()) Complain(mistake);
        CheckTexts(folder.parent_path() / "Assets/PublicAssets/Localization");
        std::printf("%d errors\n", _errors);
        return _errors == 0 ? 0 : 1;
    }

private:
    void Complain(std::string_view text) {
        ++_errors;
        // Output and errors are separate streams; the flush puts the table's line before the
        // complaints about it when both go to the same place.
        std::fflush(stdout);
        // A string_view need not end in a null character, so its length is passed along.
        std::fprintf(stderr, "%.*s\n", int(text.size()), text.data());
    }

    void Load(const path& folder) {
        // The loader must live through the reload below, which asks it for the files. Each file is
        // read and handed over on the spot, so nothing needs the loader or the captured folder
        // once the function ends.
        const Tavrin::Modules::CustomLoadSetting loader(
            [&](const std::string& fileName, const Tavrin::Modules::TextCallback& invoke) {
                // Keeps a copy under the file's name, for MistakesIn to read later.
                invoke(_texts[fileName] = Tavrin::ReadFile(folder / fileName));
            });
        TableManager::SettingsManager::AllSettingsReload(nullptr);
    }

    /// Every language that players can choose has all texts that the tables name.
    void CheckTexts(const path& folder) {
        for (const TableManager::LanguageSetting& language : TableManager::LanguageSettings::GetAll()) {
            // Languages that are not displayed may lack texts, and the entry that stands for all
            // languages is passed over as well.
            if (!language.Display || language.LanguageID == ConstantDefine::AllLanguageId) continue;
            // One try for each language: a file that cannot be read, or holds a key twice, is one
            // error, and the next language is still checked.
            try {
                const Texts texts = LoadTexts(folder / language.Key / (language.Key + ".txt"));
                std::printf("%6zu  texts in %s\n", texts.size(), language.Key.c_str());
                for (const TableBase* table : TableManager::SettingsManager::SettingsList())
                    for (const auto& [key, column, text] : table->TextReferences())
                        if (const std::string_view missing = MissingKey(text, texts);
                            !missing.empty() && !IsHook(*table, text))
                            Complain(table->FileName() + ", row " + std::to_string(key) + ": " + std::string(column) +
                                     " names the text " + std::string(missing) + ", which " + language.Key + " lacks");
            } catch (const std::exception& error) {
                Complain(language.Key + ": " + error.what());
            }
        }
    }

    /// The steps of lessons name in one column what somebody says and what they point at.
    static bool IsHook(const TableBase& table, std::string_view text) {
        // Compares addresses, as the table is a single instance. In that table an unknown text
        // without a brace passes as the name of something pointed at; one with a brace, such as
        // "{Hello}", is still reported.
        return &table == &TableManager::PerformSettings::GetInstance() && text.find('{') == text.npos;
    }

    Engine::Runtime _runtime;
    std::map<std::string, std::string> _texts;  ///< of the tables, by file
    int _errors = 0;
};

}  // namespace

int main(int count, char** words) {
    std::string folder;
    std::vector<std::string> kinds;
    Core::CommandLine line("Checks the game's data tables, or prints what is in them.");
    line.Add("[folder|show]", &folder, "checks the tables of this folder, by default the content's; or shows");
    line.Add("[items|ships|research]...", &kinds, "what they do, cost and need");
    return line.Run(count, words, [&] {
        // The first word is either the command or a folder, so a folder called "show" has to be
        // given as "./show".
        if (folder == "show") return Check().Show(kinds);
        // Without "show", further words would have no effect, so they are refused instead of
        // ignored.
        if (!kinds.empty()) throw std::invalid_argument("Only show takes more: tables show " + kinds.front());
        // With no word at all the folder is empty, which Run takes as the content's own tables.
        return Check().Run(folder);
    });
}
