/*
 * Gives the tile kinds that derive from it their colours by owner, their model paths and effects
 * that are played at their place. Both colour methods take the player's own colour first and
 * otherwise ask a colour table for the relation to the owner's guild. They differ in the source of
 * the table, the interface or this component, and in what they do when the table has no colour for
 * the relation.
 */
#include "world/scene/kinds/OwnedTileKind.h"

#include "app/CommonNames.h"
#include "battle/scene/views/units/TeamColor.h"
#include "core/log/Debug.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "render/effects/EffectManager.h"
#include "render/effects/EffectPlayer.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/world/WorldBuildingSettings.h"
#include "world/scene/placing/WorldMapUiController.h"
#include "world/scene/tiles/WorldMapObject.h"

std::optional<Engine::Color> OwnedTileKind::LabelColor(const Owner& owner) const {
    HOTFIX(LabelColor, owner);
    const WorldMapUiController* const controller = UiController();
    const CampFlagColorConfig* const colors = controller ? controller->campFlagColorConfig->get() : nullptr;
    if (!colors) return {};
    // A relation without a colour is handed on as an empty result, so the caller leaves the label
    // alone.
    return owner.isPlayer ? colors->myColor.Get() : colors->RelationColor(owner.guildId);
}

void OwnedTileKind::PaintModel(const Engine::SceneObject* model, const Owner& owner) const {
    HOTFIX(PaintModel, model, owner);
    const CampFlagColorConfig* const colors = modelColors->get();
    if (!model || !colors) return;
    // A model has no such way out: without a relation colour it takes otherColor.
    PaintTeam(*model, owner.isPlayer ? colors->myColor.Get()
                                     : colors->RelationColor(owner.guildId).value_or(colors->otherColor));
}

std::string OwnedTileKind::ModelPath(const TableManager::WorldBuildingLevelSetting* level) {
    HOTFIX_STATIC(OwnedTileKind, ModelPath, level);
    if (const auto* const model = level ? level->ResourcesSetting() : nullptr) return model->Path;
    // The error names level 0 when there is no level record at all.
    Debug::LogErrorFormat("A building of the world map has no model: {0}", level ? level->WorldBuildingLevelID : 0);
    return {};
}

void OwnedTileKind::PlayOnPlace(const std::string& effectId, std::optional<float> scale) const {
    HOTFIX(PlayOnPlace, effectId, scale);
    auto* const effects = Utility::Effect::EffectManager::Instance();
    Utility::Effect::PlayEffectParameter effect;
    if (!effects || !worldMapObject->effectPlayer->GetEffectParameterById(effectId, effect)) return;
    effect.position = GetTransform().Position();
    // Without a scale the entry keeps its own; 0.5 sets half of the unit scale on each axis.
    if (scale) effect.scale = Engine::Vector3::One() * *scale;
    effects->PlayEffect(std::move(effect));
}
