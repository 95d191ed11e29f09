// War weapons. Their effects are shown and run out, but change no figure here.

#include "core/text/ParseInteger.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Session.h"
#include "tables/RowGroups.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/world/WeaponSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/player/Profile.h"
#include "tools/standin/rules/social/Mail.h"
#include "tools/standin/rules/world/Buffs.h"
#include "tools/standin/rules/world/Target.h"

namespace Standin {

namespace {

using Arsenal = Wire::MSG_GS2CL_WEAPON_LOAD_WEAPONS_RESPONSE;
using TableManager::WarWeaponSetting;
using Effects = std::shared_ptr<Wire::WeaponEffectList>;
using TableManager::LevelOf;
using TableManager::OwnerOf;

// A weapon whose Relationship is ForOwnSide helps its target, and any other value counts as
// hostile. The second number is the key of the attribute that CheckAim adds to a weapon's range.
constexpr int ForOwnSide = 1, WarWeaponAttackRangeAdd = 46100;

/// Null for an alien.
Effects* EffectsOn(const Target& target) {
    // This hands out the address of the object's own pointer rather than the list, so that Strike
    // can hang a new list on an object that has none yet.
    if (target.capital) return &target.capital->weaponEffects;
    if (target.field) return &target.field->weaponEffects;
    return target.building ? &target.building->weaponEffects : nullptr;
}

// Called after the effects on an object have changed. The object is announced anew on the map, and
// its owner, if it has one, gets a notice without further contents.
void ShowEffects(Server& server, std::uint64_t id) {
    Kingdom& kingdom = Kingdom::Of(server);
    kingdom.Announce(id);
    if (Player* const owner = kingdom.OwnerOf(id))
        owner->NotifyOnceLoaded<Arsenal>(Wire::MSG_GS2CL_WAEPON_EFFECT_CHANGE_NOTIFY());
}

// An effect is over as soon as its end time is reached: one that ends at 1000 is removed by the
// first sweep at 1000 or later.
void EndEffects(Server& server) {
    const auto isOver = [now = server.WireTime()](const auto& effect) { return effect->endTimeOffset <= now; };
    // The count of removed effects decides whether an object is shown again, so one that loses
    // nothing causes no messages. A list whose last effect has ended stays in place, empty.
    const auto sweep = [&](const auto& objects) {
        for (const auto& object : objects)
            if (object->weaponEffects && std::erase_if(object->weaponEffects->items, isOver) > 0)
                ShowEffects(server, object->areaObjId);
    };
    // These are the same three kinds of objects that EffectsOn knows. A further kind has to be
    // added in both places, or its effects would not run out.
    const Kingdom::Objects& all = Kingdom::Of(server).All();
    sweep(all.capitals);
    sweep(all.resourceTiles);
    sweep(all.guildBuildings);
}

// Resistance is not counted down by a timer but worked out whenever it is asked for, from the last
// value and the time since. With a value of 50, an interval of 600 and a decline of 2, it is 46
// after 1500: two whole intervals have passed, and the third does not count yet.
int ResistanceOf(Player& player) {
    const auto& kept = player.Kept<Arsenal>().resistanceInfo;
    if (!kept) return 0;
    // An interval of 0 is taken as 1, since it would otherwise divide by zero.
    const std::int64_t steps = (player.Now() - kept->lastUpdatedTimeOffset) / std::max(kept->interval.Value(), 1);
    const int decline = TableManager::ParameterSettings::SingleSetting().ResistanceDecline_2;
    // After a long absence the decline far exceeds the value, so the result is held at 0 while it
    // is still a 64-bit number, and only then made an int.
    return int(std::max<std::int64_t>(kept->lastUpdatedValue - steps * decline, 0));
}

// Adds to what is left after the decline, not to the value stored last, and starts the intervals
// anew from now. With 46 left, a raise by 10 and a maximum of 50, the new value is 50.
void RaiseResistance(Player& player, int by) {
    const auto& constants = TableManager::ParameterSettings::SingleSetting();
    Wire::MSG_GS2CL_WEAPON_UPDATE_PERSONAL_INFO_NOTIFY notice;
    notice.resistanceInfo = std::make_shared<Wire::WeaponResistanceInfo>();
    notice.resistanceInfo->lastUpdatedValue = std::min(ResistanceOf(player) + by, constants.MaxResistance);
    notice.resistanceInfo->lastUpdatedTimeOffset = player.Now();
    notice.resistanceInfo->interval = player.GetServer().JobSeconds(constants.ResistanceDecline_1);
    // The kept record and the notice share one object, so the client is told just what
    // ResistanceOf will count from.
    player.Kept<Arsenal>().resistanceInfo = notice.resistanceInfo;
    player.NotifyOnceLoaded<Arsenal>(notice);
}

// Looks at the player alone, before any target is known: first the talent, then the cool-down,
// then the price. It changes nothing.
EErrorCode CheckWeapon(Player& player, const WarWeaponSetting& weapon) {
    const Arsenal& arsenal = player.Kept<Arsenal>();
    // Any level above 0 of the weapon's talent unlocks it. The level within TalentLevelID plays no
    // part, only the talent that it belongs to.
    const auto unlocks = [&](int levelId) {
        return OwnerOf(levelId) == OwnerOf(weapon.TalentLevelID) && LevelOf(levelId) > 0;
    };
    if (!arsenal.debugMode &&
        std::ranges::none_of(player.Kept<Wire::MSG_GS2CL_TALENT_INFO_RESPONSE>().talentLevelId, unlocks))
        return EErrorCode::eEC_Weapon_WeaponIsLocked;
    // A record whose time has come no longer blocks the weapon, though it stays in the list until
    // the next shot replaces it.
    for (const auto& used : arsenal.warWeaponList)
        if (used->weaponId == weapon.WarWeaponID && used->availableTimeOffset > player.Now())
            return EErrorCode::eEC_Weapon_UnavaliableWeapon;
    return AmountOf(player, Currency::Antimatter) < weapon.CostAntimatter ? EErrorCode::eEC_Weapon_AntimatterLack
                                                                          : EErrorCode::eEC_Success;
}

// The order of the checks decides which error the player sees when several apply. Success also
// assures Strike and ReportStrike that the target is a capital, a field or a building.
EErrorCode CheckAim(Player& player, const WarWeaponSetting& weapon, const Target& target) {
    // Kind 1 means a capital, any other up to 3 a field, and all above that a building. A target
    // that is none of these fails for every kind, which is why Strike can use EffectsOn without a
    // check for null.
    const auto isMeantFor = [&](int kind) {
        return kind == 1 ? target.capital != nullptr : kind <= 3 ? target.field != nullptr : target.building != nullptr;
    };
    if (std::ranges::none_of(weapon.Target, isMeantFor)) return EErrorCode::eEC_Weapon_InvalidTargetType;
    const auto home = Target::CapitalOf(player);
    if (!home) return EErrorCode::eEC_Weapon_NoCapital;
    // Between the nearest tiles of the two, along either axis.
    const auto gap = [&](int Square::*axis) {
        // A home at x 10 of size 3 covers 10 to 12, and a target at 17 of size 2 covers 17 and 18.
        // The two differences are 17 - 12 = 5 and 10 - 18 = -8, so the gap is 5. Where the two
        // overlap on an axis, it is 0 or less.
        return std::max(target.place.*axis - (home->place.*axis + home->place.size - 1),
                        home->place.*axis - (target.place.*axis + target.place.size - 1));
    };
    // The larger gap counts, so the range is a square around the capital: gaps of 5 and 2 make a
    // distance of 5. A target exactly at the limit can still be hit.
    if (std::max(gap(&Square::x), gap(&Square::y)) > weapon.AttackRange + Attributes(player)[WarWeaponAttackRangeAdd])
        return EErrorCode::eEC_Weapon_TargetIsNotInRange;

    // What belongs to neither a player nor an alliance is refused to every weapon, helpful ones
    // included.
    if (!target.Holder() && target.AllianceId() == 0) return EErrorCode::eEC_Weapon_TargetIsNotOccupated;
    // Helpful weapons are decided here, so neither a shield nor full resistance keeps them off.
    if (weapon.Relationship == ForOwnSide)
        return target.IsOnSideOf(player) ? EErrorCode::eEC_Success : EErrorCode::eEC_Weapon_TargetIsNotFriend;
    if (target.IsOnSideOf(player)) return EErrorCode::eEC_Weapon_TargetIsNotEnemy;
    const int most = TableManager::ParameterSettings::SingleSetting().MaxResistance;
    // Resistance protects capitals only. One at the maximum cannot be hit again until its value
    // has declined below that.
    return target.IsShielded() || (target.capital && ResistanceOf(*target.Holder()) >= most)
               ? EErrorCode::eEC_Weapon_TargetIsImmutable
               : EErrorCode::eEC_Success;
}

// Caster and holder get the same report. Just one of the three target parts is filled in, and by
// that the kind of the target can be told.
void ReportStrike(Player& caster, const Target& target, const Wire::WeaponEffectInfo& effect) {
    using Report = Wire::WeaponReport;
    Server& server = caster.GetServer();
    Report report;
    report.errorCode = EErrorCode::eEC_Success;
    report.caster = std::make_shared<Report::Caster>();
    report.caster->playerName = ProfileOf(caster).Name;
    report.caster->guildShortName = ShortNameOfAlliance(server, AllianceIdOf(caster));
    report.position = std::make_shared<Report::Position>();
    report.position->k = Kingdom::Id;
    report.position->x = target.place.x;
    report.position->y = target.place.y;
    report.buffResult = std::make_shared<Report::Buff>();
    report.buffResult->effectId = effect.effectId;
    report.buffResult->value = effect.value;
    if (target.capital) {
        report.capitalTarget = std::make_shared<Report::Capital>();
        report.capitalTarget->playerName = target.capital->playerName;
        report.capitalTarget->guildShortName = ShortNameOfAlliance(server, target.AllianceId());
    } else if (target.field) {
        report.resourceTarget = std::make_shared<Report::Resource>();
        report.resourceTarget->tileId = target.field->tileId;
        report.resourceTarget->isSuper = target.field->isSuper == 1;
    } else {
        // Neither a capital nor a field is left here, so it must be a building; CheckAim has made
        // sure of that.
        report.guildBuildingTarget = std::make_shared<Report::GuildBuilding>();
        report.guildBuildingTarget->buildingId = target.building->buildingId;
        report.guildBuildingTarget->guildShortName = ShortNameOfAlliance(server, target.AllianceId());
    }
    SendReport(caster, report);
    // A player may use a helpful weapon on what is his own, and then gets one report instead of
    // two. A building without a holder is reported to the caster alone.
    if (Player* const holder = target.Holder(); holder && holder != &caster) SendReport(*holder, report);
}

// Expects that FireWeapon has made all checks and taken the price, for nothing here can refuse any
// more.
void Strike(Player& caster, const WarWeaponSetting& weapon, const Target& target) {
    Wire::MSG_GS2CL_AREA_OBJECT_SYNC_WEAPON_NOTIFY strike;
    strike.areaObjId = target.id;
    strike.positionX = target.place.x;
    strike.positionY = target.place.y;
    strike.weaponId = weapon.WarWeaponID;
    strike.usingTimeOffset = caster.Now();
    strike.casterId = caster.Id();
    Kingdom::Of(caster).Tell(target.place.x, target.place.y, strike);

    // This has to be a reference: the list made on the next line must end up on the object itself,
    // not in a local copy of the pointer.
    Effects& effects = *EffectsOn(target);
    if (!effects) effects = std::make_shared<Wire::WeaponEffectList>();
    // The same effect does not add up. The old one goes and the new one runs its full time, so a
    // second strike with 300 of 3600 seconds left makes it 3600 again, not 3900.
    std::erase_if(effects->items, [&](const auto& old) { return old->effectId == weapon.WeaponEffectID; });
    Wire::WeaponEffectInfo& effect = AddTo(effects->items);
    effect.effectId = weapon.WeaponEffectID;
    effect.value = weapon.WeaponEffectSetting()->Value1;
    effect.endTimeOffset = caster.Now() + caster.GetServer().JobSeconds(weapon.WeaponEffectSetting()->BuffTime);
    // Comes after the value and the end time are set, so that the object is announced with the
    // finished effect.
    ShowEffects(caster.GetServer(), target.id);
    // Only a hostile strike has consequences for the caster, and only on a capital does it raise
    // the holder's resistance against the next one.
    if (weapon.Relationship != ForOwnSide) {
        StartFury(caster);
        if (target.capital) RaiseResistance(*target.Holder(), weapon.Resistance);
    }
    ReportStrike(caster, target, effect);
}

// Does nothing for a weapon that has no record.
void EndCoolDown(Player& player, int weaponId) {
    std::erase_if(player.Kept<Arsenal>().warWeaponList, [=](const auto& used) { return used->weaponId == weaponId; });
}

// Every check comes before the first change, so a refused shot costs no antimatter and starts no
// cool-down. The request's fields are copied first, so the response holds them on a refusal too.
EErrorCode FireWeapon(Player& player, const Wire::MSG_CL2GS_WEAPON_USE_WEAPON_REQUEST& request,
                      Wire::MSG_GS2CL_WEAPON_USE_WEAPON_RESPONSE& response) {
    response.weaponCategory = request.weaponCategory;
    response.weaponId = request.weaponId;
    response.positionX = request.positionX;
    response.positionY = request.positionY;
    const WarWeaponSetting* const weapon = TableManager::WarWeaponSettings::Get(request.weaponId);
    if (!weapon || request.weaponCategory != EWeaponCategory::eWarWeapon) return EErrorCode::eEC_Weapon_InvalidWeaponId;
    if (const auto result = CheckWeapon(player, *weapon); result != EErrorCode::eEC_Success) return result;
    // The client names a place, not an object, so the weapon hits whatever stands there when the
    // request is handled.
    const auto target =
        Target::Find(player.GetServer(), Kingdom::Of(player).ObjectAt(request.positionX, request.positionY));
    if (!target) return EErrorCode::eEC_Weapon_TargetIsNotExists;
    if (const auto result = CheckAim(player, *weapon, *target); result != EErrorCode::eEC_Success) return result;

    Change(player, Currency::Antimatter, -weapon->CostAntimatter);
    // CheckWeapon has found any old record to be expired. It is removed so that the list holds one
    // record for the weapon, not one for each shot.
    EndCoolDown(player, weapon->WarWeaponID);
    Wire::WarWeaponInfo& used = AddTo(player.Kept<Arsenal>().warWeaponList);
    used.weaponId = weapon->WarWeaponID;
    response.nextAvailableTimeOffset = used.availableTimeOffset =
        player.Now() + player.GetServer().JobSeconds(weapon->CoolDown);
    Strike(player, *weapon, *target);
    return EErrorCode::eEC_Success;
}

// Object id 0 asks about the player's own capital. The response repeats the 0 and not the id of
// the capital.
EErrorCode TellEffects(Player& player, const Wire::MSG_CL2GS_WEAPON_QUERY_WAEPON_EFFECTS_REQUEST& request,
                       Wire::MSG_GS2CL_WEAPON_QUERY_WAEPON_EFFECTS_RESPONSE& response) {
    response.kingdomId = request.kingdomId;
    response.areaObjectId = request.areaObjectId;
    const auto target =
        request.areaObjectId == 0 ? Target::CapitalOf(player) : Target::Find(player.GetServer(), request.areaObjectId);
    if (!target) return EErrorCode::eEC_Weapon_InvalidAreaObject;
    // A target that cannot bear effects is no error; its response merely carries no list.
    if (const Effects* const effects = EffectsOn(*target)) response.weaponEffects = *effects;
    return EErrorCode::eEC_Success;
}

/// clearweaponcd 3
EErrorCode ClearCoolDown(Player& player, std::span<const std::string> words) {
    // Takes exactly one word, which must be a whole number. The id is not looked up, so one
    // without a cool-down succeeds as well.
    const auto weaponId = words.size() == 1 ? Core::ParseInteger<int>(words[0]) : std::nullopt;
    if (!weaponId) return EErrorCode::eEC_PM_Command_General_Error;
    EndCoolDown(player, *weaponId);
    return EErrorCode::eEC_Success;
}

/// clearallweaponcd ok
EErrorCode ClearAllCoolDowns(Player& player, std::span<const std::string> words) {
    // Without exactly the word "ok" nothing is cleared.
    if (words.size() != 1 || words[0] != "ok") return EErrorCode::eEC_PM_Command_General_Error;
    player.Kept<Arsenal>().warWeaponList.clear();
    return EErrorCode::eEC_Success;
}

/// weapondebug 1 unlocks all weapons, weapondebug 0 undoes that.
EErrorCode SetWeaponDebug(Player& player, std::span<const std::string> words) {
    if (words.size() != 1 || (words[0] != "0" && words[0] != "1")) return EErrorCode::eEC_PM_Command_General_Error;
    // The switch bypasses only the talent check in CheckWeapon. Cool-down, price and aim count as
    // before.
    player.Kept<Arsenal>().debugMode = words[0] == "1";
    return EErrorCode::eEC_Success;
}

}  // namespace

SERVER_RULES(Weapon) {
    rules.Load<Wire::MSG_CL2GS_WEAPON_LOAD_WEAPONS_REQUEST, Arsenal>();
    rules.On(&FireWeapon);
    rules.On(&TellEffects);
    // TellEffects does not look at end times, so an effect that has run out still appears in its
    // answers until this sweep has removed it.
    rules.eachSecond.push_back(&EndEffects);
    rules.commands["clearweaponcd"] = &ClearCoolDown;
    rules.commands["clearallweaponcd"] = &ClearAllCoolDowns;
    rules.commands["weapondebug"] = &SetWeaponDebug;
}

}  // namespace Standin
