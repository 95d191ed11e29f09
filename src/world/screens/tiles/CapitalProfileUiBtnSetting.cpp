/*
 * Finds the string key for a type of button; the first match wins, and a type without an entry
 * gives an empty string.
 */
#include "world/screens/tiles/CapitalProfileUiBtnSetting.h"

#include "engine/script/Hotfix.h"
#include "engine/template/AssetFields.h"

ENGINE_ASSET(CapitalProfileUiBtnSetting);

std::string CapitalProfileUiBtnSetting::GetStringByType(CaptialProfileBtnType btnType) const {
    HOTFIX(GetStringByType, btnType);
    for (const auto& entry : btnSettings)
        if (entry->btnType == btnType) return entry->name;
    return "";
}
