/*
 * Puts a flag element's picture on an item: FlagManager gives a texture and the part of it that
 * belongs to the flag id.
 */
#include "alliance/screens/founding/FlagIconSelecter.h"

#include "alliance/flags/FlagManager.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "tables/growth/GuildSettings.h"

ENGINE_COMPONENT(FlagIconSelecter);

void FlagIconSelecter::DoRefreshImage(Engine::RawImage& image, const TableManager::GuildFlagSetting& setting) {
    HOTFIX(DoRefreshImage, image, setting);
    const auto& flags = *FlagManager::Instance();
    const auto picture = flags.GetFlagImage(setting.GuildFlagID);
    // Without a picture the image keeps its texture and its enabled state.
    if (!picture) return;
    const auto place = flags.GetFlagRect(setting.GuildFlagID);
    image.SetTexture(picture);
    image.SetUvRect({{place.offset_x, place.offset_y}, {place.tiling_x, place.tiling_y}});
    image.SetEnabled(true);
}
