/*
 * Loads the tables of player levels, level features, VIP privileges and profile pictures, and
 * answers lookups in them. Feature rows are grouped by type at each reload, while the VIP
 * privileges are arranged by level and group on first use. Both hold pointers to table rows, so
 * they have to be renewed when the rows are. The remaining searches scan their table directly, and
 * there table order decides between several matches.
 */
#include "tables/growth/PlayerLevelSettings.h"

#include <limits>

#include "core/text/ORVUtility.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/items/AbilitySettings.h"
#include "tables/items/RewardSettings.h"

namespace TableManager {

namespace {

// The meaning of Value1 depends on Type: an ability id for 3, a portrait id for 4, otherwise a
// plain number that passes. The predicate therefore needs the whole row.
bool PrivilegeMayName(const VIPDataSetting& row) {
    if (row.Type == 3) return AbilitySettings::Has(row.Value1);
    return row.Type != 4 || PortraitSettings::Has(row.Value1);
}

}  // namespace

PlayerLevelSettings::PlayerLevelSettings()
    : Table("PlayerLevel.bytes", {{"PlayerLevel", &Row::PlayerLevel},
                                  {"Exp", &Row::Exp},
                                  {"RewardId", &Row::RewardId, RewardSettings::Has},
                                  {"BasePower", &Row::BasePower}}) {}

const RewardSetting* PlayerLevelSetting::RewardSetting() const {
    return RewardSettings::Get(RewardId);
}

LevelFunctionSettings::LevelFunctionSettings()
    : Table("LevelFunction.bytes", {{"Index", &Row::Index},
                                    {"Type", &Row::Type},
                                    {"Level", &Row::Level},
                                    {"Value1", &Row::Value1},
                                    {"Value2", &Row::Value2, [](const Row& row) {
                                         // Value2 is tested as a reward id for type 12 alone; rows
                                         // of other types pass with any number.
                                         return row.Type != 12 || RewardSettings::Has(row.Value2);
                                     }}}) {}

void LevelFunctionSettings::OnReload() {
    // The groups point into the rows, so leaving them as they were would keep pointers to the
    // former rows.
    _byType.Rebuild(GetAll(), [](const Row& row) { return row.Type; });
}

const LevelFunctionSetting* LevelFunctionSettings::GetSettingByTypeAndLevel(int typeId, int level) {
    const RowList<Row> rows = GetGroupByType(typeId);
    const Row* found = nullptr;
    // The bound is the lowest fitting level so far, so the rows may stand in any order. With rows
    // at 20, 5 and 10, level 7 first takes 20 and then 10, and level 21 finds nothing. Of rows
    // with equal levels the first stays.
    int bound = std::numeric_limits<int>::max();
    for (std::size_t i = 0; rows && i < rows->size(); ++i) {
        const Row* row = (*rows)[i];
        if (row->Level < level || row->Level >= bound) continue;
        found = row;
        bound = row->Level;
    }
    return found;
}

VIPDataSettings::VIPDataSettings()
    : Table("VIPData.bytes", {{"VIPDataID", &Row::VIPDataID},
                              {"Type", &Row::Type},
                              {"Value1", &Row::Value1, PrivilegeMayName},
                              {"Value2", &Row::Value2},
                              {"Name", &Row::Name, TextKey}}) {}

const Core::OrderedMap<int, VIPDataSettings::Privileges>& VIPDataSettings::Levels() {
    return GetInstance()._levels.Get([] {
        Core::OrderedMap<int, Privileges> levels;
        // Row 305 is group 3 at level 5, so it goes to levels[5] under key 3. A second row with
        // the same level and group would replace the first.
        for (const Row& row : GetAll()) levels[row.Level()].insert_or_assign(row.Group(), &row);
        return levels;
    });
}

const VIPDataSettings::Privileges* VIPDataSettings::GetLevelDic(int level) {
    const auto found = Levels().find(level);
    return found == Levels().end() ? nullptr : &found->second;
}

const VIPDataSetting* VIPDataSettings::Get(int level, int group) {
    const Privileges* privileges = GetLevelDic(level);
    // The group is tested first because at throws for a key that is absent.
    return privileges && privileges->contains(group) ? privileges->at(group) : nullptr;
}

const VIPDataSetting* VIPDataSettings::Find(int type, int level) {
    if (const Privileges* privileges = GetLevelDic(level))
        for (const auto& [group, row] : *privileges)
            if (row->Type == type) return row;
    return nullptr;
}

// A row counts only with a Value2 above 0. Entries the caller has already put in the map stay, as
// does the first row found for a level.
void VIPDataSettings::GetAllVipFrameSetting(std::map<int, const VIPDataSetting*>& frames) {
    for (const Row& row : GetAll())
        if (row.Type == int(VIPDataSettingType::HeadIconUnlock) && row.Value2 > 0)
            frames.try_emplace(row.Level(), &row);
}

// The result is the level of the first match in the table, not the lowest level: if rows 405 and
// 403 both match in this order, it is 5.
std::optional<int> VIPDataSettings::FindLevelByValue1(int type, int value1) {
    for (const Row& row : GetAll())
        if (row.Type == type && row.Value1 == value1) return row.Level();
    return std::nullopt;
}

VIPDataSetting::Information VIPDataSetting::GetInformation() const {
    constexpr int Duration = 2, AbilityBonus = 3;
    // Durations and plain values keep Name as the content, which has its own placeholder; just the
    // value is turned into text here.
    if (Type == Duration) return {Name, ORVUtility::ItemSecondsString(Value1, ORVUtility::UnitLetter::Omit)};
    if (Type != AbilityBonus) return {Name, std::to_string(Value1)};

    const AbilitySetting* ability = AbilitySettings::Get(Value1);
    if (!ability) return {};
    // An ability gives a finished text with the value already in it, so the value is cut out again
    // to leave a placeholder. The content "Attack +5%" with the value "5%" becomes "Attack +{0}".
    Information information{ability->AbilityValueString(1), ability->ValueString(1, false)};
    std::string& content = information.content;
    const std::string& value = information.valueStr;
    // The step of 3 is the length of "{0}". Without it, the value "0" would be found again inside
    // the placeholder just written, and the loop would not end. An empty value is ruled out
    // because it matches at every position.
    for (std::size_t at = 0; !value.empty() && (at = content.find(value, at)) != content.npos; at += 3)
        content.replace(at, value.size(), "{0}");
    return information;
}

PortraitSettings::PortraitSettings()
    : Table("Portrait.bytes",
            {{"PortraitID", &Row::PortraitID}, {"IconResource", &Row::IconResource, IconResourcesSettings::Has}}) {}

// The reference is given the lookup, the id and the message for an icon that is not found.
const IconResourcesSetting* PortraitSetting::IconResourcesSetting() const {
    return _iconResources.Find(IconResourcesSettings::Get, IconResource,
                               "IconResources Id({0}) not exist in IconResources.xlsx");
}

std::string PortraitSetting::IconResourcesPath() const {
    const auto* icon = IconResourcesSetting();
    return icon ? icon->Path : std::string();
}

std::vector<const PortraitSetting*> PortraitSettings::GetAllPlayerPortraits() {
    std::vector<const Row*> portraits;
    for (const Row& row : GetAll())
        if (row.PortraitID != 0 && row.PortraitID <= 99) portraits.push_back(&row);
    // The pictures have ids up to 99. Id 0 is left out here because it counts among the frames.
    return portraits;
}

std::vector<const PortraitSetting*> PortraitSettings::GetAllVipFrames() {
    std::vector<const Row*> frames;
    for (const Row& row : GetAll())
        if (row.PortraitID == 0 || (row.PortraitID > 100 && row.PortraitID <= 200)) frames.push_back(&row);
    return frames;
}

}  // namespace TableManager
