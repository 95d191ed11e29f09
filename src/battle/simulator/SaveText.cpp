/*
 * Turns the whole simulator setup into JSON text and back, each record writing and reading its own
 * part. Saving nests the records from the camps down to players, captains, towers and parts.
 * Loading walks the same tree, replaces missing numbers by defaults and also accepts two older
 * layouts, which must be read after the current keys because they add to what those produced. The
 * result is built in a copy and moved into place at the end, so an exception on the way leaves the
 * present setup untouched.
 */
#include <nlohmann/json.hpp>

#include "battle/simulator/SimulateSaveData.h"
#include "core/text/DescribedValue.h"
#include "tables/constants/BattleParameterSettingRemap.h"

// The save text of all records, so that its keys stand in one place. Objects keep the order of their members.

namespace SimulateEditor {

namespace {

/// Also true and false are numbers.
int ReadNumber(const SavedValue& saved) {
    // A flag is turned into 1 or 0, and other values go through Rounded.
    return saved.IsFlag() ? saved.Flag() : saved.Rounded();
}

int ReadNumber(const SavedValue& owner, const char* key, int otherwise) {
    const auto saved = owner.Find(key);
    return saved ? ReadNumber(*saved) : otherwise;
}

/// A player's code. Null is the empty one.
std::string ReadCode(const SavedValue& saved) {
    if (saved.IsNull()) return {};
    // Text that was stored as a bare true or false is turned back into the word, so it still works
    // as a code.
    if (saved.IsFlag()) return saved.Flag() ? "true" : "false";
    return saved.Text();
}

template <class Record>
Record ReadRecord(const SavedValue& saved) {
    // Reading starts from a fresh record, so a section that its Deserialize leaves alone when the
    // key is missing keeps the default of the type.
    Record record;
    record.Deserialize(saved);
    return record;
}

std::shared_ptr<SimulatePlayerData> ReadPlayer(const SavedValue& saved) {
    return std::make_shared<SimulatePlayerData>(ReadRecord<SimulatePlayerData>(saved));
}

template <class Map, class Write>
SavedObject WriteMap(const Map& map, Write write) {
    // The explicit object matters for an empty map: a default-constructed value would be written
    // as null instead of {}.
    SavedObject object = SavedObject::object();
    for (const auto& [key, value] : map) object[Core::Format("{0}", key)] = write(value);
    return object;
}

constexpr auto WriteRecord = [](const auto& record) { return record.SerializeObj(); };

}  // namespace

SavedObject SimulateCaptain::SerializeObj() const {
    // A braced list becomes a JSON object only because each entry is a pair that begins with a
    // string. An entry of another shape would turn the whole list into an array.
    return {{"id", ID}, {"level", Level}, {"quality", Quality}, {"rank", Rank}, {"skill", RandomSkillID}};
}

void SimulateCaptain::Deserialize(const SavedValue& saved) {
    ID = ReadNumber(saved, "id", 0);
    Level = ReadNumber(saved, "level", 1);
    Quality = ReadNumber(saved, "quality", 1);
    Rank = ReadNumber(saved, "rank", 1);
    RandomSkillID = ReadNumber(saved, "skill", 0);
}

SavedObject SimulateCaptainGroup::SerializeObj() const {
    return {{"captainCount", CaptainCount}, {"captainDict", WriteMap(CaptainDict, WriteRecord)}};
}

void SimulateCaptainGroup::Deserialize(const SavedValue& saved) {
    // The count falls back to 5 when its key is missing, whereas a missing captainDict leaves the
    // captains as they are.
    CaptainCount = ReadNumber(saved, "captainCount", MAX_CAPTAIN);
    if (const auto captains = saved.Find("captainDict")) {
        CaptainDict.clear();
        captains->Fill(CaptainDict, &SavedValue::Whole, ReadRecord<SimulateCaptain>);
    }
}

SavedObject SimulateDoorTower::SerializeObj() const {
    // The mode is stored as its number, so renumbering DoorMode would change the meaning of saved
    // texts. TowerCount isn't stored at all.
    return {{"Mode", int(Mode)}, {"TowerDict", WriteMap(TowerDict, [](const SimulateTower& tower) {
                                      return SavedObject{{"TowerID", tower.TowerID}, {"Count", tower.Count}};
                                  })}};
}

void SimulateDoorTower::Deserialize(const SavedValue& saved) {
    // Unlike the captains, the towers are emptied even when the text has no TowerDict.
    TowerDict.clear();
    Mode = DoorMode(ReadNumber(saved, "Mode", 0));
    if (const auto towers = saved.Find("TowerDict"))
        towers->Fill(TowerDict, &SavedValue::Whole, [](const SavedValue& tower) {
            return SimulateTower{ReadNumber(tower, "TowerID", 0), ReadNumber(tower, "Count", 0)};
        });
}

SavedObject SimulatePlayerShipEquipment::SerializeObj() const {
    return WriteMap(EquipmentDict, [](const std::vector<SimulateEquipment>& slots) {
        SavedObject object = SavedObject::object();
        // The size before the insertion serves as the key, so three slots are named "0", "1" and
        // "2" in their order.
        for (const SimulateEquipment& slot : slots)
            object[std::to_string(object.size())] = {
                {"ItemID", slot.ItemID}, {"Level", slot.Level}, {"Quality", slot.Quality}};
        return object;
    });
}

void SimulatePlayerShipEquipment::Deserialize(const SavedValue& saved) {
    EquipmentDict.clear();
    saved.Fill(EquipmentDict, &SavedValue::Whole, [](const SavedValue& kind) {
        // The slots count by their order, whatever their names.
        std::vector<SimulateEquipment> slots;
        kind.Each([&](const SavedValue&, const SavedValue& slot) {
            // The item is read without a fallback, while a missing level becomes 0 and a missing
            // quality 1.
            slots.push_back({ReadNumber(slot["ItemID"]), ReadNumber(slot, "Level", 0), ReadNumber(slot, "Quality", 1)});
        });
        return slots;
    });
}

SavedObject SimulatePlayerData::SerializeObj() const {
    return {{"wave", Wave},
            {"fleetCount", FleetCount},
            {"shipDataDict",
             WriteMap(ShipDataDict,
                      [](const SimulateShip& ship) {
                          // Only the ID and the two counts are stored; the formula values are
                          // worked out anew from the ship, the equipment and the captains.
                          return SavedObject{{"ID", ship.ID}, {"Count", ship.Count}, {"FleetCount", ship.FleetCount}};
                      })},
            {"shipEquipment", ShipEquipment.SerializeObj()},
            {"captainGroup", CaptainGroup.SerializeObj()},
            {"DoorTower", DoorTower.SerializeObj()}};
}

void SimulatePlayerData::Deserialize(const SavedValue& saved) {
    Wave = ReadNumber(saved, "wave", 0);
    FleetCount = ReadNumber(saved, "fleetCount", 0);
    if (const auto ships = saved.Find("shipDataDict")) {
        // The old fleets go only when the text brings new ones. UpdateShipData replaces an
        // existing entry, which is what lets the last of two equal fleet numbers win.
        ShipDataDict.clear();
        // Unlike elsewhere, a fleet may be given twice: the last one counts.
        ships->Each([&](const SavedValue& fleet, const SavedValue& ship) {
            UpdateShipData(fleet.Whole(), ReadNumber(ship, "ID", 0), ReadNumber(ship, "Count", 0),
                           ReadNumber(ship, "FleetCount", 1));
        });
    }
    // Each of these sections is optional, and one that is missing leaves the player's present part
    // unchanged.
    if (const auto equipment = saved.Find("shipEquipment")) ShipEquipment.Deserialize(*equipment);
    if (const auto captains = saved.Find("captainGroup")) CaptainGroup.Deserialize(*captains);
    if (const auto gate = saved.Find("DoorTower")) DoorTower.Deserialize(*gate);
}

SavedObject SimulateCamp::SerializeObj() const {
    // Codes and players are stored apart, so a player shared by several corps is written once and
    // is still shared after loading.
    return {{"CorpCount", CorpCount},
            {"playerCodeDict", WriteMap(PlayerCodeDict, [](const std::string& code) { return code; })},
            {"playerDataDict", WriteMap(PlayerDataDict, [](const auto& player) { return player->SerializeObj(); })}};
}

void SimulateCamp::Deserialize(const SavedValue& saved) {
    CorpCount = ReadNumber(saved, "CorpCount", DefaultCorpCount);
    if (const auto codes = saved.Find("playerCodeDict")) {
        PlayerCodeDict.clear();
        codes->Fill(PlayerCodeDict, &SavedValue::Whole, ReadCode);
    }
    // Players are keyed by code here and not by corp, hence the key is read as text and not as a
    // whole number.
    if (const auto players = saved.Find("playerDataDict")) {
        PlayerDataDict.clear();
        players->Fill(PlayerDataDict, &SavedValue::Text, ReadPlayer);
    }
    // Older texts name the players by their corps.
    if (const auto players = saved.Find("playerDict"))
        players->Each([&](const SavedValue& name, const SavedValue& player) {
            // The corp gets its own code, so the name 3 in the attacking camp becomes Attacker03.
            // Both insertions must succeed: a corp that already names a player, or a code already
            // in use, is refused and not overwritten.
            const int corp = name.Whole();
            if (!PlayerCodeDict.try_emplace(corp, GetCorpCode(corp)).second ||
                !PlayerDataDict.try_emplace(GetCorpCode(corp), ReadPlayer(player)).second)
                player.Refuse("is given twice");
        });
}

void SimulateSaveData::DeserializeShipEquipmentData(EquipmentByCorp& target, const SavedValue& saved) {
    // The target is emptied first, so nothing from an earlier reading is mixed in. The keys are
    // corp numbers.
    target.clear();
    saved.Fill(target, &SavedValue::Whole, ReadRecord<SimulatePlayerShipEquipment>);
}

SavedObject SimulateSaveData::SerializeShipEquipmentSaveData(const EquipmentByCorp& equipment) {
    return WriteMap(equipment, WriteRecord);
}

std::string SimulateSaveData::Save() const {
    const SavedObject saved = {{"Attacker", Attacker.SerializeObj()},
                               {"Defender", Defender.SerializeObj()},
                               {"DoorPlayerCode", DoorPlayerCode},
                               {"BattleMode", BattleMode},
                               {"BattleTime", BattleTime},
                               {"BattleCount", BattleCount},
                               {"WaveTime", WaveTime},
                               {"DefenderCount", DefenderCount}};
    // Without an indent the text is a single line. The library throws here if a player code isn't
    // valid UTF-8.
    return saved.dump();
}

void SimulateSaveData::Load(std::string_view text) {
    constexpr std::string_view name = "the save text";
    const SavedObject parsed = SavedValue::Parse(text, name);
    const SavedValue saved(parsed, name);

    // This copy must own its players, which the copy constructor of SimulateCamp sees to;
    // otherwise the equipment assigned below would reach the present setup before the reading has
    // succeeded. A camp that the text lacks keeps its players through this copy.
    SimulateSaveData loaded(*this);
    const std::pair<SimulateCamp&, const char*> camps[] = {{loaded.Attacker, "Attacker"},
                                                           {loaded.Defender, "Defender"}};
    for (const auto& [camp, key] : camps)
        if (const auto found = saved.Find(key)) camp.Deserialize(*found);

    const auto code = saved.Find("DoorPlayerCode");
    // These settings don't keep their present values: each one missing from the text goes back to
    // its default, and the wave time takes that from the battle parameters.
    loaded.DoorPlayerCode = code ? ReadCode(*code) : "";
    loaded.BattleMode = ReadNumber(saved, "BattleMode", 0);
    loaded.BattleTime = ReadNumber(saved, "BattleTime", DefaultBattleTime);
    loaded.BattleCount = ReadNumber(saved, "BattleCount", DefaultBattleCount);
    loaded.WaveTime = ReadNumber(saved, "WaveTime", Parameter().TimeAttackCD_InBattle);
    loaded.DefenderCount = ReadNumber(saved, "DefenderCount", 50);

    // Older texts keep the equipment beside the players.
    for (const auto& [camp, key] : camps)
        if (const auto found = saved.Find(std::string(key) + "ShipEquipment")) {
            // This has to wait until both camps are read, since the equipment is handed to players
            // found by corp. It replaces what the player's own section gave, and equipment of a
            // corp without a player is dropped.
            EquipmentByCorp equipment;
            DeserializeShipEquipmentData(equipment, *found);
            for (auto& [corp, parts] : equipment)
                if (const auto player = camp.GetPlayerData(corp)) player->ShipEquipment = std::move(parts);
        }
    *this = std::move(loaded);
}

}  // namespace SimulateEditor
