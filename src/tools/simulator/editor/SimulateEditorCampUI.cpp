/*
 * Lets the designer choose which player code each corp of a camp uses. PlayerCodeDict leads from a
 * corp to a code and PlayerDataDict from a code to a player, so corps with the same code share one
 * player. Selecting a row stores its number in _selectCorp, and the edit, replace and clear
 * buttons then work on that corp. After a change of codes the rows are refreshed from the
 * dictionaries. Init must run before any button is used.
 */
#include "tools/simulator/editor/SimulateEditorCampUI.h"

#include <algorithm>

#include "tools/simulator/editor/SimulateEditorPlayerCode.h"
#include "tools/simulator/editor/SimulateEditorPlayerWindow.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateEditorCampUI);

namespace {

/// Empty when there are no options.
std::string ChosenCode(const Engine::Dropdown& codes) {
    return codes.Options().Empty() ? std::string() : codes.Options()[std::size_t(codes.Value())]->text.Get();
}

void ChooseCode(Engine::Dropdown& codes, const std::string& code) {
    // Runs from the last option to the first, so among equal codes the last one wins: with A, B, B
    // a search for B sets 2. A code that is not offered leaves the value as it is.
    for (std::size_t i = codes.Options().Size(); i-- > 0;)
        if (codes.Options()[i]->text.Get() == code) return codes.SetValue(int(i));
}

}  // namespace

void SimulateEditorCampUI::Init(const std::string& code, std::shared_ptr<SimulateCamp> campData) {
    _code = code;
    _campData = std::move(campData);
    Initialize(
        1, _maxCorpCount, _campData->CorpCount,
        [this](int count) {
            _campData->CorpCount = count;
            MarkCorp();
        },
        [this] {
            // The corp count stays. The base class refreshes the rows after this, so only the
            // dropdown has to be rebuilt here.
            _campData->PlayerCodeDict.clear();
            _campData->PlayerDataDict.clear();
            RefreshReplaceDropdown();
        });
    // Initialize leaves every row unselected, so the mark has to be set after it.
    MarkCorp();
    PlayerUI->GetObject().SetActive(false);
    const auto bind = [this](Engine::Button& button, void (SimulateEditorCampUI::*onClick)()) {
        // Init can run again for another camp; without the clearing, one click would then call the
        // handler twice.
        button.onClick.Clear();
        button.onClick.Add(this, onClick);
    };
    bind(*EditButton, &SimulateEditorCampUI::EditPlayer);
    bind(*ReplaceButton, &SimulateEditorCampUI::ReplaceCode);
    bind(*ClearButton, &SimulateEditorCampUI::ClearCode);
    RefreshReplaceDropdown();
}

void SimulateEditorCampUI::MarkCorp() {
    // With corp 7 selected and the count lowered to 5, the selection falls back to corp 1.
    if (_selectCorp > _campData->CorpCount) _selectCorp = 1;
    if (SimulateEditorContentBase* const row = FindItem(_selectCorp)) row->SetSelect(true);
}

void SimulateEditorCampUI::InitItem(int corp, SimulateEditorContentBase& row) {
    static_cast<SimulateEditorPlayerCode&>(row).Init(corp, _code, {}, [this, corp] {
        _selectCorp = corp;
        SelectCorp(corp);
    });
    row.SetSelect(corp == 1);
}

void SimulateEditorCampUI::RefreshItem(int corp, SimulateEditorContentBase& row) {
    const auto code = _campData->PlayerCodeDict.find(corp);
    static_cast<SimulateEditorPlayerCode&>(row).UpdateCode(code == _campData->PlayerCodeDict.end() ? std::string()
                                                                                                   : code->second);
}

void SimulateEditorCampUI::SelectCorp(int corp) {
    if (!_campData) return;
    const auto code = _campData->PlayerCodeDict.find(corp);
    if (code != _campData->PlayerCodeDict.end()) ChooseCode(*ReplaceDropdown, code->second);
}

void SimulateEditorCampUI::RefreshReplaceDropdown() {
    // Read before the options are cleared, so that the choice can be restored below if its code is
    // still in use.
    const std::string chosen = ChosenCode(*ReplaceDropdown);
    std::vector<std::string> codes;
    // One entry for each corp that has a code: two corps with the same code list it twice.
    for (const auto& [corp, code] : _campData->PlayerCodeDict) codes.push_back(code);
    std::ranges::sort(codes);
    ReplaceDropdown->ClearOptions();
    ReplaceDropdown->AddOptions(codes);
    ChooseCode(*ReplaceDropdown, chosen);
}

void SimulateEditorCampUI::EditPlayer() {
    auto& codes = _campData->PlayerCodeDict;
    if (!codes.contains(_selectCorp)) {
        codes.insert_or_assign(_selectCorp, _campData->GetCorpCode(_selectCorp));
        RefreshReplaceDropdown();
        SelectCorp(_selectCorp);
    }
    const std::string code = codes.find(_selectCorp)->second;
    // A reference to the slot in the dictionary, so a player made on the next line is stored in
    // the camp at once.
    std::shared_ptr<SimulatePlayerData>& player = _campData->PlayerDataDict[code];
    if (!player) player = std::make_shared<SimulatePlayerData>();
    PlayerUI->Init(code, player, _campData->IsDefender() && _selectCorp == 1,
                   {this, &SimulateEditorCampUI::RefreshContentItem});
    PlayerUI->GetObject().SetActive(true);
}

void SimulateEditorCampUI::ReplaceCode() {
    if (ReplaceDropdown->Options().Empty()) return;
    _campData->PlayerCodeDict.insert_or_assign(_selectCorp, ChosenCode(*ReplaceDropdown));
    RefreshContentItem();
}

void SimulateEditorCampUI::ClearCode() {
    // Only the link from corp to code goes. An EditPlayer that arrives at the same code later
    // finds the old player data again.
    if (_campData->PlayerCodeDict.erase(_selectCorp) > 0) RefreshReplaceDropdown();
    RefreshContentItem();
}

}  // namespace SimulateEditor
