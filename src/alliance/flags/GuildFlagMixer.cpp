/*
 * Collects a flag's shape, icon and hue through separate setters and composes the picture in
 * OnFrame, so that several changes between two frames cost one composition.
 */
#include "alliance/flags/GuildFlagMixer.h"

#include <cmath>

#include "alliance/flags/FlagManager.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "protocol/messages/Records.h"

ENGINE_COMPONENT(GuildFlagMixer);

void GuildFlagMixer::SetFlagData(std::shared_ptr<const Wire::GuildFlag> flag) {
    HOTFIX(SetFlagData, flag);
    // Must come before the next call, which moves the pointer away.
    GetObject().SetActive(flag != nullptr);
    FlagManager::Instance()->RequestFlagMix(*this, std::move(flag));
}

void GuildFlagMixer::SetShape(int tableId) {
    HOTFIX(SetShape, tableId);
    _shape = tableId;
    _hasChanged = true;
}

void GuildFlagMixer::SetIcon(int tableId) {
    HOTFIX(SetIcon, tableId);
    _icon = tableId;
    _hasChanged = true;
}

void GuildFlagMixer::SetHue(float hue) {
    HOTFIX(SetHue, hue);
    // Rounds to the nearest hundredth, so 0.375 becomes 38.
    _hue = int(std::lround(hue * 100));
    _hasChanged = true;
}

void GuildFlagMixer::OnFrame() {
    HOTFIX(OnFrame);
    if (std::exchange(_hasChanged, false))
        _flagImage->SetTexture(FlagManager::Instance()->Compose(_shape, _icon, FlagManager::GetColor(_hue)));
}
