/*
 * Turns the entries of a component's list into parameters for the EffectManager and plays them.
 * The lookups by index, by id or over the whole list end in PlayEffect, which refills one
 * parameter kept between plays, adapts it to the time scale and passes it on. GetEffectParameter
 * and GetEffectParameterById go through ParameterOf instead and hand out a fresh parameter without
 * playing it. Both ways share FillIn.
 */
#include "render/effects/EffectPlayer.h"

#include "engine/script/Hotfix.h"
#include "render/effects/EffectManager.h"
#include "render/effects/EffectRoot.h"
#include "render/effects/OnEffectEndData.h"

using Utility::Effect::EffectManager;

ENGINE_COMPONENT(EffectPlayer);

// PlayEffect divides by this value, so a scale of zero or below becomes 1.
void EffectPlayer::SetTimeScale(float scale) {
    HOTFIX(SetTimeScale, scale);
    timeScale = scale > 0 ? scale : 1;
}

void EffectPlayer::FillIn(PlayEffectParameter& parameter, EffectData* data) {
    HOTFIX(FillIn, parameter, data);
    // Made once, then shared by the later plays of this entry.
    if (!data->callBackTrans)
        data->callBackTrans =
            std::make_shared<Utility::Effect::OnEffectEndData>(*this, data->_endCallback, data->_path);
    // The assignment below also resets the fields that it does not name, so nothing of the last
    // play lingers. The path is moved out before that, to reuse its memory.
    std::string path = std::move(parameter.path);
    path = data->_path;
    parameter = {.callback = data->callBackTrans,
                 .duration = data->_duration,
                 .path = std::move(path),
                 .position = data->_position,
                 .needScale = true,
                 .scale = data->_scale,
                 .target = data->_target.Get(),
                 .isAttachToParentLayer = data->_isAttachToParentLayer,
                 .layer = data->_layer,
                 .withoutCull = data->_withoutCull,
                 .useTargetPositionOnly = data->_useTargetPositionOnly};
}

EffectPlayer::PlayEffectParameter EffectPlayer::ParameterOf(EffectData* data) {
    HOTFIX(ParameterOf, data);
    PlayEffectParameter parameter;
    FillIn(parameter, data);
    return parameter;
}

int EffectPlayer::PlayEffect(EffectData* data) {
    HOTFIX(PlayEffect, data);
    EffectManager* const manager = data ? EffectManager::Instance() : nullptr;
    if (!manager) return EffectManager::Refused;
    // The field can also be written directly, so it passes the check again before the division.
    SetTimeScale(timeScale);
    FillIn(_playing, data);
    // UntilRecycled is a mark and no time, so it stays undivided. With a scale of 2, a duration of
    // 3 becomes 1.5 seconds.
    if (!EffectRoot::CountsAs(_playing.duration, PlayEffectParameter::UntilRecycled)) _playing.duration /= timeScale;
    _playing.isModifyLayer = data->_isModifyLayer;
    _playing.timeScale = timeScale;
    return manager->PlayEffect(_playing);
}

int EffectPlayer::PlayEffectSingle() {
    HOTFIX(PlayEffectSingle);
    return PlayEffectByIndex(0);
}

int EffectPlayer::PlayEffectByIndex(int index) {
    HOTFIX(PlayEffectByIndex, index);
    // An index outside the list becomes null, which PlayEffect answers with Refused.
    const bool isListed = index >= 0 && std::size_t(index) < effectDatas.Size();
    return PlayEffect(isListed ? &*effectDatas[std::size_t(index)] : nullptr);
}

int EffectPlayer::PlayEffectById(const std::string& id) {
    HOTFIX(PlayEffectById, id);
    // Stays null without a match, which is refused too.
    EffectData* last = nullptr;
    for (auto& data : effectDatas)
        if (data->_id.Get() == id) last = &*data;
    return PlayEffect(last);
}

void EffectPlayer::PlayEffectAllById(const std::string& id) {
    HOTFIX(PlayEffectAllById, id);
    for (auto& data : effectDatas)
        if (data->_id.Get() == id) PlayEffect(&*data);
}

void EffectPlayer::PlayEffectAll() {
    HOTFIX(PlayEffectAll);
    for (auto& data : effectDatas) PlayEffect(&*data);
}

bool EffectPlayer::GetEffectParameterById(const std::string& id, PlayEffectParameter& parameter) {
    HOTFIX(GetEffectParameterById, id, parameter);
    for (auto& data : effectDatas)
        if (data->_id.Get() == id) {
            parameter = ParameterOf(&*data);
            return true;
        }
    parameter = {};
    return false;
}

EffectPlayer::PlayEffectParameter EffectPlayer::GetEffectParameter(int index) {
    HOTFIX(GetEffectParameter, index);
    return ParameterOf(&*effectDatas[std::size_t(index)]);
}
