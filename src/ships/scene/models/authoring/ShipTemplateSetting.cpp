/*
 * Sorts the children of the model sources into the levels of detail of a ship's body and of its
 * numbered parts, going by their names. Init drives both parsers and remembers each source. The
 * entries of the parts must exist before their children are parsed, because ParseParts only fills
 * entries and adds none.
 */
#include "ships/scene/models/authoring/ShipTemplateSetting.h"

#include <charconv>

#include "core/config/ConstantDefine.h"
#include "core/log/Debug.h"
#include "core/types/Format.h"
#include "engine/object/Transform.h"
#include "engine/template/AssetFields.h"

ENGINE_ASSET(ShipTemplateSetting);

namespace {

constexpr std::pair<std::string_view, Engine::Field<Engine::SceneObject> ShipSourceModels::*> SourceLevels[] = {
    {"lod0", &ShipSourceModels::model_LOD0},
    {"lod1", &ShipSourceModels::model_LOD1},
    {"lod2", &ShipSourceModels::model_LOD2}};

}  // namespace

// The level may stand anywhere in a child's name, and of several children with the same level the
// last one stays.
void ShipMainBody::ParseBody(ShipTemplateSetting* setting, const ModelTemplate& bodySource) {
    if (!setting || !bodySource) return;
    ShipMainBody& body = *setting->shipBody;
    for (const Engine::Transform* child : bodySource->Prototype().GetTransform().Children())
        for (const auto& [level, model] : SourceLevels)
            if (child->GetObject().Name().find(level) != std::string::npos) {
                body.*model = child->GetObject();
                break;
            }
    body.shipLevel = bodySource->name;
    // Models from an earlier parse count too, as nothing here empties them.
    if (body.model_LOD0 && body.model_LOD1 && body.model_LOD2) body.hasData = true;
}

void ShipPropPart::ParseParts(ShipTemplateSetting* setting, const ModelTemplate& partSource) {
    using namespace ShipModelNames;
    if (!setting || !partSource) return;
    for (const Engine::Transform* child : partSource->Prototype().GetTransform().Children()) {
        const std::string& name = child->GetObject().Name();
        const std::optional<ShipAvatarType> kind = KindOf(KindLetter(name));
        if (!kind) continue;
        Engine::FieldList<ShipPropPart>& parts = setting->PartsOf(*kind);
        // For bt001_w05_lod1 this is "05", so entry 5. The kind was found, so the token has at
        // least its letter and substr cannot throw. Without digits from_chars leaves the index at
        // the list's size, which the check below rejects.
        const std::string_view digits = Token(name, 1).substr(1, 2);
        std::size_t index = parts.Size();
        std::from_chars(digits.data(), digits.data() + digits.size(), index);
        if (index >= parts.Size()) {
            CommonUtility::Debug::LogError("The part " + name + " has the number of no entry");
            continue;
        }

        ShipPropPart& part = *parts[index];
        // An entry collects up to three children, so its number and names are written only when it
        // is first marked as filled.
        if (part.hasData.Change(true)) {
            part.partNum = int(index);
            part.shipLevel = std::string(Token(name, 0));
            part.partName = Core::Format("{0}_{1}", Token(name, 0), Token(name, 1));
        }
        // Unlike for the body, the third token must equal the level exactly.
        for (const auto& [level, model] : SourceLevels)
            if (Token(name, 2) == level) part.*model = child->GetObject();
        part.partType = *kind;
    }
}

void ShipTemplateSetting::Init(const ModelTemplate& bodySource, const ModelTemplate& partSource) {
    if (bodySource) {
        ShipMainBody::ParseBody(this, bodySource);
        shipBodyFBX = bodySource;
    }
    if (!partSource) return;
    // Lists that already have entries keep them, so another source is merged into what is there.
    for (auto* parts : {&armor_Parts, &engine_Parts, &other_Parts, &weapon_Parts})
        if (parts->Empty()) parts->Resize(ConstData::MaxPropNum);
    ShipPropPart::ParseParts(this, partSource);
    shipPropsFBX = partSource;
}

// The array follows the values of ShipAvatarType; at() throws for a value outside them.
Engine::FieldList<ShipPropPart>& ShipTemplateSetting::PartsOf(ShipAvatarType kind) {
    return *std::array{&armor_Parts, &engine_Parts, &other_Parts, &weapon_Parts}.at(std::size_t(kind));
}
