// The developers' commands that begin with "ui".

#include <set>

#include "app/CommonNames.h"
#include "battle/samples/ValueComputeRunner.h"
#include "battle/samples/testers/BattleComputeTester.h"
#include "core/log/Debug.h"
#include "core/text/ParseInteger.h"
#include "engine/assets/Assets.h"
#include "engine/assets/TextAsset.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "items/ItemSystem.h"
#include "items/StorageInitData.h"
#include "protocol/messages/Session.h"
#include "services/input/LocalPmCmdEvent.h"
#include "store/SpecialPriceInitData.h"
#include "tables/items/ItemEffectSettings.h"
#include "tables/items/ItemSettings.h"
#include "ui/windows/UIManager.h"

namespace {

// Loads at once, within the call. A missing resource is logged and gives an empty text, so the
// comparison still runs, against nothing.
std::string BuiltInText(std::string_view name) {
    if (const auto asset = Engine::Service<Engine::Assets>().LoadNow<Engine::TextAsset>(name)) return asset->bytes;
    Debug::LogErrorFormat("There is no built-in resource {0}", name);
    return {};
}

// The verdict arrives in the callback and is logged at error level either way, so an error line
// alone does not mean a mismatch.
void CompareReferenceBattle() {
    BattleComputeTester::DoCheckResult([](const std::string& output) {
        Debug::LogErrorFormat("battlecompute {0}", output == BuiltInText("BattleOutput") ? "True" : "False");
    });
}

void CompareReferenceValues() {
    ValueComputeRunner runner(1);
    runner.TestComputation(100);
    runner.CompareWithValue(BuiltInText("ComputeResult"));
}

/// 0 for a word that is not there. Throws for one that is no number, which the bus logs.
int NumberAmong(const std::vector<std::string>& words, std::size_t index) {
    // Tested first, since reading past the end of the list would be undefined.
    if (index >= words.size()) return 0;
    if (const auto number = Core::ParseInteger<int>(words[index])) return *number;
    throw std::invalid_argument(Core::Format("\"{0}\" is no whole number", words[index]));
}

}  // namespace

// The first word picks the command and the others are its arguments: "storage", "2", "1" opens the
// storage window with storeType 2 and subType 1. An unknown keyword, or one with too few words
// where a count is checked, does nothing.
void ItemSystem::ReceievePmCmdEvent(const LocalPmCmdEvent& event) {
    HOTFIX(ReceievePmCmdEvent, event);
    const std::vector<std::string>& words = event.paramList;
    // The list must not be empty, as its first word is read next.
    if (event.cmdKey != "ui" || words.empty()) return;
    const std::string& keyword = words.front();
    UIManager& windows = *UIManager::Instance();
    if (keyword == "battlecompute") {
        CompareReferenceBattle();
    } else if (keyword == "compute") {
        CompareReferenceValues();
    } else if (keyword == "shipshare") {
        windows.Show(UIName::ShipShareUI, Engine::MakeData(NumberAmong(words, 1)));
    } else if (keyword == "factory") {
        windows.Show(UIName::FactoryUI, false);
    } else if (keyword == "gift" && words.size() >= 2) {
        // Passed on as text, unlike the numbers of the other commands, so no word is refused here.
        windows.Show(UIName::GiftStoreUI, Engine::MakeData(words[1]));
    } else if (keyword == "storage") {
        const auto tabs = std::make_shared<StorageInitData>();
        tabs->storeType = NumberAmong(words, 1);
        tabs->subType = NumberAmong(words, 2);
        windows.Show(UIName::StorageUI, tabs);
    } else if (keyword == "specialprice" && words.size() >= 4) {
        windows.Show(UIName::SpecialPriceStoreUI,
                     std::make_shared<SpecialPriceInitData>(NumberAmong(words, 2), NumberAmong(words, 3)));
    } else if (keyword == "addallitem") {
        AddAllItems();
    }
}

// Collects the item types that the bag's tabs show and asks for ten of each item of such a type.
void ItemSystem::AddAllItems() {
    // A set, so a type that stands in several tabs or rows counts once.
    std::set<int> typesInBag;
    for (const auto& row : TableManager::ItemBagSortSettings::GetAll())
        typesInBag.insert({row.Tab1, row.Tab2, row.Tab3, row.Tab4, row.Tab5});
    // Keeps items of type 0 from matching through a tab that holds 0.
    typesInBag.erase(0);
    // Sends one request per matching record, so 200 matches make 200 requests.
    for (const auto& [id, item] : _itemIdToItemInfoDic)
        if (typesInBag.contains(item->BaseData->Type)) SendPMAddItem(id, 10);
}

// The command goes out as text: item 5 and amount 10 give "additem 5 10". The local amount is not
// touched here.
void ItemSystem::SendPMAddItem(int itemId, int amount) {
    HOTFIX(SendPMAddItem, itemId, amount);
    const auto request = std::make_shared<Wire::MSG_CL2GS_PM_COMMAND_REQUEST>();
    request->strCommand = Core::Format("additem {0} {1}", itemId, amount);
    SendAndShowLoadingMask(request);
}
