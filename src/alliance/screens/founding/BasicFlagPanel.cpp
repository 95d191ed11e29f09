/*
 * Fills the shape, logo and colour controls from the alliance's flag and sends what they hold as a
 * new flag. Both selectors are initialised before the flag is applied, since they can only switch
 * on toggles that exist. Opening the panel reads from the guild system, and sending hands a new
 * record to it.
 */
#include "alliance/screens/founding/BasicFlagPanel.h"

#include "alliance/screens/founding/BaseFlagItemSelecter.h"
#include "alliance/screens/founding/ColorSlider.h"
#include "alliance/system/GuildSystem.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Records.h"

ENGINE_COMPONENT(BasicFlagPanel);

void BasicFlagPanel::Show() {
    HOTFIX(Show);
    GetObject().SetActive(true);
    ShapeSeleter->Init();
    LogoSeleter->Init();
    const auto* const guilds = GetSubsystem<GuildSystem>();
    // An alliance without a flag leaves the controls as they are.
    if (guilds && guilds->GuildInfo() && guilds->GuildInfo()->Flag) RefreshFlagSetting(*guilds->GuildInfo()->Flag);
}

void BasicFlagPanel::Hide() {
    HOTFIX(Hide);
    GetObject().SetActive(false);
}

void BasicFlagPanel::RefreshFlagSetting(const Wire::GuildFlag& flag) {
    HOTFIX(RefreshFlagSetting, flag);
    ShapeSeleter->SetFlagId(flag.flagShape);
    LogoSeleter->SetFlagId(flag.flagPattern);
    _colorSlider->SetHueInHundredths(flag.flagColor);
}

void BasicFlagPanel::SendFlagSetting() {
    HOTFIX(SendFlagSetting);
    auto* const guilds = GetSubsystem<GuildSystem>();
    if (!guilds || !guilds->GuildInfo()) return;
    const auto flag = std::make_shared<Wire::GuildFlag>();
    flag->packGuildId = guilds->GuildInfo()->GuildId;
    // The id is 0 if nothing was chosen; the hue goes as a whole number, so a slider at 0.37 is
    // sent as 37.
    flag->flagShape = ShapeSeleter->FlagId();
    flag->flagPattern = LogoSeleter->FlagId();
    flag->flagColor = _colorSlider->HueInHundredths();
    guilds->RequestSetFlag(flag);
}
