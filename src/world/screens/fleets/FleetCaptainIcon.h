#pragma once

#include <memory>

#include "engine/object/Callback.h"
#include "engine/object/Component.h"
#include "engine/template/Field.h"
#include "tables/ships/CaptainSettings.h"

class Captain;
class CaptainIconUI;
class SceneObjectSwitch;

/// A captain in a slot of a fleet or in a list.
class FleetCaptainIcon : public Engine::Component {
public:
    enum class Type { Normal = 0, Lock = 1, Empty = 2, Select = 3 };
    using IconType = TableManager::CaptainSetting::IconType;

    Engine::Callback<void()> OnClickEvent, OnClickDetailEvent, OnClickRemoveEvent;

    /// Without a captain the portrait stays as it was. That of a selected captain is tinted unless there is a
    /// decoration for it.
    void Init(const std::shared_ptr<Captain>& captain, Type type);

    void OnClick();
    void OnClickDetail();
    void OnClickRemove();

private:
    Engine::Field<CaptainIconUI> CaptainIcon{this, "CaptainIcon", Engine::Unset::StaysEmpty};
    Engine::Field<SceneObjectSwitch> ObjSwitch{this, "ObjSwitch", Engine::Unset::StaysEmpty};  ///< by Type
    Engine::Field<IconType> iconType{this, "IconType", IconType::Half};
};
