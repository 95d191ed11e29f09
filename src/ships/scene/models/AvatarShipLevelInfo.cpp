/*
 * Builds the asset path for a ship type and level, and gathers the templates of the parts that a
 * configuration names. Both forms of CollectTemplates end in CollectPartTemplates, which picks the
 * normal or the high list by the configuration's flag, looks the part up by its id and appends its
 * templates to the caller's list.
 */
#include "ships/scene/models/AvatarShipLevelInfo.h"

#include "core/types/Format.h"
#include "engine/template/AssetFields.h"
#include "ships/scene/models/AvatarConfig.h"

ENGINE_ASSET(AvatarShipLevelInfo);

namespace {

// With the name of the type and the level.
constexpr std::string_view ShipLevelInfoFormat = "Assets/PublicAssets/Prefabs/Ships/{0}{1}.asset";
constexpr std::string_view ShipLevelInfoFormat_High = "Assets/PublicAssets/Prefabs/Ships/{0}{1}_high.asset";

// A linear search in which the first entry with the id wins, so a duplicate further down is not
// seen. The result is a reference to the entry itself, which a caller must not keep once the list
// changes, as in InitData.
const EquipTemplateInfo& EntryOfPart(const Engine::FieldList<EquipTemplateInfo>& entries, int partID) {
    for (const auto& entry : entries)
        if (entry->partID == partID) return *entry;
    // Static because a reference to it leaves the function; an ordinary local would be gone before
    // the caller reads it.
    static const EquipTemplateInfo Empty;
    return Empty;
}

}  // namespace

std::string AvatarShipLevelInfo::PathOf(GameLogic::UnitType unitType, int shipLevel, bool useHighPoly) {
    return useHighPoly ? Core::Format(ShipLevelInfoFormat_High, unitType, shipLevel)
                       : Core::Format(ShipLevelInfoFormat, unitType, shipLevel);
}

const EquipTemplateInfo& AvatarShipLevelInfo::GetInfo(int partID, int) const {
    return EntryOfPart(allEquips, partID);
}

const EquipTemplateInfo& AvatarShipLevelInfo::GetInfo_high(int partID, int) const {
    return EntryOfPart(allEquips_high, partID);
}

void AvatarShipLevelInfo::CollectTemplates(ModelTemplates& staticParts, ModelTemplates& dynamicParts,
                                           const AvatarConfig* config) const {
    // One list stands for armour, other and engine at once. That works because
    // CollectPartTemplates appends and does not replace.
    CollectTemplates(dynamicParts, staticParts, staticParts, staticParts, config);
}

void AvatarShipLevelInfo::CollectTemplates(ModelTemplates& weapon, ModelTemplates& armor, ModelTemplates& other,
                                           ModelTemplates& engine, const AvatarConfig* config) const {
    if (!config) return;
    CollectPartTemplates(weapon, config->weaponPartID, config->weaponPartQuality, config->useHighPoly);
    CollectPartTemplates(armor, config->armorPartID, config->armorPartQuality, config->useHighPoly);
    CollectPartTemplates(other, config->otherPartID, config->otherPartQuality, config->useHighPoly);
    CollectPartTemplates(engine, config->enginePartID, config->enginePartQuality, config->useHighPoly);
}

void AvatarShipLevelInfo::CollectPartTemplates(ModelTemplates& templates, int partID, int quality,
                                               bool useHighPoly) const {
    const ModelTemplates& found =
        (useHighPoly ? GetInfo_high(partID, quality) : GetInfo(partID, quality)).EquipTemplates;
    // An unknown id leads to the shared empty entry, so nothing is added and the templates that
    // follow move up: two for armour, none for other and one for the engine put the engine's at
    // index 2.
    templates.insert(templates.end(), found.begin(), found.end());
}

void AvatarShipLevelInfo::InitData(int) {
    allEquips.Resize(0);
    allEquips_high.Resize(0);
}
