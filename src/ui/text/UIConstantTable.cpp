/*
 * Gives each enumeration a table of texts or keys that lives in a static of its function, is built
 * at the first call and is returned by reference from then on. The lists do not name the
 * enumerators, so only the order of the strings ties them to the values.
 */
#include "ui/text/UIConstantTable.h"

#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Session.h"
#include "ui/messages/MessageBoxText.h"

const EnumNameTable& UIConstantTable::AbilitySource() {
    // The first two sources share one text, so a text does not lead back to a single source.
    static const EnumCache<EAbilitySource> table({"城建", "城建", "軍官", "裝備", "科技", "領地", "能量塔", "聯盟科技",
                                                  "聯盟建築", "聯盟領地", "VIP", "天賦", "總數"});
    return table;
}

const EnumNameTable& UIConstantTable::AbilityTarget() {
    // There is no list here: the table is the common one of the enumeration, not one with texts of
    // its own.
    return EnumCache<EAbilityTarget>::Instance();
}

const EnumNameTable& UIConstantTable::PowerSource() {
    static const EnumCache<EPowerModuleType> table(
        {"城建", "裝備", "能量塔", "船艦", "天賦", "科技", "軍官", "任務", "總數"});
    return table;
}

const EnumNameTable& UIConstantTable::WorksResourceBonusUIKeys() {
    // Food is 0 and takes the first key, so Oil, which is 2, takes Resource_Detail_Content10.
    // WorksResourceIconFileNames has the same order.
    static const BraceEnumCache<WorksResourceBonus> table({"Resource_Detail_Content6", "Resource_Detail_Content8",
                                                           "Resource_Detail_Content10", "Resource_Detail_Content12"});
    return table;
}

const EnumNameTable& UIConstantTable::WorksPolicyUIKeys() {
    // The first policy has a key of its own here, while the other three lists by WorkingPolicy
    // begin with "None".
    static const BraceEnumCache<WorkingPolicy> table({"MainUI_Playerorder", "UI_Worker_BuildPolicy",
                                                      "UI_Worker_TechPolicy", "UI_Worker_MilitaryPolicy",
                                                      "UI_Worker_RepairPolicy", "UI_Worker_EconmicPolicy"});
    return table;
}

const EnumNameTable& UIConstantTable::WorksPolicyMessageUIKeys() {
    static const BraceEnumCache<WorkingPolicy> table({"None", "UI_Worker_BuildSpeedUp", "UI_Worker_TechSpeedUp",
                                                      "UI_Worker_MilitaryBonus", "UI_Worker_RepairSpeedUp",
                                                      "UI_Worker_ResourceBonus", ""});
    return table;
}

const EnumNameTable& UIConstantTable::WorksOrderUIKeys() {
    static const BraceEnumCache<WorkingPolicy> table({"None", "UI_Worker_BuildOrder", "UI_Worker_TechOrder",
                                                      "UI_Worker_MilitaryOrder", "UI_Worker_RepairOrder",
                                                      "UI_Worker_ResourceOrder"});
    return table;
}

const EnumNameTable& UIConstantTable::WorksOrderIdleUIKeys() {
    static const BraceEnumCache<WorkingPolicy> table({"None", "UI_Worker_Building_Idle", "UI_Worker_Tech_Idle",
                                                      "UI_Worker_Produce_Idle", "UI_Worker_Repair_Idle",
                                                      "UI_Worker_Resource_Idle"});
    return table;
}

const EnumNameTable& UIConstantTable::MessageBoxTextKeys() {
    static const BraceEnumCache<MessageBoxText> table([] {
        std::vector<std::string> keys;
        // Both ends count, which makes 25 keys: position 0 holds Message_100001 and position 24
        // holds Message_100025.
        for (int number = 100001; number <= 100025; ++number) keys.push_back("Message_" + std::to_string(number));
        // This one lands at position 25, where the rule of 100001 plus the position would give
        // 100026. A further key goes behind it, not into the loop.
        keys.emplace_back("Message_100131");  // the youngest word stands apart from the others
        return keys;
    }());
    return table;
}
