/*
 * Supplies the default sounds. The constructor gives each of the four fields an event id, and
 * Default hands out one cached collection, taken from the game settings or built on the spot.
 */
#include "services/audio/AudioEventCollection.h"

#include "app/settings/ApplicationState.h"
#include "core/config/GameSetting.h"
#include "core/singleton/CoreScriptLib.h"
#include "engine/loop/Runtime.h"
#include "engine/template/AssetFields.h"
#include "services/audio/SoundIds.h"

using SoundIds::EVENTS;

/// The game settings refer to the collection without knowing its class, so its files have a type of their own.
[[maybe_unused]] static const bool collectionRegistered =
    Engine::AssetReaders::Add<AudioEventCollection>({".sounds"}, &Engine::ReadFieldsAs<AudioEventCollection>);

AudioEventCollection::AudioEventCollection() {
    UIButtonBuyItem->ID = EVENTS::UI_SHOPPINGCOMPLETE;
    BattleVictory->ID = EVENTS::UI_BATTLE_VICTORY;
    BattleLose->ID = EVENTS::UI_BATTLE_LOSE;
    MapResourceClick->ID = EVENTS::UI_GENERAL;
}

const AudioEventCollection& AudioEventCollection::Default() {
    struct Cache {
        std::shared_ptr<AudioEventCollection> collection;
    };
    auto& collection = Engine::Service<Cache>().collection;
    const ApplicationState& application = ApplicationState::Get();
    // The cast yields null when the settings hold nothing or an asset of another class; the cache
    // then stays empty for the next step.
    if (!collection && application.isInitialized && application.gameSettings)
        collection = std::dynamic_pointer_cast<AudioEventCollection>(application.gameSettings->DefaultAudioEvent());
    // Fills the cache, so the settings are not asked again.
    if (!collection) collection = CoreScriptLib::CreateInstance<AudioEventCollection>();
    return *collection;
}
