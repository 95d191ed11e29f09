/*
 * Points a mesh's material at the atlas slot of one alliance's flag. Becoming visible registers a
 * listener and starts a routine that waits briefly for the flag, takes its offset and remembers
 * the hold; becoming invisible undoes all of this. `_prev` names the alliance whose slot is held,
 * so a hold must be released before it changes.
 */
#include "views/flags/FlagRequester.h"

#include "alliance/GuildChangeEvents.h"
#include "alliance/flags/FlagManager.h"
#include "engine/script/Hotfix.h"
#include "engine/view/MeshRenderer.h"

ENGINE_COMPONENT(FlagRequester);

void FlagRequester::OnCreated() {
    HOTFIX(OnCreated);
    if (!target) target = &GetObject();
    auto* const renderer = target->Get<Engine::MeshRenderer>();
    const FlagManager* const flags = FlagManager::Instance();
    if (!renderer || !flags) return;
    // The shared material goes on before OwnMaterial is asked for, and ShowSlot later writes to
    // the latter. Without a renderer or manager `_material` stays null and ShowSlot does nothing.
    renderer->SetMaterial(flags->SharedMaterial());
    _material = renderer->OwnMaterial();
    ShowSlot(FlagManager::BlankOffset);
}

void FlagRequester::OnEnabled() {
    HOTFIX(OnEnabled);
    DoBecameVisible();
}

void FlagRequester::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    DoBecameInvisible();
}

void FlagRequester::DoBecameVisible() {
    HOTFIX(DoBecameVisible);
    // Both OnEnabled and the carrying object may call this, so an existing listener is kept.
    if (!_listener) _listener = RegisterListener(&FlagRequester::OnCheckGuildFlag);
    Refresh();
}

void FlagRequester::DoBecameInvisible() {
    HOTFIX(DoBecameInvisible);
    UnregisterAllEvent();
    _listener = {};
    _waiting.Stop();
    ReleaseHold();
}

void FlagRequester::SetGuildId(int guildId) {
    HOTFIX(SetGuildId, guildId);
    if (guildId == _prev) return;
    // Must precede the new `_prev`, because ReleaseHold gives back the slot of the alliance stored
    // there.
    ReleaseHold();
    ShowSlot(FlagManager::BlankOffset);
    _prev = guildId;
    // While unseen only the id is stored; DoBecameVisible fetches the flag later.
    if (_listener) Refresh();
}

void FlagRequester::OnCheckGuildFlag(const DoCheckGuildFlagEvent& event) {
    HOTFIX(OnCheckGuildFlag, event);
    if (event.GuildId == _prev) Refresh();
}

void FlagRequester::Refresh() {
    HOTFIX(Refresh);
    _waiting.Stop();
    if (_prev != NoGuild && FlagManager::Instance()) _waiting = StartTask(GetGuildFlagUV());
}

Engine::Routine FlagRequester::GetGuildFlagUV() {
    HOTFIX_ROUTINE(GetGuildFlagUV);
    constexpr int MostWaits = 30;
    // Waits at most 30 times 0.01 seconds, about 0.3 in all, then asks for the offset anyway. A
    // later event for this alliance starts the routine again.
    for (int waits = 0; waits < MostWaits && !FlagManager::Instance()->HasGuildFlag(_prev); ++waits)
        co_await Engine::RealSeconds(0.01);
    ReleaseHold();
    const Engine::Vector2 offset = FlagManager::Instance()->GetGuildOffset(_prev);
    _isHolding = offset != FlagManager::BlankOffset;
    ShowSlot(offset);
}

void FlagRequester::ShowSlot(Engine::Vector2 offset) {
    HOTFIX(ShowSlot, offset);
    if (_material) _material->SetArea("_MainTex", {FlagManager::SlotScale, FlagManager::SlotScale}, offset);
}

void FlagRequester::ReleaseHold() {
    HOTFIX(ReleaseHold);
    // Clearing the flag in the same step gives one release for each hold, however often this is
    // called.
    if (!std::exchange(_isHolding, false)) return;
    if (FlagManager* const flags = FlagManager::Instance()) flags->Release(_prev);
}
