/*
 * Lets the player put together a flag from a shape, a logo and a colour, and sends it to the
 * server. On show, the alliance's present flag is copied into the mixer, the slider and the two
 * strips. Saving goes through a gold check, a question to the player and a permission check; the
 * request then reads the design from the strips and the slider, not from the mixer.
 */
#include "alliance/screens/founding/GuildFlagUI.h"

#include "alliance/flags/GuildFlagMixer.h"
#include "alliance/screens/founding/ColorSlider.h"
#include "alliance/screens/founding/FlagSpriteBuilder.h"
#include "alliance/system/GuildSystem.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "items/MessageBoxUtility.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Records.h"
#include "render/effects/EffectAnimatorPlayer.h"
#include "services/audio/AudioEventCollection.h"
#include "services/audio/AudioManagerSoundEngine.h"
#include "ui/hints/HintManager.h"
#include "ui/messages/MessageBoxManager.h"

ENGINE_COMPONENT(GuildFlagUI);

void GuildFlagUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    Refresh();
}

void GuildFlagUI::Refresh() {
    HOTFIX(Refresh);
    const auto* const guilds = GetSubsystem<GuildSystem>();
    if (!guilds || !guilds->GuildInfo()) return;
    // An alliance without a flag starts with the first entry of each strip, so that saving at once
    // has ids to send, unless a strip is empty.
    if (!guilds->GuildInfo()->Flag) {
        shapeBuilder->Select(0);
        iconBuilder->Select(0);
        return;
    }
    const Wire::GuildFlag& flag = *guilds->GuildInfo()->Flag;
    // The mixer is set directly because SelectByTableId does no more than move the strip, and does
    // not even do that for an id the strip lacks.
    flagMixer->SetShape(flag.flagShape);
    flagMixer->SetIcon(flag.flagPattern);
    // The colour travels in hundredths: 50 becomes a hue of 0.5. The cast comes before the
    // division, which would otherwise cut 50 / 100 to 0.
    flagMixer->SetHue(float(flag.flagColor) / 100);
    colorSlider->SetHueInHundredths(flag.flagColor);
    shapeBuilder->SelectByTableId(flag.flagShape);
    iconBuilder->SelectByTableId(flag.flagPattern);
}

void GuildFlagUI::SetBasicFlag() {
    HOTFIX(SetBasicFlag);
    const auto* const player = GetSubsystem<PlayerSystem>();
    // Checked before the question, so a player with 199 gold is not asked at all, while 200 is
    // enough.
    if (player && player->Gold().Value() < CHANGE_FLAG_COST) return MessageBoxUtility::GoldNotEnough();
    Utility::MessageBoxManager::Ask({.title = "{GuildFlag_Save}",
                                     .content = "{GuildFlag_Hint}",
                                     .parameters = {CHANGE_FLAG_COST},
                                     .yes = "{UI_PlayerInfo_Confirm}",
                                     .no = "{UI_PlayerInfo_Cancel}",
                                     .onYes = {this, [this] { SendSetBasicFlagRequest(); }}});
}

void GuildFlagUI::SendSetBasicFlagRequest() {
    HOTFIX(SendSetBasicFlagRequest);
    auto* const guilds = GetSubsystem<GuildSystem>();
    if (!guilds) return;
    // The right to change the flag is tested after the player has said yes; without it he gets a
    // hint and nothing is sent.
    if (!guilds->CheckPermission(EGuildAuthority::eGA_ChangeFlag))
        return HintManager::PushHintMessage("{UI_Guild_GuildAuthority_21}");
    if (auto* const sounds = Utility::Audio::AudioManagerSoundEngine::Instance())
        sounds->PlayClickSound(AudioEventCollection::Default().UIButtonBuyItem->AudioId());
    const auto flag = std::make_shared<Wire::GuildFlag>();
    flag->flagShape = shapeBuilder->SelectedTableId();
    flag->flagPattern = iconBuilder->SelectedTableId();
    flag->flagColor = colorSlider->HueInHundredths();
    guilds->RequestSetFlag(flag);
    // Plays as soon as the request is out, without waiting for the answer.
    effectPlayer->GetObject().SetActive(true);
    effectPlayer->Play();
}
