/*
 * Looks a key up in the colour table and paints the object's graphic with the first entry that
 * matches.
 */
#include "ui/switches/ColorSwitcher.h"

#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Graphic.h"

ENGINE_COMPONENT(ColorSwitcher);

void ColorSwitcher::Switch(int key) {
    HOTFIX(Switch, key);
    // Found on first use and kept for later calls.
    if (!_graphic) _graphic = Get<Engine::Graphic>();
    if (!Colors.Get()) return CommonUtility::Debug::LogError("ColorConfig Not Find");
    if (!_graphic) return;
    for (const auto& setting : Colors.Get()->ColorSettings)
        if (setting->Key == key) return _graphic->SetColor(setting->Color);
}
