/*
 * These modules improve captains and ship parts and top up the fleet, one step per run: each goes
 * through its options in a fixed order and stops at the first that can be carried out. Captains
 * are hired, promoted and upgraded through events on the captain system's bus, while training uses
 * up an item. Parts draw on material lists from the tables, and a shortage is first met by
 * composing, so that the craft or upgrade itself follows in a later run. All state lives in the
 * game's systems and is read afresh each time.
 */
#include "tools/robots/port/WorkshopModules.h"

#include "captains/CaptainSystem.h"
#include "core/types/Format.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/CaptainEvents.h"
#include "items/ItemSystem.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/Records.h"
#include "ships/ShipSystem.h"
#include "ships/parts/MilitarySystem.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/ships/CaptainSettings.h"
#include "tables/ships/PartSettings.h"
#include "tools/robots/panel/RobotSettings.h"
#include "tools/robots/port/ItemModules.h"
#include "tools/robots/port/PortModules.h"

using namespace TableManager;

namespace {

constexpr int PartFactorySpace = 25;

/// None for a requirement without a row or without a list.
std::span<const ManufactureMaterialSetting* const> MaterialsOf(int requirementId) {
    // Id 0 stands for no requirement. The empty result makes the all_of checks below true, so a
    // requirement without materials counts as affordable. The span owns nothing and only views the
    // list of the table row.
    const ManufactureSetting* const requirement = requirementId ? ManufactureSettings::Get(requirementId) : nullptr;
    const auto materials = requirement ? requirement->GetMeterialList() : nullptr;
    return materials ? std::span(*materials) : std::span<const ManufactureMaterialSetting* const>();
}

}  // namespace

// Captains.

bool CaptainLevelUpModule::Act(const RobotModuleConfig& config) {
    if (TryHire(config)) return true;
    using Module = CaptainLevelUpModule;
    // The attempts form the outer loop, so every captain is tried for training before any is tried
    // for promotion. Returning at the first success also avoids going on through a dictionary that
    // the request may have changed.
    for (const auto attempt : {&Module::TryLevelUp, &Module::TryRankUp, &Module::TryUpgrade})
        for (const auto& [id, captain] : Get<CaptainSystem>().CaptainGroupInst().CaptainDict)
            if (!captain->IsMaxQuality() && (this->*attempt)(*captain)) return true;
    return false;
}

bool CaptainLevelUpModule::TryHire(const RobotModuleConfig& config) {
    const auto& captains = Get<CaptainSystem>();
    for (const CaptainSetting& row : CaptainSettings::GetAll()) {
        const auto medal = captains.GetMedal(row.CaptainID);
        // The threshold is the same for every captain, and a missing medal entry counts as 0. With
        // a threshold of 10, a captain with 9 medals is passed over and one with 10 is hired.
        if (captains.GetCaptain(row.CaptainID) || (medal ? medal->Count : 0) < config.pSetting->CaptainQualityCount_1)
            continue;
        captains.usedEventSystem().SendEvent(HireCaptainEvent::Allocate(row.CaptainID));
        return Did("HireCaptain");
    }
    return false;
}

bool CaptainLevelUpModule::TryLevelUp(const Captain& captain) {
    using enum ItemSystem::OverLimitType;
    if (captain.IsMaxExp()) return false;
    auto& items = Get<ItemSystem>();
    const auto cards = OwnedItemsOfType(items, EItemType::eCAPTAIN_EXP_CARTD);
    if (cards.empty()) return false;
    // Only the first kind of card is considered. If a single one of it is already too much, this
    // captain is not trained.
    const ItemInfoBind& card = *cards.front();
    const auto outcomeOf = [&](int count) {
        return items.CheckCaptainItemWillOverLimit(captain, *card.BaseData, count);
    };
    if (outcomeOf(1) == AlreadyOver) return false;
    // Finds the smallest count that goes over the limit, or else takes the whole stack. With 5
    // cards of which the third goes over, the count climbs from 1 to 3 and stops, so the last card
    // used may be partly wasted.
    int count = 1;
    while (count < card.Amount && outcomeOf(count) != WillOver) ++count;

    const auto target = std::make_shared<Wire::Parameters>();
    target->iParams = {captain.ID};
    const ConditionSetting* failed = nullptr;
    items.SendUseItem(card.Id, failed, count, target);
    return Did("CaptainLevelUp");
}

bool CaptainLevelUpModule::TryRankUp(const Captain& captain) {
    const auto amountOf = [this](int itemId) { return Get<ItemSystem>().GetItemAmount(itemId); };
    // Full experience is what TryLevelUp refuses, so the two never apply to the same captain at
    // once. The dictionary is tested before the amounts are compared against it.
    if (!captain.IsMaxExp() || !captain.GetRankUpItemDict() || !captain.IsRankUpItemEnough(amountOf)) return false;
    Get<CaptainSystem>().usedEventSystem().SendEvent(RankUpCaptainEvent::Allocate(captain.ID));
    return Did("CaptainRankUp");
}

bool CaptainLevelUpModule::TryUpgrade(const Captain& captain) {
    const auto& captains = Get<CaptainSystem>();
    const auto medal = captains.GetMedal(captain.ID);
    if (!medal || medal->Count < captain.UpgradeMedalAmount()) return false;
    captains.usedEventSystem().SendEvent(UpgradeCaptainEvent::Allocate(captain.ID));
    return Did("CaptainUpgrade");
}

// Parts.

bool HandleEquipModule::Act(const RobotModuleConfig&) {
    // Without a building on both spaces neither crafting nor fitting is tried. Fitting gets its
    // turn only when no part could be improved.
    return HasBuildingOn(*this, RobotShipyardSpaces[0]) && HasBuildingOn(*this, PartFactorySpace) &&
           (CheckEnhanceOrUpgrade() || CheckEquip());
}

bool HandleEquipModule::CheckEnhanceOrUpgrade() {
    auto& workshop = Get<MilitarySystem>();
    for (const PartBaseSetting& row : PartBaseSettings::GetAll()) {
        if (row.Requirement == 0) continue;
        const auto owned = workshop.GetPart(row.PartID);
        // A part that is not owned is represented by a temporary one with zeros, so that one path
        // serves both cases. CanEnhance turns it down because its quality is 0.
        const PartInfoBind part = owned ? *owned : PartInfoBind(row, 0, 0);
        // The first row that passes ends the search, even if it only leads to composing. The order
        // of the table is therefore the order of priority.
        if (Get<ItemSystem>().CanCraftOrUpgrade(row, ItemQualityLevel(part.Quality())))
            return TryCraftOrUpgrade(part, owned != nullptr);
        if (!CanEnhance(part)) continue;
        workshop.EnhancePart(part.Id);
        return Did("TryEnhance");
    }
    return false;
}

bool HandleEquipModule::TryCraftOrUpgrade(const PartInfoBind& part, bool isOwned) {
    const PartBaseSetting& row = *part.GetItemSetting();
    // An owned part pays for its next quality. A part not owned, or one without a row for the next
    // quality, goes by the requirement of the base row.
    const PartQualitySetting* const next = isOwned ? row.PartQualitySetting(part.Quality() + 1) : nullptr;
    const int requirementId = next ? next->Requirement : row.Requirement;
    // Composing takes up this run; the craft or upgrade is tried again once the materials are in
    // stock.
    if (!CheckMaterialEnough(requirementId)) return DoAutoCompose(requirementId);
    if (isOwned)
        Get<MilitarySystem>().UpgradePart(part.Id);
    else
        Get<MilitarySystem>().CraftPart(part.Id);
    return Did(isOwned ? "UpgradePart" : "CraftPart");
}

bool HandleEquipModule::CanEnhance(const PartInfoBind& part) const {
    const PartLevelSetting* const next = part.GetItemSetting()->PartLevelSetting(part.Level() + 1);
    // Requirement 0 has to be refused here, because its empty material list would pass the check
    // below.
    if (part.Quality() == 0 || !next || next->Requirement == 0) return false;
    return std::ranges::all_of(MaterialsOf(next->Requirement), [this](const ManufactureMaterialSetting* material) {
        return Get<ItemSystem>().CheckMaterialEnough(material->ItemID, material->ItemAmount);
    });
}

bool HandleEquipModule::CheckMaterialEnough(int requirementId) const {
    return std::ranges::all_of(MaterialsOf(requirementId), [this](const ManufactureMaterialSetting* material) {
        // Counts only what is in stock. What could be composed does not count, which is how
        // TryCraftOrUpgrade notices that it must compose first.
        return Get<ItemSystem>().GetItemAmount(material->ItemID) >= material->ItemAmount;
    });
}

bool HandleEquipModule::DoAutoCompose(int requirementId) {
    const auto& items = Get<ItemSystem>();
    const auto request = std::make_shared<Wire::MSG_CL2GS_PART_COMPOSE_MATERIAL_PACK_REQUEST>();
    for (const ManufactureMaterialSetting* const material : MaterialsOf(requirementId)) {
        const int owned = items.GetItemAmount(material->ItemID);
        if (owned >= material->ItemAmount) continue;
        const ItemSystem::AffectedMaterial affected = items.GetAffectedMaterial(material->ItemID, material->ItemAmount);
        auto& pack = *request->pack.emplace_back(std::make_shared<Wire::PartComposeMaterialPack>());
        pack.materialId = material->ItemID;
        // Only the units to be added are sent. With 4 owned, 10 needed and a result of 12, the
        // amount is 8.
        pack.amount = affected.resultAmount - owned;
        for (const auto& [itemId, count] : affected.spent) {
            if (count <= 0) continue;
            auto& spent = *pack.spendPack.emplace_back(std::make_shared<Wire::SpendMaterialPack>());
            spent.itemId = itemId;
            spent.amount = count;
        }
    }
    Get<MilitarySystem>().AutoComposeMaterial(request);
    return Did("AutoCompose");
}

bool HandleEquipModule::CheckEquip() {
    auto& ships = Get<ShipSystem>();
    const auto& parts = Get<MilitarySystem>().Parts();
    // Must come before the comparison below: with no parts, 0 fitted of 0 would count as all
    // fitted, and front() needs an element.
    if (parts.empty()) return false;
    const auto fitted = std::ranges::count_if(parts, [&](const auto& part) { return ships.IsPartInUse(part->Id); });
    const PartInfoBind& first = *parts.front();
    // With three parts and none fitted the first is fitted; after that one of three is in use and
    // nothing more happens. A single part is fitted and taken off in turn.
    if (fitted == std::ssize(parts)) {
        ships.RequestUnEquipment(first.Id);
        return Did("UnEquip");
    }
    const PartBaseSetting* const row = first.GetItemSetting();
    if (fitted > 0 || !row) return false;
    // The table's Type is sent less one, so Type 1 becomes 0.
    ships.RequestEquipmentEquip(EShipType(row->Ship), row->Type - 1, first.Id);
    return Did("Equip");
}

// Ships for nothing.

bool AutoValueCheckModule::Act(const RobotModuleConfig& config) {
    const RobotSettings& panel = *config.setting;
    return panel.AutoAddShip() && CheckShip(panel.shipCheckValue, panel.shipAutoAddID, panel.shipAutoAddCount);
}

bool AutoValueCheckModule::CheckShip(int checkValue, int shipId, int count) {
    // A zero in any of the three panel values switches the module off.
    if (checkValue == 0 || shipId == 0 || count == 0) return false;
    if (Get<ShipSystem>().ShipSet().GetAllTypeShipCount() >= checkValue) return false;
    // The count is not cut to the shortfall: with a check value of 50, 49 ships and a count of 20,
    // the robot asks for all 20.
    Command(Core::Format("pm addship {0} {1}", shipId, count));
    return Did("PMAddShip");
}
