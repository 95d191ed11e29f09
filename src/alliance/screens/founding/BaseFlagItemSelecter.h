#pragma once

#include <map>
#include <string>

#include "core/types/EnumNames.h"
#include "engine/object/Component.h"
#include "engine/template/Field.h"

namespace Engine {
class RawImage;
class Toggle;
}  // namespace Engine

namespace TableManager {
class GuildFlagSetting;
}

/// Offers one kind of a flag's elements as toggles, and previews the chosen one.
class BaseFlagItemSelecter : public Engine::Component {
public:
    /// As the table of flags counts them.
    NESTED_NAMED_ENUM(SelecterType, Color = 1, Shape = 2, Logo = 3, Frame = 4);

    /// Makes the toggles, once.
    void Init();
    void OnToggle(int flagId);
    /// 0 until one is chosen.
    int FlagId() const { return _currentFlagId; }
    /// One that is not offered stays chosen until the player takes another one.
    void SetFlagId(int flagId);

    void OnStart() override;

protected:
    virtual void DoRefreshImage(Engine::RawImage& image, const TableManager::GuildFlagSetting& setting) = 0;
    /// The code is that of a web colour.
    void DoChangeColor(Engine::RawImage& image, const std::string& code);

private:
    Engine::Field<Engine::RawImage> TargetImage{this, "TargetImage"};
    Engine::Field<SelecterType> Type{this, "Type", SelecterType::Shape};
    Engine::Field<Engine::Toggle> Template{this, "Template"};
    Engine::Field<Engine::SceneObject> RootParent{this, "RootParent"};

    std::map<int, Engine::Ref<Engine::Toggle>> _idToggleHash;
    int _currentFlagId = 0;
    bool _hasInitialized = false;
};
