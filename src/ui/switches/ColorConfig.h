#pragma once

#include <map>

#include "engine/assets/Asset.h"
#include "engine/template/Field.h"

/// Colours by key, as an ".asset" file or written out where it is used:
///
///     {"ColorSettings": [{"Key": 0, "Color": "#ffffff"}, {"Key": 1, "Color": "#e8483c"}]}
class ColorConfig : public Engine::Asset, public Engine::FieldOwner {
public:
    struct ColorSetting : Engine::Record {
        Engine::Field<int> Key{this, "Key"};
        Engine::Field<Engine::Color> Color{this, "Color"};
    };

    Engine::FieldList<ColorSetting> ColorSettings{this, "ColorSettings"};

    /// By the list as it was at the first call: clear for a key that it lacks, but white when there is no list at all.
    /// A repeated key is logged, and its first colour holds.
    Engine::Color GetColor(int key) const;

private:
    mutable std::map<int, Engine::Color> _keyToColorDic;
};
