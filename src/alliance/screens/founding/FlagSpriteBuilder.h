#pragma once

#include <vector>

#include "core/types/EnumNames.h"
#include "engine/object/Component.h"
#include "engine/template/Field.h"

class GuildFlagMixer;
class IconLoader;
class ScrollBarSnapHelper;

/// A strip with the shapes or the logos that a flag may have. It rests on the chosen one, which a flag previews.
class FlagSpriteBuilder : public Engine::Component {
public:
    /// As the table of flags counts them.
    NESTED_NAMED_ENUM(FlagSpriteType, Shape = 2, Icon = 3);

    void Initialize();
    /// An id that the strip lacks stays chosen until the player takes another one.
    void SelectByTableId(int tableId);
    /// The strip has come to rest there.
    void Select(int index);
    int SelectedTableId() const { return _selectedTableId; }

    void OnStart() override;

private:
    void BuildAll();
    /// False when the picture is unknown.
    bool AddButton(int resourceId);

    Engine::Field<FlagSpriteType> spriteType{this, "spriteType", FlagSpriteType::Shape};
    Engine::Field<Engine::SceneObject> root{this, "root"};
    Engine::Field<IconLoader> sample{this, "sample"};
    Engine::Field<ScrollBarSnapHelper> _snapHelper{this, "_snapHelper"};
    Engine::Field<GuildFlagMixer> _flagMixer{this, "_flagMixer"};

    std::vector<int> _listTableId;  ///< in the order of the strip
    int _selectedTableId = 0;
    bool _hasInitialized = false;
};
