#include "engine/template/Template.h"

#include <nlohmann/json.hpp>

#include "engine/kit/Workshop.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/template/Field.h"
#include "engine/template/JsonValue.h"

namespace Engine {

namespace {

/// One template under construction.
class TreeReader {
public:
    TreeReader(const Json& tree, SceneObject& shelf, const std::string& source)
        : _source(source), _tree(tree), _root(Begin(tree, shelf, "")) {}

    SceneObject& Root() const { return _root; }

    void Read() {
        ReadObject(_tree, _root, "");
        // References may point anywhere in the tree, so they wait until it is whole.
        for (const PendingFields& pending : _pending) WriteFields(pending);
    }

private:
    struct PendingFields {
        Component* component;
        const Json* fields;
        std::string place;
    };

    [[noreturn]] void Fail(const std::string& place, const std::string& text) const {
        throw TemplateError(_source + (place.empty() ? "" : ", " + place) + ": " + text);
    }

    template <class T>
    T Get(const Json& json, const std::string& place) const {
        try {
            return json.get<T>();
        } catch (const Json::exception& error) {
            Fail(place, error.what());
        }
    }

    Vector3 GetVector(const Json& json, const std::string& place) const {
        const auto [x, y, z] = Get<std::array<float, 3>>(json, place);
        return {x, y, z};
    }

    void ReadObject(const Json& json, SceneObject& object, const std::string& place) {
        if (!json.is_object()) Fail(place, "expected an object with \"name\", \"components\" and \"children\"");
        for (const auto& [key, content] : json.items()) {
            const std::string here = place + "/" + key;
            if (key == "name")
                object.SetName(Get<std::string>(content, here));
            else if (key == "active")
                object.SetActive(Get<bool>(content, here));
            else if (key == "tag")
                object.tag = Get<std::string>(content, here);
            else if (key == "layer")
                object.layer = Get<int>(content, here);
            else if (key == "position")
                object.GetTransform().SetLocalPosition(GetVector(content, here));
            else if (key == "rotation")
                object.GetTransform().SetLocalEulerAngles(GetVector(content, here));
            else if (key == "scale")
                object.GetTransform().SetLocalScale(GetVector(content, here));
            else if (key == "components")
                ReadComponents(content, object, here);
            else if (key == "children")
                ReadChildren(content, object, here);
            else if (key != "from")
                Fail(place, "unknown entry \"" + key + "\"");
        }
    }

    /// What the entries of an object are applied to: a copy of another template or an empty object.
    SceneObject& Begin(const Json& json, SceneObject& parent, const std::string& place) const {
        const auto from = json.is_object() ? json.find("from") : json.end();
        if (from == json.end()) return SceneObject::Create("Object", &parent);
        try {
            return AssetAt<Template>(Get<std::string>(*from, place + "/from"))->Instantiate(&parent);
        } catch (const WrongValue& error) {
            Fail(place + "/from", error.what());
        }
    }

    void ReadChildren(const Json& json, SceneObject& object, const std::string& place) {
        if (!json.is_array()) Fail(place, "expected a list of objects");
        for (std::size_t i = 0; i < json.size(); ++i) {
            const std::string here = place + "/" + std::to_string(i);
            ReadObject(json[i], Begin(json[i], object, here), here);
        }
    }

    void ReadComponents(const Json& json, SceneObject& object, const std::string& place) {
        std::vector<Component*> named;
        for (const auto& [key, fields] : json.items()) {
            const std::string here = place + "/" + key;
            const std::string name = key.substr(0, key.find('#'));
            const ComponentClass* componentClass = ComponentClass::Find(name);
            if (!componentClass) Fail(here, "there is no component class \"" + name + "\"");
            Component* component = nullptr;
            for (Component* companion : object.Components())
                if (&companion->GetClass() == componentClass && !std::ranges::count(named, companion))
                    component = companion;
            if (!component) component = &object.Add(*componentClass);
            named.push_back(component);
            _pending.push_back({component, &fields, here});
        }
    }

    void WriteFields(const PendingFields& pending) const {
        Value value = ValueFrom(
            *pending.fields, pending.place,
            [this](const std::string& text, const std::string& place) { return TextOrReference(text, place); });
        auto* fields = std::get_if<Value::Map>(&value.Content());
        if (!fields) Fail(pending.place, "expected a group of fields");
        Value::Map others = *fields;
        if (const auto enabled = others.find("enabled"); enabled != others.end()) {
            pending.component->SetEnabled(Get<bool>(pending.fields->at("enabled"), pending.place + "/enabled"));
            others.erase(enabled);
        }
        try {
            WriteRecord(*pending.component, Value(std::move(others)));
        } catch (const WrongValue& error) {
            Fail(pending.place, error.what());
        }
    }

    Value TextOrReference(const std::string& text, const std::string& place) const {
        if (!text.starts_with('@')) return Value(text);
        if (text.starts_with("@@")) return Value(text.substr(1));
        const std::size_t colon = text.find(':');
        const std::string path = text.substr(1, colon == std::string::npos ? colon : colon - 1);
        const Transform& root = _root.GetTransform();
        const Transform* found = path.empty() ? &root : root.Find(path);
        if (!found) Fail(place, "there is no object \"" + path + "\" below the root");
        if (colon == std::string::npos) return Value(Ref<Object>(found->GetObject()));
        const std::string className = text.substr(colon + 1);
        const ComponentClass* wanted = ComponentClass::Find(className);
        for (Component* component : found->GetObject().Components())
            if (&component->GetClass() == wanted) return Value(Ref<Object>(*component));
        Fail(place, "\"" + path + "\" has no component \"" + className + "\"");
    }

    const std::string& _source;
    const Json& _tree;
    SceneObject& _root;
    std::vector<PendingFields> _pending;
};

void TellLoaded(const SceneObject& object) {
    for (Component* component : object.Components()) component->OnFieldsLoaded();
    for (const Transform* child : object.GetTransform().Children()) TellLoaded(child->GetObject());
}

}  // namespace

void SupplyTree(SceneObject& object) {
    // Components that come with a supplied object declare fields as well, so the tree grows while it is walked.
    for (std::size_t i = 0; i < object.Components().size(); ++i) SupplyRecord(*object.Components()[i], object);
    const Transform& place = object.GetTransform();
    for (int i = 0; i < place.ChildCount(); ++i) SupplyTree(place.Child(i)->GetObject());
}

Template::~Template() {
    if (_prototype) _prototype->Destroy();
}

Templates::Templates(Runtime& runtime) : _runtime(runtime) {}

SceneObject& Templates::Shelf() {
    if (!_shelf) {
        SceneObject& shelf = SceneObject::Create("Templates");
        shelf.SetActive(false);
        shelf.SurviveSceneLoads();
        _shelf = shelf;
    }
    return *_shelf;
}

std::shared_ptr<Template> Templates::Read(std::string_view text, const std::string& source) {
    const std::size_t first = text.find_first_not_of(" \t\r\n");
    const bool isJson = first != text.npos && (text[first] == '{' || text[first] == '[');
    std::shared_ptr<Template> made = isJson ? ReadJson(text, source) : ReadLines(text, source);
    TellLoaded(made->Prototype());
    made->name = made->Prototype().Name();
    return made;
}

std::shared_ptr<Template> Templates::ReadLines(std::string_view lines, const std::string& source) {
    auto made = std::make_shared<Template>(SceneObject::Create({}, &Shelf()));
    _runtime.Service<Kit::Workshop>().Build(lines, source, made->Prototype());
    return made;
}

std::shared_ptr<Template> Templates::ReadJson(std::string_view json, const std::string& source) {
    Json tree;
    try {
        tree = Json::parse(json);
    } catch (const Json::exception& error) {
        throw TemplateError(source + ": " + error.what());
    }
    TreeReader reader(tree, Shelf(), source);
    SceneObject& root = reader.Root();
    auto made = std::make_shared<Template>(root);
    reader.Read();
    SupplyTree(root);
    return made;
}

std::shared_ptr<Template> Templates::Declare(const std::string& name, std::span<const ComponentClass* const> classes) {
    SceneObject& root = SceneObject::Create(name, &Shelf());
    auto made = std::make_shared<Template>(root);
    for (const ComponentClass* componentClass : classes) root.Add(*componentClass);
    SupplyTree(root);
    TellLoaded(root);
    made->name = name;
    return made;
}

}  // namespace Engine
