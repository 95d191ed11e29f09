/*
 * Finds a colour by its key through a table filled from the settings at the first lookup.
 */
#include "ui/switches/ColorConfig.h"

#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "engine/template/AssetFields.h"

ENGINE_ASSET(ColorConfig);

Engine::Color ColorConfig::GetColor(int key) const {
    HOTFIX(GetColor, key);
    if (ColorSettings.Empty()) return Engine::Color::White();
    // A repeated key keeps its first colour. Without settings the answer is white, for an unknown
    // key it is clear.
    if (_keyToColorDic.empty())
        for (const auto& setting : ColorSettings)
            if (!_keyToColorDic.emplace(setting->Key.Get(), setting->Color.Get()).second)
                CommonUtility::Debug::LogErrorFormat("ColorConfig has the key {0} twice", setting->Key.Get());
    const auto found = _keyToColorDic.find(key);
    return found == _keyToColorDic.end() ? Engine::Color::Clear() : found->second;
}
