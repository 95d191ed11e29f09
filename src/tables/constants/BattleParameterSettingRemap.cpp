/*
 * Fills the battle constants from their table and lists them. The list expands the same .def file
 * that declares the fields, so an entry added there yields both.
 */
#include "tables/constants/BattleParameterSettingRemap.h"

#include "tables/constants/BattleParameterSettings.h"
#include "tables/constants/ReadConstants.h"

namespace TableManager {

BattleParameterSettingRemap::BattleParameterSettingRemap(ConstantsBy by) {
    ReadConstants<BattleParameterSettings>(*this, by);
}

std::span<const Constant<BattleParameterSettingRemap>> BattleParameterSettingRemap::Header() {
    // Built once, on the first call.
    static const Constant<BattleParameterSettingRemap> header[] = {
#define CONSTANT(Type, Name, RowId) {#Name, RowId, &BattleParameterSettingRemap::Name},
#include "tables/constants/BattleParameterConstants.def"
    };
    return header;
}

}  // namespace TableManager
