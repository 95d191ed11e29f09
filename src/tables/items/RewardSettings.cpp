/*
 * Loads rewards and chest contents and gives uniform access to the up to twenty items of a reward.
 * A reward row stores them in separately numbered members; one array of member pointers maps a
 * zero-based index to the item, amount and probability of a slot, and the row's methods work
 * through it. The amounts decide how many slots are in use, while the probability total covers
 * them all. Chest rows hold a single item each and are grouped by chest after a reload.
 */
#include "tables/items/RewardSettings.h"

#include <algorithm>
#include <iterator>
#include <span>

#include "protocol/messages/Records.h"
#include "tables/RowGroups.h"
#include "tables/items/ItemSettings.h"
#include "tables/player/LinkSettings.h"

namespace TableManager {

namespace {

// Names the three members of one slot by pointer to member, so that a slot can be picked by number
// at run time and applied to any row. It holds no values of a row itself, which lets the array
// below be constexpr.
struct Slot {
    int RewardSetting::*item;
    int RewardSetting::*amount;
    int RewardSetting::*probability;
};
// Entry n stands for the members numbered n + 1: Slots[0] is ItemIndex1, ItemAmount1 and
// ItemProbability1. The order matters, because Count stops at the first amount of 0. A further
// slot needs its members in the row, a line here and three columns in the constructor below; the
// bounds check, Count, Holds and the total follow the size of this array.
constexpr Slot Slots[] = {
    {&RewardSetting::ItemIndex1, &RewardSetting::ItemAmount1, &RewardSetting::ItemProbability1},
    {&RewardSetting::ItemIndex2, &RewardSetting::ItemAmount2, &RewardSetting::ItemProbability2},
    {&RewardSetting::ItemIndex3, &RewardSetting::ItemAmount3, &RewardSetting::ItemProbability3},
    {&RewardSetting::ItemIndex4, &RewardSetting::ItemAmount4, &RewardSetting::ItemProbability4},
    {&RewardSetting::ItemIndex5, &RewardSetting::ItemAmount5, &RewardSetting::ItemProbability5},
    {&RewardSetting::ItemIndex6, &RewardSetting::ItemAmount6, &RewardSetting::ItemProbability6},
    {&RewardSetting::ItemIndex7, &RewardSetting::ItemAmount7, &RewardSetting::ItemProbability7},
    {&RewardSetting::ItemIndex8, &RewardSetting::ItemAmount8, &RewardSetting::ItemProbability8},
    {&RewardSetting::ItemIndex9, &RewardSetting::ItemAmount9, &RewardSetting::ItemProbability9},
    {&RewardSetting::ItemIndex10, &RewardSetting::ItemAmount10, &RewardSetting::ItemProbability10},
    {&RewardSetting::ItemIndex11, &RewardSetting::ItemAmount11, &RewardSetting::ItemProbability11},
    {&RewardSetting::ItemIndex12, &RewardSetting::ItemAmount12, &RewardSetting::ItemProbability12},
    {&RewardSetting::ItemIndex13, &RewardSetting::ItemAmount13, &RewardSetting::ItemProbability13},
    {&RewardSetting::ItemIndex14, &RewardSetting::ItemAmount14, &RewardSetting::ItemProbability14},
    {&RewardSetting::ItemIndex15, &RewardSetting::ItemAmount15, &RewardSetting::ItemProbability15},
    {&RewardSetting::ItemIndex16, &RewardSetting::ItemAmount16, &RewardSetting::ItemProbability16},
    {&RewardSetting::ItemIndex17, &RewardSetting::ItemAmount17, &RewardSetting::ItemProbability17},
    {&RewardSetting::ItemIndex18, &RewardSetting::ItemAmount18, &RewardSetting::ItemProbability18},
    {&RewardSetting::ItemIndex19, &RewardSetting::ItemAmount19, &RewardSetting::ItemProbability19},
    {&RewardSetting::ItemIndex20, &RewardSetting::ItemAmount20, &RewardSetting::ItemProbability20},
};

/// Null for a number that is no slot.
const Slot* SlotAt(int index) {
    // Valid numbers are 0 to 19, so 20, the suffix of the last members, already gives null. The
    // accessors turn null into 0, and Count relies on that to stop.
    return index >= 0 && index < int(std::size(Slots)) ? &Slots[index] : nullptr;
}

}  // namespace

// Column names and members must pair the same numbers as Slots does. The ItemIndex columns are
// checked against the item table, which in turn checks gift and chest targets against this one, so
// the two checks need the rows of both tables.
RewardSettings::RewardSettings()
    : Table("Reward.bytes", {{"RewardID", &Row::RewardID},
                             {"ProbabilityType", &Row::ProbabilityType},
                             {"DisplayItemList", &Row::DisplayItemList},
                             {"MaxOpenLimit", &Row::MaxOpenLimit},
                             {"LastExtraProbabilityItem", &Row::LastExtraProbabilityItem},
                             {"ExtraProbability", &Row::ExtraProbability},
                             {"MaxGetItem", &Row::MaxGetItem},
                             {"ItemIndex1", &Row::ItemIndex1, ItemSettings::Has},
                             {"ItemAmount1", &Row::ItemAmount1},
                             {"ItemProbability1", &Row::ItemProbability1},
                             {"ItemIndex2", &Row::ItemIndex2, ItemSettings::Has},
                             {"ItemAmount2", &Row::ItemAmount2},
                             {"ItemProbability2", &Row::ItemProbability2},
                             {"ItemIndex3", &Row::ItemIndex3, ItemSettings::Has},
                             {"ItemAmount3", &Row::ItemAmount3},
                             {"ItemProbability3", &Row::ItemProbability3},
                             {"ItemIndex4", &Row::ItemIndex4, ItemSettings::Has},
                             {"ItemAmount4", &Row::ItemAmount4},
                             {"ItemProbability4", &Row::ItemProbability4},
                             {"ItemIndex5", &Row::ItemIndex5, ItemSettings::Has},
                             {"ItemAmount5", &Row::ItemAmount5},
                             {"ItemProbability5", &Row::ItemProbability5},
                             {"ItemIndex6", &Row::ItemIndex6, ItemSettings::Has},
                             {"ItemAmount6", &Row::ItemAmount6},
                             {"ItemProbability6", &Row::ItemProbability6},
                             {"ItemIndex7", &Row::ItemIndex7, ItemSettings::Has},
                             {"ItemAmount7", &Row::ItemAmount7},
                             {"ItemProbability7", &Row::ItemProbability7},
                             {"ItemIndex8", &Row::ItemIndex8, ItemSettings::Has},
                             {"ItemAmount8", &Row::ItemAmount8},
                             {"ItemProbability8", &Row::ItemProbability8},
                             {"ItemIndex9", &Row::ItemIndex9, ItemSettings::Has},
                             {"ItemAmount9", &Row::ItemAmount9},
                             {"ItemProbability9", &Row::ItemProbability9},
                             {"ItemIndex10", &Row::ItemIndex10, ItemSettings::Has},
                             {"ItemAmount10", &Row::ItemAmount10},
                             {"ItemProbability10", &Row::ItemProbability10},
                             {"ItemIndex11", &Row::ItemIndex11, ItemSettings::Has},
                             {"ItemAmount11", &Row::ItemAmount11},
                             {"ItemProbability11", &Row::ItemProbability11},
                             {"ItemIndex12", &Row::ItemIndex12, ItemSettings::Has},
                             {"ItemAmount12", &Row::ItemAmount12},
                             {"ItemProbability12", &Row::ItemProbability12},
                             {"ItemIndex13", &Row::ItemIndex13, ItemSettings::Has},
                             {"ItemAmount13", &Row::ItemAmount13},
                             {"ItemProbability13", &Row::ItemProbability13},
                             {"ItemIndex14", &Row::ItemIndex14, ItemSettings::Has},
                             {"ItemAmount14", &Row::ItemAmount14},
                             {"ItemProbability14", &Row::ItemProbability14},
                             {"ItemIndex15", &Row::ItemIndex15, ItemSettings::Has},
                             {"ItemAmount15", &Row::ItemAmount15},
                             {"ItemProbability15", &Row::ItemProbability15},
                             {"ItemIndex16", &Row::ItemIndex16, ItemSettings::Has},
                             {"ItemAmount16", &Row::ItemAmount16},
                             {"ItemProbability16", &Row::ItemProbability16},
                             {"ItemIndex17", &Row::ItemIndex17, ItemSettings::Has},
                             {"ItemAmount17", &Row::ItemAmount17},
                             {"ItemProbability17", &Row::ItemProbability17},
                             {"ItemIndex18", &Row::ItemIndex18, ItemSettings::Has},
                             {"ItemAmount18", &Row::ItemAmount18},
                             {"ItemProbability18", &Row::ItemProbability18},
                             {"ItemIndex19", &Row::ItemIndex19, ItemSettings::Has},
                             {"ItemAmount19", &Row::ItemAmount19},
                             {"ItemProbability19", &Row::ItemProbability19},
                             {"ItemIndex20", &Row::ItemIndex20, ItemSettings::Has},
                             {"ItemAmount20", &Row::ItemAmount20},
                             {"ItemProbability20", &Row::ItemProbability20},
                             {"SourceLink", &Row::SourceLink, HasRowsOf<SourceLinkSettings>},
                             {"ShowPossibility", &Row::ShowPossibility},
                             {"Version", &Row::Version}}) {}

// Counts the slots before the first amount of 0. Amounts 5, 3, 0, 2 give 2 and the fourth slot is
// not counted, so used slots must be packed at the front. The loop needs no bound of its own: with
// all twenty filled, Amount(20) is 0 and ends it.
int RewardSetting::Count() const {
    int count = 0;
    while (Amount(count) != 0) ++count;
    return count;
}

// The -> binds tighter than ->*, so the member pointer is read from the slot first and then
// applied to this row. An index outside the slots gives 0, the same as a slot that stores no item.
int RewardSetting::ItemId(int index) const {
    const Slot* slot = SlotAt(index);
    return slot ? this->*slot->item : 0;
}

int RewardSetting::Amount(int index) const {
    const Slot* slot = SlotAt(index);
    return slot ? this->*slot->amount : 0;
}

// The amount is not looked at, so a slot beyond Count still reports its stored probability.
int RewardSetting::Probability(int index) const {
    const Slot* slot = SlotAt(index);
    return slot ? this->*slot->probability : 0;
}

// Looks only at the slots that Count covers, so an id stored after the first zero amount is not
// found. Count cannot exceed the size of Slots, which first() requires.
bool RewardSetting::Holds(int itemId) const {
    return std::ranges::any_of(std::span(Slots).first(std::size_t(Count())),
                               [this, itemId](const Slot& slot) { return this->*slot.item == itemId; });
}

// Makes a new message on each call, so a caller can change it without touching the row. An index
// outside the slots still gives a message, with id and amount 0.
std::shared_ptr<Wire::ItemInfo> RewardSetting::Item(int index) const {
    auto item = std::make_shared<Wire::ItemInfo>();
    item->id = ItemId(index);
    item->amount = Amount(index);
    return item;
}

// The sum is kept in the row for later calls, which is why a const method writes a member. Only a
// total above 0 counts as kept; a row whose probabilities add up to 0 is summed again each time.
int RewardSetting::GetProbabilityTotal() const {
    if (const int kept = _probabilityTotal; kept > 0) return kept;
    int total = 0;
    // Slots are added whatever their amount: with amounts 5, 0 and probabilities 30, 70 the total
    // is 100, though Count is 1.
    for (const Slot& slot : Slots) total += this->*slot.probability;
    return _probabilityTotal = total;
}

RewardChestSettings::RewardChestSettings()
    : Table("RewardChest.bytes", {{"RewardID", &Row::RewardID},
                                  {"ProbabilityType", &Row::ProbabilityType},
                                  {"DisplayItemList", &Row::DisplayItemList},
                                  {"ItemIndex", &Row::ItemIndex, ItemSettings::Has},
                                  {"Amount", &Row::Amount},
                                  {"ItemProbability", &Row::ItemProbability},
                                  {"Info", &Row::Info},
                                  {"ShowPossibility", &Row::ShowPossibility}}) {}

// Integer division cuts the serial off RewardID, so the rows of one chest share a key: with a
// divisor of 1000, 100001001 and 100001002 both give 100001. The divisor has to agree with the
// factor by which the item table's check builds a RewardChest id from TargetIndex. Rows without an
// item are left out of the groups.
void RewardChestSettings::OnReload() {
    _byChest.Rebuild(
        GetAll(), [](const Row& row) { return row.RewardID / retainSerialIdLength; },
        [](const Row& row) { return row.ItemIndex != 0; });
}

TimerRewardSettings::TimerRewardSettings()
    : Table("TimerReward.bytes",
            {{"Index", &Row::Index}, {"Time", &Row::Time}, {"LevelFunctionType", &Row::LevelFunctionType}}) {}

}  // namespace TableManager
