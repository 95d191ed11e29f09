/*
 * Derives folders, kinds and levels from the tokens of model names, and fills the settings and
 * detail groups from them. A name such as bt001_w_002_lod0 yields the kind of part, whose number
 * then serves as index into the lists of a ShipPropSetting. InitializeSetting has to come first
 * for a new setting, because the filing of templates and the setup of levels index into entries
 * that it adds.
 */
#include "ships/scene/models/authoring/ShipTemplateGenSetting.h"

#include <regex>

#include "app/settings/UtilSetting.h"
#include "core/types/Format.h"
#include "engine/loop/Runtime.h"
#include "engine/template/AssetFields.h"
#include "engine/view/MeshRenderer.h"

ENGINE_ASSET(ShipTemplateGenSetting);

// Each call appends five further entries to the part settings, whatever the list already holds.
void ShipTemplateGenSetting::InitializeSetting(ModelTemplate bodySource) {
    constexpr int Levels = 5;
    body->fbxModel = std::move(bodySource);
    *body->shipLodData = LODs_Data();
    body->shipLodData->PartName = "Body";
    for (int level = 0; level < Levels; ++level) {
        ShipPropSetting& setting = *props.Add();
        // The order has to be that of ShipAvatarType, whose values index all three lists: entry 3
        // must be the weapons.
        for (const char* kind : {"Armor", "Engine", "Other", "Weapon"}) {
            setting.shipyardUsedTemplate.Add();
            setting.battleUsedTemplate.Add();
            setting.equipLODData.Add()->PartName = kind;
        }
    }
}

std::string ShipTemplateGenSetting::ParseShipBodyModelNameToTemplatePath(const Engine::SceneObject& bodySource) {
    const std::string& source = bodySource.Name();
    return Core::Format("{0}{1}/{2}/", UtilSetting::s_shipBodyTemplatePath, ShipModelNames::TypeFolder(source), source);
}

// For bt001_w_002_lod0 the path ends in bt001/Lv002/w/.
std::string ShipTemplateGenSetting::ParseAvatarModelNameToTemplatePath(const Engine::SceneObject& partModel) {
    using namespace ShipModelNames;
    const std::string_view ship = Token(partModel.Name(), 0), numbered = Token(partModel.Name(), 2);
    // Takes up to three characters from the first digit on. Without a digit the start is held at
    // the token's end, since substr throws beyond it, and the level stays empty.
    const std::string_view level = numbered.substr(std::min(numbered.find_first_of("0123456789"), numbered.size()), 3);
    return Core::Format("{0}{1}/{2}/Lv{3}/{4}/", UtilSetting::s_shipPropsTemplatePath, TypeFolder(ship), ship, level,
                        KindLetter(partModel.Name()));
}

// The search accepts a match anywhere in the name unless the pattern has anchors. A source without
// children passes.
bool ShipTemplateGenSetting::IsAvatarPropsFBXNamingOK(const Engine::SceneObject& partSource) {
    static const std::regex PartName(UtilSetting::avatarMatch);
    return std::ranges::all_of(partSource.GetTransform().Children(), [](const Engine::Transform* child) {
        return std::regex_search(child->GetObject().Name(), PartName);
    });
}

int ShipTemplateGenSetting::GetPropsTypeIDByPropName(std::string_view propName) {
    const auto kind = ShipModelNames::KindOf(ShipModelNames::KindLetter(propName));
    return kind ? int(*kind) : -1;
}

// The whole second token must be the letter: bt001_w_002 goes to entry 3, bt001_w05 nowhere. A
// null template leaves its entry as it was.
void ShipTemplateGenSetting::UpdatePropsTemplateInfoSetting(ShipPropSetting& setting,
                                                            const ModelTemplate& shipyardTemplate,
                                                            const ModelTemplate& battleTemplate) {
    const auto file = [](Engine::FieldList<ModelTemplate>& byKind, const ModelTemplate& made) {
        const auto kind = made ? ShipModelNames::KindOf(ShipModelNames::Token(made->name, 1)) : std::nullopt;
        if (kind) byKind[std::size_t(*kind)] = made;
    };
    file(setting.shipyardUsedTemplate, shipyardTemplate);
    file(setting.battleUsedTemplate, battleTemplate);
}

void ShipTemplateGenSetting::ApplyPropsLODsData(Engine::DetailGroup& group, int levelIndex, int partType,
                                                const ShipPropSetting& setting, Engine::Renderer& renderer,
                                                Engine::SceneObject& levelModel) {
    if (partType < 0 || partType >= std::ssize(ShipModelNames::KindLetters))
        return group.GetRuntime().GetLog().Write(Engine::LogLevel::Error, "無效partType");
    // Level 0 of the group takes lod1 of the data and level 1 takes lod2.
    if (levelIndex != 0 && levelIndex != 1) return;
    const LODs_Data& data = *setting.equipLODData[std::size_t(partType)];
    const LOD_Data& wanted = levelIndex == 0 ? *data.lod1 : *data.lod2;
    Engine::DetailLevel& level = *group.levels[std::size_t(levelIndex)];
    level.screenHeight = wanted.screenRelativeTransitionHeight.Get();
    level.fadeWidth = wanted.fadeTransitionWidth.Get();
    level.renderers.Resize(0);
    level.renderers.Add() = renderer;
    std::vector<Engine::SceneObject*> further;
    for (Engine::MeshRenderer* other : wanted.anotherrenderers) {
        level.renderers.Add() = other;
        // An empty entry keeps its slot in the level, but must not reach AttachChildernToObject,
        // which dereferences each object.
        if (other) further.push_back(&other->GetObject());
    }
    AttachChildernToObject(levelModel, further, Engine::Keep::LocalPlacement);
    group.animatesFading = data.animateCrossFading.Get();
    group.fading = data.LODFadeMode.Get();
    group.Refresh();
}

// Hangs clones under the parent and leaves the originals in place. Unless the local placement is
// kept, a clone takes over the original's position and rotation, but not its scale.
bool ShipTemplateGenSetting::AttachChildernToObject(Engine::SceneObject& parent,
                                                    std::span<Engine::SceneObject* const> objects, Engine::Keep keep) {
    for (const Engine::SceneObject* object : objects) {
        Engine::Transform& copy = object->Clone(&parent).GetTransform();
        if (keep == Engine::Keep::LocalPlacement) continue;
        copy.SetPosition(object->GetTransform().Position());
        copy.SetRotation(object->GetTransform().Rotation());
    }
    return true;
}
