/*
 * Turns an arranged model into scene objects with renderers, levels of detail and components.
 * ObjectBuilder lays the model out in its constructor; Build then creates the children, the root's
 * own meshes and finally the components that the statements ask for. The list of renderers grows
 * along the way and is read at two points, so the order of the steps in Build matters.
 */
#include "engine/models/ModelObjects.h"

#include "engine/models/Arrangement.h"
#include "engine/object/Transform.h"
#include "engine/template/Template.h"
#include "engine/view/DetailGroup.h"
#include "engine/view/MeshRenderer.h"

namespace Engine::Models {

namespace {

constexpr const char* PlainMaterial = "Materials/Model.mat";

// The order of the tests decides the type: several items make a list, built recursively, then come
// numbers, then true and false, and the rest is text. A quoted "true" stays text.
Value ValueOf(const Kit::Word& word) {
    if (const std::vector<Kit::Word> items = word.Items(); items.size() > 1) {
        Value list;
        for (const Kit::Word& item : items) list.Append(ValueOf(item));
        return list;
    }
    if (const auto number = word.Number()) return Value(*number);
    if (!word.isQuoted && (word.value == "true" || word.value == "false")) return Value(word.value == "true");
    return Value(word.value);
}

// A component of exactly this class that is already there is reused, so a line can set fields of a
// renderer that the builder has added.
Component& ComponentNamed(const Kit::Word& word, SceneObject& object) {
    const ComponentClass* const wanted = ComponentClass::Find(word.value);
    if (!wanted) word.source.FailUnknown("there is no component class", word.value, ComponentClass::Names());
    for (Component* present : object.Components())
        if (&present->GetClass() == wanted) return *present;
    return object.Add(*wanted);
}

void AttachComponents(const Statement& line, SceneObject& object) {
    // Settings go to the component named last, so a class word has to come before the first
    // setting.
    Component* component = nullptr;
    for (const Kit::Word& word : line.components) try {
            if (word.kind == Kit::Word::Kind::Class)
                component = &ComponentNamed(word, object);
            else if (word.kind == Kit::Word::Kind::Setting)
                WriteField(*component, word.key, ValueOf(word));
            else
                word.source.Fail("components stand last in their line, each followed by field=value");
        } catch (const WrongValue& error) {
            // The error is reported again at the word that caused it, which adds its place in the
            // file.
            word.source.Fail(error.what());
        }
}

std::shared_ptr<Material> MaterialNamed(const Clause& clause, const Kit::Source& source) {
    try {
        return AssetAt<Material>(clause.name);
    } catch (const WrongValue& error) {
        source.Fail(error.what());
    }
}

class ObjectBuilder {
public:
    // The arrangement is laid out in full here, so a model that is too large or used in a circle
    // fails before objects are made.
    ObjectBuilder(const Model& model, const Palette& palette) : _model(model), _arrangement(model, palette) {}

    void Build(SceneObject& root) {
        const Statement* const chosen = _model.Last(Statement::Kind::Material);
        const auto material = chosen ? MaterialNamed(*chosen, chosen->source) : AssetAt<Material>(PlainMaterial);
        // Children come first, because AddLevels takes the renderers present at that moment as
        // those of the children.
        AddChildren(_arrangement.Root(), root, material);
        if (const Statement* const levels = _model.Last(Statement::Kind::Levels))
            AddLevels(levels->numbers, root, material);
        else
            AddRenderer(_arrangement.Root(), 0, root, material);
        // Sizes of models used inside this one are already in the placements; the outermost size
        // is applied here and scales the children along with the root.
        if (const Statement* const size = _model.Last(Statement::Kind::Size))
            root.GetTransform().SetLocalScale(Vector3::One() * size->numbers[0]);

        // Comes after all renderers exist, so that a line for pieces reaches those of the children
        // and of every level.
        for (const Statement* line : _model.statements)
            if (line->kind == Statement::Kind::Root)
                AttachComponents(*line, root);
            else if (line->kind == Statement::Kind::Pieces)
                for (const Renderer* renderer : _renderers) AttachComponents(*line, renderer->GetObject());
        SupplyTree(root);
    }

private:
    using Group = Arrangement::Group;

    Renderer* AddRenderer(const Group& group, std::size_t level, SceneObject& object,
                          const std::shared_ptr<Material>& material) {
        // A group without shapes, such as an empty slot, gives no mesh; its object stays without a
        // renderer.
        const std::shared_ptr<Mesh> mesh = _arrangement.MeshOf(group, level);
        if (!mesh) return nullptr;
        mesh->name = _model.name;
        MeshRenderer& renderer = object.Add<MeshRenderer>();
        renderer.mesh = mesh;
        renderer.SetMaterial(material);
        return _renderers.emplace_back(&renderer);
    }

    /// Children are shown whole at every level.
    void AddLevels(const std::vector<float>& heights, SceneObject& root, const std::shared_ptr<Material>& material) {
        // A copy, since AddRenderer appends to the original inside the loop and the levels would
        // otherwise show each other's meshes.
        const std::vector<Renderer*> ofChildren = _renderers;
        SceneObject& holder = SceneObject::Create("LODModel", &root);
        // The children exist already, so the holder has to be moved ahead of them.
        holder.GetTransform().SetAsFirstSibling();
        DetailGroup& details = root.Add<DetailGroup>();
        // The index is also the level passed to MeshOf, which knows 0 to 2, so there may be at
        // most three heights.
        for (std::size_t index = 0; index < heights.size(); ++index) {
            DetailLevel& level = details.levels.Add().Get();
            level.screenHeight = heights[index];
            SceneObject& object = SceneObject::Create("LOD" + std::to_string(index), &holder);
            if (Renderer* const own = AddRenderer(_arrangement.Root(), index, object, material))
                level.renderers.Add() = own;
            // Listed again in each level, so children do not vanish when the level changes.
            for (Renderer* renderer : ofChildren) level.renderers.Add() = renderer;
        }
    }

    void AddChildren(const Group& parent, SceneObject& parentObject, const std::shared_ptr<Material>& inherited) {
        const Quaternion toParent = parent.rotation.Inverse();
        for (const Group& group : parent.children) {
            const Statement& line = *group.line;
            SceneObject& object = SceneObject::Create(NameOf(line), &parentObject);
            // Groups are placed in the model's space, while an object needs its place relative to
            // its parent. With an unturned parent at x = 5, a child at x = 7 gets 2.
            object.GetTransform().SetLocalPosition(toParent * (group.position - parent.position));
            object.GetTransform().SetLocalRotation(toParent * group.rotation);
            const Clause* const own = line.Option("material");
            // The material passes on to the groups below until one names its own.
            const auto material = own ? MaterialNamed(*own, line.source) : inherited;
            AddRenderer(group, 0, object, material);
            AddChildren(group, object, material);
            // Attached after the renderer and the children, so the line's components can refer to
            // what is already on the object.
            AttachComponents(line, object);
        }
    }

    /// Slots are found by name, so no two are called alike: "Slot_attack", "Slot_attack2".
    std::string NameOf(const Statement& line) {
        if (const Clause* const name = line.Option("name")) return name->name;
        // Counts per slot name across the whole model, not per parent; the first keeps the plain
        // name.
        const int number = ++_slots[line.name];
        return "Slot_" + line.name + (number > 1 ? std::to_string(number) : "");
    }

    const Model& _model;
    Arrangement _arrangement;
    std::vector<Renderer*> _renderers;
    std::map<std::string, int> _slots;
};

}  // namespace

void BuildObjects(const Model& model, const Palette& palette, SceneObject& root) {
    // The builder and its arrangement last for this call only. The meshes outlive them through
    // their shared pointers.
    ObjectBuilder(model, palette).Build(root);
}

}  // namespace Engine::Models
