// Loads a folder of data tables as the game does and tells what is wrong with them: tables [folder]

#include <cstdio>
#include <filesystem>
#include <set>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/device/Folders.h"
#include "engine/loop/Log.h"
#include "engine/loop/Runtime.h"
#include "tables/ReadFile.h"
#include "tables/SettingModule.h"
#include "tables/SettingsManager.h"
#include "tables/Table.h"
#include "tables/TableFile.h"
#include "tables/player/LanguageSettings.h"

namespace {

using std::filesystem::path;
using TableManager::TableBase;
using Terms = std::set<std::string, std::less<>>;

/// The entry that stands for all languages; it has no texts.
constexpr int AllLanguages = 10001;

/// A language's file has the form of a table: a key and its text in each row.
Terms LoadTerms(const path& file) {
    Terms terms;
    Tavrin::Table::TableFile rows(Tavrin::ReadFile(file));
    for (const Tavrin::Table::TableRow& row : rows)
        if (!terms.emplace(row.Get("Key")).second)
            throw std::runtime_error(std::string(row.Get("Key")) + " comes twice");
    return terms;
}

/// A text is a key, or holds keys in braces. Answers the first one that is no term, or the whole text when it has none.
std::string_view MissingTerm(std::string_view text, const Terms& terms) {
    if (terms.contains(text)) return {};
    std::string_view rest = text;
    for (std::size_t open; (open = rest.find('{')) != rest.npos;) {
        rest.remove_prefix(open + 1);
        const std::string_view key = rest.substr(0, rest.find('}'));
        if (!terms.contains(key)) return key;
    }
    return rest.size() == text.size() ? text : std::string_view();
}

class Check {
public:
    Check() {
        _runtime.GetLog().SetEcho(false);
        _runtime.GetLog().AddListener([this](Engine::LogLevel level, std::string_view text) {
            if (level != Engine::LogLevel::Info) Complain(text);
        });
    }

    int Run(path folder) {
        if (folder.empty()) folder = _runtime.Service<Engine::Folders>().content / "TableSetting";
        folder = std::filesystem::absolute(folder).lexically_normal();
        if (!folder.has_filename()) folder = folder.parent_path();
        Load(folder);
        for (const TableBase* table : TableManager::SettingsManager::SettingsList()) {
            std::printf("%6d  %s\n", table->Count(), table->FileName().c_str());
            for (const auto& [key, column, id] : table->BrokenReferences())
                Complain(table->FileName() + ", row " + std::to_string(key) + ": " + std::string(column) + " names " +
                         std::to_string(id) + ", which does not exist");
        }
        CheckTexts(folder.parent_path() / "Assets/PublicAssets/Localization");
        std::printf("%d errors\n", _errors);
        return _errors == 0 ? 0 : 1;
    }

private:
    void Complain(std::string_view text) {
        ++_errors;
        std::fflush(stdout);
        std::fprintf(stderr, "%.*s\n", int(text.size()), text.data());
    }

    void Load(const path& folder) {
        const Tavrin::Modules::CustomLoadSetting loader(
            [&](const std::string& fileName, const Tavrin::Modules::TextCallback& invoke) {
                invoke(Tavrin::ReadFile(folder / fileName));
            });
        TableManager::SettingsManager::AllSettingsReload(nullptr);
    }

    /// Every language that players can choose has all texts that the tables name.
    void CheckTexts(const path& folder) {
        for (const TableManager::LanguageSetting& language : TableManager::LanguageSettings::GetAll()) {
            if (!language.Display || language.LanguageID == AllLanguages) continue;
            try {
                const Terms terms = LoadTerms(folder / language.Key / (language.Key + ".txt"));
                std::printf("%6zu  texts in %s\n", terms.size(), language.Key.c_str());
                for (const TableBase* table : TableManager::SettingsManager::SettingsList())
                    for (const auto& [key, column, text] : table->TextReferences())
                        if (const std::string_view missing = MissingTerm(text, terms); !missing.empty())
                            Complain(table->FileName() + ", row " + std::to_string(key) + ": " + std::string(column) +
                                     " names the text " + std::string(missing) + ", which " + language.Key + " lacks");
            } catch (const std::exception& error) {
                Complain(language.Key + ": " + error.what());
            }
        }
    }

    Engine::Runtime _runtime;
    int _errors = 0;
};

}  // namespace

int main(int argc, char** argv) {
    return Check().Run(argc > 1 ? argv[1] : "");
}
