/*
 * Binds the captain, captain skill and random skill tables and derives text keys, picture paths
 * and the odds of random skills from their rows. Picture paths go through PathOf, which resolves
 * an icon id with the RowReference kept in the row. The odds are worked out on reload, not on
 * demand: rows are first grouped by captain, then each group is turned into shares, and
 * GetRandomSkillPercent merely looks the result up.
 */
#include "tables/ships/CaptainSettings.h"

#include "core/types/Format.h"
#include "tables/NamedValue.h"
#include "tables/RowGroups.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/items/AbilitySettings.h"
#include "tables/ships/CaptainRankSettings.h"
#include "tables/ships/ShipTypes.h"

namespace TableManager {

namespace {

// An icon row that is not found becomes an empty path, so the callers pass the result on without a
// null check of their own.
std::string PathOf(const RowReference<IconResourcesSetting>& icon, int id) {
    const IconResourcesSetting* row =
        icon.Find(IconResourcesSettings::Get, id, "building icon resource id: {0} , not in IconResources.xlsx");
    return row ? row->Path : std::string();
}

}  // namespace

// CaptainRankUp names a cost group and not a single row, hence HasRowsOf where the other
// references use Has. Group 3 at rank 2, for example, is row 302 of the promotion table.
CaptainSettings::CaptainSettings()
    : Table("Captain.bytes", {{"CaptainID", &Row::CaptainID},
                              {"Name", &Row::Name, TextKey},
                              {"Info", &Row::Info, TextKey},
                              {"IconResources1", &Row::IconResources1, IconResourcesSettings::Has},
                              {"IconResources2", &Row::IconResources2, IconResourcesSettings::Has},
                              {"IconResources3", &Row::IconResources3, IconResourcesSettings::Has},
                              {"DynamicPic", &Row::DynamicPic},
                              {"CaptainSkill1", &Row::CaptainSkill1, CaptainSkillSettings::Has},
                              {"CaptainSkill2", &Row::CaptainSkill2, CaptainSkillSettings::Has},
                              {"CaptainSkill3", &Row::CaptainSkill3, CaptainSkillSettings::Has},
                              {"CaptainSkill4", &Row::CaptainSkill4, CaptainSkillSettings::Has},
                              {"Type", &Row::Type},
                              {"ShipType", &Row::ShipType, IsNamed<EShipType>},
                              {"CaptainRankUp", &Row::CaptainRankUp, HasRowsOf<CaptainRankUpSettings>},
                              {"SoundEngineEventKey", &Row::SoundEngineEventKey}}) {}

std::string CaptainSetting::ShipTypeStringKey() const {
    // The doubled braces come out as single ones, so ShipType 2 gives "{CaptainShipGoodAt_2}". Any
    // value outside 1 to 4, 0 included, shares key 5.
    return Core::Format("{{CaptainShipGoodAt_{0}}}", ShipType >= 1 && ShipType <= 4 ? ShipType : 5);
}

std::string CaptainSetting::IconResource1Path() const {
    return PathOf(_iconResource1, IconResources1);
}

std::string CaptainSetting::IconResource2Path() const {
    return PathOf(_iconResource2, IconResources2);
}

std::string CaptainSetting::IconResource3Path() const {
    return PathOf(_iconResource3, IconResources3);
}

// The default covers Full and any value that is neither Head nor Half.
std::string CaptainSetting::GetIconPath(IconType type) const {
    switch (type) {
        case IconType::Head:
            return IconResource3Path();
        case IconType::Half:
            return IconResource2Path();
        default:
            return IconResource1Path();
    }
}

// Must choose by the same mapping as GetIconPath, or the id and the path for one type would mean
// different pictures. The id is returned as it stands in the row, whether or not an icon row
// exists for it.
int CaptainSetting::GetIconResourceId(IconType type) const {
    switch (type) {
        case IconType::Head:
            return IconResources3;
        case IconType::Half:
            return IconResources2;
        default:
            return IconResources1;
    }
}

CaptainSkillSettings::CaptainSkillSettings()
    : Table("CaptainSkill.bytes", {{"CaptainSkillID", &Row::CaptainSkillID},
                                   {"Name", &Row::Name, TextKey},
                                   {"Type", &Row::Type},
                                   {"Icon", &Row::Icon, IconResourcesSettings::Has},
                                   {"Ability", &Row::Ability, AbilitySettings::Has},
                                   {"BasePower1", &Row::BasePower1},
                                   {"BasePower2", &Row::BasePower2},
                                   {"BasePower3", &Row::BasePower3},
                                   {"BasePower4", &Row::BasePower4},
                                   {"BasePower5", &Row::BasePower5}}) {}

std::string CaptainSkillSetting::TypeStringKey() const {
    return IsForBattle() ? "{UI_CaptainData_BattlePassive}" : "{UI_CaptainData_Permanent}";
}

std::string CaptainSkillSetting::IconResourcePath() const {
    return PathOf(_iconResource, Icon);
}

// The captain is part of the row id, so the check on that column looks up the owner: 100203 is
// tested as captain 1002.
CaptainSkillRandomSettings::CaptainSkillRandomSettings()
    : Table("CaptainSkillRandom.bytes",
            {{"CaptainSkillRandomID", &Row::CaptainSkillRandomID,
              [](const Row& row) { return CaptainSettings::Has(OwnerOf(row.CaptainSkillRandomID)); }},
             {"CaptainSkill", &Row::CaptainSkill, CaptainSkillSettings::Has},
             {"Weight", &Row::Weight}}) {}

// An unknown id gives 0, the same answer as a candidate whose share rounds to nothing.
float CaptainSkillRandomSettings::GetRandomSkillPercent(int randomSkillSettingID) {
    const auto& percents = GetInstance()._skillPercent;
    const auto found = percents.find(randomSkillSettingID);
    return found == percents.end() ? 0 : found->second;
}

void CaptainSkillRandomSettings::OnReload() {
    _byCaptain.Rebuild(GetAll(), [](const Row& row) { return OwnerOf(row.CaptainSkillRandomID); });
    // Must be emptied before the loop, which takes an entry found here as a sign that the group is
    // done; old entries would keep their old shares.
    _skillPercent.clear();
    // The first row of a captain fills in the shares of the whole group, so its later rows are
    // skipped. Find needs no null check because Rebuild has just grouped these same rows.
    for (const Row& row : GetAll())
        if (!_skillPercent.contains(row.CaptainSkillRandomID))
            InitSkillPercent(*_byCaptain.Find(OwnerOf(row.CaptainSkillRandomID)));
}

// Each share but the last is rounded to hundredths, and the last candidate takes what remains, so
// that rounding cannot spoil the sum. Weights 1, 1, 1 give 0.33, 0.33 and 0.34. The order within
// the group therefore decides who gets the remainder.
void CaptainSkillRandomSettings::InitSkillPercent(const std::vector<const Row*>& candidates) {
    // Summed in 64 bits, since the int weights of a group could together exceed an int.
    std::int64_t sum = 0;
    for (const Row* candidate : candidates) sum += candidate->Weight;
    float total = 0;
    for (const Row* candidate : candidates) {
        float percent = 1 - total;
        if (candidate != candidates.back()) {
            // Without any weight the last one takes it all.
            percent = sum == 0 ? 0 : float(std::nearbyint(double(candidate->Weight) / double(sum) * 100) / 100);
            total += percent;
        }
        _skillPercent[candidate->CaptainSkillRandomID] = percent;
    }
}

}  // namespace TableManager
