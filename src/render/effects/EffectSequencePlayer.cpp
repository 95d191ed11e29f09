/*
 * Flattens the groups' entries into one list sorted by play time and walks it once, with an index
 * that moves on as shots fall due. Each frame launches the due shots, and about once a second,
 * while something plays, the copies of ended shots go back to the loader. The loader finds
 * templates by effectKeyId, so GenerateGroupInformation has to make the keys before
 * ReorderPlayList copies them into the shots and OnStart registers the templates under them.
 */
#include "render/effects/EffectSequencePlayer.h"

#include "engine/motion/Animator.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "resources/loading/LoadManager.h"

using Utility::Resource::LoadManager;

ENGINE_COMPONENT(EffectSequencePlayer);

void EffectSequencePlayer::GenerateGroupInformation() {
    HOTFIX(GenerateGroupInformation);
    for (auto& group : vfxPlayGroup) {
        // A group without a template keeps the key and duration that it already has.
        if (!group->templateVFX.Get()) continue;
        const Engine::SceneObject& prototype = group->templateVFX.Get()->Prototype();
        group->effectKeyId = "LocalVFX_" + prototype.Name();
        float longest = 0;
        // The longest of all candidates wins: particles of 2 s and 3 s beside a clip of 3.5 s give
        // 3.5.
        for (const auto* const particles : Engine::ParticleSystem::AllOf(prototype))
            longest = std::max(longest, particles->duration.Get());
        if (const auto* const animator = prototype.Get<Engine::Animator>(); animator && animator->controller.Get())
            for (const auto& state : animator->controller.Get()->states)
                longest = std::max(longest, state->Clip().length.Get());
        group->duration = longest;
    }
}

void EffectSequencePlayer::ReorderPlayList() {
    HOTFIX(ReorderPlayList);
    vfxPlaySequences.clear();
    // The queue holds indices into the list, which mean nothing once the list is rebuilt.
    playingQueue.clear();
    for (const auto& group : vfxPlayGroup)
        for (const auto& entry : group->playList) {
            // The end is fixed here: a play time of 2 with a duration of 3.5 ends at 5.5. A later
            // change of the group's duration has no effect until the list is made again.
            EffectPlayTimeShot shot{group->effectKeyId, entry->playTime, entry->playTime + group->duration, {}, {}};
            for (Engine::Transform* const root : entry->vfxRoots) shot.vfxRoots.emplace_back(root);
            vfxPlaySequences.push_back(std::move(shot));
        }
    // OnFrame stops at the first shot that is not yet due, so it needs ascending times. Being
    // stable, the sort keeps shots of equal time in the order of their groups.
    std::ranges::stable_sort(vfxPlaySequences, {}, &EffectPlayTimeShot::playTime);
}

void EffectSequencePlayer::OnStart() {
    HOTFIX(OnStart);
    if (vfxPlaySequences.empty()) {
        GenerateGroupInformation();
        ReorderPlayList();
    }
    for (const auto& group : vfxPlayGroup)
        if (group->templateVFX.Get())
            LoadManager::Instance()->AddPreloadedTemplate(group->effectKeyId, group->templateVFX,
                                                          Utility::Resource::KeepUntil::SceneChange);
    // Play times count from this moment. Only the difference is narrowed to float in OnFrame, so
    // precision doesn't suffer when the runtime's clock is already large.
    _timeStamp = GetRuntime().Time().now;
    checkingEffectIndex = 0;
}

void EffectSequencePlayer::OnFrame() {
    HOTFIX(OnFrame);
    LoadManager* const loader = LoadManager::Instance();
    const auto time = float(GetRuntime().Time().now - _timeStamp);
    // A long frame may launch several shots: at 1.5, those of 1 and 1.2 start together while one
    // of 3 waits. The comparison is strict, so a shot at 0 needs some time to have passed.
    while (checkingEffectIndex < vfxPlaySequences.size() && time > vfxPlaySequences[checkingEffectIndex].playTime) {
        EffectPlayTimeShot& shot = vfxPlaySequences[playingQueue.emplace_back(checkingEffectIndex++)];
        for (Engine::Transform* const root : shot.vfxRoots)
            if (auto* const instance = root ? loader->InstantiateFromPreloadTemplate(shot.effectKeyId) : nullptr) {
                instance->GetTransform().SetParent(root, Engine::Keep::LocalPlacement);
                shot.vfxInstances.emplace_back(instance);
            }
    }
    if (playingQueue.empty()) return;
    // The countdown stands still while nothing plays, and resumes from what was left of it.
    playingCheckPeriod -= GetRuntime().Time().delta;
    if (playingCheckPeriod >= 0) return;
    std::erase_if(playingQueue, [&](std::size_t index) {
        EffectPlayTimeShot& shot = vfxPlaySequences[index];
        if (time <= shot.endTime) return false;
        // The shot's list is emptied before its copies are recycled, so it holds on to none that
        // the pool may hand out again.
        for (Engine::SceneObject* const instance : std::exchange(shot.vfxInstances, {}))
            if (instance) loader->Recycle(instance);
        return true;
    });
    playingCheckPeriod = CheckEffectPlayEndPeriod;
}

void EffectSequencePlayer::OnDestroyed() {
    HOTFIX(OnDestroyed);
    if (LoadManager* const loader = LoadManager::Instance())
        for (const auto& group : vfxPlayGroup) loader->UnloadTemplates(group->effectKeyId);
}
