#pragma once

#include "engine/object/Component.h"
#include "engine/template/Field.h"

class LanguageSwitcher;

namespace Engine {
class Image;
class Text;
}  // namespace Engine

/// One attribute with what parts add to it: "Attack  + 12".
class ShipAttrItem : public Engine::Component {
public:
    /// The type is the id of a row in the table of attributes: the kind of an ability × 100 + its target.
    void Set(int type, float value);

private:
    Engine::Field<LanguageSwitcher> _attrName{this, "_attrName"};
    Engine::Field<Engine::Text> _attrExtra{this, "_attrExtra"};
    // These are the template's alone.
    Engine::Field<Engine::Text> _attrOriginal{this, "_attrOriginal", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Image> _attrIcon{this, "_attrIcon", Engine::Unset::StaysEmpty};
};
