/*
 * Builds the data with which the renaming window opens, choosing texts, limits and allowed
 * characters by the item's effect. Guild names take their limits from the parameter table, other
 * effects keep the fixed ones.
 */
#include "player/ChangeNameInitData.h"

#include "engine/script/Hotfix.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/ItemTypes.h"

std::shared_ptr<ChangeNameInitData> ChangeNameInitData::Create(EItemEffectType itemEffectType, bool cost,
                                                               const std::string& originalText) {
    HOTFIX_STATIC(ChangeNameInitData, Create, itemEffectType, cost, originalText);
    auto data = std::make_shared<ChangeNameInitData>();
    data->ItemEffectType = itemEffectType;
    data->Cost = cost;
    // These hold for the player's name, and also for an effect that neither branch below knows,
    // whose title and hint then stay empty.
    data->MinLimit = 3;
    data->MaxLimit = 12;
    const bool isShort = itemEffectType == EItemEffectType::eCHANGE_GUILD_SHORT_NAME;
    if (itemEffectType == EItemEffectType::eCHANGE_NAME) {
        data->ChangeContentKey = "{UI_PlayerInfo_ChangeName}";
        data->LimitHintText = "{UI_PlayerInfo_ChangeNameInfo}";
    } else if (isShort || itemEffectType == EItemEffectType::eCHANGE_GUILD_NAME) {
        const auto& constants = TableManager::ParameterSettings::SingleSetting();
        data->MinLimit = constants.GuildNameWordMinCount;
        // A short name has exactly the least length of a long one.
        data->MaxLimit = isShort ? constants.GuildNameWordMinCount : constants.GuildNameWordMaxCount;
        data->ChangeContentKey = isShort ? "{UI_Guild_Enactment_17}" : "{UI_Guild_Enactment_16}";
        data->LimitHintText = "{UI_Guild_CreateGuild_5}";
        // Only guild names hand on the present name; for a player's name originalText is not used.
        data->OriginalValue = originalText;
        data->InputContentType = Engine::InputField::ContentType::Alphanumeric;
    }
    // Must come after the branches, since the hint names the final upper limit.
    data->LimitHintParams = {std::to_string(data->MaxLimit)};
    return data;
}
